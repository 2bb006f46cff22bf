/*
 * Decides what the customer and the publisher may do about a refund, and builds the view of it
 * that they get. A request creates the refund; supplements and actions must name the newest refund
 * and the version that the sender saw. Methods check first and throw on a refusal, then store
 * through step or grant, which also update the booking, and tell the other party last. A refusal
 * by these checks therefore changes nothing and notifies nobody.
 */
import {randomUUID} from 'node:crypto'
import {
  type RefundAction,
  type RefundActionRequest,
  type RefundCase,
  refundRecordSchema,
  type RefundRequest,
  type RefundSupplement,
} from '@/api/schema/refund'
import {refundAmountCents, refundAmountError, refundFormError} from '@/api/schema/refund-rules'
import {yuanText} from '@/api/schema/settlement'
import {shanghaiTime} from '@/api/schema/values/times'
import type {Account} from '@/server/accounts/accounts'
import {createBookingNotices, otherParty, type StoredBooking} from '@/server/bookings/booking-records'
import type {Foundation} from '@/server/foundation'
import {refuse} from '@/server/refusal'
import {createRefundEvidence} from './refund-evidence'
import {amountsOf, eligibilityOf, RESPONSE_MS, type StoredRefund} from './refund-records'
import {createRefundSteps, roleOf} from './refund-steps'

type Status = StoredRefund['status']

/** While the publisher is to act, only the customer adds to the case. */
const asking: Status[] = ['pending', 'approved']

/**
 * Throws a 400 with the form's own message, so the server refuses a note for the same reason as
 * the form check does.
 */
function expectNote(note: string, request = false, reasonType = '') {
  const error = refundFormError({pending: false, note, request, reasonType})
  if (error) refuse(400, error)
}

/**
 * A 409 rather than a 400: the request may have been right for the state that the sender last saw.
 */
function expectStatus({status}: StoredRefund, ...allowed: Status[]) {
  if (!allowed.includes(status)) refuse(409, '退款已经不在这一步了，请刷新后查看。')
}

/** What the two parties of a booking can do about its refund. */
export function createRefundRules(server: Foundation) {
  const {records, schedule} = server
  const {historyOf, step, grant} = createRefundSteps(server)
  const evidence = createRefundEvidence(records)
  const tell = createBookingNotices(server)

  /** Nobody acts on a state that they have not seen. */
  function current(booking: StoredBooking, refundId: string, version: number) {
    // The history starts with the newest refund, and an older one can't be acted on. A new request
    // is stored as version 1; once the publisher rejects it, it is version 2, and an action that
    // still says 1 is refused.
    const [refund] = historyOf(booking)
    if (refund?.id !== refundId || refund.version !== version)
      refuse(409, '退款状态刚刚有变化，请查看最新进展后再操作。')
    return refund
  }

  const actions: Record<
    RefundAction,
    (user: Account, booking: StoredBooking, refund: StoredRefund, note: string, assetIds: string[]) => void
  > = {
    approve(user, booking, refund, note) {
      if (user.id !== booking.publisherId) refuse(403, '由服务方处理退款申请。')
      expectStatus(refund, 'pending')
      // For a booking whose paymentStatus is 'paid' this comes back as refunded, otherwise as
      // approved. The notice has to follow the result: in the second case the customer must still
      // confirm the money.
      const {status} = grant(refund, 'provider', 'approve', note || '同意退款')
      const next = status === 'refunded' ? '测试退款已完成' : '请线下收款后确认到账'
      tell(booking.customerId, booking, '服务方已同意退款', `退款 ¥${refund.amount}，${next}。`, user)
    },
    reject(user, booking, refund, note, ids) {
      if (user.id !== booking.publisherId) refuse(403, '由服务方处理退款申请。')
      expectStatus(refund, 'pending')
      expectNote(note)
      // Comes before step because it throws on an unusable id, and the refund then stays as it
      // was.
      const assetIds = evidence.attach(user, booking.id, ids, refund.assetIds)
      step(refund, 'provider', {status: 'rejected', action: 'reject', note, assetIds})
      tell(booking.customerId, booking, '服务方未同意退款', '可以补充凭证，或申请平台介入。', user)
    },
    received(user, booking, refund, note) {
      if (user.id !== booking.customerId) refuse(403, '由预约的人确认到账。')
      expectStatus(refund, 'approved')
      step(refund, 'customer', {status: 'refunded', action: 'received', note: note || '已收到退款'})
      tell(booking.publisherId, booking, '对方已确认退款到账', `退款 ¥${refund.amount}`, user)
    },
    escalate(user, booking, refund, note) {
      // Either party may escalate, so the user isn't compared with one side as in the other
      // actions.
      expectStatus(refund, 'pending', 'rejected', 'approved')
      if (!note) refuse(400, '请填写具体说明')
      const role = roleOf(user, booking)
      step(refund, role, {status: 'platform_review', action: 'escalate', note})
      // step stores a copy, so refund.status is still the one before the escalation. A provider
      // who escalates an approved refund is taken to say that the money was returned, and the
      // customer has the 48 hours of RESPONSE_MS to object.
      const isSaidToBeReturned = role === 'provider' && refund.status === 'approved'
      const next = isSaidToBeReturned ? '没有收到的话，请在 48 小时内补充凭证' : '有凭证请尽快补充'
      tell(otherParty(user, booking), booking, '退款已申请平台介入', `退款 ¥${refund.amount}，${next}`, user)
    },
  }

  return {
    caseFor(user: Account, booking: StoredBooking, refundId?: string): RefundCase {
      const history = historyOf(booking)
      const {refunded, refundable} = amountsOf(booking, history)
      const eligibility = user.id === booking.customerId ? eligibilityOf(booking, history) : undefined
      const mayStart = eligibility?.canRequest || eligibility?.contactPlatform
      // With nothing shown, the customer's panel offers a new request.
      const latest = mayStart ? undefined : history[0]
      // A refund asked for by id is shown even when a new request is possible, so a finished one
      // stays readable.
      const shown = refundId ? history.find(({id}) => id === refundId) : latest
      if (refundId && !shown) refuse(404, '没有找到这笔退款。')
      return {
        refund: shown ? refundRecordSchema.parse(shown) : null,
        evidence: evidence.of(shown?.assetIds ?? []),
        chatEvidence: [],
        eligibility,
        refundedAmount: yuanText(refunded),
        refundableAmount: yuanText(refundable),
        history: history.map((refund) => refundRecordSchema.parse(refund)),
        events: shown?.events ?? [],
      }
    },

    request(user: Account, booking: StoredBooking, request: RefundRequest) {
      if (user.id !== booking.customerId) refuse(403, '由预约的人申请退款。')
      const history = historyOf(booking)
      const {canRequest, contactPlatform, reason: why} = eligibilityOf(booking, history)
      // Past the seven days contactPlatform is set instead of canRequest. Such a request is still
      // accepted, but goes to the platform below.
      if (!canRequest && !contactPlatform) refuse(409, why)
      const error = refundAmountError(request.amount, yuanText(amountsOf(booking, history).refundable))
      if (error) refuse(400, error)
      const reason = request.reason.trim()
      expectNote(reason, true, request.reasonType)

      // Brings the amount into one form: '30' is stored as '30.00'.
      const amount = yuanText(refundAmountCents(request.amount) ?? 0)
      const due = Date.now() + RESPONSE_MS
      const toPlatform = contactPlatform || request.platformHelp
      // Not stored yet: step below writes it as version 1, with its final status, its evidence and
      // the first event.
      const refund: StoredRefund = {
        id: randomUUID(),
        bookingId: booking.id,
        amount,
        reason,
        status: 'pending',
        version: 0,
        createdAt: shanghaiTime(),
        reasonType: request.reasonType,
        noEvidenceNote: request.noEvidenceNote || undefined,
        responseDeadline: toPlatform ? undefined : shanghaiTime(due),
        assetIds: [],
        events: [],
      }
      const assetIds = evidence.attach(user, booking.id, request.assetIds, [])
      const status = toPlatform ? 'platform_review' : 'pending'
      step(refund, 'customer', {status, action: 'request', note: reason, assetIds})
      // Uses the same moment as the responseDeadline that the parties see. An earlier answer
      // needn't remove the job, as it skips a refund that is no longer pending.
      if (!toPlatform) schedule.add('refund-deadline', refund.id, due)
      tell(booking.publisherId, booking, '收到退款申请', `申请退款 ¥${amount}`, user)
    },

    supplement(user: Account, booking: StoredBooking, supplement: RefundSupplement) {
      const refund = current(booking, supplement.refundId, supplement.version)
      const role = roleOf(user, booking)
      // The publisher can add once the refund is rejected or with the platform; the customer can
      // also do so while it is pending or approved.
      expectStatus(refund, 'rejected', 'platform_review', ...(role === 'customer' ? asking : []))
      const note = supplement.note.trim()
      expectNote(note)
      const assetIds = evidence.attach(user, booking.id, supplement.assetIds, refund.assetIds)
      // Without a status the refund stays where it is, but its version still goes up. In
      // platform_review, step also adds the refund-case job again.
      step(refund, role, {action: 'supplement', note, assetIds})
      tell(otherParty(user, booking), booking, '对方补充了退款凭证', `退款 ¥${refund.amount}`, user)
    },

    act(user: Account, booking: StoredBooking, request: RefundActionRequest) {
      const refund = current(booking, request.refundId, request.version)
      actions[request.action](user, booking, refund, request.note, request.assetIds)
    },
  }
}
