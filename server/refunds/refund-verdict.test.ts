/*
 * Checks the platform's verdict as a pure function, with a fixed time and hand-made events in
 * place of a server. The first table crosses the reasons with photos, the booking's state and the
 * provider's behaviour, when the time to answer is over. The second is about waiting and about
 * refunds once agreed to. The last one covers whether a denial rules out a new request.
 */
import type {BookingStatus} from '@/api/schema/booking'
import type {RefundReason} from '@/api/schema/refund-rules'
import {HOUR_MS, shanghaiTime} from '@/api/schema/values/times'
import {isDenialFinal} from './refund-records'
import {verdictOn} from './refund-verdict'

/**
 * With two days to answer, somebody addressed at or before 2027-01-08T10:00 has had their time.
 */
const NOW = Date.parse('2027-01-10T10:00:00+08:00')
/**
 * This morning ends at 12:00 on the fifth, as the last table shows, so the service is over at NOW.
 */
const PAST = '2027-01-05 上午'
const TO_COME = '2027-01-12 上午'

const booking = (schedule: string, status: BookingStatus = 'confirmed') => ({
  customerId: 'customer',
  publisherId: 'provider',
  schedule,
  status,
})
/**
 * The verdict looks at who uploaded something, not at what it shows, so the uploader is enough.
 */
const photoOf = (uploaderId: string) => ({uploaderId})

/** What was said, as "50 customer request, 40 provider reject": so many hours ago. */
function refund(reasonType: RefundReason, said: string) {
  // '50 customer request' becomes an event at 2027-01-08T08:00. Entries have to go from oldest to
  // newest, as the verdict relies on their order.
  const events = said.split(', ').map((event) => {
    const [hours, actorRole = '', action = ''] = event.split(' ')
    return {actorRole, action, note: '', status: '', createdAt: shanghaiTime(NOW - Number(hours) * HOUR_MS)}
  })
  // The refund counts as asked for at its first event.
  return {reasonType, events, createdAt: events[0]?.createdAt ?? ''}
}

const ALL = 'yes yes yes'
const NONE = 'no no no'
/**
 * A provider who refuses disputes that anything was agreed, while silence lets the customer's word
 * stand.
 */
const IF_SILENT = 'no no yes'
/**
 * A missed service is believed without a photo from the customer, whether the provider refuses or
 * is silent. A photo from the provider turns that into a denial.
 */
const UNLESS_PROVEN = 'yes no yes'

/**
 * Who gets the money back once both could speak. The three words of a cell: the provider refuses, refuses with a
 * photo, or says nothing.
 */
test.each<[RefundReason, photo: boolean, toCome: string, past: string, confirmed: string]>([
  ['not_provided', false, NONE, UNLESS_PROVEN, NONE],
  ['not_provided', true, ALL, ALL, ALL],
  ['incomplete', false, NONE, NONE, NONE],
  ['incomplete', true, ALL, ALL, ALL],
  ['quality', false, NONE, NONE, NONE],
  ['quality', true, ALL, ALL, ALL],
  ['agreed', false, IF_SILENT, IF_SILENT, IF_SILENT],
  ['agreed', true, ALL, ALL, ALL],
  ['personal', false, NONE, NONE, NONE],
  ['personal', true, NONE, NONE, NONE],
  ['other', false, NONE, NONE, NONE],
  ['other', true, ALL, ALL, ALL],
])('%s, photo of the customer: %s', (reason, hasPhoto, ...expected) => {
  // 50 hours are more than the two days, so silence no longer leads to 'wait'.
  const silent = refund(reason, '50 customer request')
  const refused = refund(reason, '50 customer request, 40 provider reject')
  const photos = hasPhoto ? [photoOf('customer')] : []
  // Gives one cell for each of the three bookings: still to come, past but only confirmed, and
  // completed. A verdict other than support or deny keeps its own name and so fails the
  // comparison.
  const verdicts = [booking(TO_COME), booking(PAST), booking(PAST, 'completed')].map((booked) =>
    [
      verdictOn(refused, booked, photos, NOW),
      verdictOn(refused, booked, [...photos, photoOf('provider')], NOW),
      verdictOn(silent, booked, photos, NOW),
    ]
      .map((verdict) => ({support: 'yes', deny: 'no'})[verdict as string] ?? verdict)
      .join(' '),
  )
  expect(verdicts).toEqual(expected)
})

/** Everybody has two days to speak, and what was agreed to stays owed. */
test.each<[RefundReason, schedule: string, said: string, ReturnType<typeof verdictOn>]>([
  ['not_provided', PAST, '47 customer request, 46 customer escalate', 'wait'],
  ['agreed', PAST, '47 customer request, 46 customer escalate', 'wait'],
  // Before the day a provider can only say that they will come.
  ['not_provided', '2027-01-09 上午', '60 customer request, 59 provider reject', 'wait'],
  [
    'not_provided',
    '2027-01-09 上午',
    '60 customer request, 59 provider reject, 1 provider supplement',
    'support',
  ],
  ['not_provided', '2027-01-07 下午', '90 customer request, 89 provider reject', 'support'],
  ['personal', TO_COME, '9 customer request, 8 provider approve, 7 customer escalate', 'support'],
  ['quality', PAST, '90 customer request, 80 platform support, 47 provider escalate', 'wait'],
  ['quality', PAST, '90 customer request, 80 platform support, 49 provider escalate', 'returned'],
  [
    'quality',
    PAST,
    '90 customer request, 80 platform support, 9 provider escalate, 8 customer supplement',
    'support',
  ],
])('%s, booked for %s: %s → %s', (reason, schedule, said, verdict) =>
  expect(verdictOn(refund(reason, said), booking(schedule), [], NOW)).toBe(verdict),
)

// In the first row the booked time is still to come, so the denial holds for now. The other two
// lie one second apart around the end at 12:00: asked before it, a denial leaves room for a new
// request; asked at it, the denial is final.
test.each([
  ['2027-01-04T09:00:00+08:00', TO_COME, true],
  ['2027-01-05T11:59:59+08:00', PAST, false],
  ['2027-01-05T12:00:00+08:00', PAST, true],
])('what was asked for at %s, booked for %s, and denied stays so: %s', (createdAt, schedule, isFinal) =>
  expect(isDenialFinal({createdAt}, booking(schedule), NOW)).toBe(isFinal),
)
