import {queryOptions, skipToken} from '@tanstack/react-query'
import {
  type BookingRole,
  fetchAbilityBooking,
  fetchAbilityBookings,
  fetchAbilityPaymentMode,
  fetchRelatedOrders,
} from '@/api/bookings'
import {keep} from '@/api/changed'
import {queryClient} from '@/api/query-client'
import type {AbilityBooking, BookingStatus} from '@/api/schema/booking'

export const bookingQuery = (id: string) =>
  queryOptions({queryKey: ['ability-booking', id], queryFn: () => fetchAbilityBooking(id)})

/** The newest bookings that the user made, or that others made with the user. */
export const bookingsQuery = (userId: string | undefined, role: BookingRole, status: BookingStatus | 'all') =>
  queryOptions({
    queryKey: ['ability-bookings', userId, role, status],
    queryFn: userId ? () => fetchAbilityBookings(0, role, status) : skipToken,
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
  queryClient.setQueriesData<AbilityBooking[]>({queryKey: ['ability-bookings']}, (bookings) =>
    bookings?.map((known) => (known.id === booking.id ? booking : known)),
  )
  return keep(bookingQuery(booking.id), booking, 'booking')
}
