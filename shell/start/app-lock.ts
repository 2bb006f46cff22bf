import {z} from 'zod'
import {create} from 'zustand'
import {onAccountChange, useAuth} from '@/api/session'
import {confirmOwner, hasPhoneLock} from '@/platform/phone-lock'
import {onReturn} from '@/platform/screen/away'
import {readSecure, writeSecure} from '@/platform/storage/secure-store'

const KEY = 'settings.privacy'

const privacySchema = z.object({visible: z.boolean().catch(true), biometric: z.boolean().catch(false)})
type PrivacyChoices = z.infer<typeof privacySchema>

/** As last read or kept: a return has no time to read it before what lies open counts as seen. */
let locksAtReturn = false

/** What was chosen on this phone, whoever is signed in. */
export async function readPrivacyChoices(): Promise<PrivacyChoices> {
  let choices = {visible: true, biometric: false}
  try {
    choices = privacySchema.parse(JSON.parse((await readSecure(KEY)) ?? '{}'))
  } catch {
    // Whoever can't be asked has chosen nothing.
  }
  locksAtReturn = choices.biometric
  return choices
}

export async function keepPrivacyChoices({visible, biometric}: PrivacyChoices) {
  await writeSecure(KEY, JSON.stringify({visible, biometric}))
  locksAtReturn = biometric
}

/** Before anything of the account is there, or over what is open. */
type Lock = 'start' | 'return'
const useAppLock = create<{lock?: Lock}>(() => ({}))
/** Where nobody is signed in, there is nothing to lock. */
export function useLock() {
  const isSignedIn = useAuth(({user}) => user !== null)
  return useAppLock(({lock}) => (isSignedIn ? lock : undefined))
}
const open = () => useAppLock.setState({lock: undefined})
// Who signs in has shown who they are.
onAccountChange(open)

const close = (lock: Lock) => useAppLock.setState((now) => ({lock: now.lock ?? lock}))
export async function lockAtStart() {
  if ((await readPrivacyChoices()).biometric) close('start')
}

const LONG_AWAY_MS = 3 * 60 * 1000

/** A phone keeps the app for days. By then somebody else may hold it. */
export const lockAtReturn = () =>
  onReturn((awayMs) => awayMs > LONG_AWAY_MS && locksAtReturn && close('return'))

/** A phone that has lost its lock lets its user in. */
export async function unlock() {
  if (!(await hasPhoneLock()) || (await confirmOwner('解锁 Ruvelo', {orCode: true}))) open()
}
