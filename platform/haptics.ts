import {selectionAsync} from 'expo-haptics'

/** A tick under the finger. Phones that can't give one stay still. */
export const selectionTick = () => void selectionAsync().catch(() => {})
