import {z} from 'zod'
import {endOfSchedule} from '@/api/schema/booking'
import {isPaid} from '@/api/schema/booking-steps'
import {type RefundEligibility, refundEventSchema, refundRecordSchema} from '@/api/schema/refund'
import {hundredthsOf, sumOf} from '@/api/schema/settlement'
import {DAY_MS, shanghaiTime} from '@/api/schema/values/times'
import type {StoredBooking} from '@/server/bookings/booking-records'
import type {Records} from '@/server/records'

/** How long after the service a refund can be asked of the publisher; then only the platform helps. */
const REQUEST_MS = 7 * DAY_MS
/** How long each side has for an answer to the other one. */
export const RESPONSE_MS = 2 * DAY_MS

const storedRefundSchema = refundRecordSchema.extend({
  assetIds: z.array(z.string()),
  events: z.array(refundEventSchema),
})
export type StoredRefund = z.infer<typeof storedRefundSchema>

export const openRefunds = (records: Records) => records.collection('refunds', storedRefundSchema)

/** What has been returned, and what can still be asked for, in whole hundredths. */
export function amountsOf(booking: StoredBooking, history: StoredRefund[]) {
  const refunded = sumOf(history.filter(({status}) => status === 'refunded').map(({amount}) => amount))
  return {refunded, refundable: isPaid(booking) ? (hundredthsOf(booking.amount) ?? 0) - refunded : 0}
}

type Asked = Pick<StoredRefund, 'createdAt'>
type Booked = Pick<StoredBooking, 'schedule'>

/** Before the booked time was over: that says nothing about how the service went. */
export const wasAskedEarly = ({createdAt}: Asked, {schedule}: Booked) => createdAt < endOfSchedule(schedule)

/** Whether a denial rules out another request. Those from after the booked time do, or one could ask for ever. */
export const isDenialFinal = (denied: Asked, booking: Booked, now = Date.now()) =>
  !wasAskedEarly(denied, booking) || shanghaiTime(now) < endOfSchedule(booking.schedule)

export function eligibilityOf(booking: StoredBooking, history: StoredRefund[]): RefundEligibility {
  const no = (reason: string) => ({canRequest: false, contactPlatform: false, reason})
  const [latest] = history
  if (latest?.status === 'denied') {
    if (isDenialFinal(latest, booking)) return no('平台已处理过这笔订单的退款，不能再次申请。')
  } else if (latest && latest.status !== 'refunded') return no('已有一笔退款正在处理。')
  if (!isPaid(booking)) return no('订单还没有付款，可以直接取消预约。')
  if (amountsOf(booking, history).refundable === 0) return no('订单金额已全部退还。')
  if (booking.status === 'confirmed')
    return {canRequest: true, contactPlatform: false, reason: '可以向服务方申请退款。'}
  if (booking.status !== 'completed') return no('服务方还没有接受预约，可以直接取消。')
  const until = Date.parse(booking.completedAt ?? booking.changedAt) + REQUEST_MS
  const deadline = shanghaiTime(until)
  return Date.now() < until
    ? {canRequest: true, contactPlatform: false, reason: '服务完成后 7 天内可以申请退款。', deadline}
    : {canRequest: false, contactPlatform: true, reason: '已超过 7 天，请联系平台售后。', deadline}
}
