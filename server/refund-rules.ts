/*
 * Carries a refund from the customer's request, through the publisher's answer or the platform's
 * decision, to its end, and keeps the booking in line with it. Every change of a refund goes
 * through `step`, which stores the refund first and then the booking with amounts worked out anew.
 * What users do arrives with a booking and is checked for role, state and form before anything is
 * stored. `passToPlatform` and `decideCase` get only an id, look the refund up again and do
 * nothing if it has moved on.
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
import {refundAmountError, refundFormError} from '@/api/schema/refund-rules'
import {yuanText} from '@/api/schema/settlement'
import {createBookingNotices, openBookings, otherParty, type StoredBooking} from './booking-records'
import {found, refuse} from './refusal'
import {createRefundEvidence} from './refund-evidence'
import {amountsOf, centsOf, eligibilityOf, openRefunds, type StoredRefund} from './refund-records'
import type {Server} from './server'
import {DAY_MS, shanghaiTime} from './shanghai-time'
import type {Account} from './sign-in'

/** How long the publisher has for an answer. */
const RESPONSE_MS = 2 * DAY_MS
type Status = StoredRefund['status']
/**
 * Without a status the refund stays where it is, as when somebody only adds evidence.
 */
type Step = {status?: Status; action: string; note: string; assetIds?: string[]}

/** While the publisher is to act, only the customer adds to the case. */
const asking: Status[] = ['pending', 'approved']

/** A refunded order is over. With everything returned it counts as not served. */
function ended({status, completedAt = shanghaiTime()}: StoredBooking, refundable: number) {
  // A completed booking stays completed and keeps its time even when everything is returned. One
  // that is not completed yet becomes canceled if nothing refundable is left, and otherwise
  // completed as of now: of ¥100, returning ¥100 cancels it and returning ¥40 completes it.
  if (status === 'canceled' || (status !== 'completed' && refundable === 0))
    return {status: 'canceled' as const}
  return {status: 'completed' as const, completedAt}
}

/**
 * pending → approved, rejected or passed to the platform, which also happens when nobody answers in time. What
 * was paid by a test payment is returned at once, other money when the customer has it.
 */
export function createRefundRules({records, notify, reviews}: Server) {
  const bookings = openBookings(records)
  const refunds = openRefunds(records)
  const evidence = createRefundEvidence(records)
  const tell = createBookingNotices(notify)
  // Newest first, so the first entry is the refund that can still be acted on.
  const historyOf = (booking: StoredBooking) => refunds.newest(({bookingId}) => bookingId === booking.id)
  // Reads the store on every call, because `step` replaces the booking and an object fetched
  // earlier would be out of date.
  const bookingOf = (refund: StoredRefund) => found(bookings.get(refund.bookingId))
  // Whoever is not the customer counts as the provider, so the user must already be known to be
  // one of the two.
  const roleOf = (user: Account, {customerId}: StoredBooking) =>
    user.id === customerId ? 'customer' : 'provider'

  /** Every step makes a new version and shows in the booking. */
  function step(refund: StoredRefund, actorRole: string, {status, action, note, assetIds = []}: Step) {
    const now = shanghaiTime()
    const next = status ?? refund.status
    // Events and evidence are only ever appended. The version grows by one even if the status
    // stays, which makes every earlier view of the refund out of date.
    const changed = refunds.put({
      ...refund,
      status: next,
      version: refund.version + 1,
      assetIds: [...refund.assetIds, ...assetIds],
      events: [...refund.events, {actorRole, action, note, status: next, createdAt: now}],
    })
    // Looks at the status of this step, not at `next`: evidence added to a case that is already
    // with the platform does not ask for a second decision.
    if (status === 'platform_review') reviews.ask('refund-case', refund.id)
    const booking = bookingOf(refund)
    // Must come after the refund is stored, so that the history counts it with its new status.
    const {refunded, refundable} = amountsOf(booking, historyOf(booking))
    // With ¥30 returned earlier and ¥70 still refundable, a denied second request leaves the
    // booking partially refunded, not denied. A request that is still open shows its own status
    // instead.
    const isPartial = refunded > 0 && refundable > 0 && (next === 'refunded' || next === 'denied')
    const refundStatus = isPartial ? 'partially_refunded' : next
    bookings.put({
      ...booking,
      ...(next === 'refunded' && ended(booking, refundable)),
      refundStatus,
      changedAt: now,
    })
    return changed
  }

  const returned = ({amount}: StoredRefund) => `本次测试退款¥${amount}已完成，未发生真实资金划转`

  /** The publisher or the platform agrees. Money that was handed over in person has to be returned in person. */
  function grant(refund: StoredRefund, actorRole: string, action: string, note: string) {
    // The second step has to build on what the first one returned. Starting from `refund` again
    // would lose the agreement from the events and use its version number twice.
    const agreed = step(refund, actorRole, {status: 'approved', action, note})
    // Stays approved until the customer confirms with `received`.
    if (bookingOf(refund).paymentStatus !== 'paid') return agreed
    return step(agreed, 'platform', {status: 'refunded', action: 'refund', note: returned(refund)})
  }

  function passToPlatform(id: string) {
    const refund = refunds.get(id)
    // An answer within the deadline has changed the status, so nothing happens then. Evidence that
    // the customer adds while waiting leaves it pending and does not extend the deadline.
    if (refund?.status !== 'pending') return
    const note = '服务方没有在期限内处理，已自动转平台审核'
    step(refund, 'platform', {status: 'platform_review', action: 'timeout', note})
    const booking = bookingOf(refund)
    for (const party of [booking.customerId, booking.publisherId])
      tell(party, booking, '退款超时已转平台', `退款 ¥${refund.amount}`)
  }

  /** What the platform's staff would find: reasons that speak for themselves, and reasons with evidence. */
  function decideCase(id: string) {
    const refund = refunds.get(id)
    // Once decided, the refund has left this status, so a repeated call changes nothing.
    if (refund?.status !== 'platform_review') return
    const booking = bookingOf(refund)
    const {reasonType, events} = refund
    // Only what the customer uploaded counts; evidence from the publisher does not support the
    // refund.
    const hasProof = evidence.of(refund.assetIds).some(({uploaderId}) => uploaderId === booking.customerId)
    // "not_provided" passes without evidence, while "personal" fails even with it, unless the
    // publisher had approved before. The platform's own consent is recorded as "support" and so
    // does not count as such an approval.
    const isSupported =
      // What the publisher has agreed to once is owed, also when it was never handed over.
      events.some(({action}) => action === 'approve') ||
      reasonType === 'not_provided' ||
      reasonType === 'agreed' ||
      (hasProof && reasonType !== 'personal')
    // Support does not always mean that money is back: a booking without a test payment stops at
    // approved here too.
    if (isSupported) grant(refund, 'platform', 'support', '平台核实后支持本次退款')
    else step(refund, 'platform', {status: 'denied', action: 'deny', note: '现有说明和凭证不足以支持退款'})
    const heading = isSupported ? '平台已支持退款' : '平台未支持退款'
    for (const party of [booking.customerId, booking.publisherId])
      tell(party, booking, heading, `退款 ¥${refund.amount}`)
  }

  function caseFor(user: Account, booking: StoredBooking, refundId?: string): RefundCase {
    const history = historyOf(booking)
    // Only the customer has an eligibility. For the publisher it stays undefined, so the newest
    // refund is shown.
    const eligibility = user.id === booking.customerId ? eligibilityOf(booking, history) : undefined
    const mayStart = eligibility?.canRequest || eligibility?.contactPlatform
    // With nothing shown, the customer's panel offers a new request.
    const latest = mayStart ? undefined : history[0]
    const wanted = history.find(({id}) => id === refundId)
    // An id that was asked for is never replaced by the newest refund when it is not in this
    // booking's history.
    const shown = refundId ? found(wanted, '没有找到这笔退款。') : latest
    const {refunded, refundable} = amountsOf(booking, history)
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
  }

  /** Nobody acts on a state that they have not seen. */
  function current(booking: StoredBooking, refundId: string, version: number) {
    // Only the newest refund can be acted on. If both sides have seen version 3, the first action
    // makes it 4 and the second, still naming 3, is refused.
    const refund = historyOf(booking)[0]
    if (refund?.id !== refundId || refund.version !== version)
      refuse(409, '退款状态刚刚有变化，请查看最新进展后再操作。')
    return refund
  }

  function expectNote(note: string, request = false, reasonType = '') {
    const error = refundFormError({pending: false, note, request, reasonType})
    if (error) refuse(400, error)
  }

  const expectStatus = ({status}: StoredRefund, ...allowed: Status[]) => {
    if (!allowed.includes(status)) refuse(409, '退款已经不在这一步了，请刷新后查看。')
  }

  // `act` has already checked the version. Each entry checks who may act and in which state before
  // it writes, and tells the other side only after the step is stored.
  const actions: Record<
    RefundAction,
    (user: Account, booking: StoredBooking, refund: StoredRefund, note: string, assetIds: string[]) => void
  > = {
    approve(user, booking, refund, note) {
      if (user.id !== booking.publisherId) refuse(403, '由服务方处理退款申请。')
      expectStatus(refund, 'pending')
      // `grant` may have gone one step further than approved, so the message depends on the status
      // that it returns.
      const {status} = grant(refund, 'provider', 'approve', note || '同意退款')
      const next = status === 'refunded' ? '测试退款已完成' : '请线下收款后确认到账'
      tell(booking.customerId, booking, '服务方已同意退款', `退款 ¥${refund.amount}，${next}。`, user)
    },
    reject(user, booking, refund, note, ids) {
      if (user.id !== booking.publisherId) refuse(403, '由服务方处理退款申请。')
      expectStatus(refund, 'pending')
      expectNote(note)
      // Attached only after all checks, so a refused answer leaves no evidence behind. `step` adds
      // these ids to those that the refund already has.
      const assetIds = evidence.attach(user, booking.id, ids, refund.assetIds)
      step(refund, 'provider', {status: 'rejected', action: 'reject', note, assetIds})
      tell(booking.customerId, booking, '服务方未同意退款', '可以补充凭证，或申请平台介入。', user)
    },
    received(user, booking, refund, note) {
      if (user.id !== booking.customerId) refuse(403, '由预约的人确认到账。')
      // A booking with a test payment never rests in this status, since `grant` moves it straight
      // on to refunded.
      expectStatus(refund, 'approved')
      step(refund, 'customer', {status: 'refunded', action: 'received', note: note || '已收到退款'})
      tell(booking.publisherId, booking, '对方已确认退款到账', `退款 ¥${refund.amount}`, user)
    },
    escalate(user, booking, refund, note) {
      // Open to both sides. From approved it helps a customer whose money never came: the approval
      // is still among the events, and `decideCase` goes by it.
      expectStatus(refund, 'pending', 'rejected', 'approved')
      if (!note) refuse(400, '请填写具体说明')
      step(refund, roleOf(user, booking), {status: 'platform_review', action: 'escalate', note})
      tell(otherParty(user, booking), booking, '退款已申请平台介入', `退款 ¥${refund.amount}`, user)
    },
  }

  return {
    caseFor,
    passToPlatform,
    decideCase,

    request(user: Account, booking: StoredBooking, request: RefundRequest) {
      if (user.id !== booking.customerId) refuse(403, '由预约的人申请退款。')
      const history = historyOf(booking)
      const {canRequest, contactPlatform, reason: why} = eligibilityOf(booking, history)
      // Either one is enough to go on, but a customer who may only contact the platform skips the
      // publisher below.
      if (!canRequest && !contactPlatform) refuse(409, why)
      const error = refundAmountError(request.amount, yuanText(amountsOf(booking, history).refundable))
      if (error) refuse(400, error)
      const reason = request.reason.trim()
      expectNote(reason, true, request.reasonType)

      // Goes through cents, so the stored amount is written in the same form as the limit it was
      // checked against.
      const amount = yuanText(centsOf(request.amount))
      // Milliseconds for the review, and the same moment as text for the deadline in the record: a
      // request on Monday at noon waits until Wednesday at noon.
      const due = Date.now() + RESPONSE_MS
      const toPlatform = contactPlatform || request.platformHelp
      // Not stored yet. `step` sets the real status, adds the first event and saves it as version
      // 1.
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
      // Comes before the refund is stored, so if attaching fails there is no request without its
      // evidence.
      const assetIds = evidence.attach(user, booking.id, request.assetIds, [])
      const status = toPlatform ? 'platform_review' : 'pending'
      step(refund, 'customer', {status, action: 'request', note: reason, assetIds})
      // A refund that goes straight to the platform has no deadline, and `step` has already asked
      // for its decision.
      if (!toPlatform) reviews.ask('refund-deadline', refund.id, due)
      tell(booking.publisherId, booking, '收到退款申请', `申请退款 ¥${amount}`, user)
    },

    supplement(user: Account, booking: StoredBooking, supplement: RefundSupplement) {
      const refund = current(booking, supplement.refundId, supplement.version)
      const role = roleOf(user, booking)
      // The publisher may add to a rejected case or one that is with the platform, the customer
      // also while it is pending or approved. After refunded or denied it is closed to both.
      expectStatus(refund, 'rejected', 'platform_review', ...(role === 'customer' ? asking : []))
      const note = supplement.note.trim()
      expectNote(note)
      const assetIds = evidence.attach(user, booking.id, supplement.assetIds, refund.assetIds)
      // Gives no status, so the case stays where it is. The version still grows, and the other
      // side has to see the new evidence before acting.
      step(refund, role, {action: 'supplement', note, assetIds})
      tell(otherParty(user, booking), booking, '对方补充了退款凭证', `退款 ¥${refund.amount}`, user)
    },

    act(
      user: Account,
      booking: StoredBooking,
      {action, note, version, refundId, assetIds}: RefundActionRequest,
    ) {
      // `current` runs before the action does, so an outdated version is refused before role or
      // status are looked at.
      actions[action](user, booking, current(booking, refundId, version), note, assetIds)
    },

    /** A paid booking that nobody had confirmed yet: its test payment goes back without being asked for. */
    returnPayment(user: Account, booking: StoredBooking) {
      // Starts out as refunded, since nobody has to agree. It is first stored by `step`, which
      // also closes the booking through `ended`.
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
      // Read again, because the booking that was passed in still has its old status.
      return found(bookings.get(booking.id))
    },
  }
}
