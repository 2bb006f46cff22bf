import {
  authenticateAsync,
  getEnrolledLevelAsync,
  hasHardwareAsync,
  isEnrolledAsync,
  SecurityLevel,
} from 'expo-local-authentication'

/** Whether the phone can tell its owner by a finger or a face. Browsers can't. */
export const knowsOwner = async () => (await hasHardwareAsync()) && (await isEnrolledAsync())

/** Whether the phone has any lock, be it a mere code. */
export const hasPhoneLock = async () => (await getEnrolledLevelAsync()) !== SecurityLevel.NONE

/** Asks for the owner's finger or face. Where a code will do as well, worn fingertips shut nobody out. */
export async function confirmOwner(promptMessage: string, {orCode = false} = {}) {
  const {success} = await authenticateAsync({
    promptMessage,
    cancelLabel: '取消',
    disableDeviceFallback: !orCode,
  })
  return success
}
