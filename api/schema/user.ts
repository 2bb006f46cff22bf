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
  idCardNo: optionalText,
  homeLocation: optionalText,
  countyName: optionalText,
  contactAddress: optionalText,
  emergencyContactName: optionalText,
  emergencyContactPhone: optionalText,
  helperTags: optionalText,
  profileNote: optionalText,
  status: z.string(),
  privacyVersion: optionalText,
  privacyConsentedAt: optionalText,
})
export type UserProfile = z.infer<typeof userProfileSchema>

export const authResponseSchema = z.object({
  token: z.string(),
  accessToken: z.string(),
  refreshToken: z.string(),
  user: userProfileSchema,
})
export type AuthResponse = z.infer<typeof authResponseSchema>
