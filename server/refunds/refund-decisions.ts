import {createBookingNotices} from '@/server/bookings/booking-records'
import type {Server} from '@/server/server'
import {createRefundEvidence} from './refund-evidence'
import {openRefunds, RESPONSE_MS, type StoredRefund} from './refund-records'
import {createRefundSteps} from './refund-steps'

/** What the platform does about refunds on which the two parties don't agree, or one of them is silent. */
export function decideRefunds(server: Server) {
  const {records, schedule, notify} = server
  const refunds = openRefunds(records)
  const evidence = createRefundEvidence(records)
  const {bookingOf, step, grant} = createRefundSteps(server)
  const tell = createBookingNotices(notify)

  function tellBoth(refund: StoredRefund, heading: string) {
    const booking = bookingOf(refund)
    for (const party of [booking.customerId, booking.publisherId])
      tell(party, booking, heading, `退款 ¥${refund.amount}`)
  }

  schedule.handle('refund-deadline', (id) => {
    const refund = refunds.get(id)
    if (refund?.status !== 'pending') return
    const note = '服务方没有在期限内处理，已自动转平台审核'
    step(refund, 'platform', {status: 'platform_review', action: 'timeout', note})
    tellBoth(refund, '退款超时已转平台')
  })

  /** What staff would find: reasons that speak for themselves, and reasons with evidence. */
  function isSupported(refund: StoredRefund) {
    const {events, reasonType} = refund
    // What the publisher has agreed to once is owed, also when it was never handed over.
    if (events.some(({action}) => action === 'approve')) return true
    if (reasonType === 'not_provided') return true
    // Somebody who speaks against it has agreed to nothing.
    if (reasonType === 'agreed' && !events.some(({actorRole}) => actorRole === 'provider')) return true
    if (reasonType === 'personal') return false
    const {customerId} = bookingOf(refund)
    return evidence.of(refund.assetIds).some(({uploaderId}) => uploaderId === customerId)
  }

  /** The publisher was to hand the money back, asks for a decision, and the customer says nothing against it. */
  function isReturned({events}: StoredRefund) {
    const agreed = events.findLastIndex(({action}) => action === 'approve' || action === 'support')
    const since = events.slice(agreed + 1).map(({actorRole}) => actorRole)
    return agreed >= 0 && since.includes('provider') && !since.includes('customer')
  }

  schedule.handle('refund-case', (id) => {
    const refund = refunds.get(id)
    if (refund?.status !== 'platform_review') return
    if (isReturned(refund)) {
      const until = Date.parse(refund.events.at(-1)?.createdAt ?? '') + RESPONSE_MS
      if (Date.now() < until) return schedule.add('refund-case', id, until)
      const note = '预约者没有提出异议，平台确认款项已线下退还'
      step(refund, 'platform', {status: 'refunded', action: 'refund', note})
      tellBoth(refund, '平台已确认退款完成')
    } else if (isSupported(refund)) {
      grant(refund, 'platform', 'support', '平台核实后支持本次退款')
      tellBoth(refund, '平台已支持退款')
    } else {
      step(refund, 'platform', {status: 'denied', action: 'deny', note: '现有说明和凭证不足以支持退款'})
      tellBoth(refund, '平台未支持退款')
    }
  })
}
