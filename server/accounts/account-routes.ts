/*
 * Connects the sign-in and profile addresses to the sign-in logic and checks what people send. The
 * routes for signing in go through `open`, which parses the body and answers inside a records
 * transaction. The two profile routes receive the user from the server instead.
 */
import {z} from 'zod'
import {KEY_HEADER} from '@/api/schema/submission-key'
import {identitySchema, userProfileSchema} from '@/api/schema/user'
import {refuse} from '@/server/refusal'
import {bodyOf} from '@/server/routes'
import type {Server} from '@/server/server'
import {ownProfile} from './accounts'

const phone = z.string().regex(/^1\d{10}$/, '请输入 11 位手机号。')
const password = z.string().min(8, '密码至少 8 位。').max(72)
const nickname = z.string().trim().min(1, '请填写昵称。').max(80, '昵称最多 80 个字。')
/**
 * Trimming and lower-casing come before the pattern, so " Chen.Lei " passes as "chen.lei", the
 * form in which names are looked up.
 */
const account = z
  .string()
  .trim()
  .toLowerCase()
  .regex(/^[a-z0-9_.-]{3,32}$/, '账号请用 3-32 位字母、数字、下划线、点或短横线。')

/** What people may change about themselves. The phone is what they sign in with, which takes a code. */
const changesSchema = userProfileSchema
  .omit({id: true, status: true, phone: true})
  .extend({
    nickname,
    account,
    helperTags: z.string().max(500, '擅长的手艺最多 500 个字。').nullish(),
    realName: identitySchema.shape.realName.nullish(),
    idCardNo: identitySchema.shape.idCardNo.nullish(),
  })
  .partial()

export function accountRoutes({on, signIn, records}: Server) {
  // The body is parsed before the transaction starts, so a malformed one never gets that far. The
  // submission key is handed on too, and SMS login uses it to recognise a repeated request.
  const open = <S extends z.ZodType>(
    path: string,
    schema: S,
    answer: (body: z.infer<S>, key?: string) => unknown,
  ) =>
    on.raw('post', path, async (context) => {
      const body = schema.parse(await bodyOf(context))
      return records.transaction(() => answer(body, context.req.header(KEY_HEADER)))
    })

  open('/auth/sms-code', z.object({phone}), (body) => signIn.sendSmsCode(body.phone))
  open('/auth/sms-login', z.object({phone, code: z.string()}), (body, key) =>
    signIn.bySms(body.phone, body.code, key),
  )
  // The account is not held to the pattern for new names, since the lookup trims and lower-cases
  // it and takes a phone number as well.
  open('/auth/password-login', z.object({account: z.string(), password: z.string()}), (body) =>
    signIn.byPassword(body.account, body.password),
  )
  open('/auth/register', z.object({account, password, nickname}), (body) =>
    signIn.register(body.account, body.password, body.nickname),
  )
  open('/auth/wechat-login', z.object({code: z.string()}), () =>
    refuse(400, '这里还不能用微信登录，请用手机号或账号登录。'),
  )
  open('/auth/refresh', z.object({refreshToken: z.string()}), (body) => signIn.renew(body.refreshToken))

  on.get('/me', ({user}) => ownProfile(user))
  // Fields left out stay as they are, and a phone sent along is dropped by the schema.
  on.put('/me/profile', ({user, body}) => signIn.change(user, changesSchema.parse(body)))

  on.raw('get', '/app/icon-config', () => ({icons: {}, assets: {}}))
}
