import {QueryClientProvider} from '@tanstack/react-query'
import {DarkTheme, DefaultTheme, Stack, ThemeProvider} from 'expo-router'
import {StatusBar} from 'expo-status-bar'
import {useEffect} from 'react'
import {LogBox} from 'react-native'
import {forgetDevice} from '@/api/devices'
import {useAuth} from '@/api/session'
import {queryClient} from '@/api/wire/query-client'
import {useChatBackground} from '@/features/chat/looks/use-chat-background'
import '@/platform/screen/back'
import '@/platform/screen/controls'
import {GestureRoot} from '@/platform/screen/gesture-root'
import {KeyboardProvider} from '@/platform/screen/keyboard'
import {loadFiles} from '@/platform/storage/files'
import {noteTouch} from '@/shell/controls/last-touch'
import {SecondTapCover} from '@/shell/controls/second-tap-cover'
import {lockAtReturn, lockAtStart, useLock} from '@/shell/start/app-lock'
import {ErrorScreen} from '@/shell/start/error-screen'
import {inItsTime} from '@/shell/start/in-its-time'
import {LockScreen} from '@/shell/start/lock-screen'
import '@/shell/start/numeral-font'
import '@/shell/start/one-page-a-tap'
import {openRoutes, signedInRoutes, signedOutRoutes} from '@/shell/start/route-table'
import {nativeStackScreenOptions} from '@/shell/start/screen-presets'
import {sheetLayout} from '@/shell/start/sheet-frame'
import {StartupScreen} from '@/shell/start/startup-screen'
import {Apart} from '@/shell/windows/apart'
import {DialogHost} from '@/shell/windows/dialog'
import {ProgressHost} from '@/shell/windows/progress'
import {type ThemePalette, useAppTheme} from './theme'

export {ErrorScreen as ErrorBoundary} from '@/shell/start/error-screen'

// The router's screens on demand set off this warning of the development build.
LogBox.ignoreLogs(["Can't perform a React state update on a component that hasn't mounted yet"])

/**
 * A screen opened by a link has the tabs beneath it. One that fails, or whose code never came, leaves those around
 * it as they are.
 */
export const unstable_settings = {initialRouteName: '(tabs)', screenErrorBoundary: ErrorScreen}

async function start() {
  await loadFiles()
  useChatBackground.getState().hydrate()
  await lockAtStart()
  await useAuth.getState().bootstrap()
}

export function RootLayout() {
  const {isDark, colors} = useAppTheme()
  const initialized = useAuth((state) => state.initialized)
  const userId = useAuth((state) => state.user?.id)
  const isSignedIn = userId !== undefined
  const lock = useLock()

  useEffect(() => void start(), [])
  useEffect(lockAtReturn, [])
  // Also at a start: the last person may have left without a signal.
  useEffect(() => {
    if (initialized && !isSignedIn) void forgetDevice()
  }, [initialized, isSignedIn])

  if (!initialized) return <StartupScreen />
  return (
    <GestureRoot onTouchStart={noteTouch}>
      <KeyboardProvider>
        <QueryClientProvider client={queryClient}>
          <ThemeProvider value={navigationTheme(isDark, colors)}>
            <StatusBar style="auto" />
            {lock !== 'start' && <RootStack signedIn={isSignedIn} />}
            <SecondTapCover />
            <LockScreen isLocked={!!lock} />
            {/* Anew for each person: an emptied cache tells no mounted view that somebody else is there. */}
            {isSignedIn && <AboveScreens key={userId} />}
            <ProgressHost />
            <DialogHost />
          </ThemeProvider>
        </QueryClientProvider>
      </KeyboardProvider>
    </GestureRoot>
  )
}

const GlobalLiveOverlay = inItsTime(
  async () => (await import('@/features/live/global-live-overlay')).GlobalLiveOverlay,
)
const UserBubbleStyleSync = inItsTime(
  async () => (await import('@/features/chat/looks/user-bubble-style-sync')).UserBubbleStyleSync,
)
const GlobalCallListener = inItsTime(
  async () => (await import('@/features/calls/global-call-listener')).GlobalCallListener,
)
const GlobalCallOverlay = inItsTime(
  async () => (await import('@/features/calls/global-call-overlay')).GlobalCallOverlay,
)
const LeftDrafts = inItsTime(async () => (await import('@/features/feed/compose/left-drafts')).LeftDrafts)
const WaitingLand = inItsTime(async () => (await import('@/features/land/sync/waiting-land')).WaitingLand)

/** What lies above every screen of somebody who is signed in, the last one on top. Signing in needs none of it. */
const AboveScreens = () =>
  [
    // Who opened a live room by a link waits for nothing else.
    GlobalLiveOverlay,
    GlobalCallListener,
    GlobalCallOverlay,
    // What was left behind goes on its way. Calls wait for none of it.
    UserBubbleStyleSync,
    LeftDrafts,
    WaitingLand,
  ].map((View, index) => (
    <Apart key={index}>
      <View />
    </Apart>
  ))

const navigationTheme = (isDark: boolean, colors: ThemePalette) => ({
  ...(isDark ? DarkTheme : DefaultTheme),
  colors: {
    primary: colors.tint,
    background: colors.background,
    card: colors.surface,
    text: colors.text,
    border: colors.separator,
    notification: colors.text,
  },
})

/** The order counts: after a sign-in the stack shows the first screen that is left. */
function RootStack({signedIn}: {signedIn: boolean}) {
  const {scheme} = useAppTheme()
  const screenOf = ({name, title, options, background}: (typeof openRoutes)[number]) => (
    <Stack.Screen
      key={name}
      name={name}
      options={{title, contentStyle: background && {backgroundColor: background[scheme]}, ...options}}
    />
  )
  return (
    <Stack screenOptions={nativeStackScreenOptions} screenLayout={sheetLayout}>
      <Stack.Protected guard={!signedIn}>{signedOutRoutes.map(screenOf)}</Stack.Protected>
      <Stack.Protected guard={signedIn}>{signedInRoutes.map(screenOf)}</Stack.Protected>
      <Stack.Protected guard>{openRoutes.map(screenOf)}</Stack.Protected>
    </Stack>
  )
}
