/*
 * Describes how bookings are fetched and cached, and writes a changed booking back into that
 * cache. The two paged lists work out the next offset from the pages they already hold.
 * `bookingChanged` first patches the loaded lists, then hands the booking to `keep`, which stores
 * the single record and refreshes the other queries of its kind.
 */
import {type InfiniteData, infiniteQueryOptions, queryOptions, skipToken} from '@tanstack/react-query'
import {
  type BookingRole,
  fetchAbilityBooking,
  fetchAbilityBookings,
  fetchAbilityPaymentMode,
  fetchBookingManagement,
  fetchRelatedOrders,
} from '@/api/bookings'
import {type AbilityBooking, BOOKING_PAGE_SIZE, type BookingStatus} from '@/api/schema/booking'
import {queryClient} from '@/api/wire/query-client'
import {keep} from './changed'

export const bookingQuery = (id: string) =>
  queryOptions({queryKey: ['ability-booking', id], queryFn: () => fetchAbilityBooking(id)})

/** How often a list of bookings in front asks for new ones. */
export const BOOKINGS_POLL_MS = 30000

/** The bookings that the user made, or that others made with the user, from the newest on. */
export const bookingsQuery = (userId: string | undefined, role: BookingRole, status: BookingStatus | 'all') =>
  infiniteQueryOptions({
    queryKey: ['ability-bookings', userId, role, status],
    queryFn: userId ? ({pageParam}) => fetchAbilityBookings(pageParam, role, status) : skipToken,
    initialPageParam: 0,
    // The answer is a bare array, so only a page shorter than BOOKING_PAGE_SIZE marks the end.
    // When the last page is exactly full, one more request follows and comes back empty.
    getNextPageParam: (last, pages) =>
      last.length < BOOKING_PAGE_SIZE ? undefined : pages.length * BOOKING_PAGE_SIZE,
  })

/** Who booked an own offer. */
export const offerBookingsQuery = (abilityId: string, status: BookingStatus | 'all', search: string) =>
  infiniteQueryOptions({
    queryKey: ['booking-management', abilityId, status, search],
    queryFn: ({pageParam}) =>
      fetchBookingManagement(abilityId, status === 'all' ? undefined : status, search, pageParam),
    initialPageParam: 0,
    // The offset is the number of items loaded so far: after pages of 20 and 15, the next starts
    // at 35.
    getNextPageParam: ({hasMore}, pages) =>
      hasMore ? pages.reduce((count, {items}) => count + items.length, 0) : undefined,
  })

/** What two people booked with each other. */
export const relatedOrdersQuery = (userId: string, partnerId: string) =>
  queryOptions({
    queryKey: ['chat-related-orders', userId, partnerId],
    queryFn: () => fetchRelatedOrders(userId, partnerId),
    staleTime: 0,
  })

export const paymentModeQuery = queryOptions({
  queryKey: ['ability-payment-mode'],
  queryFn: fetchAbilityPaymentMode,
})

/** Shows what became of a booking. */
export function bookingChanged(booking: AbilityBooking) {
  // The key's first word matches the lists of every role and status. A booking whose status has
  // changed stays in a filtered list until `keep` has that list loaded anew.
  queryClient.setQueriesData<InfiniteData<AbilityBooking[]>>(
    {queryKey: ['ability-bookings']},
    (list) =>
      list && {
        ...list,
        pages: list.pages.map((page) =>
          page.map((known) => (known.id === booking.id ? {...known, ...booking} : known)),
        ),
      },
  )
  return keep(bookingQuery(booking.id), booking, 'booking')
}
