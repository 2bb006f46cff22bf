/*
 * Plays bookings with test payment from start to end, through the same client functions that the
 * app calls. `actAs` decides who makes the calls that follow, so the order of lines within a test
 * matters: demo1 publishes, demo2 or demo3 books. Each test creates an offer of its own, but
 * accounts may already have other bookings, which the test of pages allows for.
 */
import {createAbility, createAbilityService, updateAbility} from '@/api/abilities'
import {
  actOnAbilityBooking,
  fetchAbilityBooking,
  fetchAbilityBookingList,
  fetchAbilityBookings,
  fetchRelatedOrders,
  fetchAbilityPaymentMode,
  payAbilityBookingForTest,
  reserveAbility,
  reserveAbilityService,
} from '@/api/bookings'
import {fetchAbilityRefund} from '@/api/refunds'
import {shanghaiDay} from '@/api/schema/values/times'
import {actAs, useLocalServer} from '@/server/test-device/app'

/**
 * With the request below, 80 for each person and day makes 80 × 3 × 1.5 = 360.00.
 */
const offer = {
  title: '',
  content: '收玉米，两个人一起来',
  location: '昔阳县·皋落镇·车寺村',
  phone: '',
  amount: '80',
  schedule: '',
  people: '',
  template: 'farm' as const,
  amountUnit: 'person_day' as const,
  serviceRadiusKm: '10',
}
let keys = 0
/**
 * Every call gets a new key, because a key that is sent again stands for the same booking. The
 * blanks around the note show that it is trimmed.
 */
const request = () => ({
  requestKey: `booking-${++keys}`,
  quantity: '3',
  days: '1.5',
  schedule: `${shanghaiDay()} 下午`,
  note: ' 地在河边 ',
})

useLocalServer()

test('a booking is paid, accepted and completed', async () => {
  await actAs('demo1')
  const {id: abilityId} = await createAbility(offer)
  await expect(reserveAbility(abilityId, request())).rejects.toThrow('不能预约自己的服务。')

  await actAs('demo2')
  expect(await fetchAbilityPaymentMode()).toBe('mock')
  // Kept in a variable so that the very same key can be sent twice; the second time returns the
  // first booking instead of making another.
  const wanted = request()
  const booking = await reserveAbility(abilityId, wanted)
  expect(booking).toMatchObject({amount: '360.00', note: '地在河边', status: 'pending_payment'})
  expect(await reserveAbility(abilityId, wanted)).toEqual(booking)
  // A sum that differs from the booking's is refused and leaves it unpaid, so the right one still
  // goes through on the next line.
  await expect(payAbilityBookingForTest({...booking, amount: '1.00'})).rejects.toMatchObject({status: 409})
  await payAbilityBookingForTest(booking)
  await expect(payAbilityBookingForTest(booking)).rejects.toThrow('这笔订单已经支付过了。')
  // The customer may complete but not yet, hence 409. Confirming is the publisher's part at any
  // time, hence 403: the role is checked before the state.
  await expect(actOnAbilityBooking(booking.id, 'complete')).rejects.toMatchObject({status: 409})
  await expect(actOnAbilityBooking(booking.id, 'confirm')).rejects.toMatchObject({status: 403})

  await actAs('demo3')
  await expect(fetchAbilityBooking(booking.id)).rejects.toMatchObject({status: 404})
  // Somebody who is not the owner learns how many bookings there are, but not whose.
  expect(await fetchAbilityBookingList(abilityId)).toMatchObject({
    items: [],
    totalBookings: 1,
    owner: false,
  })

  await actAs('demo1')
  expect(await actOnAbilityBooking(booking.id, 'confirm')).toMatchObject({status: 'confirmed'})
  // Once accepted, a paid booking can't be canceled directly any more, not even by the publisher.
  await expect(actOnAbilityBooking(booking.id, 'cancel')).rejects.toMatchObject({status: 409})
  await actAs('demo2')
  expect(await actOnAbilityBooking(booking.id, 'complete')).toMatchObject({status: 'completed'})
})

test('cancelling a paid booking returns the payment', async () => {
  await actAs('demo1')
  const {id: abilityId} = await createAbility(offer)
  const service = await createAbilityService(abilityId, {
    title: '剥玉米',
    duration: '半天',
    amount: '120.5',
  })
  await actAs('demo2')
  const booking = await reserveAbilityService(abilityId, service.id, request())
  // The service names no unit and so is priced as a total: the 3 and 1.5 of the request are
  // dropped.
  expect(booking).toMatchObject({title: '剥玉米', amount: '120.50', quantity: '1', days: '1'})
  await payAbilityBookingForTest(booking)
  expect(await actOnAbilityBooking(booking.id, 'cancel')).toMatchObject({
    status: 'canceled',
    refundStatus: 'refunded',
  })
  // The cancellation leaves a refund of its own behind, and with 0.00 left there is nothing more
  // to ask for.
  expect(await fetchAbilityRefund(booking.id)).toMatchObject({
    refund: {reason: '待确认订单取消', status: 'refunded'},
    refundedAmount: '120.50',
    refundableAmount: '0.00',
    eligibility: {canRequest: false},
  })
})

// 2099-02-30 is later than today as text, so it takes a check of the calendar to refuse it, with
// another message. The last row asks for half a person.
test.each([
  [{schedule: '2020-01-01 下午'}, '请选择今天或以后的日期。'],
  [{schedule: '2099-02-30 下午'}, '请选择预约的日期和时段。'],
  [{quantity: '2.5'}, '请填写有效数量'],
])('a booking with %j is refused', async (changes, message) => {
  await actAs('demo1')
  const {id} = await createAbility(offer)
  await actAs('demo2')
  await expect(reserveAbility(id, {...request(), ...changes})).rejects.toMatchObject({status: 400, message})
})

test('nobody is booked for another sum than the one that was shown', async () => {
  await actAs('demo1')
  const {id} = await createAbility(offer)
  // Ten times the price makes 800 × 3 × 1.5 = 3600.00, so the 360.00 that the customer saw no
  // longer holds.
  await updateAbility(id, {amount: '800'})
  await actAs('demo2')
  await expect(reserveAbility(id, {...request(), total: '360.00'})).rejects.toMatchObject({
    status: 409,
    message: '价格刚刚有变化，现在一共 ¥3600.00，请核对后再预约。',
  })
  expect(await reserveAbility(id, {...request(), total: '3600.00'})).toMatchObject({amount: '3600.00'})
})

test('pages of bookings are full until the last', async () => {
  await actAs('demo1')
  const {id} = await createAbility(offer)
  await actAs('demo3')
  const before = (await fetchAbilityBookings(0, 'mine')).length
  // Fills up to 101 from whatever demo3 has already, one more than a page holds. The first
  // argument below is the number of bookings to skip, not the number of a page.
  for (let n = before; n < 101; n++) await reserveAbility(id, request())
  expect(await fetchAbilityBookings(0, 'mine')).toHaveLength(100)
  expect(await fetchAbilityBookings(100, 'mine')).toHaveLength(1)
  expect(await fetchAbilityBookings(0, 'mine', 'canceled')).toHaveLength(0)

  // A chat with one of the publishers finds what the two share on all pages, and what is over comes last.
  const orders = await fetchRelatedOrders('demo3', 'demo1')
  // More than were added here, so older orders between the two are found as well.
  expect(orders.length).toBeGreaterThan(101 - before)
  // Two different ids in all the orders mean that no third person's order has slipped in.
  expect(new Set(orders.flatMap(({customerId, publisherId}) => [customerId, publisherId])).size).toBe(2)
  expect([orders[0]?.status, orders.at(-1)?.status]).toEqual(['pending_payment', 'completed'])
})
