/*
 * Covers the app with a window while isLocked is true, and starts the unlocking as soon as its
 * content is mounted. If that fails, a dialog tells so and the button starts it again. The other
 * way on is to log out, after a question. Nothing here closes the window: it goes when the parent
 * passes isLocked as false, and a request to close it leaves the app instead.
 */
import {SplashScreen} from 'expo-router'
import {useEffect, useEffectEvent} from 'react'
import {BackHandler, Image, StyleSheet, Text, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {useAuth} from '@/api/session'
import {Button} from '@/shell/controls/button'
import {TextButton} from '@/shell/controls/text-button'
import {useAction} from '@/shell/controls/use-action'
import {type, useAppTheme} from '@/shell/theme'
import {askFirst} from '@/shell/windows/ask-first'
import {aboveLock, tellFailure} from '@/shell/windows/dialog'
import {Window} from '@/shell/windows/window'
import {unlock} from './app-lock'

/** Lies over everything of the account, open forms and all, until the phone knows its owner. A call rings above it. */
export const LockScreen = ({isLocked}: {isLocked: boolean}) => (
  <Window
    aboveLock
    open={isLocked}
    animationType="none"
    onClose={() => BackHandler.exitApp()}
    aria-label="Ruvelo 已锁定"
  >
    <Lock />
  </Window>
)

/**
 * Takes the title first and the error later, so that each action gets a handler with its own
 * title.
 */
const tell = (title: string) => (error: unknown) => aboveLock(() => tellFailure(title, error))

function Lock() {
  const {colors} = useAppTheme()
  const {bottom} = useSafeAreaInsets()
  const {busy, run} = useAction(tell('解锁失败'), unlock)
  const logout = useAction(tell('退出登录失败'), () => useAuth.getState().logout())
  // An effect event calls the run of the latest drawing without being a dependency, so the effect
  // below can keep its empty list.
  const begin = useEffectEvent(() => {
    SplashScreen.hide()
    void run()
  })
  // Runs on mounting alone. With run as a dependency, a new drawing could start the unlocking
  // again.
  useEffect(() => begin(), [])
  const question = {title: '退出登录', message: '确定要退出当前账号吗？', yes: '退出登录'}
  // The logout is handed over as a callback and doesn't start with the tap itself.
  const askToLeave = () => aboveLock(() => askFirst(question, () => void logout.run()))
  return (
    <View style={[styles.page, {backgroundColor: colors.background, paddingBottom: bottom + 24}]}>
      <View style={styles.brand}>
        <Image source={require('@/assets/images/logo.png')} resizeMode="contain" style={styles.logo} />
        <Text style={[type(24, '700'), styles.line, {color: colors.text}]}>Ruvelo 已锁定</Text>
        <Text style={[type(17), styles.line, {color: colors.secondaryText}]}>
          请用指纹、面容或锁屏密码解锁
        </Text>
      </View>
      <Button label="解锁" busy={busy} onPress={run} />
      <TextButton
        label="退出登录"
        color={colors.destructiveText}
        disabled={logout.busy}
        onPress={askToLeave}
      />
    </View>
  )
}

const styles = StyleSheet.create({
  page: {flex: 1, paddingHorizontal: 24, gap: 12},
  brand: {flex: 1, alignItems: 'center', justifyContent: 'center', gap: 12},
  logo: {width: 96, height: 96},
  line: {textAlign: 'center'},
})
