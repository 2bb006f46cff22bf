import type {AbilityBooking} from '@/api/schema/booking'

type Props = {
  booking: AbilityBooking
  /** The signed-in person is the one who offers the service. */
  owner: boolean
  /** In a page, among its buttons, as a small button of a card, or as the page itself. */
  placement?: 'details' | 'action' | 'compact' | 'embedded'
  /** An earlier refund, which can only be read. */
  historyId?: string
  onClose?: () => void
}

export function BookingRefundPanel(_props: Props) {
  return null
}
