/*
 * Draws the head card of a booking: title, provider, time, order number and a badge for its
 * status. The badge combines the booking status with the refund, because an open refund makes even
 * a confirmed booking one that waits. The side that is looking decides the words and the hint for
 * screen readers.
 */
import {StyleSheet, Text, View} from 'react-native'
import type {AbilityBooking, BookingStatus} from '@/api/schema/booking'
import {hasOpenRefund} from '@/api/schema/booking-steps'
import {Check, Clock, X} from '@/shell/icons/glyphs'
import {radii, type, useAppTheme} from '@/shell/theme'
import {BookingCard, DetailRow} from '@/features/offers/refund/booking-card'
import {BookingPerson} from './booking-person'
import {bookingDisplayLabel} from '@/features/offers/refund/booking-words'

type BookingViewProps = {booking: AbilityBooking; isProvider: boolean}

/** What is booked, of whom and when, and how far it has come. */
export function BookingSummary({booking, isProvider}: BookingViewProps) {
  const {colors} = useAppTheme()
  return (
    <BookingCard>
      <View style={styles.head}>
        <View style={styles.words}>
          <Text style={[type(14), {color: colors.secondaryText}]}>预约服务</Text>
          <Text selectable role="heading" style={[type(22, '700'), {color: colors.text}]}>
            {booking.title}
          </Text>
        </View>
        <StatusBadge booking={booking} isProvider={isProvider} />
      </View>
      <BookingPerson part="服务方" userId={booking.publisherId} isMe={isProvider} />
      <DetailRow label="预约时间" value={booking.schedule} />
      <DetailRow label="订单编号" value={booking.orderNo || '编号生成中'} />
    </BookingCard>
  )
}

/**
 * Marked accessible as a whole, so a screen reader meets one element with label and hint instead
 * of an icon and a word. The hint by status is used only without a refund; otherwise it would
 * describe the booking and pass over the refund, so the word is repeated instead.
 */
function StatusBadge({booking, isProvider}: BookingViewProps) {
  const {colors, isDark} = useAppTheme()
  const {status} = booking
  const word = bookingDisplayLabel(booking, isProvider)
  const isWaiting =
    hasOpenRefund(booking) || status === 'pending_confirmation' || status === 'pending_payment'
  const ink = isWaiting ? (isDark ? '#E8B56A' : '#B76709') : colors.text
  // Waiting is asked first: a canceled booking with an open refund gets the clock, not the cross.
  // The check is left for bookings that are confirmed or completed and wait for nothing.
  const Mark = isWaiting ? Clock : status === 'canceled' ? X : Check
  return (
    <View
      accessible
      accessibilityLabel={`预约状态：${word}`}
      accessibilityHint={booking.refundStatus === 'none' ? hints[status][isProvider ? 0 : 1] : word}
      style={styles.badge}
    >
      <View style={[styles.mark, {borderColor: ink}]}>
        <Mark size={20} color={ink} />
      </View>
      <Text style={[type(13, '600'), styles.word, {color: ink}]}>{word}</Text>
    </View>
  )
}

/**
 * For a status that reads the same on both sides. Without as const the result would be a string
 * array, which does not fit the pair that hints asks for.
 */
const alike = (hint: string) => [hint, hint] as const
/** For the provider and for the customer. */
const hints: Record<BookingStatus, readonly [string, string]> = {
  pending_confirmation: ['请核对预约信息后接受预约', '等待服务方确认预约'],
  pending_payment: ['等待报名者完成支付', '请完成支付后等待服务方确认'],
  confirmed: alike('预约已确认，请按约定时间进行服务'),
  completed: alike('本次预约服务已完成'),
  canceled: alike('本次预约已取消'),
}

const styles = StyleSheet.create({
  head: {flexDirection: 'row', gap: 12, paddingBottom: 8},
  words: {flex: 1, gap: 4},
  badge: {maxWidth: 104, alignItems: 'center', gap: 6},
  mark: {
    width: 40,
    height: 40,
    borderWidth: 1.5,
    borderRadius: radii.round,
    alignItems: 'center',
    justifyContent: 'center',
  },
  word: {textAlign: 'center'},
})
