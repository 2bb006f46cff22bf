import {z} from 'zod'
import {create} from 'zustand'
import {onAccountChange} from '@/api/session'
import {confirmOwner, hasPhoneLock} from '@/platform/phone-lock'
import {readSecure, writeSecure} from '@/platform/storage/secure-store'

const KEY = 'settings.privacy'

const privacySchema = z.object({visible: z.boolean().catch(true), biometric: z.boolean().catch(false)})
type PrivacyChoices = z.infer<typeof privacySchema>

/** What was chosen on this phone, whoever is signed in. */
export async function readPrivacyChoices(): Promise<PrivacyChoices> {
  try {
    return privacySchema.parse(JSON.parse((await readSecure(KEY)) ?? '{}'))
  } catch {
    return {visible: true, biometric: false}
  }
}

export const keepPrivacyChoices = ({visible, biometric}: PrivacyChoices) =>
  writeSecure(KEY, JSON.stringify({visible, biometric}))

export const useAppLock = create<{isLocked: boolean}>(() => ({isLocked: false}))
const open = () => useAppLock.setState({isLocked: false})
// Who signs in has shown who they are.
onAccountChange(open)

/** Only a cold start asks: who is already in stays in. */
export async function lockAtStart() {
  const {biometric} = await readPrivacyChoices()
  useAppLock.setState({isLocked: biometric})
}

/** A phone that has lost its lock lets its user in. */
export async function unlock() {
  if (!(await hasPhoneLock()) || (await confirmOwner('解锁 Ruvelo', {orCode: true}))) open()
}
