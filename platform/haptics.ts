import {impactAsync, ImpactFeedbackStyle, selectionAsync} from 'expo-haptics'

// Phones that can't give one stay still.

/** A tick under the finger. */
export const selectionTick = () => void selectionAsync().catch(() => {})
/** A light knock, when something answers to being held. */
export const lightKnock = () => void impactAsync(ImpactFeedbackStyle.Light).catch(() => {})
