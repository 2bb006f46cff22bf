import {queryOptions} from '@tanstack/react-query'
import {fetchAbilityBooking} from '@/api/bookings'

export const bookingQuery = (bookingId: string) =>
  queryOptions({queryKey: ['ability-booking', bookingId], queryFn: () => fetchAbilityBooking(bookingId)})
