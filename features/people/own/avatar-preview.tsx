/*
 * Shows a person's picture over the whole screen, with ways to change it, save or share it, and
 * show a code for their profile. The owner decides through `open` whether the preview is visible,
 * while the sheet with the code has its own state here. The code and the shared text both come
 * from `profileAddress`, so they lead to the same page. Saving copies the picture into a cache
 * file first and then hands that file to the system's share sheet.
 */
import {useRouter} from 'expo-router'
import {useState} from 'react'
import {Pressable, StyleSheet, Text, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import type {UserProfile} from '@/api/schema/user'
import {profileAddress, qrPicture} from '@/api/wire/web-address'
import {canShareFiles, shareImage} from '@/platform/share'
import {cacheFile, copyFile} from '@/platform/storage/files'
import {Button} from '@/shell/controls/button'
import {IconButton} from '@/shell/controls/icon-button'
import {SymbolView} from '@/shell/icons/symbol-view'
import {PatientImage} from '@/shell/looks/patient-image'
import {UserAvatar} from '@/shell/looks/user-avatar'
import {radii, type} from '@/shell/theme'
import {showDialog, tellFailure} from '@/shell/windows/dialog'
import {shareText} from '@/shell/windows/share-text'
import {Sheet} from '@/shell/windows/sheet'
import {Window} from '@/shell/windows/window'

/**
 * `open` governs the preview only. The component has to stay mounted after `onClose`, or the sheet
 * with the code would vanish together with the preview.
 */
type AvatarPreviewProps = {user: UserProfile; open: boolean; onClose: () => void}

/** One's own picture as a whole, with what can be done with it. */
export function AvatarPreview({user, open, onClose}: AvatarPreviewProps) {
  const router = useRouter()
  const {top} = useSafeAreaInsets()
  // Kept apart from `open` because the sheet appears just when the preview goes away.
  const [isCardOpen, setCardOpen] = useState(false)
  // Shares a line of text with the address, not the picture of the code. The dialog and the button
  // on the sheet both use it.
  const shareProfile = () => void shareText(`查看${user.nickname}的个人主页：${profileAddress(user.id)}`)
  // Saving goes through sharing, so one entry stands for both. The cancel entry has no handler
  // because it has nothing to do.
  const ask = () =>
    showDialog('头像操作', '请选择要进行的操作', [
      {text: '取消', style: 'cancel'},
      {text: '保存或分享头像', onPress: () => void saveAvatar(user)},
      {text: '分享个人名片', onPress: shareProfile},
    ])
  return (
    <>
      <Window open={open} onClose={onClose} aria-label="头像">
        <View style={styles.page}>
          <Pressable
            accessibilityRole="button"
            accessibilityLabel="关闭头像预览"
            onPress={onClose}
            style={StyleSheet.absoluteFill}
          />
          <View style={styles.frame}>
            <PatientImage source={user.avatarUrl} contentFit="contain" style={styles.picture} />
            <View style={styles.buttons}>
              <PreviewButton
                icon="camera.fill"
                label="更换头像"
                onPress={() => {
                  // The preview is closed before the move, so that it doesn't stay open over the
                  // page for editing.
                  onClose()
                  router.push('/edit-profile')
                }}
              />
              <PreviewButton
                icon="qrcode"
                label="个人名片码"
                onPress={() => {
                  // Closing and opening happen in the same press: the sheet takes the preview's
                  // place instead of lying on top of it.
                  onClose()
                  setCardOpen(true)
                }}
              />
              <PreviewButton icon="ellipsis" label="更多" onPress={ask} />
            </View>
          </View>
          <IconButton label="关闭" onPress={onClose} style={[styles.close, {top: top + 10}]}>
            <SymbolView name="xmark" size={20} tintColor="#FFFFFF" />
          </IconButton>
        </View>
      </Window>
      {/* Always light: a camera reads dark on light. */}
      <Sheet
        open={isCardOpen}
        onClose={() => setCardOpen(false)}
        label="个人名片码"
        style={styles.card}
        contentContainerStyle={styles.cardContent}
      >
        <Text role="heading" style={[type(20, '700'), styles.dark]}>
          个人名片码
        </Text>
        <Text style={[type(15), styles.grey]}>扫一扫查看我的主页和农机档案</Text>
        {!!user.avatarUrl && <UserAvatar uri={user.avatarUrl} size={64} />}
        <Text style={[type(18, '600'), styles.dark]}>{user.nickname}</Text>
        <PatientImage
          accessibilityLabel="个人名片码图片"
          source={qrPicture(profileAddress(user.id))}
          contentFit="contain"
          style={styles.code}
        />
        <Button
          label="分享名片码"
          fill="#111827"
          color="#FFFFFF"
          icon={<SymbolView name="square.and.arrow.up" size={19} tintColor="#FFFFFF" />}
          onPress={shareProfile}
          style={styles.share}
        />
      </Sheet>
    </>
  )
}

/**
 * Without a picture it ends quietly. The question whether files can be shared comes before the
 * copying, so no file is made in vain, and it stands inside the `try`, so that its failure is told
 * like one of the copy or the share sheet. Callers need not catch anything from these steps.
 */
async function saveAvatar({id, avatarUrl}: UserProfile) {
  if (!avatarUrl) return
  try {
    if (!(await canShareFiles())) return showDialog('暂不支持分享', '当前设备无法调用系统分享。')
    // Encoding keeps an id with a slash from being read as a folder: 'a/b' becomes 'a%2Fb'. The
    // name depends on the id alone, so saving again uses the same one.
    const file = cacheFile(`avatar-${encodeURIComponent(id)}.jpg`)
    // The share sheet gets the local file and not the address, so the copy has to be finished
    // first.
    await copyFile(avatarUrl, file)
    await shareImage(file, '保存头像', 'jpeg')
  } catch (error) {
    tellFailure('头像保存失败', error)
  }
}

/**
 * `icon` is the name of a symbol, not an element; the button draws it in its own size and colour.
 */
type PreviewButtonProps = {icon: string; label: string; onPress: () => void}

/**
 * Gives the three buttons under the picture one look, light on a see-through white, because they
 * lie on the dark page.
 */
const PreviewButton = ({icon, label, onPress}: PreviewButtonProps) => (
  <Button
    label={label}
    icon={<SymbolView name={icon} size={17} tintColor="#FFFFFF" />}
    fill="rgba(255, 255, 255, 0.18)"
    color="#FFFFFF"
    onPress={onPress}
    style={styles.button}
    labelStyle={type(14, '600')}
  />
)

/**
 * `frame` takes 72% of the height and leaves strips above and below where a tap reaches the
 * closing area behind it. That area is drawn first, so the buttons lie over it and get their own
 * taps. `close` has no top here, as it depends on the safe area and is added where the button is
 * drawn.
 */
const styles = StyleSheet.create({
  page: {flex: 1, justifyContent: 'center', backgroundColor: 'rgba(0, 0, 0, 0.94)'},
  frame: {height: '72%'},
  picture: {flex: 1},
  close: {
    position: 'absolute',
    right: 14,
    borderRadius: radii.round,
    backgroundColor: 'rgba(255, 255, 255, 0.18)',
  },
  buttons: {flexDirection: 'row', justifyContent: 'center', flexWrap: 'wrap', gap: 10, paddingTop: 16},
  button: {minHeight: 44, paddingHorizontal: 14, gap: 6, borderRadius: radii.round},
  card: {backgroundColor: '#FFFFFF'},
  cardContent: {alignItems: 'center', gap: 10, paddingHorizontal: 24, paddingTop: 26, paddingBottom: 8},
  dark: {color: '#111827'},
  grey: {color: '#6B7280'},
  code: {width: 240, height: 240, marginVertical: 6},
  share: {alignSelf: 'stretch', borderRadius: radii.round},
})
