import type {AbilityBooking} from '@/api/schema/booking'
import type {Conversation} from '@/api/schema/conversation'

const SEPARATOR = ' · '

type Booked = Pick<AbilityBooking, 'title' | 'schedule'>

/** What was booked for when. The conversation alone tells it until the booking has been read. */
export function bookedService({title, scheduleText = ''}: Conversation, booking?: Booked) {
  const schedule = (booking ? booking.schedule : scheduleText).trim()
  const ending = SEPARATOR + schedule
  const isRepeated = schedule !== '' && title.endsWith(ending)
  return {service: booking?.title ?? (isRepeated ? title.slice(0, -ending.length) : title), schedule}
}

/**
 * The names of a booking's conversation. A provider reads who booked: under their own name all their customers would
 * look the same.
 */
export function bookingConversationLabels(conversation: Conversation, booking?: Booked, nickname?: string) {
  const {person, role} = conversation
  const {service, schedule} = bookedService(conversation, booking)
  return {
    name: role === '服务方' ? person : nickname || (role === '预约方' ? person : '服务方'),
    serviceSummary: [service, schedule].filter(Boolean).join(SEPARATOR),
  }
}
