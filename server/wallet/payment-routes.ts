/*
 * Passes the app's payment orders to `payments`: the first route opens an order for a business
 * record, the second settles it.
 */
import {z} from 'zod'
import {hundredthsOf} from '@/api/schema/settlement'
import type {Server} from '@/server/server'

const newOrderSchema = z.object({
  amount: z.union([z.string(), z.number()]),
  bizType: z.string(),
  bizId: z.string(),
})

export function paymentRoutes({on, payments}: Server) {
  on.post('/payment-orders', ({user, body}) => {
    const {amount, bizType, bizId} = newOrderSchema.parse(body)
    // String() lets an amount sent as a number be read like one sent as text.
    const {id} = payments.order(user, bizType, bizId, hundredthsOf(String(amount)))
    return {id}
  })
  on.post('/payment-orders/:id/mock-result', ({user, params, body}) => {
    // Any result but 'success' fails here, before settling.
    z.object({result: z.literal('success')}).parse(body)
    const {id} = payments.settle(user, params.id)
    return {id, status: 'paid'}
  })
}
