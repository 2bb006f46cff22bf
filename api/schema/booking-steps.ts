import type {AbilityBooking} from './booking'

type Payment = Pick<AbilityBooking, 'paymentStatus'>
type Refund = Pick<AbilityBooking, 'refundStatus'>
type State = Payment & Refund & Pick<AbilityBooking, 'status'>

export const isPaid = ({paymentStatus}: Payment) =>
  paymentStatus === 'paid' || paymentStatus === 'offline_paid'

/** A refund that still waits for somebody holds up every other step. */
export const hasOpenRefund = ({refundStatus}: Refund) =>
  refundStatus === 'pending' || refundStatus === 'approved' || refundStatus === 'platform_review'

/** Nobody has anything left to do. */
export const hasEnded = (booking: Refund & Pick<AbilityBooking, 'status'>) =>
  !hasOpenRefund(booking) && (booking.status === 'completed' || booking.status === 'canceled')

/** Both sides can call a booking off until money and a promise stand against it. */
export function canCancel(booking: State) {
  if (hasOpenRefund(booking)) return false
  const {status} = booking
  const isUnpaid = (status === 'pending_payment' || status === 'confirmed') && !isPaid(booking)
  return status === 'pending_confirmation' || isUnpaid
}

/** What moves a booking on. "pay" is a test payment. */
export type BookingStep = 'confirm' | 'received' | 'complete' | 'pay'

/** The step that waits for the person who looks. */
export function nextStep(
  booking: State,
  isProvider: boolean,
  paymentMode?: 'mock' | 'offline',
): BookingStep | undefined {
  if (hasOpenRefund(booking)) return undefined
  const {status, paymentStatus} = booking
  if (isProvider) {
    if (status === 'pending_confirmation') return 'confirm'
    return status === 'confirmed' && paymentStatus === 'offline_unpaid' ? 'received' : undefined
  }
  if (status === 'confirmed' && isPaid(booking)) return 'complete'
  return status === 'pending_payment' && paymentMode === 'mock' ? 'pay' : undefined
}
