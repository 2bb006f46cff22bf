/*
 * Draws a job's facts as a cover inside a sheet and turns that drawn view into a picture to save
 * or send. One ref ties the parts together: the sheet creates it, the cover puts it on its outer
 * view, and the two actions read it when a button is pressed. Both actions first ask whether the
 * device lets them go on, then capture, then hand the picture to the platform, and the sheet
 * follows their busy state.
 */
import {type Ref, type RefObject, useRef} from 'react'
import {ScrollView, StyleSheet, Text, View} from 'react-native'
import type {JobKind} from '@/api/queries/jobs'
import {webAddress} from '@/api/wire/web-address'
import {captureView, maySavePictures, savePicture} from '@/platform/pictures/view-picture'
import {canShareFiles, shareImage} from '@/platform/share'
import {Button} from '@/shell/controls/button'
import {useAction} from '@/shell/controls/use-action'
import {Clock, MapPin} from '@/shell/icons/glyphs'
import {radii, type, useAppTheme} from '@/shell/theme'
import {showDialog} from '@/shell/windows/dialog'
import {Sheet} from '@/shell/windows/sheet'
import type {JobFacts} from './job-facts'

type ShareCoverSheetProps = {open: boolean; onClose: () => void; kind: JobKind; facts: JobFacts}

export function ShareCoverSheet({open, onClose, kind, facts}: ShareCoverSheetProps) {
  const {colors} = useAppTheme()
  const cover = useRef<View>(null)
  const {saving, busy, saveCover, shareCover} = useCoverActions(cover, facts.title)
  // Requests to close are dropped while a picture is being saved or sent, because the capture
  // needs the cover to stay mounted: React clears the ref when its view goes away. The buttons sit
  // outside the scrolling part, so a long cover cannot push them out of reach.
  return (
    <Sheet
      open={open}
      onClose={() => !busy && onClose()}
      closesOutside={false}
      title="生成分享封面"
      closeLabel="关闭分享封面"
    >
      <ScrollView style={styles.scroll} contentContainerStyle={styles.content}>
        <ShareCover ref={cover} kind={kind} facts={facts} />
        <Text style={[styles.hint, {color: colors.secondaryText}]}>生成图片后可保存到相册或发送给朋友</Text>
      </ScrollView>
      <View style={styles.actions}>
        <Button
          soft
          label="保存图片"
          busy={saving}
          disabled={busy}
          onPress={saveCover}
          style={styles.button}
        />
        <Button label="发给朋友" disabled={busy} onPress={shareCover} style={styles.button} />
      </View>
    </Sheet>
  )
}

/** Saves or sends the cover as a picture. */
function useCoverActions(cover: RefObject<View | null>, title: string) {
  // Reads the ref at the time of the press, not at render, when it may still be empty. A missing
  // view throws, so the calling action fails instead of going on without a picture.
  async function captureCover() {
    if (!cover.current) throw new Error('封面还未准备好')
    return captureView(cover.current)
  }

  // Permission comes before the capture, so a refusal ends in a dialog and no picture is made.
  // That is an ordinary return, not a failure of the action.
  const save = useAction('保存失败', async () => {
    if (!(await maySavePictures())) return showDialog('需要相册权限', '允许访问相册后才能保存分享封面。')
    const place = await savePicture(await captureCover(), title)
    // The message depends on where the picture went: 'library' means the album, and any other
    // result is told as a download.
    showDialog('已保存', place === 'library' ? '分享封面已保存到相册。' : '分享封面已下载到这台设备。')
  })
  const share = useAction('分享失败', async () => {
    if (!(await canShareFiles())) return showDialog('暂不支持分享', '当前设备无法调用系统分享。')
    await shareImage(await captureCover(), '分享详情封面')
  })

  // The two flags differ on purpose: saving marks only the save button as working, while busy
  // disables both buttons during either action. While the cover is being sent, the save button is
  // therefore disabled but not marked as saving.
  return {saving: save.busy, busy: save.busy || share.busy, saveCover: save.run, shareCover: share.run}
}

/**
 * The ref goes on the cover's outermost view, so the picture holds that view and its children but
 * not the hint below it in the sheet.
 */
type ShareCoverProps = {ref: Ref<View>; kind: JobKind; facts: JobFacts}

/** The job as a picture that explains itself in another app. */
function ShareCover({ref, kind, facts}: ShareCoverProps) {
  const {colors} = useAppTheme()
  const plain = {color: colors.text}
  const quiet = {color: colors.secondaryText}
  // Text ignores the user's font size and long facts are cut at a set number of lines, so the
  // picture keeps its layout on every device. An empty description falls back to a fixed sentence.
  // The host comes from new URL, which throws unless webAddress gives an absolute address.
  return (
    // A flattened view could not be captured.
    <View ref={ref} collapsable={false} style={[styles.cover, {backgroundColor: colors.surface}]}>
      <View style={styles.ends}>
        <Text allowFontScaling={false} style={[styles.brand, quiet]}>
          TOLVANE
        </Text>
        <Text allowFontScaling={false} style={[styles.kind, {color: colors.tint}]}>
          {kind === 'contract' ? '合约' : '任务'}
        </Text>
      </View>
      <Text allowFontScaling={false} numberOfLines={2} style={[styles.title, plain]}>
        {facts.title}
      </Text>
      <View style={styles.price}>
        <Text allowFontScaling={false} style={[styles.amount, plain]}>
          ¥{facts.amount}
        </Text>
        <Text allowFontScaling={false} style={[styles.note, quiet]}>
          服务报酬
        </Text>
      </View>
      <View style={[styles.rule, {backgroundColor: colors.separator}]} />
      <View style={styles.line}>
        <MapPin size={15} color={colors.text} />
        <Text allowFontScaling={false} numberOfLines={1} style={[styles.lineText, plain]}>
          {facts.place}
        </Text>
      </View>
      <View style={styles.line}>
        <Clock size={15} color={colors.secondaryText} />
        <Text allowFontScaling={false} numberOfLines={1} style={[styles.lineText, quiet]}>
          {facts.timing}
        </Text>
      </View>
      <Text allowFontScaling={false} style={[styles.heading, plain]}>
        工作内容
      </Text>
      <Text allowFontScaling={false} numberOfLines={4} style={[styles.description, quiet]}>
        {facts.description || '发布者暂未补充详细说明。'}
      </Text>
      <View style={[styles.ends, styles.footer]}>
        <Text allowFontScaling={false} style={[styles.invitation, quiet]}>
          打开Ruvelo查看详情
        </Text>
        <Text allowFontScaling={false} numberOfLines={1} style={[styles.host, {color: colors.tint}]}>
          {new URL(webAddress()).host}
        </Text>
      </View>
    </View>
  )
}

/**
 * The scrolling part is as high as its content but may shrink, which leaves room for the buttons
 * in a low sheet. In the cover, the footer's automatic top margin takes up the spare height when
 * short facts do not fill the minimum of 360.
 */
const styles = StyleSheet.create({
  scroll: {flexGrow: 0, flexShrink: 1},
  content: {paddingHorizontal: 16, paddingTop: 6, gap: 12},
  hint: {...type(14), textAlign: 'center', paddingBottom: 14},
  actions: {flexDirection: 'row', gap: 12, paddingHorizontal: 16},
  button: {flex: 1},

  cover: {
    minHeight: 360,
    padding: 22,
    gap: 12,
    borderRadius: radii.panel,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: '#DDE1E7',
  },
  ends: {flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 12},
  brand: {...type(11, '800'), letterSpacing: 1.4},
  kind: type(12, '700'),
  title: {...type(28, '800'), marginTop: 16},
  price: {flexDirection: 'row', alignItems: 'baseline', gap: 8},
  amount: {fontSize: 30, lineHeight: 38, fontWeight: '800', fontVariant: ['tabular-nums']},
  note: type(12),
  rule: {height: StyleSheet.hairlineWidth},
  line: {flexDirection: 'row', alignItems: 'center', gap: 6},
  lineText: {...type(14), flex: 1},
  heading: {...type(17, '800'), marginTop: 12},
  description: {...type(14), lineHeight: 22},
  footer: {marginTop: 'auto'},
  invitation: type(11),
  host: {...type(11, '800'), flexShrink: 1},
})
