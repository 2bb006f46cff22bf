import {z} from 'zod'
import {type AbilityBooking, bookingSchema} from '@/api/schema/booking'
import type {Account} from '@/server/accounts/accounts'
import {markSeen} from '@/server/notifications/notifications'
import type {Records} from '@/server/records'
import {refuse} from '@/server/refusal'
import type {Foundation} from '@/server/foundation'

const storedBookingSchema = bookingSchema.extend({
  completedAt: z.string().optional(),
  /** The time of its last step. */
  changedAt: z.string(),
})
export type StoredBooking = z.infer<typeof storedBookingSchema>

export const openBookings = (records: Records) => records.collection('bookings', storedBookingSchema)

export const bookingFor = (booking: StoredBooking): AbilityBooking => bookingSchema.parse(booking)

export const otherParty = ({id}: Account, {customerId, publisherId}: StoredBooking) =>
  id === customerId ? publisherId : customerId

/** Only the two parties know of a booking. */
export function bookingOf(records: Records, user: Account, id: string) {
  const booking = openBookings(records).get(id)
  if (!booking || (booking.customerId !== user.id && booking.publisherId !== user.id))
    refuse(404, '没有找到这笔预约。')
  return booking
}

/**
 * Tells one party of a step, most often of the other one's. The inbox takes the notice apart at its dots: what was
 * booked, when, and what happened.
 */
export const createBookingNotices =
  ({records, notify}: Pick<Foundation, 'records' | 'notify'>) =>
  (
    userId: string,
    {id, title, schedule}: StoredBooking,
    heading: string,
    detail: string,
    actor?: Account,
  ) => {
    const booked = `${title} · ${schedule}`
    if (actor) markSeen(records, actor, id)
    notify(userId, {
      type: 'ability_booking',
      choice: 'tasks',
      title: heading,
      body: `${booked} · ${detail}`,
      doneBody: detail.startsWith('请') ? booked : undefined,
      actor,
      targetId: id,
    })
  }
