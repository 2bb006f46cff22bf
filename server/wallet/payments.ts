import {z} from 'zod'
import {hundredthsOf} from '@/api/schema/settlement'
import type {Account} from '@/server/accounts/accounts'
import type {Records} from '@/server/records'
import {found, refuse} from '@/server/refusal'

/** How the orders of one business type are settled. */
type Payable = {
  /** What the user owes for the record, as decimal text. Refuses when it isn't theirs to pay, or not any more. */
  amountDue: (user: Account, bizId: string) => string
  /** The money has arrived: the record is paid from now on. */
  paid: (user: Account, bizId: string) => void
}

const orderSchema = z.object({
  id: z.string(),
  bizType: z.string(),
  bizId: z.string(),
  payerId: z.string(),
  /** Whole hundredths. */
  amount: z.int().positive(),
  paid: z.boolean(),
})

const AMOUNT_CHANGED = '金额刚刚有变化，请刷新后重新支付。'

/** Test payments for the records of all families. A record has one order, so it is paid at most once. */
export function createPayments(records: Records) {
  const orders = records.collection('payment-orders', orderSchema)
  const payables = new Map<string, Payable>()
  const payableOf = (bizType: string) => found(payables.get(bizType), '这类订单不能在这里支付。')

  return {
    /** A family says how its business type is paid. */
    accept: (bizType: string, payable: Payable) => void payables.set(bizType, payable),

    order(user: Account, bizType: string, bizId: string, amount: number | undefined) {
      const id = `${bizType}-${bizId}`
      if (orders.get(id)?.paid) refuse(409, '这笔订单已经支付过了。')
      const due = hundredthsOf(payableOf(bizType).amountDue(user, bizId))
      if (due === undefined || amount !== due) refuse(409, AMOUNT_CHANGED)
      return orders.put({id, bizType, bizId, payerId: user.id, amount: due, paid: false})
    },

    /** A phone that missed the first answer may report the same payment again. */
    settle(user: Account, id: string) {
      const order = orders.get(id)
      if (order?.payerId !== user.id) refuse(404, '没有找到这笔支付，请重新发起。')
      if (order.paid) return order
      const payable = payableOf(order.bizType)
      if (hundredthsOf(payable.amountDue(user, order.bizId)) !== order.amount) refuse(409, AMOUNT_CHANGED)
      payable.paid(user, order.bizId)
      return orders.put({...order, paid: true})
    },
  }
}
