import Constants from 'expo-constants'
import {type LiveSocket, openLiveSocket} from './live-socket'
import type {Notice} from './push'

const TOKEN = 'push-token'
const RETRY_MS = 3000

let onReceived: ((data: unknown) => void) | undefined
let socket: LiveSocket | undefined
let retry: ReturnType<typeof setTimeout> | undefined

export async function wirePush(listeners: {onReceived: (data: unknown) => void}) {
  onReceived = listeners.onReceived
}

export const mayPush = async () => true

/** A secret that this browser makes up: whoever knows it hears its pushes. */
export async function fetchPushToken() {
  const token =
    localStorage.getItem(TOKEN) ?? `browser-${crypto.getRandomValues(new Uint32Array(4)).join('-')}`
  localStorage.setItem(TOKEN, token)
  return token
}

/** The system's push service does not reach a page, so the local server delivers to it directly. */
export function listenForPushes(address: string, token: string) {
  stopListeningForPushes()
  const opened = openLiveSocket(`${address}?device=${encodeURIComponent(token)}`, {
    onText: (text) => onReceived?.((JSON.parse(text) as {data: unknown}).data),
    onClose() {
      if (socket === opened) retry = setTimeout(() => listenForPushes(address, token), RETRY_MS)
    },
  })
  socket = opened
}

export function stopListeningForPushes() {
  clearTimeout(retry)
  const last = socket
  socket = undefined
  last?.close()
}

/** A browser's page shows what it has to say itself. */
export const showNotice = async (_notice: Notice) => {}

export const dismissPushes = async (_names?: string[]) => {}

export const deviceName = null
export const appVersion = Constants.expoConfig?.version ?? null
