import {z} from 'zod'
import {api} from '@/api/wire/client'
import {path} from '@/api/wire/path'

type Payment = {
  bizType: 'live_task_sponsorship' | 'ability_booking' | 'hometown_campaign'
  bizId: string
  /** As the record holds it: decimal text or a number. */
  amount: string | number
}

/** Stands wherever somebody is about to pay in this way. */
export const TEST_PAYMENT = '当前为测试支付环境，不会真实扣款。'

/** Pays a record with a test result. No money moves. */
export async function payForTest({amount, bizType, bizId}: Payment) {
  const order = z.object({id: z.string()}).parse(await api.post('/payment-orders', {amount, bizType, bizId}))
  return api.post(path`/payment-orders/${order.id}/mock-result`, {result: 'success'})
}
