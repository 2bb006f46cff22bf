/*
 * Lets one side of a job write down a check-in, a day's progress, a hand-in or an objection, in a
 * sheet over the chat. `WorkSheet` is just the frame; `WorkForm` keeps the note and the picked
 * files in local state, takes its wording from `formOf` and passes trimmed words and files to
 * `onSubmit`. The form owns the picked files: they are discarded when a new pick replaces them and
 * when the form unmounts. While a submission is pending or the check-in is recorded, neither words
 * nor files can be changed.
 */
import {type ReactNode, useEffect, useEffectEvent, useState} from 'react'
import {StyleSheet, Text, View} from 'react-native'
import {MAX_PROOF_FILES} from '@/api/schema/checkin'
import {chooseOrTell} from '@/features/media/take/choose-or-tell'
import {readyToSend} from '@/features/media/take/ready-to-send'
import {discardMedia, type Media} from '@/platform/camera/media'
import {Button} from '@/shell/controls/button'
import {Field} from '@/shell/controls/field'
import {IconButton} from '@/shell/controls/icon-button'
import {useAction} from '@/shell/controls/use-action'
import {SymbolView} from '@/shell/icons/symbol-view'
import {radii, type, useAppTheme} from '@/shell/theme'
import {Sheet} from '@/shell/windows/sheet'
import type {FormTool, Proof} from './use-job-work'
import {hasBegun, type JobConversation} from './work-steps'

type WorkSheetProps = {open: boolean; title: string; onClose: () => void; children: ReactNode}

/** The sheet over the chat of a job. */
export function WorkSheet({open, title, onClose, children}: WorkSheetProps) {
  const {colors} = useAppTheme()
  return (
    <Sheet
      open={open}
      onClose={onClose}
      title={title}
      head={{
        left: (
          <IconButton label="关闭" onPress={onClose}>
            <SymbolView name="xmark" size={22} tintColor={colors.text} />
          </IconButton>
        ),
        right: <View style={styles.balance} />,
        style: [styles.head, {borderBottomColor: colors.separator}],
      }}
      height="92%"
      style={{backgroundColor: colors.background}}
      contentContainerStyle={styles.content}
    >
      {children}
    </Sheet>
  )
}

/**
 * Spread into `progress` and `handIn` below, which override only what differs, so a change here
 * shows in three forms. `formOf` borrows its `submit` too.
 */
const checkin = {
  icon: 'location.fill',
  notice: '请在现场完成打卡，并留下文字、照片或视频凭证。',
  label: '阶段说明',
  placeholder: '例如：已到现场，开始处理这项任务',
  submit: '确认打卡',
}
const forms = {
  checkin,
  progress: {...checkin, placeholder: '例如：今天收了两亩，明天接着干'},
  handIn: {
    ...checkin,
    notice: '全部干完再提交。提交后由发布方验收，不能撤回。',
    placeholder: '例如：五亩都收完了，地头也清好了',
    submit: '确认提交完工',
  },
  issue: {
    icon: 'exclamationmark.triangle.fill',
    notice: '提交后普通履约流程将暂停，平台可查看记录并介入处理。',
    label: '异议说明',
    placeholder: '说明发生了什么、希望如何处理',
    submit: '确认提出异议',
  },
}

/**
 * Two cases depart from the fixed wording. Handing in a task carries the plain check-in button,
 * and an objection at `currentStep` 0 announces a cancellation, because `useJobWork` then sends
 * `endsJob` as true. From step 1 on, the objection keeps the notice about pausing the work.
 */
function formOf(tool: FormTool, conversation: JobConversation) {
  const form = forms[tool]
  if (tool === 'handIn' && conversation.kind === 'task') return {...form, submit: checkin.submit}
  if (tool === 'issue' && !hasBegun(conversation))
    return {...form, notice: '还没有开始。提交后就取消，双方都不用再等；发布人可以重新发布。'}
  return form
}

const MAX_NOTE_LENGTH = 500
/**
 * 104,857,600 bytes. A film of exactly this size still passes, since the check asks for more than
 * that.
 */
const LARGEST_FILM_BYTES = 100 * 1024 * 1024

type WorkFormProps = {
  tool: FormTool
  conversation: JobConversation
  pending: boolean
  /** The check-in itself lies on the server: what it says can't be changed any more. */
  isRecorded: boolean
  /** Hears whether closing would lose something. */
  onWritten: (isWritten: boolean) => void
  onSubmit: (note: string, proof: Proof) => void
}

/** What the taker records on the spot, or what somebody objects to. */
export function WorkForm(props: WorkFormProps) {
  const {tool, conversation, pending, isRecorded, onWritten, onSubmit} = props
  const {colors} = useAppTheme()
  const [note, setNote] = useState('')
  const [photos, setPhotos] = useState<Media[]>([])
  const [films, setFilms] = useState<Media[]>([])
  const {icon, notice, label, placeholder, submit} = formOf(tool, conversation)
  // Blank input counts as nothing written: three spaces become '', which keeps the submit button
  // disabled.
  const words = note.trim()
  const isFixed = pending || isRecorded

  const picking = useAction('没有选到文件', async (kind: 'image' | 'video') => {
    const chosen = await chooseOrTell([kind], MAX_PROOF_FILES)
    const ready = await readyToSend(chosen)
    // An empty pick leaves the files chosen earlier in place.
    if (!ready.length) return
    // One film that is too large rejects the whole pick: of 40 MB and 120 MB, neither is kept.
    // Throwing here also skips `replace`, so the earlier films stay.
    if (kind === 'video' && ready.some(({size}) => size > LARGEST_FILM_BYTES)) {
      discardAll(ready)
      throw new Error('视频不能超过 100 MB，请选短一些的。')
    }
    if (kind === 'video') replace(films, ready, setFilms)
    else replace(photos, ready, setPhotos)
  })

  // The cleanup runs with an empty dependency list, and a plain closure would still see the empty
  // arrays of the first render. The effect event reads the files as they last stood.
  const discard = useEffectEvent(() => discardAll([...photos, ...films]))
  useEffect(() => () => discard(), [])

  // Once recorded, the words and files are on the server, so closing loses nothing and this turns
  // false.
  const isWritten = !isRecorded && !!(words || photos.length || films.length)
  const tellWritten = useEffectEvent(onWritten)
  // Reports only when the answer flips: the first letter tells the parent, the second does not. A
  // new `onWritten` callback alone doesn't run it again.
  useEffect(() => tellWritten(isWritten), [isWritten])

  // Shows how many files of its kind are picked, and is busy only while its own kind is being
  // picked; the other button is disabled meanwhile.
  const files = (kind: 'image' | 'video') => {
    const {length} = kind === 'image' ? photos : films
    return (
      <Button
        soft
        label={(kind === 'image' ? '照片' : '视频') + (length ? ` (${length})` : '')}
        icon={
          <SymbolView
            name={kind === 'image' ? 'camera.fill' : 'video.fill'}
            size={19}
            tintColor={colors.primaryButtonSoftText}
          />
        }
        busy={picking.row === kind}
        disabled={isFixed || (picking.busy && picking.row !== kind)}
        onPress={() => void picking.run(kind)}
        style={styles.files}
        labelStyle={type(16, '600')}
      />
    )
  }

  // The notice takes the first text that applies: recorded, uploading, then the form's own. A
  // pending form without files keeps its ordinary notice, for nothing is being uploaded.
  return (
    <>
      <View style={[styles.notice, {backgroundColor: colors.elevated}]}>
        <SymbolView
          name={icon}
          size={20}
          tintColor={tool === 'issue' ? colors.destructive : colors.secondaryText}
        />
        <Text style={[type(15), styles.noticeText, {color: colors.secondaryText}]}>
          {isRecorded
            ? '打卡内容已保存，还差最后一步。请再点一次下面的按钮。'
            : pending && photos.length + films.length
              ? '正在上传照片和视频。信号弱时需要几分钟，请不要关闭。'
              : notice}
        </Text>
      </View>
      <Field
        label={label}
        placeholder={placeholder}
        value={note}
        change={setNote}
        maxLength={MAX_NOTE_LENGTH}
        multiline
        editable={!isFixed}
      />
      {tool !== 'issue' && (
        <View style={styles.row}>
          {files('image')}
          {files('video')}
        </View>
      )}
      <Button
        label={submit}
        busy={pending}
        disabled={!words || picking.busy}
        onPress={() => onSubmit(words, {photos, films})}
      />
    </>
  )
}

/**
 * A new pick takes the place of the old one and is not added to it: three photos followed by two
 * leave two.
 */
function replace(before: Media[], chosen: Media[], set: (files: Media[]) => void) {
  discardAll(before)
  set(chosen)
}

const discardAll = (files: Media[]) => files.forEach(({uri}) => discardMedia(uri))

const styles = StyleSheet.create({
  head: {minHeight: 58, paddingHorizontal: 8, paddingTop: 0, borderBottomWidth: StyleSheet.hairlineWidth},
  balance: {width: 44},
  content: {padding: 20, gap: 20},
  notice: {flexDirection: 'row', gap: 10, padding: 14, borderRadius: radii.control},
  noticeText: {flex: 1},
  row: {flexDirection: 'row', gap: 12},
  files: {flex: 1},
})
