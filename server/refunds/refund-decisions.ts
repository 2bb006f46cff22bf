/*
 * Moves refunds on when their time has come, without a party asking for it. Both jobs get a refund
 * id, read the refund afresh and do nothing unless it still has the status they were added for, so
 * a job left over from an earlier state is harmless. The first job's step into platform_review
 * adds the second, so a timed-out request gets its verdict on the same path as an escalated one.
 */
import {createBookingNotices} from '@/server/bookings/booking-records'
import type {Server} from '@/server/server'
import {createRefundEvidence} from './refund-evidence'
import {openRefunds, type StoredRefund, wasAskedEarly} from './refund-records'
import {createRefundSteps} from './refund-steps'
import {verdictOn} from './refund-verdict'

/** What the platform does about refunds on which the two parties don't agree, or one of them is silent. */
export function decideRefunds(server: Server) {
  const {records, schedule} = server
  const refunds = openRefunds(records)
  const evidence = createRefundEvidence(records)
  const {bookingOf, step, grant} = createRefundSteps(server)
  const tell = createBookingNotices(server)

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

  schedule.handle('refund-case', (id) => {
    const refund = refunds.get(id)
    if (refund?.status !== 'platform_review') return
    const booking = bookingOf(refund)
    const verdict = verdictOn(refund, booking, evidence.of(refund.assetIds))
    // Too early to tell: the job is added again and weighs the case anew when it next runs.
    if (verdict === 'wait') schedule.add('refund-case', id)
    else if (verdict === 'returned') {
      const note = '预约者没有提出异议，平台确认款项已线下退还'
      step(refund, 'platform', {status: 'refunded', action: 'refund', note})
      tellBoth(refund, '平台已确认退款完成')
    } else if (verdict === 'support') {
      // The refund becomes approved first. If the booking's paymentStatus is 'paid', grant goes
      // straight on to refunded.
      grant(refund, 'platform', 'support', '平台核实后支持本次退款')
      tellBoth(refund, '平台已支持退款')
    } else {
      const again = wasAskedEarly(refund, booking) ? '。预约时间过后仍有问题，可以再次申请。' : ''
      const note = `现有说明和凭证不足以支持退款${again}`
      step(refund, 'platform', {status: 'denied', action: 'deny', note})
      tellBoth(refund, '平台未支持退款')
    }
  })
}
