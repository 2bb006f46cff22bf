import {createQueue} from '@/platform/queue'
import {readSecure, writeSecure} from '@/platform/storage/secure-store'

const KEY = 'settings.notifications'
export const defaultChoices = {messages: true, tasks: true, marketing: false}
export type NotificationChoices = typeof defaultChoices

// A quick second change must not be overtaken by the first.
const inOrder = createQueue()

/** Of what this device may notify. What this version doesn't know is kept for the one that wrote it. */
export async function readNotificationChoices(): Promise<NotificationChoices> {
  try {
    return {...defaultChoices, ...JSON.parse((await inOrder(() => readSecure(KEY))) ?? '{}')}
  } catch {
    return defaultChoices
  }
}

export const keepNotificationChoices = (choices: NotificationChoices) =>
  inOrder(() => writeSecure(KEY, JSON.stringify(choices)))
