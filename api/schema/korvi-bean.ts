/*
 * Checks an account's amounts and the packages on offer with zod; every number goes through
 * numberFromText, and the types are inferred so that they can't drift from the schemas.
 */
import {z} from 'zod'
import {numberFromText} from '@/api/schema/values/number-from-text'

export const korviBeanAccountSchema = z.object({
  balance: numberFromText,
  totalPurchased: numberFromText,
  totalSpent: numberFromText,
})
export type KorviBeanAccount = z.infer<typeof korviBeanAccountSchema>

export const korviBeanPackageSchema = z.object({
  id: z.string(),
  beans: numberFromText,
  /** In yuan. */
  price: numberFromText,
  recommended: z.boolean(),
})
export type KorviBeanPackage = z.infer<typeof korviBeanPackageSchema>
