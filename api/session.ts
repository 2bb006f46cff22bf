import {create} from 'zustand'
import {setAuthExpiredHandler} from '@/api/wire/client'
import {mayHaveArrived, toApiError} from '@/api/wire/error'
import {failureText} from '@/api/wire/failure-text'
import {queryClient} from '@/api/wire/query-client'
import {authStore, getAccessToken, getKeptUser, isLeaving} from '@/api/wire/tokens'
import {untilAnswered} from '@/api/wire/until-answered'
import {fetchMe, loginWithPassword, loginWithSms, loginWithWechatCode, registerAccount} from './account'
import type {UserProfile} from './schema/user'

type AuthState = {
  initialized: boolean
  loading: boolean
  user: UserProfile | null
  error: string | null
  bootstrap: () => Promise<void>
  login: (account: string, password: string) => Promise<void>
  loginWithSms: (phone: string, code: string, key?: string) => Promise<void>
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
      keep(user)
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
    bootstrap,
    login: (account, password) => enter(() => loginWithPassword(account, password), '登录失败，请重试。'),
    loginWithSms: (phone, code, key) =>
      enter(() => loginWithSms(phone, code, key), '验证码登录失败，请重试。'),
    loginWithWechat: (code) => enter(() => loginWithWechatCode(code), '微信登录失败，请重试。'),
    register: (account, password, nickname) =>
      enter(() => registerAccount(account, password, nickname), '注册失败，请重试。'),
    logout: signOut,
    setUser: (user) => {
      set({user})
      keep(user)
    },
  }
})

const keep = (user: UserProfile) =>
  void authStore.keepUser(user).catch((error: unknown) => console.warn('[session] profile not kept', error))

/** Neither a village without signal in the morning nor a busy server must cost anybody their sign-in. */
const isUndecided = (error: unknown) => mayHaveArrived(error) || (toApiError(error).status ?? 0) >= 500

/** Somebody whom an earlier run knew gets in at once, whatever the signal: this asks the server about them. */
async function renewProfile(kept: UserProfile) {
  const isCurrent = () => useAuth.getState().user === kept
  try {
    const user = await untilAnswered(fetchMe, {isWanted: isCurrent})
    if (isCurrent()) useAuth.getState().setUser(user)
  } catch (error) {
    if (isCurrent() && !isUndecided(error)) await signOut()
  }
}

async function bootstrap(): Promise<void> {
  const begin = (state: Partial<AuthState>) => {
    useAuth.setState({initialized: true, loading: false, user: null, ...state})
  }
  async function beginWithNobody() {
    try {
      await authStore.clear()
      begin({})
    } catch {
      begin({error: '无法访问安全登录信息，请重新打开应用。'})
    }
  }
  let token: string | null
  let kept: UserProfile | undefined
  let hasLeft: boolean
  try {
    token = await getAccessToken()
    kept = await getKeptUser()
    hasLeft = await isLeaving()
  } catch {
    return begin({
      error: '无法读取安全登录信息，请重新打开应用；若仍失败，请重新安装正确签名的客户端。',
    })
  }
  if (!token) return begin({})
  if (hasLeft) return beginWithNobody()
  if (kept) {
    begin({user: kept, error: null})
    return void renewProfile(kept)
  }
  useAuth.setState({loading: true, error: null})
  try {
    const user = await fetchMe()
    begin({user})
    return keep(user)
  } catch (error) {
    if (isUndecided(error)) return begin({error: toApiError(error).message})
  }
  return beginWithNobody()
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
  if (useAuth.getState().user) {
    // On a dead line the last work takes seconds, and whoever closes the app meanwhile has left it all the same.
    await authStore.noteLeaving().catch(() => {})
    await finishLastWork()
  }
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
