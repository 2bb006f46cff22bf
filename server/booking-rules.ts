/*
 * Takes a booking from reservation to completion or cancellation and refuses steps by the wrong
 * party or at the wrong moment. A step gets the stored booking, checks who asks and where it
 * stands, notifies the other party and saves a changed copy through move. The booking's status and
 * its payment status advance separately, so several checks need both. Online payment enters
 * through the callbacks registered with server.payments, and the refund rules take over when a
 * paid booking is canceled.
 */
import {randomInt, randomUUID} from 'node:crypto'
import type {AbilityService} from '@/api/schema/ability'
import type {BookingAction, BookingRequest} from '@/api/schema/booking'
import type {AmountUnit} from '@/api/schema/publication'
import {calculateSettlement, hundredthsOf} from '@/api/schema/settlement'
import {openAbilities, openAbilityServices} from './ability-rules'
import {
  bookingOf,
  createBookingNotices,
  hasOpenRefund,
  isPaid,
  openBookings,
  otherParty,
  type StoredBooking,
} from './booking-records'
import {found, refuse} from './refusal'
import {createRefundRules} from './refund-rules'
import type {Server} from './server'
import {shanghaiDay, shanghaiTime} from './shanghai-time'
import type {Account} from './sign-in'

const STALE = '预约已经不在这一步了，请刷新后查看。'

/**
 * With test payment: pending_payment → pending_confirmation → confirmed → completed. Otherwise a booking starts
 * at pending_confirmation, and the publisher tells when the money has come.
 */
export function createBookingRules(server: Server) {
  const {records, settings} = server
  const bookings = openBookings(records)
  const services = openAbilityServices(records)
  const refunds = createRefundRules(server)
  const tell = createBookingNotices(server.notify)

  // Writes the whole record from the copy that the caller holds, so an outdated copy would undo
  // later steps. Go on with the returned record, not with the one passed in.
  function move(booking: StoredBooking, changes: Partial<StoredBooking>) {
    return bookings.put({...booking, ...changes, changedAt: shanghaiTime()})
  }

  // The service must belong to this ability as well as be published; an id from another ability
  // gets the same answer as a withdrawn service.
  function serviceOf(abilityId: string, id: string): AbilityService {
    const service = services.get(id)
    const isOffered = service?.abilityId === abilityId && service.status === 'published'
    return found(isOffered ? service : undefined, '这项服务已下架，请刷新后重新选择。')
  }

  // A repeated request returns the booking unchanged before its state is checked, so a second tap
  // neither fails nor sends another notice. Keep that order in new steps. Refusals have to come
  // before tell, or the other party would hear of a step that never happened.
  const steps: Record<BookingAction, (user: Account, booking: StoredBooking) => StoredBooking> = {
    confirm(user, booking) {
      if (booking.publisherId !== user.id) refuse(403, '由服务方接受预约。')
      if (booking.status === 'confirmed') return booking
      if (booking.status !== 'pending_confirmation') refuse(409, STALE)
      tell(booking.customerId, booking, '预约已确认', '服务方已接受，请按约定时间等候。', user)
      return move(booking, {status: 'confirmed'})
    },

    received(user, booking) {
      if (booking.publisherId !== user.id) refuse(403, '由服务方确认收款。')
      if (booking.paymentStatus === 'offline_paid') return booking
      // Only bookings reserved without test payment start as offline_unpaid, so one that was paid
      // online is refused here.
      if (booking.status !== 'confirmed' || booking.paymentStatus !== 'offline_unpaid') refuse(409, STALE)
      tell(booking.customerId, booking, '服务方已确认收款', `已收到 ¥${booking.amount}。`, user)
      return move(booking, {paymentStatus: 'offline_paid'})
    },

    complete(user, booking) {
      if (booking.customerId !== user.id) refuse(403, '由预约的人确认服务完成。')
      if (booking.status === 'completed') return booking
      if (hasOpenRefund(booking)) refuse(409, '退款还在处理，处理完才能确认服务完成。')
      // Being confirmed is not enough, because confirm leaves the payment status as it was.
      if (booking.status !== 'confirmed' || !isPaid(booking)) refuse(409, STALE)
      tell(booking.publisherId, booking, '报名者已确认服务完成', '本次服务已完成。', user)
      return move(booking, {status: 'completed', completedAt: shanghaiTime()})
    },

    cancel(user, booking) {
      if (booking.status === 'canceled') return booking
      // Either party may cancel. Before the publisher has accepted, even a paid booking can go;
      // once confirmed, only an unpaid one can.
      const waits = booking.status === 'pending_confirmation'
      const isUnpaid = ['pending_payment', 'confirmed'].includes(booking.status) && !isPaid(booking)
      if (hasOpenRefund(booking) || !(waits || isUnpaid))
        refuse(409, '这笔预约已经不能直接取消，请先和对方沟通，或申请退款。')
      tell(otherParty(user, booking), booking, '预约已取消', `${user.nickname}取消了预约。`, user)
      // The cancellation is stored first and the refund works on that new record. Passing the
      // earlier one would hand over the old status.
      const canceled = move(booking, {status: 'canceled'})
      return isPaid(booking) ? refunds.returnPayment(user, canceled) : canceled
    },
  }

  // amountDue holds the checks on payer, payment mode and state. paid only records the result and
  // moves the booking on to the publisher, so it has to come after amountDue.
  server.payments.accept('ability_booking', {
    amountDue(user, id) {
      const booking = bookingOf(records, user, id)
      if (booking.customerId !== user.id) refuse(403, '由预约的人支付。')
      if (settings.paymentMode !== 'mock') refuse(409, '当前在线支付不可用，可稍后重试或取消预约。')
      if (booking.status !== 'pending_payment') refuse(409, STALE)
      return booking.amount
    },
    paid(user, id) {
      const booking = bookingOf(records, user, id)
      tell(booking.publisherId, booking, '报名者已完成测试支付', '请核对后接受预约。', user)
      move(booking, {status: 'pending_confirmation', paymentStatus: 'paid'})
    },
  })

  return {
    bookings,

    act: (user: Account, id: string | undefined, action: BookingAction) =>
      steps[action](user, bookingOf(records, user, id)),

    reserve(
      user: Account,
      abilityId: string | undefined,
      serviceId: string | undefined,
      {quantity, days, schedule, note}: BookingRequest,
    ) {
      const ability = openAbilities(records).get(abilityId ?? '')
      if (ability?.status !== 'published') refuse(404, '这项服务已下架，暂时不能预约。')
      if (ability.publisherId === user.id) refuse(403, '不能预约自己的服务。')
      // The schedule begins with its date, year first, so comparing text compares days. Today
      // itself is accepted.
      if (schedule.slice(0, 10) < shanghaiDay()) refuse(400, '请选择今天或以后的日期。')

      const service = serviceId === undefined ? undefined : serviceOf(ability.id, serviceId)
      // Price and title come together from the service if one was chosen, otherwise from the
      // ability; the unit below follows the same choice.
      const {amount: unitPrice, title} = service ?? ability
      const unit = ((service ? service.unit : ability.publication.amountUnit) ?? 'total') as AmountUnit
      if (!hundredthsOf(unitPrice)) refuse(409, '这项服务还没有标明价格，请先和服务方沟通。')
      const billing = {billingQuantity: quantity, billingDays: days}
      const quote = calculateSettlement({amount: unitPrice, amountUnit: unit, ...billing})
      if (!quote) refuse(400, '请填写有效数量')

      const isPaidOnline = settings.paymentMode === 'mock'
      const createdAt = shanghaiTime()
      // Title, unit and price are copied, so later changes to the offer leave this booking's terms
      // alone. A quantity of 3 and 2 days are both kept for person_day, become 3 and 1 for other
      // units, and 1 and 1 for total.
      const booking = bookings.put({
        id: randomUUID(),
        orderNo: orderNo(createdAt),
        abilityId: ability.id,
        serviceId: service?.id,
        customerId: user.id,
        publisherId: ability.publisherId,
        title,
        unit,
        unitPrice,
        quantity: unit === 'total' ? '1' : quantity,
        days: unit === 'person_day' ? days : '1',
        amount: quote.total,
        schedule,
        note,
        status: isPaidOnline ? 'pending_payment' : 'pending_confirmation',
        paymentStatus: isPaidOnline ? 'unpaid' : 'offline_unpaid',
        refundStatus: 'none',
        createdAt,
        changedAt: createdAt,
      })
      const next = isPaidOnline ? '等待报名者支付。' : '请核对后接受预约。'
      tell(booking.publisherId, booking, '收到新的预约报名', next, user)
      return booking
    },
  }

  // Eight digits of the date and six random ones: 2026-05-01 with 42 gives 20260501000042. A
  // number already in use is drawn again. As a function declaration it is available to reserve
  // although it stands after the return.
  function orderNo(createdAt: string): string {
    const number = createdAt.slice(0, 10).replaceAll('-', '') + String(randomInt(1000000)).padStart(6, '0')
    return bookings.all().some((booking) => booking.orderNo === number) ? orderNo(createdAt) : number
  }
}
