/*
 * Acts as demo accounts that deal with neighbours nobody can sign in as, and waits for the server
 * to take the neighbours' steps. Those steps are scheduled and come after the call that caused
 * them, so the tests read a record again and again until it has the wanted status. Records of
 * neighbours are known by ids that begin with `neighbour-`.
 */
import {fetchAbilities} from '@/api/abilities'
import {
  actOnAbilityBooking,
  fetchAbilityBooking,
  fetchAbilityBookings,
  payAbilityBookingForTest,
  reserveAbility,
} from '@/api/bookings'
import {
  acceptContract,
  checkinContract,
  fetchContract,
  fetchPublicContracts,
  submitContract,
} from '@/api/contracts'
import {fetchNotifications} from '@/api/notifications'
import {requestAbilityRefund} from '@/api/refunds'
import {shanghaiDay} from '@/api/schema/values/times'
import {acceptTask, checkinTask, fetchHome, fetchTask} from '@/api/tasks'
import {actAs, useLocalServer} from '@/server/test-device/app'
import {until} from '@/server/test-device/until'

useLocalServer()

const ofNeighbour = ({publisherId}: {publisherId: string}) => publisherId.startsWith('neighbour-')
const idOf = (record: {id: string} | undefined) => record?.id ?? ''

/**
 * Compares only the fields named in `wanted`, all within the same reading, so a status and a
 * refund status have to hold together.
 */
const becomes = (read: () => Promise<{status: string; refundStatus?: string}>, wanted: object) =>
  until(async () => {
    const record = await read()
    return Object.entries(wanted).every(([key, value]) => record[key as 'status'] === value)
  })

test('neighbours as whom nobody signs in confirm the work that is done for them', async () => {
  await actAs('demo1')
  const task = idOf((await fetchHome()).normalTasks.find(ofNeighbour))
  await acceptTask(task)
  await checkinTask(task)
  const contract = idOf(
    (await fetchPublicContracts()).find((job) => ofNeighbour(job) && job.status === 'waiting'),
  )
  await acceptContract(contract)
  await checkinContract(contract)
  await submitContract(contract)
  await becomes(() => fetchTask(task), {status: 'completed'})
  // Two steps of the publisher lie between `submitted` and `final_settled`: approving, then
  // settling. The second comes only because an answer that took a step schedules another.
  await becomes(() => fetchContract(contract), {status: 'final_settled'})
  expect((await fetchNotifications()).filter(({targetId}) => targetId === contract)).toHaveLength(2)
})

test('neighbours accept bookings, return money and confirm a service, but begin nothing', async () => {
  await actAs('demo1')
  // Read before `demo1` books anything, to be compared at the end: bookings that nobody acted on
  // must look the same.
  const untouched = (await fetchAbilityBookings(0, 'mine')).filter(ofNeighbour)
  expect(untouched.length).toBeGreaterThan(0)
  const booking = await reserveAbility(idOf((await fetchAbilities()).find(ofNeighbour)), {
    requestKey: 'booking',
    quantity: '1',
    days: '1',
    schedule: `${shanghaiDay()} 晚上`,
    note: '',
  })
  await payAbilityBookingForTest(booking)
  const read = () => fetchAbilityBooking(booking.id)
  // The refund is asked for only after the neighbour has confirmed, so that both answers are seen
  // one after the other.
  await becomes(read, {status: 'confirmed'})
  await requestAbilityRefund(booking.id, {
    amount: booking.amount,
    reason: '家里临时有事，这次先不麻烦您了。',
    requestKey: 'refund',
    reasonType: 'personal',
    noEvidenceNote: '',
    assetIds: [],
    messageIds: [],
    platformHelp: false,
  })
  await becomes(read, {status: 'canceled', refundStatus: 'refunded'})
  expect(await fetchAbilityBookings(0, 'mine')).toEqual(expect.arrayContaining(untouched))

  // Now the neighbour is the customer. Once `demo3` has confirmed and noted the money as received,
  // completing is left to the neighbour.
  await actAs('demo3')
  const asked = (await fetchAbilityBookings(0, 'received', 'pending_confirmation')).find(({customerId}) =>
    customerId.startsWith('neighbour-'),
  )
  await actOnAbilityBooking(idOf(asked), 'confirm')
  await actOnAbilityBooking(idOf(asked), 'received')
  await becomes(() => fetchAbilityBooking(idOf(asked)), {status: 'completed'})
})
