import {create} from 'zustand'
import {fetchMe, loginWithPassword, loginWithSms, loginWithWechatCode, registerAccount} from './account'
import {setAuthExpiredHandler} from './client'
import {mayHaveArrived, toApiError} from './error'
import {failureText} from './failure-text'
import {queryClient} from './query-client'
import type {UserProfile} from './schema/user'
import {authStore, getAccessToken} from './tokens'

type AuthState = {
  initialized: boolean
  loading: boolean
  user: UserProfile | null
  error: string | null
  bootstrap: () => Promise<void>
  login: (account: string, password: string) => Promise<void>
  loginWithSms: (phone: string, code: string) => Promise<void>
  loginWithWechat: (code: string) => Promise<void>
  register: (account: string, password: string, nickname: string) => Promise<void>
  logout: () => Promise<void>
  setUser: (user: UserProfile) => void
}

/** Who is signed in, and the only place that changes it. */
export const useAuth = create<AuthState>((set) => {
  async function enter(signIn: () => Promise<UserProfile>, fallback: string) {
    set({loading: true, error: null})
    try {
      const user = await signIn()
      forgetAccountData()
      set({user, loading: false, initialized: true})
    } catch (error) {
      set({loading: false, error: failureText(error, fallback)})
      throw error
    }
  }

  return {
    initialized: false,
    loading: false,
    user: null,
    error: null,
    bootstrap: async () => set(await restore(() => set({loading: true, error: null}))),
    login: (account, password) => enter(() => loginWithPassword(account, password), '登录失败，请重试。'),
    loginWithSms: (phone, code) => enter(() => loginWithSms(phone, code), '验证码登录失败，请重试。'),
    loginWithWechat: (code) => enter(() => loginWithWechatCode(code), '微信登录失败，请重试。'),
    register: (account, password, nickname) =>
      enter(() => registerAccount(account, password, nickname), '注册失败，请重试。'),
    logout: signOut,
    setUser: (user) => set({user}),
  }
})

async function restore(onLoading: () => void): Promise<Partial<AuthState>> {
  const signedOut = {initialized: true, loading: false, user: null}
  let token: string | null
  try {
    token = await getAccessToken()
  } catch {
    return {
      ...signedOut,
      error: '无法读取安全登录信息，请重新打开应用；若仍失败，请重新安装正确签名的客户端。',
    }
  }
  if (!token) return signedOut
  onLoading()
  try {
    return {...signedOut, user: await fetchMe()}
  } catch (error) {
    // A village without signal in the morning must not cost anybody their sign-in.
    if (mayHaveArrived(error)) return {...signedOut, error: toApiError(error).message}
  }
  try {
    await authStore.clear()
    return signedOut
  } catch {
    return {...signedOut, error: '无法访问安全登录信息，请重新打开应用。'}
  }
}

const resets = new Set<() => void>()
/** Registers what a store must forget when another person signs in or nobody is left. */
export function onAccountChange(reset: () => void) {
  resets.add(reset)
  return () => void resets.delete(reset)
}

const lastWork = new Set<() => Promise<unknown>>()
/** Registers work that needs the server once more in the name of the person who signs out. */
export function beforeSignOut(work: () => Promise<unknown>) {
  lastWork.add(work)
  return () => void lastWork.delete(work)
}

function forgetAccountData() {
  queryClient.clear()
  for (const reset of resets)
    try {
      reset()
    } catch (error) {
      // The others must forget all the same, and the next person must get in.
      console.error('[session] reset failed', error)
    }
}

const LAST_WORK_LIMIT_MS = 3000

async function finishLastWork() {
  const work = Promise.allSettled([...lastWork].map(async (run) => run()))
  await new Promise((resolve) => {
    const limit = setTimeout(resolve, LAST_WORK_LIMIT_MS)
    void work.then(() => clearTimeout(limit)).then(resolve)
  })
}

let leaving: Promise<void> | undefined

function signOut(): Promise<void> {
  leaving ??= leave().finally(() => {
    leaving = undefined
  })
  return leaving
}

async function leave() {
  if (useAuth.getState().user) await finishLastWork()
  await authStore.clear()
  forgetUser()
}

function forgetUser() {
  useAuth.setState({user: null, error: null, initialized: true})
  forgetAccountData()
}

/**
 * After a refused renewal the tokens are gone and the server hears nobody any more. When it was the last work
 * of a sign-out that was refused, that sign-out goes on by itself.
 */
async function expire() {
  if (!leaving) forgetUser()
}

setAuthExpiredHandler(expire)
