/*
 * Makes, lists and moves along the bookings of offers and their services. Answers are checked
 * against schemas; lists come in pages that start at an offset. fetchRelatedOrders is the one
 * function that walks through pages itself, since it picks two people's bookings out of the
 * general list. Paying is handed to payForTest, which suits only the mode "mock" that
 * fetchAbilityPaymentMode can report.
 */
import {z} from 'zod'
import {api} from '@/api/wire/client'
import {path} from '@/api/wire/path'
import {payForTest} from './payment-orders'
import {
  type AbilityBooking,
  BOOKING_PAGE_SIZE,
  type BookingAction,
  bookingConfirmationSchema,
  bookingListPageSchema,
  bookingManagementPageSchema,
  type BookingRequest,
  bookingSchema,
  type BookingStatus,
} from './schema/booking'
import {hasEnded} from './schema/booking-steps'

const bookingList = z.array(bookingSchema)

/** "received" are the bookings of the user's own offers, "mine" those that the user made. */
export type BookingRole = 'received' | 'mine'

/**
 * Without a role the parameter is undefined, and nothing narrows the list to one side.
 */
export const fetchAbilityBookings = async (
  offset = 0,
  role?: BookingRole,
  status: BookingStatus | 'all' = 'all',
) => bookingList.parse(await api.get('/ability-bookings', {params: {offset, role, status}}))

/** Every booking between two people, of whom one is signed in. What is still open comes first, then the newest. */
export async function fetchRelatedOrders(userId: string, partnerId: string) {
  const found: AbilityBooking[] = []
  // Has no end condition of its own: the break on a short page ends it, and a failed call rejects
  // the whole search. The step must match the number of bookings the server puts on a page. With a
  // size of 20, 45 bookings would take three calls, at 0, 20 and 40.
  for (let offset = 0; ; offset += BOOKING_PAGE_SIZE) {
    const page = await fetchAbilityBookings(offset)
    // Either of the two may be the customer. Where the user is, the partner must be the publisher;
    // otherwise the roles must be exactly reversed.
    found.push(
      ...page.filter(({customerId, publisherId}) =>
        customerId === userId
          ? publisherId === partnerId
          : publisherId === userId && customerId === partnerId,
      ),
    )
    // Measured on the page before filtering, as a full page may hold no match at all. A total that
    // fills its last page exactly costs one more call, which answers an empty page.
    if (page.length < BOOKING_PAGE_SIZE) break
  }
  // Number turns false into 0 and true into 1, so open bookings sort before ended ones. A
  // difference of 0 falls through to the dates, compared as text from b to a, which is newest
  // first as long as they share one format.
  return found.sort(
    (a, b) => Number(hasEnded(a)) - Number(hasEnded(b)) || b.createdAt.localeCompare(a.createdAt),
  )
}

export const fetchAbilityBooking = async (bookingId: string) =>
  bookingSchema.parse(await api.get(path`/ability-bookings/${bookingId}`))

export const reserveAbility = async (abilityId: string, request: BookingRequest) =>
  bookingSchema.parse(await api.post(path`/abilities/${abilityId}/bookings`, request, {countsOnce: true}))

export const reserveAbilityService = async (abilityId: string, serviceId: string, request: BookingRequest) =>
  bookingSchema.parse(
    await api.post(path`/abilities/${abilityId}/services/${serviceId}/bookings`, request, {countsOnce: true}),
  )

/**
 * The action is the last step of the path, so its spelling in BookingAction is what the server
 * sees.
 */
export const actOnAbilityBooking = async (bookingId: string, action: BookingAction) =>
  bookingSchema.parse(await api.post(path`/ability-bookings/${bookingId}/${action}`))

export const fetchMyAbilityBookings = async (abilityId: string) =>
  bookingList.parse(await api.get(path`/abilities/${abilityId}/my-bookings`))

export const fetchAbilityBookingList = async (abilityId: string, offset = 0) =>
  bookingListPageSchema.parse(await api.get(path`/abilities/${abilityId}/booking-list`, {params: {offset}}))

/**
 * An empty search text is sent as undefined, so clearing the field means no search and not a
 * search for nothing.
 */
export const fetchBookingManagement = async (
  abilityId: string,
  status?: BookingStatus,
  search?: string,
  offset = 0,
) =>
  bookingManagementPageSchema.parse(
    await api.get(path`/abilities/${abilityId}/booking-management`, {
      params: {status, search: search || undefined, offset},
    }),
  )

/**
 * Handles several ids in one request and allows it a full minute.
 */
export const confirmAbilityBookings = async (abilityId: string, ids: string[]) =>
  bookingConfirmationSchema.parse(
    await api.post(path`/abilities/${abilityId}/booking-management/confirm`, {ids}, {timeout: 60000}),
  )

/** Whether bookings are paid by a test payment, or between the two and outside of the app. */
export const fetchAbilityPaymentMode = async () =>
  z.object({mode: z.enum(['mock', 'offline'])}).parse(await api.get('/abilities/payment-mode')).mode

/**
 * Needs only id and amount, so a caller may pass a whole booking or just these two.
 */
export const payAbilityBookingForTest = ({id, amount}: Pick<AbilityBooking, 'id' | 'amount'>) =>
  payForTest({bizType: 'ability_booking', bizId: id, amount})
