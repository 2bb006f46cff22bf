/**
 * Defines the one form that both sign-in modes share and decides whether it may be sent; the
 * fields of the other mode are ignored.
 */
export type LoginMode = 'sms' | 'password'

export type LoginForm = {
  mode: LoginMode
  phone: string
  account: string
  /** The SMS code or the password. */
  secret: string
  agreed: boolean
}

export const isPhone = (text: string) => /^1\d{10}$/.test(text)

export function isComplete({mode, phone, account, secret, agreed}: LoginForm) {
  if (!agreed) return false
  return mode === 'sms'
    ? isPhone(phone) && /^\d{6}$/.test(secret)
    : account.trim().length >= 3 && secret.length >= 8
}
