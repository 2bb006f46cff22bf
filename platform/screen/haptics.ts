import {
  impactAsync,
  ImpactFeedbackStyle,
  notificationAsync,
  NotificationFeedbackType,
  selectionAsync,
} from 'expo-haptics'

// Phones that can't give one stay still.

/** A tick under the finger. */
export const selectionTick = () => void selectionAsync().catch(() => {})
/** A light knock, when something answers to a long press. */
export const lightKnock = () => void impactAsync(ImpactFeedbackStyle.Light).catch(() => {})
/** A firmer one, when a hold has begun or its meaning has changed. */
export const firmKnock = () => void impactAsync(ImpactFeedbackStyle.Medium).catch(() => {})
/** The strongest, when something begins that goes on by itself. */
export const heavyKnock = () => void impactAsync(ImpactFeedbackStyle.Heavy).catch(() => {})
export const successBuzz = () => void notificationAsync(NotificationFeedbackType.Success).catch(() => {})
/** When nothing came of what was asked for. */
export const warningBuzz = () => void notificationAsync(NotificationFeedbackType.Warning).catch(() => {})
