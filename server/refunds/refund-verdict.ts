import {endOfSchedule} from '@/api/schema/booking'
import type {RefundAsset} from '@/api/schema/refund'
import {shanghaiTime} from '@/api/schema/values/times'
import type {StoredBooking} from '@/server/bookings/booking-records'
import {RESPONSE_MS, type StoredRefund} from './refund-records'

type Verdict = 'wait' | 'returned' | 'support' | 'deny'

/** What staff would find about a refund that was passed to the platform. */
export function verdictOn(
  {reasonType, createdAt: asked, events}: Pick<StoredRefund, 'reasonType' | 'createdAt' | 'events'>,
  booking: Pick<StoredBooking, 'customerId' | 'publisherId' | 'schedule' | 'status'>,
  evidence: Pick<RefundAsset, 'uploaderId'>[],
  now = Date.now(),
): Verdict {
  const hadTimeSince = (time: string) => time <= shanghaiTime(now - RESPONSE_MS)

  // What was agreed to once is owed, whatever is said later. Who claims to have returned it is believed if the
  // customer says nothing against it.
  const agreed = events.findLastIndex(({action}) => action === 'approve' || action === 'support')
  if (agreed >= 0) {
    const since = events.slice(agreed + 1)
    const isDisputed = since.some(({actorRole}) => actorRole === 'customer')
    const claim = since.findLast(({actorRole}) => actorRole === 'provider')
    if (!claim || isDisputed) return 'support'
    return hadTimeSince(claim.createdAt) ? 'returned' : 'wait'
  }

  const end = endOfSchedule(booking.schedule)
  const isMissed = reasonType === 'not_provided' && booking.status !== 'completed' && end <= shanghaiTime(now)
  // Until then nobody could show that they have come.
  const answerable = isMissed && asked < end ? end : asked
  const answers = events.filter(({actorRole}) => actorRole === 'provider')
  if (!answers.some(({createdAt}) => createdAt >= answerable) && !hadTimeSince(answerable)) return 'wait'

  const isShownBy = (userId: string) => evidence.some(({uploaderId}) => uploaderId === userId)
  const speaksForItself =
    (isMissed && !isShownBy(booking.publisherId)) ||
    // Somebody who speaks against it has agreed to nothing.
    (reasonType === 'agreed' && !answers.length)
  const isSupported = speaksForItself || (reasonType !== 'personal' && isShownBy(booking.customerId))
  return isSupported ? 'support' : 'deny'
}
