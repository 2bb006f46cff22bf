import {
  authenticateAsync,
  getEnrolledLevelAsync,
  hasHardwareAsync,
  isEnrolledAsync,
  SecurityLevel,
} from 'expo-local-authentication'
import {AppState} from 'react-native'

/** Whether the phone can tell its owner by a finger or a face. Browsers can't. */
export const knowsOwner = async () => (await hasHardwareAsync()) && (await isEnrolledAsync())

/** Whether the phone has any lock, be it a mere code. */
export const hasPhoneLock = async () => (await getEnrolledLevelAsync()) !== SecurityLevel.NONE

async function untilInFront() {
  if (AppState.currentState === 'active') return
  await new Promise<void>((resolve) => {
    const app = AppState.addEventListener('change', (state) => {
      if (state !== 'active') return
      app.remove()
      resolve()
    })
  })
}

/** Asks for the owner's finger or face. Where a code will do as well, worn fingertips shut nobody out. */
export async function confirmOwner(promptMessage: string, {orCode = false} = {}) {
  // A phone drops the question behind another app, and never answers it.
  await untilInFront()
  const {success} = await authenticateAsync({
    promptMessage,
    cancelLabel: '取消',
    disableDeviceFallback: !orCode,
  })
  return success
}
