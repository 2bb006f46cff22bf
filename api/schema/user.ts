import {z} from 'zod'

const optionalText = z.string().nullish()

export const userProfileSchema = z.object({
  id: z.string(),
  account: optionalText,
  nickname: z.string(),
  avatarUrl: optionalText,
  coverUrl: optionalText,
  phone: optionalText,
  realName: optionalText,
  /** The server gives it masked. */
  idCardNo: optionalText,
  homeLocation: optionalText,
  countyName: optionalText,
  contactAddress: optionalText,
  emergencyContactName: optionalText,
  emergencyContactPhone: optionalText,
  helperTags: optionalText,
  profileNote: optionalText,
  /** Off: others see the name and what was published, but neither place, trades, note nor machines. */
  profileVisible: z.boolean().nullish(),
  status: z.string(),
  privacyVersion: optionalText,
  privacyConsentedAt: optionalText,
})
export type UserProfile = z.infer<typeof userProfileSchema>

/** Who somebody is by law. Both texts together make a person verified. */
export const identitySchema = z.object({
  realName: z.string().trim().min(2, '请填写本人姓名，至少 2 个字。').max(80, '姓名最多 80 个字。'),
  idCardNo: z
    .string()
    .trim()
    .toUpperCase()
    .regex(/^(\d{15}|\d{17}[\dX])$/, '请输入 15 或 18 位身份证号码。'),
})

export const isVerified = (user?: UserProfile | null) => Boolean(user?.realName && user.idCardNo)

/** A number that is masked already stays as it is. */
export const maskedIdCardNo = (idCardNo: string) => `${idCardNo.slice(0, 4)}**********${idCardNo.slice(-4)}`

export const authResponseSchema = z.object({
  token: z.string(),
  accessToken: z.string(),
  refreshToken: z.string(),
  user: userProfileSchema,
})
export type AuthResponse = z.infer<typeof authResponseSchema>
