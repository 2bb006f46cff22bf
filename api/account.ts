import {api, type CallOptions} from '@/api/wire/client'
import {onceFor} from '@/api/wire/once-for'
import {authStore} from '@/api/wire/tokens'
import {authResponseSchema, type UserProfile, userProfileSchema} from './schema/user'

async function signIn(url: string, credentials: object, options?: CallOptions): Promise<UserProfile> {
  const {accessToken, refreshToken, user} = authResponseSchema.parse(await api.ask(url, credentials, options))
  await authStore.save(accessToken, refreshToken)
  return user
}

export const loginWithPassword = (account: string, password: string) =>
  signIn('/auth/password-login', {account, password})
export const requestSmsCode = (phone: string) => api.ask('/auth/sms-code', {phone})
/** A code is good for one sign-in. With the key of its first attempt, a retry fetches the answer that was lost. */
export const loginWithSms = (phone: string, code: string, key?: string) =>
  signIn('/auth/sms-login', {phone, code}, onceFor(key))
export const registerAccount = (account: string, password: string, nickname: string) =>
  signIn('/auth/register', {account, password, nickname})
export const loginWithWechatCode = (code: string, devUserId?: string) =>
  signIn('/auth/wechat-login', {code, devUserId})

// An answer without an envelope comes from a network's own login page and says nothing about the profile.
export const fetchMe = async () => userProfileSchema.parse(await api.get('/me', {enveloped: true}))
export const updateMyProfile = async (changes: Partial<UserProfile>) =>
  userProfileSchema.parse(await api.put('/me/profile', changes))
