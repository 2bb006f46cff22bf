import {type UserProfile, userProfileSchema} from '@/api/schema/user'
import {createQueue} from '@/platform/queue'
import {deleteSecure, readSecure, writeSecure} from '@/platform/storage/secure-store'

const ACCESS_TOKEN = 'tolvane.accessToken'
const REFRESH_TOKEN = 'tolvane.refreshToken'
const USER = 'tolvane.user'
/** Stands there while somebody signs out. */
const LEAVING = 'tolvane.leaving'
const forgetAll = () => [ACCESS_TOKEN, REFRESH_TOKEN, USER, LEAVING].map(deleteSecure)

// One number for each sign-in. Work that began under an earlier one must not touch the tokens of the next.
let signIn = 0
export const currentSignIn = () => signIn

// Storage is touched by one piece of work at a time, so a late write can't land between another's two keys.
const inOrder = createQueue()

async function write(accessToken: string, refreshToken?: string) {
  await writeSecure(ACCESS_TOKEN, accessToken)
  if (refreshToken) await writeSecure(REFRESH_TOKEN, refreshToken)
}

export const authStore = {
  save(accessToken: string, refreshToken?: string) {
    signIn += 1
    return inOrder(async () => {
      try {
        // A sign-in can replace another person's. A browser's other tabs notice by the gap, and start anew.
        await deleteSecure(ACCESS_TOKEN)
        await deleteSecure(USER)
        await deleteSecure(LEAVING)
        // Beside the new access token, that of the last person would bring them back.
        if (refreshToken) await deleteSecure(REFRESH_TOKEN)
        await write(accessToken, refreshToken)
      } catch (error) {
        await Promise.allSettled(forgetAll())
        throw error
      }
    })
  },
  /** Stores renewed tokens, unless another sign-in or a sign-out came in between. */
  renew(during: number, accessToken: string, refreshToken: string) {
    return inOrder(async () => {
      if (during === signIn) await write(accessToken, refreshToken)
    })
  },
  clear() {
    signIn += 1
    return inOrder(async () => {
      await Promise.all(forgetAll())
    })
  },
  /** From here on the next start has nobody signed in, though the tokens are still needed for a moment. */
  noteLeaving: () => inOrder(() => writeSecure(LEAVING, 'yes')),
  /** Keeps the profile of whoever is signed in, for a start without a signal. */
  keepUser(user: UserProfile) {
    const during = signIn
    return inOrder(async () => {
      if (during === signIn) await writeSecure(USER, JSON.stringify(user))
    })
  },
}

/** As last seen; nothing when it was never kept or can't be read any more. */
export async function getKeptUser() {
  const text = await inOrder(() => readSecure(USER))
  try {
    return userProfileSchema.safeParse(JSON.parse(text ?? '')).data
  } catch {
    return undefined
  }
}

export const isLeaving = () => inOrder(async () => (await readSecure(LEAVING)) !== null)
export const getAccessToken = () => inOrder(() => readSecure(ACCESS_TOKEN))
export const getRefreshToken = () => inOrder(() => readSecure(REFRESH_TOKEN))
