import type {Notification} from 'expo-notifications'
import Constants from 'expo-constants'
import {deviceName as nameOfDevice} from 'expo-device'
import {isAllowed} from '@/platform/permission'

const CHANNEL = 'service-notifications'

const dataOf = ({request}: Notification): unknown => request.content.data ?? {}

type Listeners = {
  onReceived: (data: unknown) => void
  onTapped: (data: unknown) => void
  /** What somebody looks at in the app needs no notification. */
  mayShow: (data: unknown) => boolean
  /** What the app sounds for by itself needs no second sound. */
  maySound: (data: unknown) => boolean
}

/** Shows notifications also while the app is open, and hands on what they bring. */
export async function wirePush({onReceived, onTapped, mayShow, maySound}: Listeners) {
  const system = await import('expo-notifications')
  system.setNotificationHandler({
    async handleNotification(notification) {
      const data = dataOf(notification)
      const isShown = mayShow(data)
      return {
        shouldShowBanner: isShown,
        shouldShowList: isShown,
        shouldPlaySound: isShown && maySound(data),
        shouldSetBadge: isShown,
      }
    },
  })
  system.addNotificationReceivedListener((notification) => onReceived(dataOf(notification)))
  system.addNotificationResponseReceivedListener(({notification}) => onTapped(dataOf(notification)))
  // The tap that started the app came before anybody could listen.
  const first = system.getLastNotificationResponse()
  if (first) onTapped(dataOf(first.notification))
  system.clearLastNotificationResponse()
  await system.setNotificationChannelAsync(CHANNEL, {
    name: '服务通知',
    importance: system.AndroidImportance.HIGH,
    sound: 'default',
    vibrationPattern: [0, 250, 250, 250],
  })
}

export async function mayPush() {
  const {getPermissionsAsync, requestPermissionsAsync} = await import('expo-notifications')
  return isAllowed(getPermissionsAsync, requestPermissionsAsync)
}

/** Fails on phones without Google's services, and in an app that was built without a push project. */
export async function fetchPushToken() {
  const {getExpoPushTokenAsync} = await import('expo-notifications')
  return (await getExpoPushTokenAsync()).data
}

/** Only browsers need to listen by themselves. */
export const listenForPushes = (_address: string, _token: string) => {}
export const stopListeningForPushes = () => {}

export type Notice = {tag?: string; title: string; body: string; data?: Record<string, unknown>}

/** Shows a notification of this device's own, as if it had been pushed. It is one with a push of the same tag. */
export async function showNotice({tag, ...content}: Notice) {
  const {scheduleNotificationAsync} = await import('expo-notifications')
  await scheduleNotificationAsync({identifier: tag, content, trigger: {channelId: CHANNEL}})
}

/**
 * Takes away the notifications that name one of these, or all. What the system has shown for a closed app has lost its
 * data: only its tag is left, within the identifier.
 */
export async function dismissPushes(names?: string[]) {
  const {dismissNotificationAsync, getPresentedNotificationsAsync} = await import('expo-notifications')
  const shown = (await getPresentedNotificationsAsync()).map(({request}) => request)
  const isNamed = ({identifier, content}: (typeof shown)[number]) => {
    const words = identifier + JSON.stringify(content.data)
    return !names || names.some((name) => words.includes(name))
  }
  await Promise.all(shown.filter(isNamed).map(({identifier}) => dismissNotificationAsync(identifier)))
}

export const deviceName = nameOfDevice
export const appVersion = Constants.expoConfig?.version ?? null
