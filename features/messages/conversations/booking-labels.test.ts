/*
 * Runs one booking conversation through the labels with changed roles, bookings and nicknames, and
 * compares name and summary together.
 */
import type {Conversation} from '@/api/schema/conversation'
import {bookingConversationLabels} from './booking-labels'

const conversation: Conversation = {
  id: 'booking-1',
  kind: 'booking',
  title: '修水管 · 上门 · 5月3日 上午',
  scheduleText: '5月3日 上午',
  person: '老王',
  messages: [],
}
const booking = {title: '修水管', schedule: '5月4日'}

// Without a booking the schedule is cut from the title's end and joined on again, so the summary
// equals the title. An empty booking counts as read and leaves the summary empty.
test.each([
  ['before the booking is read', {role: '预约方'}, undefined, '', '老王', '修水管 · 上门 · 5月3日 上午'],
  ['for the provider', {role: '服务方'}, undefined, '王师傅', '老王', '修水管 · 上门 · 5月3日 上午'],
  ['with the booking and its provider', {role: '预约方'}, booking, '王师傅', '王师傅', '修水管 · 5月4日'],
  ['of an empty booking', {}, {title: '', schedule: ''}, '', '服务方', ''],
] as const)('labels %s', (_, changes, read, nickname, name, serviceSummary) => {
  expect(bookingConversationLabels({...conversation, ...changes}, read, nickname)).toEqual({
    name,
    serviceSummary,
  })
})
