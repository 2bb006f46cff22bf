/*
 * Follows one booking on a server without online payment, from the request to a refund that the
 * platform has to settle. The publisher reports the money by hand, and nothing can be completed
 * before that. The steps build on each other and switch between demo1, who publishes, and demo2,
 * who books.
 */
import {createAbility} from '@/api/abilities'
import {
  actOnAbilityBooking,
  confirmAbilityBookings,
  fetchBookingManagement,
  fetchMyAbilityBookings,
  payAbilityBookingForTest,
  reserveAbility,
} from '@/api/bookings'
import {actOnAbilityRefund, fetchAbilityRefund, requestAbilityRefund} from '@/api/refunds'
import {shanghaiDay} from '@/api/schema/values/times'
import {actAs, useLocalServer} from '@/server/test-device/app'
import {passTime} from '@/server/test-device/pass-time'
import {until} from '@/server/test-device/until'

useLocalServer({paymentMode: 'offline', caseSeconds: 0})

const offer = {
  title: '旋耕地',
  content: '自己的拖拉机，地不分大小',
  location: '昔阳县·皋落镇·车寺村',
  phone: '',
  amount: '60',
  schedule: '',
  people: '',
  template: 'farm' as const,
  amountUnit: 'mu' as const,
  serviceRadiusKm: '10',
}
let keys = 0
const request = () => ({
  requestKey: `booking-${++keys}`,
  quantity: '4',
  days: '1',
  schedule: `${shanghaiDay()} 上午`,
  note: '',
})

test('the publisher accepts bookings together and tells when the money has come', async () => {
  await actAs('demo1')
  const {id: abilityId} = await createAbility(offer)
  await actAs('demo2')
  // The id is taken out because it is needed throughout, while `booking` keeps the state and
  // amount from before any step.
  const {id, ...booking} = await reserveAbility(abilityId, request())
  expect(booking).toMatchObject({status: 'pending_confirmation', paymentStatus: 'offline_unpaid'})
  await expect(payAbilityBookingForTest({id, amount: booking.amount})).rejects.toMatchObject({status: 409})
  const canceled = await reserveAbility(abilityId, request())
  // Nothing had been paid, so canceling starts no refund.
  expect(await actOnAbilityBooking(canceled.id, 'cancel')).toMatchObject({refundStatus: 'none'})
  expect(await fetchMyAbilityBookings(abilityId)).toHaveLength(2)
  await expect(fetchBookingManagement(abilityId)).rejects.toMatchObject({status: 403})

  await actAs('demo1')
  const {matchingPendingIds, counts, total} = await fetchBookingManagement(abilityId, undefined, '李秀兰')
  // The search finds both bookings of the customer, but only the one still waiting can be
  // confirmed.
  expect({matchingPendingIds, total}).toEqual({matchingPendingIds: [id], total: 2})
  expect(counts).toMatchObject({pending_confirmation: 1, canceled: 1, completed: 0})
  const chosen = [id, canceled.id]
  // The canceled booking is passed over without an error and counts in neither number. Sending the
  // same list again changes nothing and reports the first as already confirmed.
  expect(await confirmAbilityBookings(abilityId, chosen)).toEqual({confirmed: 1, alreadyConfirmed: 0})
  expect(await confirmAbilityBookings(abilityId, chosen)).toEqual({confirmed: 0, alreadyConfirmed: 1})

  await actAs('demo2')
  // Accepted but not paid yet: `received` has to come first.
  await expect(actOnAbilityBooking(id, 'complete')).rejects.toMatchObject({status: 409})
  await actAs('demo1')
  expect(await actOnAbilityBooking(id, 'received')).toMatchObject({paymentStatus: 'offline_paid'})
  await actAs('demo2')
  expect(await actOnAbilityBooking(id, 'complete')).toMatchObject({status: 'completed'})

  const asked = await requestAbilityRefund(id, {
    amount: booking.amount,
    reason: '地只耕了一半，剩下的自己耕了。',
    requestKey: 'refund',
    reasonType: 'quality',
    noEvidenceNote: '',
    assetIds: [],
    messageIds: [],
    platformHelp: false,
  })
  const refundId = asked.refund?.id ?? ''
  await actAs('demo1')
  const agreed = await actOnAbilityRefund(id, 'approve', '', 1, refundId)
  // Agreeing moves no money outside the app, so the refunded sum stays at 0.00.
  expect(agreed).toMatchObject({refund: {status: 'approved'}, refundedAmount: '0.00'})
  await actAs('demo2')
  // The number before the refund's id is its version, which has gone from 1 to 2 with the
  // approval. Later it is read back, since the case moves on by itself.
  await actOnAbilityRefund(id, 'escalate', '答应退的钱一直没给', 2, refundId)
  // Gives undefined until the status is reached, which makes `until` ask again.
  const reached = (status: string) =>
    until(async () => {
      const {refund} = await fetchAbilityRefund(id, refundId)
      return refund?.status === status ? refund : undefined
    })
  const {version} = await reached('approved')

  // Handed over, but the customer says nothing more: it ends when there was time enough to object.
  await actAs('demo1')
  await actOnAbilityRefund(id, 'escalate', '钱已经当面退了', version, refundId)
  // A real wait, to show that the case does not close early; only the two days passed below end
  // it.
  await new Promise((resolve) => setTimeout(resolve, 700))
  expect((await fetchAbilityRefund(id, refundId)).refund?.status).toBe('platform_review')
  passTime(2 * 24 * 60 * 60)
  await reached('refunded')
  jest.restoreAllMocks()
})
