import {randomUUID} from 'node:crypto'
import {shanghaiTime} from '@/api/schema/values/times'
import type {Account} from '@/server/accounts/accounts'
import {openBookings, type StoredBooking} from '@/server/bookings/booking-records'
import type {Foundation} from '@/server/foundation'
import {found} from '@/server/refusal'
import {amountsOf, openRefunds, type StoredRefund} from './refund-records'

type Role = 'customer' | 'provider' | 'platform'
type Step = {status?: StoredRefund['status']; action: string; note: string; assetIds?: string[]}

export const roleOf = (user: Account, {customerId}: StoredBooking): Role =>
  user.id === customerId ? 'customer' : 'provider'

/**
 * pending → approved, rejected or passed to the platform, which also happens when nobody answers in time. What
 * was paid by a test payment is returned at once, other money when the customer has it.
 */
export function createRefundSteps({records, schedule}: Foundation) {
  const bookings = openBookings(records)
  const refunds = openRefunds(records)
  const historyOf = (booking: StoredBooking) => refunds.newest(({bookingId}) => bookingId === booking.id)
  const bookingOf = (refund: StoredRefund) => found(bookings.get(refund.bookingId))

  /** Every step makes a new version and shows in the booking. */
  function step(refund: StoredRefund, actorRole: Role, {status, action, note, assetIds = []}: Step) {
    const now = shanghaiTime()
    const next = status ?? refund.status
    const changed = refunds.put({
      ...refund,
      status: next,
      version: refund.version + 1,
      assetIds: [...refund.assetIds, ...assetIds],
      events: [...refund.events, {actorRole, action, note, status: next, createdAt: now}],
    })
    // Whoever adds to a case is heard before it is decided.
    if (next === 'platform_review') schedule.add('refund-case', refund.id)

    const booking = bookingOf(refund)
    const {refunded, refundable} = amountsOf(booking, historyOf(booking))
    const isPartial = refunded > 0 && refundable > 0 && (next === 'refunded' || next === 'denied')
    // With a part returned, the service is still to come.
    const isCalledOff = next === 'refunded' && refundable === 0 && booking.status !== 'completed'
    bookings.put({
      ...booking,
      status: isCalledOff ? 'canceled' : booking.status,
      refundStatus: isPartial ? 'partially_refunded' : next,
      changedAt: now,
    })
    return changed
  }

  return {
    historyOf,
    bookingOf,
    step,

    /** The publisher or the platform agrees. Money that was handed over in person has to be returned in person. */
    grant(refund: StoredRefund, actorRole: Role, action: string, note: string) {
      const agreed = step(refund, actorRole, {status: 'approved', action, note})
      if (bookingOf(refund).paymentStatus !== 'paid') return agreed
      const returned = `本次测试退款¥${refund.amount}已完成，未发生真实资金划转`
      return step(agreed, 'platform', {status: 'refunded', action: 'refund', note: returned})
    },

    /** A paid booking that nobody had confirmed yet: its test payment goes back without being asked for. */
    returnPayment(user: Account, booking: StoredBooking) {
      const refund: StoredRefund = {
        id: randomUUID(),
        bookingId: booking.id,
        amount: booking.amount,
        reason: '待确认订单取消',
        status: 'refunded',
        version: 0,
        createdAt: shanghaiTime(),
        assetIds: [],
        events: [],
      }
      const note = '待确认订单已取消，测试支付已退回，未发生真实资金划转'
      step(refund, roleOf(user, booking), {status: 'refunded', action: 'cancel', note})
      return bookingOf(refund)
    },
  }
}
