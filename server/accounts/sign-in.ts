import {createHash, randomBytes, randomInt, randomUUID, scrypt, timingSafeEqual} from 'node:crypto'
import {promisify} from 'node:util'
import {z} from 'zod'
import type {AuthResponse} from '@/api/schema/user'
import type {Records} from '@/server/records'
import {refuse} from '@/server/refusal'
import {type Account, type createAccounts, numberIn, ownProfile} from './accounts'

const SMS_CODE_LIFE_MS = 5 * 60 * 1000
const SMS_CODE_TRIES = 5
/** Without a pause between codes, the few tries for each would add up until somebody else's sign-in is guessed. */
const SMS_CODE_PAUSE_MS = 60 * 1000

const digest = (secret: string) => createHash('sha256').update(secret).digest('hex')

/** Meanwhile others get their answers: somebody may try a hundred at once. */
const digestSlowly = promisify<string, string, number, Buffer>(scrypt)

export async function hashPassword(password: string) {
  const salt = randomBytes(16).toString('hex')
  return `${salt}:${(await digestSlowly(password, salt, 32)).toString('hex')}`
}

export async function isPassword(password: string, {passwordHash}: Account) {
  const [salt = '', hash = ''] = (passwordHash ?? '').split(':')
  const expected = Buffer.from(hash, 'hex')
  return expected.length === 32 && timingSafeEqual(await digestSlowly(password, salt, 32), expected)
}

export function createSignIn(
  records: Records,
  accounts: ReturnType<typeof createAccounts>,
  accessTokenSeconds: number,
) {
  // A refresh token is kept as its digest, so the file alone signs nobody in.
  const renewals = records.collection('renewals', z.object({id: z.string(), userId: z.string()}))
  // Access tokens end with the process: phones renew them by themselves.
  const accessTokens = new Map<string, {userId: string; until: number}>()
  const smsCodes = new Map<string, {code: string; until: number; tries: number; usedBy?: string}>()

  function accessTokenFor(userId: string) {
    const now = Date.now()
    for (const [token, {until}] of accessTokens) if (until < now) accessTokens.delete(token)
    const token = randomBytes(24).toString('base64url')
    accessTokens.set(token, {userId, until: now + accessTokenSeconds * 1000})
    return token
  }

  function enter(account: Account): AuthResponse {
    const refreshToken = randomBytes(32).toString('base64url')
    renewals.put({id: digest(refreshToken), userId: account.id})
    const accessToken = accessTokenFor(account.id)
    return {token: accessToken, accessToken, refreshToken, user: ownProfile(account)}
  }

  function requireFree(name: string, userId?: string) {
    const holder = accounts.meantBy(name)
    if (holder && holder.id !== userId) refuse(409, '这个账号已被使用，请换一个。')
  }

  /** Everybody can read it, so it must not be the phone number. */
  function freeName(): string {
    const name = `linju${randomInt(1e5, 1e6)}`
    return accounts.meantBy(name) ? freeName() : name
  }

  return {
    accountOf(token: string | undefined): Account {
      const known = token ? accessTokens.get(token) : undefined
      const account = known && known.until > Date.now() ? accounts.get(known.userId) : undefined
      return account ?? refuse(401, '登录状态已失效，请重新登录。')
    },

    async byPassword(name: string, password: string) {
      const account = accounts.named(name)
      if (!account || !(await isPassword(password, account)))
        refuse(401, '账号或密码不正确。第一次使用，请用手机验证码登录。')
      return enter(accounts.get(account.id) ?? account)
    },

    /** There is no SMS service on one machine: whoever runs the server reads the code. */
    sendSmsCode(phone: string) {
      const now = Date.now()
      for (const [known, {until}] of smsCodes) if (until < now) smsCodes.delete(known)
      const last = smsCodes.get(phone)
      if (last && !last.usedBy && last.until > now + SMS_CODE_LIFE_MS - SMS_CODE_PAUSE_MS)
        refuse(409, '验证码刚刚发过，请先查看短信，或一分钟后再获取。')
      const code = String(randomInt(1000000)).padStart(6, '0')
      smsCodes.set(phone, {code, until: now + SMS_CODE_LIFE_MS, tries: 0})
      console.log(`验证码 ${code}（手机号 ${phone}，5 分钟内有效）`)
    },

    /**
     * A phone that nobody has yet signs up by its first sign-in. A code is good for one, which asks with the same key
     * again when it has missed the answer.
     */
    bySms(phone: string, code: string, key: string = randomUUID()) {
      const sent = smsCodes.get(phone)
      if (!sent || sent.until < Date.now() || (sent.usedBy ?? key) !== key)
        refuse(401, '验证码已过期，请重新获取。')
      if (sent.tries >= SMS_CODE_TRIES) refuse(401, '输错次数过多，请重新获取验证码。')
      sent.tries += 1
      if (sent.code !== code) refuse(401, '验证码不正确，请重新输入。')
      sent.usedBy = key
      const known = accounts.all().find((account) => account.phone === phone)
      const person = known ?? {id: randomUUID(), nickname: `邻居${phone.slice(-4)}`, phone, status: 'active'}
      return enter(person.account ? person : accounts.put({...person, account: freeName()}))
    },

    async register(name: string, password: string, nickname: string) {
      requireFree(name)
      const passwordHash = await hashPassword(password)
      // Somebody else may have taken it meanwhile.
      requireFree(name)
      const person = {id: randomUUID(), account: name, nickname, status: 'active', passwordHash}
      return records.transaction(() => enter(accounts.put(person)))
    },

    change(account: Account, changes: Partial<Account>) {
      const name = changes.account
      if (name && name !== account.account) {
        const number = numberIn(name)
        if (number && number !== account.phone) refuse(409, '不能用别人的手机号作账号，请换一个。')
        requireFree(name, account.id)
      }
      return ownProfile(accounts.put({...account, ...changes}))
    },

    /** The refresh token stays as it is: an answer lost on a weak signal must not lock anybody out. */
    renew(refreshToken: string) {
      const renewal = renewals.get(digest(refreshToken))
      if (!renewal) refuse(401, '登录状态已失效，请重新登录。')
      return {accessToken: accessTokenFor(renewal.userId), refreshToken}
    },
  }
}
