import {z} from 'zod'
import {statusTextSchema} from './business-status'

/** All amounts are decimal texts; the frozen and the available part add up to the balance. */
export const walletBalanceSchema = z.object({
  balanceAmount: z.string(),
  frozenAmount: z.string(),
  availableAmount: z.string(),
})
export type WalletBalance = z.infer<typeof walletBalanceSchema>

export const walletRecordSchema = z.object({
  id: z.string(),
  title: z.string(),
  amount: z.string(),
  /** "in" for money received; anything else is money going out. */
  direction: z.string(),
  recordType: z.string(),
  status: z.string(),
  statusText: statusTextSchema,
  createdAt: z.string(),
})
export type WalletRecord = z.infer<typeof walletRecordSchema>

export const walletOrderSchema = z.object({
  amount: z
    .number()
    .positive('金额必须大于 0。')
    .max(1000000, '单笔最多 100 万元，请分次办理。')
    .refine((amount) => Number(amount.toFixed(2)) === amount, '金额最多两位小数。'),
})
