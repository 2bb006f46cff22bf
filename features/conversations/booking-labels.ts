import type {AbilityBooking} from '@/api/schema/booking'
import type {Conversation} from '@/api/schema/conversation'

const SEPARATOR = ' · '

/**
 * The names of a booking's conversation. The conversation alone gives them until the booking has been read. A provider
 * reads who booked: under their own name all their customers would look the same.
 */
export function bookingConversationLabels(
  {title, person, role, scheduleText = ''}: Conversation,
  booking?: Pick<AbilityBooking, 'title' | 'schedule'>,
  nickname?: string,
) {
  const schedule = booking ? booking.schedule : scheduleText
  const ending = SEPARATOR + schedule
  const service = booking
    ? booking.title
    : schedule && title.endsWith(ending)
      ? title.slice(0, -ending.length)
      : title
  return {
    name: role === '服务方' ? person : nickname || (role === '预约方' ? person : '服务方'),
    serviceSummary: [service, schedule].filter(Boolean).join(SEPARATOR),
  }
}
