/*
 * Edits the signed-in person's profile and machinery settings in one form. What is typed is kept
 * as drafts beside the stored user, and a field without a draft shows the stored value. Saving
 * checks nickname and account, sends the profile differences, then the machinery settings, and
 * goes back only if the drafts are still the ones it sent. The avatar runs ahead of that: the
 * photo is prepared, cut and uploaded straight away, but its address merely joins the drafts and
 * reaches the profile with the next save.
 */
import {useRef, useState} from 'react'
import {StyleSheet, Text, View} from 'react-native'
import {uploadMedia} from '@/api/media'
import {changeMachinery, noMachinery, useMyMachinery} from '@/api/queries/machinery'
import {changeMyProfile} from '@/api/queries/own-profile'
import {serviceItemsOf} from '@/api/schema/machinery'
import type {UserProfile} from '@/api/schema/user'
import {useAuth} from '@/api/session'
import {OpenEndError} from '@/api/wire/error'
import {failureText} from '@/api/wire/failure-text'
import {type EditedItems, itemsWith, ServiceItemsField} from '@/features/people/machines/service-items-field'
import {chooseMedia, discardMedia, type Media} from '@/platform/camera/media'
import {forSending} from '@/platform/pictures/for-sending'
import {Button} from '@/shell/controls/button'
import {Field} from '@/shell/controls/field'
import {Toggle} from '@/shell/controls/toggle'
import {useAction} from '@/shell/controls/use-action'
import {SymbolView} from '@/shell/icons/symbol-view'
import {ListState} from '@/shell/lists/list-state'
import {UserAvatar} from '@/shell/looks/user-avatar'
import {GlassScreen} from '@/shell/pages/glass-screen'
import {pageColumn} from '@/shell/pages/page-column'
import {useGoBack} from '@/shell/pages/use-go-back'
import {radii, semanticColors, type, useAppTheme} from '@/shell/theme'
import {useLeaveEdited} from '@/shell/windows/ask-to-give-up'
import {showDialog, tellFailure} from '@/shell/windows/dialog'
import {AvatarCropper} from './avatar-cropper'

/**
 * Each key doubles as the property read from the user and sent on saving, and the order here is
 * the order on screen. The rest of an entry is spread into Field as its props.
 */
const fields = {
  account: {label: '账号', placeholder: '请输入唯一账号', maxLength: 32, autoCapitalize: 'none'},
  nickname: {label: '昵称', placeholder: '请输入昵称', maxLength: 80},
  profileNote: {label: '个人简介', placeholder: '简单介绍一下自己', maxLength: 500, multiline: true},
  countyName: {label: '所在县', placeholder: '例如：昔阳县', maxLength: 120},
  homeLocation: {label: '常住地点', placeholder: '例如：赵壁乡 · 李家村', maxLength: 200},
} as const
type FieldName = keyof typeof fields
const names = Object.keys(fields) as FieldName[]

/**
 * A missing key means the field was not touched, while an empty string is a draft that clears it.
 */
type Edited = Partial<Record<FieldName | 'avatarUrl', string>>
/**
 * Without isPublic the toggle was not touched, and the saved visibility is kept.
 */
type EditedMachinery = EditedItems & {isPublic?: boolean}

/** Who one is to the others. */
export function EditProfileScreen() {
  const user = useAuth((state) => state.user)
  return user && <EditProfile user={user} />
}

/** Only what differs travels, so that another phone's work survives. */
function changesOf(edited: Edited, user: UserProfile) {
  // Texts are compared in the form in which they are sent: ' Li_01 ' typed as account becomes
  // 'li_01' and is no change for someone whose account is 'li_01' already.
  const changes = Object.entries(edited).map(([name, text]) => [
    name,
    name === 'account' ? text.trim().toLowerCase() : text.trim(),
  ])
  // A stored value that is missing counts as '', so typing into an empty field and deleting it
  // again leaves nothing to send.
  return Object.fromEntries(
    changes.filter(([name, text]) => text !== (user[name as keyof UserProfile] ?? '')),
  ) as Edited
}

function EditProfile({user}: {user: UserProfile}) {
  const {colors} = useAppTheme()
  const goBack = useGoBack()
  const [edited, setEdited] = useState<Edited>({})
  const [editedMachinery, setEditedMachinery] = useState<EditedMachinery>({})
  // With ?? an emptied field stays empty; || would bring the stored text back as soon as the last
  // letter is deleted.
  const valueOf = (name: keyof Edited) => edited[name] ?? user[name] ?? ''
  const changes = changesOf(edited, user)
  // Values are tested rather than keys, so an entry set to undefined is no edit. Unlike the texts,
  // these drafts are not compared with what is stored: switching the toggle there and back still
  // counts as edited.
  const isMachineryEdited = Object.values(editedMachinery).some((value) => value !== undefined)
  const isEdited = isMachineryEdited || Object.keys(changes).length > 0

  const save = useAction(
    (error) => tellFailure('保存失败', error),
    async () => {
      // The two parts are separate requests in a fixed order. If this one fails the machinery is
      // not sent; if the machinery fails, the profile has already been changed.
      await part('个人资料', async () => {
        if (Object.keys(changes).length) await changeMyProfile(changes)
      })
      await part('农机档案', async () => {
        if (isMachineryEdited)
          await changeMachinery((saved) => {
            // Someone without machinery has nothing saved, so the empty record serves as the base.
            const before = saved ?? noMachinery
            // The draft is laid over the items in the record handed in here, not over those last
            // drawn on screen. The result is stored as one string: the items 'A' and 'B' become
            // 'A、B'.
            const serviceItems = itemsWith(editedMachinery, serviceItemsOf(before)).join('、')
            // Spreading the record first keeps its other properties. The ?? lets a drafted false
            // win over a stored true.
            return {...before, serviceItems, publicVisible: editedMachinery.isPublic ?? before.publicVisible}
          })
      })
      // Both setters put a new object in place on a change, so comparing these two by identity
      // afterwards is enough to notice an edit made during the save.
      return {edited, editedMachinery}
    },
    // What was changed meanwhile is not saved yet.
    (saved) => saved.edited === edited && saved.editedMachinery === editedMachinery && goBack(),
  )
  // Checks what the fields show, drafted or stored, so an untouched account that does not fit the
  // pattern also holds up the save.
  function check() {
    if (!valueOf('nickname').trim()) return showDialog('请填写昵称')
    // Capitals may pass because changesOf lowers them before sending: 'Li_01' is accepted and
    // travels as 'li_01', whereas 'ab' is one character short.
    if (!/^[A-Za-z0-9_.-]{3,32}$/.test(valueOf('account').trim()))
      return showDialog('账号格式不正确', '请输入 3-32 位字母、数字、下划线、点或短横线。')
    void save.run()
  }
  // A finished save calls goBack itself instead of this. The drafts are not cleared by saving, so
  // isEdited can still be true at that moment.
  const leave = useLeaveEdited(isEdited, save.busy, goBack)

  const card = [styles.card, {backgroundColor: colors.surface, borderColor: colors.separator}]
  return (
    <GlassScreen
      title="编辑资料"
      backAccessibilityLabel="返回"
      onBack={leave}
      backgroundColor={colors.elevated}
      topSpacing={18}
      contentContainerStyle={styles.content}
    >
      <AvatarField
        address={valueOf('avatarUrl')}
        name={valueOf('nickname').trim()}
        onChange={(avatarUrl) => setEdited((edited) => ({...edited, avatarUrl}))}
      />
      <View style={card}>
        {names.map((name) => (
          <Field
            key={name}
            {...fields[name]}
            value={valueOf(name)}
            change={(text) => setEdited((edited) => ({...edited, [name]: text}))}
          />
        ))}
      </View>
      <MachinerySettings edited={editedMachinery} onChange={setEditedMachinery} style={card} />
      <Button label="保存资料" busy={save.busy} onPress={check} style={styles.save} />
    </GlassScreen>
  )
}

/** Says what has failed when there are several things to save. */
async function part(name: string, work: () => Promise<void>) {
  try {
    await work()
  } catch (error) {
    // Passed on unwrapped, so that tellFailure gets this type of error and not a message stating
    // that the part was not saved.
    if (error instanceof OpenEndError) throw error
    // The part's name leads the message, as in '农机档案没有保存：…', and the original error stays
    // reachable as the cause.
    throw new Error(`${name}没有保存：${failureText(error)}`, {cause: error})
  }
}

type AvatarFieldProps = {address: string; name: string; onChange: (address: string) => void}

function AvatarField({address, name, onChange}: AvatarFieldProps) {
  const {colors} = useAppTheme()
  // The cropper is shown for as long as this is set. The prepared file behind it belongs to this
  // component until close discards it.
  const [photo, setPhoto] = useState<Media>()
  // The controller of the latest upload. A ref lets close and the failure handler reach it without
  // another render.
  const upload = useRef<AbortController>(undefined)
  const choosing = useAction('无法读取照片', async () => {
    const [chosen] = await chooseMedia(['image'])
    // Nothing was picked, which is no failure.
    if (!chosen) return
    // From here on nothing tells where it was taken, whatever becomes of the cut.
    const ready = await forSending(chosen, {fullSize: true})
    // A photo whose width or height is missing or 0 does not get as far as the cropper.
    if (!ready.width || !ready.height) throw new Error('请选择另一张照片后重试。')
    setPhoto(ready)
  })
  const saving = useAction(
    (error) => {
      // Closing the cropper aborts the upload, and the error that follows from it is no news to
      // the person who closed it.
      if (!upload.current?.signal.aborted) tellFailure('头像上传失败', error)
    },
    async (cutOut: () => Promise<string>) => {
      // Set before the cutting starts, so that closing during the cut is noticed as well and not
      // just during the upload.
      const {signal} = (upload.current = new AbortController())
      const uri = await cutOut()
      const {url} = await uploadMedia(uri, 'image', undefined, {}, signal)
      // The abort can come too late to make the upload fail. Without this check a cancelled
      // picture would still enter the drafts.
      if (signal.aborted) return
      onChange(url)
      discardMedia(uri)
      close()
    },
  )
  // Serves both cancelling and the end of a successful upload; in the second case the abort finds
  // nothing left to stop.
  function close() {
    upload.current?.abort()
    if (photo) discardMedia(photo.uri)
    setPhoto(undefined)
  }
  return (
    <View style={styles.avatar}>
      <UserAvatar
        uri={address}
        label={name || '我'}
        size={112}
        backgroundColor={colors.primaryButtonSoft}
        textColor={colors.text}
      />
      <Button
        soft
        label="更换或调整头像"
        icon={<SymbolView name="camera.fill" size={18} tintColor={colors.primaryButtonSoftText} />}
        busy={choosing.busy}
        onPress={() => void choosing.run()}
        style={styles.choose}
      />
      <Text style={[type(14), styles.hint, {color: colors.secondaryText}]}>
        选择后可拖动、缩放头像显示区域
      </Text>
      {photo && (
        <AvatarCropper
          photo={photo}
          saving={saving.busy}
          onCancel={close}
          onSave={(cutOut) => void saving.run(cutOut)}
        />
      )}
    </View>
  )
}

type MachinerySettingsProps = {
  edited: EditedMachinery
  onChange: (edited: EditedMachinery) => void
  style: object
}

function MachinerySettings({edited, onChange, style}: MachinerySettingsProps) {
  const {colors} = useAppTheme()
  const {query, machinery} = useMyMachinery()
  // The drafted choice comes first, then the stored one, then private for someone without
  // machinery. The default applies to undefined alone, so a drafted false is kept.
  const {isPublic = machinery?.publicVisible ?? false} = edited
  const small = [type(14), {color: colors.secondaryText}]
  return (
    <View style={style}>
      <ListState query={query}>
        {() => (
          <>
            <View style={styles.row}>
              <View style={styles.words}>
                <Text style={[type(17, '700'), {color: colors.text}]}>农机档案</Text>
                <Text style={small}>展示你有什么农机，方便别人联系你</Text>
                <Text style={small}>{isPublic ? '已设为公开展示' : '仅自己可见'}</Text>
              </View>
              <Toggle
                label="公开展示农机档案"
                fill={semanticColors.contract.light}
                value={isPublic}
                onChange={(isPublic) => onChange({...edited, isPublic})}
              />
            </View>
            <View style={[styles.line, {backgroundColor: colors.separator}]} />
            <View style={styles.words}>
              <Text style={[type(17, '700'), {color: colors.text}]}>可接活类型</Text>
              <Text style={small}>这些是你的综合服务能力，会展示在农机档案首页</Text>
            </View>
            <ServiceItemsField
              before={serviceItemsOf(machinery ?? noMachinery)}
              edited={edited}
              onChange={(changes) => onChange({...edited, ...changes})}
              placeholder="输入其他可接活类型"
              addLabel="添加自定义可接活类型"
              maxLength={12}
            />
          </>
        )}
      </ListState>
    </View>
  )
}

const styles = StyleSheet.create({
  content: {...pageColumn, paddingHorizontal: 16, gap: 18},
  avatar: {alignItems: 'center', gap: 12},
  choose: {minHeight: 44, paddingHorizontal: 20, borderRadius: radii.round},
  hint: {textAlign: 'center'},
  card: {padding: 16, gap: 16, borderRadius: radii.card, borderWidth: StyleSheet.hairlineWidth},
  row: {flexDirection: 'row', alignItems: 'center', gap: 12},
  words: {flex: 1, gap: 3},
  line: {height: StyleSheet.hairlineWidth},
  save: {borderRadius: radii.round},
})
