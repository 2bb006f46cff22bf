/*
 * Prices a booking, creates it and moves it from step to step, refusing whatever does not fit the
 * caller or the booking's present state. `reserve` writes the first record with the sum worked out
 * by `priced`. After that `act` looks the booking up for the user and hands it to one of the
 * steps, which tells the other party and stores a changed copy through `move`. Test payment comes
 * in from the side, through the two handlers given to `server.payments`.
 */
import {randomInt, randomUUID} from 'node:crypto'
import type {AbilityService} from '@/api/schema/ability'
import type {BookingAction, BookingRequest} from '@/api/schema/booking'
import {canCancel, hasOpenRefund, isPaid} from '@/api/schema/booking-steps'
import type {AmountUnit} from '@/api/schema/publication'
import {calculateSettlement, hundredthsOf} from '@/api/schema/settlement'
import {shanghaiDay, shanghaiTime} from '@/api/schema/values/times'
import {openAbilities, openAbilityServices, type StoredAbility} from '@/server/abilities/ability-rules'
import type {Account} from '@/server/accounts/accounts'
import type {Foundation} from '@/server/foundation'
import {createRefundSteps} from '@/server/refunds/refund-steps'
import {refuse} from '@/server/refusal'
import {
  bookingOf,
  createBookingNotices,
  openBookings,
  otherParty,
  type StoredBooking,
} from './booking-records'

/**
 * Goes with a 409 wherever the booking's state no longer allows what was asked.
 */
const STALE = '预约已经不在这一步了，请刷新后查看。'

/** What is booked of an offer, or of one of its services, and for how much. */
export function priced(
  ability: StoredAbility,
  service: AbilityService | undefined,
  {quantity, days}: Pick<BookingRequest, 'quantity' | 'days'>,
) {
  // Title and price come together from the service if there is one, so a service is never sold at
  // the price of the whole offer.
  const {title, amount: unitPrice} = service ?? ability
  const unit = ((service ? service.unit : ability.publication.amountUnit) ?? 'total') as AmountUnit
  // A price that comes to zero is refused like a missing one, before any sum is worked out.
  if (!hundredthsOf(unitPrice)) refuse(409, '这项服务还没有标明价格，请先和服务方沟通。')
  const settlement = calculateSettlement({
    amount: unitPrice,
    amountUnit: unit,
    billingQuantity: quantity,
    billingDays: days,
  })
  if (!settlement) refuse(400, '请填写有效数量')
  // Figures that play no part in the price are stored as '1', whatever was asked. Quantity 3 and
  // 1.5 days of a service at 120.5 in total become 1 and 1 for 120.50, while 80 for a person_day
  // keeps both and comes to 360.00.
  return {
    abilityId: ability.id,
    serviceId: service?.id,
    publisherId: ability.publisherId,
    title,
    unit,
    unitPrice,
    quantity: unit === 'total' ? '1' : quantity,
    days: unit === 'person_day' ? days : '1',
    amount: settlement.total,
  }
}

/**
 * With test payment: pending_payment → pending_confirmation → confirmed → completed. Otherwise a booking starts
 * at pending_confirmation, and the publisher tells when the money has come.
 */
export function createBookingRules(server: Foundation) {
  const {records, settings} = server
  const bookings = openBookings(records)
  const refunds = createRefundSteps(server)
  const tell = createBookingNotices(server)

  // Writes the whole record anew from the `booking` it is given, so a step has to pass on the
  // newest one. `changedAt` comes last and cannot be overridden by `changes`.
  const move = (booking: StoredBooking, changes: Partial<StoredBooking>) =>
    bookings.put({...booking, ...changes, changedAt: shanghaiTime()})

  // Each step returns the booking untouched if it is already where the step leads, so a repeated
  // tap neither fails nor sends a second notice.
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
      // Only money outside the app is reported here, and only once the booking has been accepted.
      if (booking.status !== 'confirmed' || booking.paymentStatus !== 'offline_unpaid') refuse(409, STALE)
      tell(booking.customerId, booking, '服务方已确认收款', `已收到 ¥${booking.amount}。`, user)
      return move(booking, {paymentStatus: 'offline_paid'})
    },

    complete(user, booking) {
      if (booking.customerId !== user.id) refuse(403, '由预约的人确认服务完成。')
      if (booking.status === 'completed') return booking
      if (hasOpenRefund(booking)) refuse(409, '退款还在处理，处理完才能确认服务完成。')
      // An offline booking has to go through `received` first, as it does not count as paid before
      // that.
      if (booking.status !== 'confirmed' || !isPaid(booking)) refuse(409, STALE)
      tell(booking.publisherId, booking, '报名者已确认服务完成', '本次服务已完成。', user)
      return move(booking, {status: 'completed', completedAt: shanghaiTime()})
    },

    cancel(user, booking) {
      if (booking.status === 'canceled') return booking
      // There is no check of the role here: `canCancel` looks at the booking alone, and
      // `otherParty` finds out who has to be told.
      if (!canCancel(booking)) refuse(409, '这笔预约已经不能直接取消，请先和对方沟通，或申请退款。')
      tell(otherParty(user, booking), booking, '预约已取消', `${user.nickname}取消了预约。`, user)
      const canceled = move(booking, {status: 'canceled'})
      // The booking is canceled before the payment goes back, so `returnPayment` works on the
      // canceled record, and its result is what the caller gets. Canceling leaves `paymentStatus`
      // alone, so the older copy can still answer `isPaid`.
      return isPaid(booking) ? refunds.returnPayment(user, canceled) : canceled
    },
  }

  // `amountDue` holds all the checks of payer, mode and state. `paid` checks none of these itself
  // and relies on them having passed.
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

  function newOrderNo(createdAt: string): string {
    // A day of 2030-05-06 and a random 42 give 20300506000042; the padding keeps all numbers
    // equally long.
    const number = createdAt.slice(0, 10).replaceAll('-', '') + String(randomInt(1000000)).padStart(6, '0')
    // Draws again as long as the number is taken by any stored booking.
    return bookings.all().some(({orderNo}) => orderNo === number) ? newOrderNo(createdAt) : number
  }

  function offeredService(abilityId: string, id: string) {
    const service = openAbilityServices(records).get(id)
    // An unknown id gives undefined here, which differs from `abilityId` too, so one test covers
    // missing services and those of another offer.
    if (service?.abilityId !== abilityId || service.status !== 'published')
      refuse(404, '这项服务已下架，请刷新后重新选择。')
    return service
  }

  return {
    bookings,

    act: (user: Account, id: string, action: BookingAction) =>
      steps[action](user, bookingOf(records, user, id)),

    /** Books a whole offer, or one of its services. */
    reserve(user: Account, abilityId: string, serviceId: string | undefined, request: BookingRequest) {
      const ability = openAbilities(records).get(abilityId)
      if (ability?.status !== 'published') refuse(404, '这项服务已下架，暂时不能预约。')
      if (ability.publisherId === user.id) refuse(403, '不能预约自己的服务。')
      // Dates written as year, month and day sort as text in the order of time. Today itself
      // passes.
      if (request.schedule.slice(0, 10) < shanghaiDay()) refuse(400, '请选择今天或以后的日期。')

      const service = serviceId === undefined ? undefined : offeredService(ability.id, serviceId)
      const wanted = priced(ability, service, request)
      // Someone who sends no total accepts the present price unseen; otherwise both have to match
      // exactly.
      if (request.total !== undefined && request.total !== wanted.amount)
        refuse(409, `价格刚刚有变化，现在一共 ¥${wanted.amount}，请核对后再预约。`)

      const isPaidOnline = settings.paymentMode === 'mock'
      // Taken once, so that the order number, `createdAt` and `changedAt` cannot fall on different
      // sides of midnight.
      const createdAt = shanghaiTime()
      const booking = bookings.put({
        ...wanted,
        id: randomUUID(),
        orderNo: newOrderNo(createdAt),
        customerId: user.id,
        schedule: request.schedule,
        note: request.note,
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
}
