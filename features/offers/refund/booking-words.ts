/*
 * Supplies the Chinese words for a booking, choosing between the wording of its two parties and
 * between its own status and its refund's. The tables are keyed by the schema's status types, so a
 * status added there fails type checking until it has a word here.
 */
import type {AbilityBooking, BookingStatus} from '@/api/schema/booking'

export const bookingStatusLabels: Record<BookingStatus, string> = {
  pending_payment: '待支付',
  pending_confirmation: '待确认',
  confirmed: '预约已确认',
  completed: '已完成',
  canceled: '已取消',
}
/**
 * Only the unpaid state reads differently for the provider, who waits for the other side to pay.
 */
const providerLabels = {...bookingStatusLabels, pending_payment: '待对方支付'}

export const refundStatusLabels: Record<Exclude<AbilityBooking['refundStatus'], 'none'>, string> = {
  pending: '退款待处理',
  approved: '待退款到账',
  rejected: '退款被拒绝',
  platform_review: '平台处理中',
  refunded: '已退款',
  partially_refunded: '已部分退款',
  denied: '平台未支持退款',
}

export const bookingLabelsForViewer = (providerView: boolean) =>
  providerView ? providerLabels : bookingStatusLabels

/** The one word for a booking. A refund, once asked for, says more than the booking's own status. */
export const bookingDisplayLabel = (
  {status, refundStatus}: Pick<AbilityBooking, 'status' | 'refundStatus'>,
  providerView = false,
) =>
  refundStatus === 'none' ? bookingLabelsForViewer(providerView)[status] : refundStatusLabels[refundStatus]
