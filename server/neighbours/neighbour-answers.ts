/*
 * Moves records on for people who cannot sign in. A scheduled job brings the id of a record;
 * `answer` finds out what kind it is and whose turn its status makes it, and `step` acts only if
 * that person cannot sign in. Each step taken schedules another look at the same record, so a
 * chain ends as soon as nothing is left to do or somebody who can sign in has to act.
 */
import {hasOpenRefund, isPaid} from '@/api/schema/booking-steps'
import type {RefundAction} from '@/api/schema/refund'
import {type Account, canSignIn} from '@/server/accounts/accounts'
import {openBookings, type StoredBooking} from '@/server/bookings/booking-records'
import {openRefunds} from '@/server/refunds/refund-records'
import type {Server} from '@/server/server'
import {createTeamMachinery} from '@/server/teams/team-machinery'
import {openTeamTools} from '@/server/teams/team-records'
import {openTeams} from '@/server/teams/team-rules'

/**
 * Most of the demo village has nobody who could sign in. Those neighbours would keep everybody waiting, so they
 * take the step that is theirs a while after somebody has told them something. They begin nothing.
 */
export function answerForNeighbours(server: Server) {
  const {records, accounts, schedule} = server
  const {tasks, contracts, bookings, refunds} = server.rules
  const teamMachinery = createTeamMachinery(server)

  /** Answers whether the step was taken: who can sign in takes it themselves. */
  function step(userId: string, take: (user: Account) => unknown) {
    // An unknown account counts as no step. What `take` returns does not matter, but an error it
    // throws passes on, and then no further look is scheduled.
    const user = accounts.get(userId)
    if (!user || canSignIn(user)) return false
    take(user)
    return true
  }

  function answerRefund(booking: StoredBooking) {
    // Only the newest refund of the booking counts. While it is pending the publisher approves it,
    // and once approved the customer confirms the money; any other status leaves nothing to do.
    const [refund] = openRefunds(records).newest(({bookingId}) => bookingId === booking.id)
    if (!refund) return false
    const act = (action: RefundAction) => (user: Account) =>
      refunds.act(user, booking, {
        action,
        note: '',
        version: refund.version,
        refundId: refund.id,
        assetIds: [],
      })
    if (refund.status === 'pending') return step(booking.publisherId, act('approve'))
    return refund.status === 'approved' && step(booking.customerId, act('received'))
  }

  function answerBooking(booking: StoredBooking) {
    const {id, status, paymentStatus, publisherId, customerId} = booking
    // Comes first, so that a booking with an open refund is neither confirmed nor completed here.
    if (hasOpenRefund(booking)) return answerRefund(booking)
    if (status === 'pending_confirmation')
      return step(publisherId, (user) => bookings.act(user, id, 'confirm'))
    if (status !== 'confirmed') return false
    if (isPaid(booking)) return step(customerId, (user) => bookings.act(user, id, 'complete'))
    // Money paid in person is first noted by the publisher. If the booking counts as paid at the
    // next look, the customer completes it.
    return (
      paymentStatus === 'offline_unpaid' && step(publisherId, (user) => bookings.act(user, id, 'received'))
    )
  }

  // Tries the kinds of record in turn, since the job carries nothing but an id. A contract goes
  // from `submitted` to `final_pending` by approval and is settled at the next look; in any other
  // status it falls through and ends as false.
  function answer(id: string) {
    const task = tasks.tasks.get(id)
    if (task)
      return task.status === 'checked_in' && step(task.publisherId, (user) => tasks.complete(user, id))
    const contract = contracts.contracts.get(id)
    if (contract?.status === 'submitted')
      return step(contract.publisherId, (user) => contracts.step(user, id, 'approve'))
    if (contract?.status === 'final_pending')
      return step(contract.publisherId, (user) => contracts.step(user, id, 'settle'))
    const request = openTeamTools(records).requests.get(id)
    const team = request && openTeams(records).get(request.teamId)
    if (team)
      return (
        request.status === 'pending' &&
        step(request.ownerId, (user) => teamMachinery.approve(user, team, request.id))
      )
    const booking = openBookings(records).get(id)
    return booking !== undefined && answerBooking(booking)
  }

  schedule.handle('neighbour-answer', (id) => {
    // The step after it may be theirs too.
    if (answer(id)) schedule.add('neighbour-answer', id)
  })
}
