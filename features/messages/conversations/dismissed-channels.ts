import {readSecure, writeSecure} from '@/platform/storage/secure-store'

const keyOf = (userId: string) => `messages.dismissed-notice-channels.${userId}`

/** Notes on this device whose entry a user removed. What shows is decided by the notifications alone. */
export async function noteDismissedChannel(userId: string, type: string) {
  try {
    const stored: unknown = JSON.parse((await readSecure(keyOf(userId))) ?? '[]')
    const known = Array.isArray(stored) ? stored : []
    await writeSecure(keyOf(userId), JSON.stringify([...new Set([...known, type])]))
  } catch (error) {
    console.warn('[messages] dismissed channel not noted', error)
  }
}
