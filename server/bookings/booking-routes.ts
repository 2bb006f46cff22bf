/*
 * Serves bookings over HTTP, both to those who book and to the publisher of an offer. Handlers
 * parse the input and leave changes to reserve and act, which hold the rules. Answers carry either
 * a booking through bookingFor or a list entry through entryFor. Lists are filtered for the user
 * first and cut into pages last, so totals describe more than the page that is sent.
 */
import {z} from 'zod'
import {
  BOOKING_PAGE_SIZE,
  bookingActionSchema,
  type BookingListEntry,
  bookingRequestSchema,
  bookingStatusSchema,
} from '@/api/schema/booking'
import {hasEnded} from '@/api/schema/booking-steps'
import {shanghaiDay} from '@/api/schema/values/times'
import {createAbilityRules} from '@/server/abilities/ability-rules'
import type {Account} from '@/server/accounts/accounts'
import {pageOf} from '@/server/page-of'
import {refuse} from '@/server/refusal'
import type {Server} from '@/server/server'
import {bookingFor, bookingOf, type StoredBooking} from './booking-records'

const LIST_PAGE_SIZE = 50
/**
 * Also caps the pending ids that the management list hands out, so that selection fits into one
 * confirm request.
 */
const SELECTION_LIMIT = 100

/**
 * Shared by two lists, of which only the first reads role. A missing status means all, while an
 * unknown one fails to parse.
 */
const querySchema = z.object({
  role: z.enum(['received', 'mine']).optional(),
  status: bookingStatusSchema.or(z.literal('all')).default('all'),
  search: z.string().trim().toLowerCase().default(''),
})

/**
 * Counts people, not bookings: somebody with three bookings counts once.
 */
const peopleIn = (bookings: StoredBooking[]) => new Set(bookings.map(({customerId}) => customerId)).size
const isPending = ({status}: StoredBooking) => status === 'pending_confirmation'

/** In the Chinese alphabet 晚上 would come before 下午. */
const bySchedule = (a: StoredBooking, b: StoredBooking) =>
  Number(a.schedule > b.schedule) - Number(a.schedule < b.schedule)

/** What comes next first, then what is over, from the latest on. */
function comingFirst(bookings: StoredBooking[]) {
  // A schedule is a date that more text may follow, and the longer text sorts after the bare date.
  // So "2026-05-01 下午" is not less than "2026-05-01", and today's bookings still count as coming.
  const today = shanghaiDay()
  const isOver = (booking: StoredBooking) => hasEnded(booking) || booking.schedule < today
  return [
    ...bookings.filter((booking) => !isOver(booking)).sort(bySchedule),
    ...bookings.filter(isOver).sort((a, b) => bySchedule(b, a)),
  ]
}

export function bookingRoutes(server: Server) {
  const {on, records, accounts, settings} = server
  const {own, visible} = createAbilityRules(records)
  const {bookings, act, reserve} = server.rules.bookings
  const bookingsOf = (abilityId: string) => bookings.newest((booking) => booking.abilityId === abilityId)

  // An entry carries the customer's name and note, so callers must first narrow the bookings to
  // those this user may see.
  const entryFor = (user: Account, booking: StoredBooking): BookingListEntry => ({
    id: booking.id,
    ...accounts.faceOf(booking.customerId),
    schedule: booking.schedule,
    status: booking.status,
    quantity: booking.quantity,
    days: booking.days,
    unit: booking.unit,
    mine: booking.customerId === user.id,
    customerId: booking.customerId,
    note: booking.note,
  })

  on.get('/abilities/payment-mode', () => ({mode: settings.paymentMode}))

  on.get('/ability-bookings', ({user, query}) => {
    const {role, status} = querySchema.parse(query)
    const wanted = bookings.newest((booking) => {
      // Without a role both sides are listed; received leaves out what the user booked, and mine
      // what others booked with them.
      const isMine = booking.customerId === user.id && role !== 'received'
      const isReceived = booking.publisherId === user.id && role !== 'mine'
      return (isMine || isReceived) && (status === 'all' || booking.status === status)
    })
    return pageOf(wanted, query.offset, BOOKING_PAGE_SIZE).items.map((booking) => ({
      ...bookingFor(booking),
      customerName: accounts.faceOf(booking.customerId).name,
    }))
  })
  on.get('/ability-bookings/:id', ({user, params}) => bookingFor(bookingOf(records, user, params.id)))
  // The offer itself is not looked up, so customers can still list their bookings when it is gone.
  on.get('/abilities/:id/my-bookings', ({user, params}) =>
    bookingsOf(params.id)
      .filter(({customerId}) => customerId === user.id)
      .map(bookingFor),
  )

  on.post('/abilities/:id/bookings', ({user, params, body}) =>
    bookingFor(reserve(user, params.id, undefined, bookingRequestSchema.parse(body))),
  )
  on.post('/abilities/:id/services/:serviceId/bookings', ({user, params, body}) =>
    bookingFor(reserve(user, params.id, params.serviceId, bookingRequestSchema.parse(body))),
  )
  // A new action in the schema gets its route here by itself; its behaviour has to be added to the
  // steps in the booking rules.
  for (const action of bookingActionSchema.options)
    on.post(`/ability-bookings/:id/${action}`, ({user, params}) => bookingFor(act(user, params.id, action)))

  /** Everybody sees how much an offer is asked for; who asks is the publisher's business. */
  on.get('/abilities/:id/booking-list', ({user, params, query}) => {
    const ability = visible(user, params.id)
    const owner = ability.publisherId === user.id
    const all = bookingsOf(ability.id)
    // The items are narrowed but the totals are not: of five bookings by three people, a visitor
    // who made one sees that one beside totals of 5 and 3.
    const shown = all.filter(({customerId}) => owner || customerId === user.id)
    const {items, hasMore} = pageOf(shown, query.offset, LIST_PAGE_SIZE)
    return {
      items: items.map((booking) => entryFor(user, booking)),
      pendingBookings: owner ? all.filter(isPending).length : undefined,
      totalPeople: peopleIn(all),
      totalBookings: all.length,
      owner,
      hasMore,
    }
  })

  on.get('/abilities/:id/booking-management', ({user, params, query}) => {
    const {status, search} = querySchema.parse(query)
    const booked = bookingsOf(params.id)
    // Who booked stays known when the offer has been deleted.
    if (!booked.some(({publisherId}) => publisherId === user.id)) own(user, params.id)
    const searched = comingFirst(booked).filter(({customerId, schedule, note, orderNo}) =>
      [accounts.faceOf(customerId).name, schedule, note, orderNo].some((text) =>
        text?.toLowerCase().includes(search),
      ),
    )
    // Counted after the search but before the status filter, so the number for each status stays
    // the same whichever one is chosen.
    const counts = bookingStatusSchema.options.map((option) => [
      option,
      searched.filter((booking) => booking.status === option).length,
    ])
    const matching = searched.filter((booking) => status === 'all' || booking.status === status)
    // Taken from all matches, not just this page. With 130 pending, the first 100 ids are sent and
    // selectionLimitExceeded is true; with exactly 100 it is false.
    const pending = matching.filter(isPending)
    const {items, hasMore} = pageOf(matching, query.offset, LIST_PAGE_SIZE)
    return {
      items: items.map((booking) => entryFor(user, booking)),
      total: matching.length,
      totalPeople: peopleIn(matching),
      counts: Object.fromEntries(counts),
      matchingPendingIds: pending.slice(0, SELECTION_LIMIT).map(({id}) => id),
      selectionLimitExceeded: pending.length > SELECTION_LIMIT,
      hasMore,
    }
  })

  on.post('/abilities/:id/booking-management/confirm', ({user, params, body}) => {
    const ability = own(user, params.id)
    const {ids} = z.object({ids: z.array(z.string())}).parse(body)
    if (ids.length > SELECTION_LIMIT) refuse(400, `每次最多确认 ${SELECTION_LIMIT} 笔预约。`)
    // Repeated ids are merged, and each booking is looked up and checked against this ability
    // before the first is confirmed. An unknown or foreign id therefore refuses the request while
    // nothing has changed yet.
    const chosen = [...new Set(ids)].map((id) => bookingOf(records, user, id))
    if (chosen.some(({abilityId}) => abilityId !== ability.id)) refuse(400, '只能确认这项服务的预约。')
    const pending = chosen.filter(isPending)
    for (const {id} of pending) act(user, id, 'confirm')
    // Bookings in other states are skipped and appear in neither number: three pending, one
    // confirmed and one canceled give 3 and 1.
    const alreadyConfirmed = chosen.filter(({status}) => status === 'confirmed').length
    return {confirmed: pending.length, alreadyConfirmed}
  })
}
