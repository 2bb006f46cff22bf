import {deleteSecure, readSecure, writeSecure} from '@/platform/secure-store'

const ACCESS_TOKEN = 'tolvane.accessToken'
const REFRESH_TOKEN = 'tolvane.refreshToken'

// One number for each sign-in. Work that began under an earlier one must not touch the tokens of the next.
let signIn = 0
export const currentSignIn = () => signIn

// Storage is touched by one piece of work at a time, so a late write can't land between another's two keys.
let last: Promise<unknown> = Promise.resolve()
function inOrder<T>(work: () => Promise<T>): Promise<T> {
  const result = last.then(work)
  last = result.catch(() => undefined)
  return result
}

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
        await write(accessToken, refreshToken)
      } catch (error) {
        // The new access token beside the last person's refresh token would bring that person back.
        await Promise.allSettled([deleteSecure(ACCESS_TOKEN), deleteSecure(REFRESH_TOKEN)])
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
      await Promise.all([deleteSecure(ACCESS_TOKEN), deleteSecure(REFRESH_TOKEN)])
    })
  },
}

export const getAccessToken = () => inOrder(() => readSecure(ACCESS_TOKEN))
export const getRefreshToken = () => inOrder(() => readSecure(REFRESH_TOKEN))
