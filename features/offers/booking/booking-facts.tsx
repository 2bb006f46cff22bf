/*
 * Draws two cards about a booking: who booked with which note, and what it costs. Both read the
 * booking they are given and change nothing. The wording of an extent is exported, so that other
 * places can state quantity and days in the same way.
 */
import {StyleSheet, Text, View} from 'react-native'
import type {AbilityBooking} from '@/api/schema/booking'
import {isPaid} from '@/api/schema/booking-steps'
import {amountUnitLabel, formatCardAmount} from '@/api/schema/publication'
import {plainNumber} from '@/api/schema/settlement'
import {numeralFont, type, typography, useAppTheme} from '@/shell/theme'
import {BookingCard, DetailRow} from '@/features/offers/refund/booking-card'
import {BookingPerson} from './booking-person'

/** Who booked, and what they asked for. */
export function BookingCustomer({booking}: {booking: AbilityBooking}) {
  const {colors} = useAppTheme()
  return (
    <BookingCard title="报名信息">
      <BookingPerson part="报名者" userId={booking.customerId} />
      {!!booking.note && (
        <View style={styles.note}>
          <Text style={[type(16), {color: colors.secondaryText}]}>预约备注</Text>
          <Text selectable style={[typography.bodyLarge, {color: colors.text}]}>
            {booking.note}
          </Text>
        </View>
      )}
    </BookingCard>
  )
}

/**
 * Typed as a Record over the payment states, so a new state does not compile until it has a
 * wording here.
 */
const payments: Record<AbilityBooking['paymentStatus'], string> = {
  unpaid: '待支付',
  paid: '测试支付成功 · 未真实扣款',
  offline_unpaid: '线下结算 · 待确认收款',
  offline_paid: '已确认线下收款',
}

/**
 * The total is the amount stored with the booking; it is not worked out again from unit price and
 * quantity. The payment line disappears for a canceled booking unless isPaid holds, so money that
 * was paid remains visible after a cancellation.
 */
export function BookingCosts({booking}: {booking: AbilityBooking}) {
  const {colors} = useAppTheme()
  const {unitPrice, unit, amount, status, paymentStatus} = booking
  // Nobody waits for the money of a booking that was called off.
  const isDue = status !== 'canceled' || isPaid(booking)
  return (
    <BookingCard title="费用明细">
      <DetailRow label="服务单价" value={formatCardAmount(unitPrice, unit)} />
      <DetailRow label="预约数量" value={extentOf(booking)} />
      <View style={[styles.row, styles.total, {borderTopColor: colors.separator}]}>
        <Text style={[type(17, '700'), {color: colors.text}]}>合计</Text>
        <Text selectable style={[numeralFont.bold, styles.amount, {color: colors.text}]}>
          ¥{plainNumber(amount)}
        </Text>
      </View>
      {isDue && <Text style={[type(14), {color: colors.secondaryText}]}>{payments[paymentStatus]}</Text>}
    </BookingCard>
  )
}

/**
 * Quantity 2 and days 3 give “2 人 × 3 天” for 'person_day'. Other units leave the days out, and
 * 'total' with quantity 1 gives “1 项”. A caller needs just these three fields, not a whole
 * booking.
 */
export function extentOf({quantity, days, unit}: Pick<AbilityBooking, 'quantity' | 'days' | 'unit'>) {
  const count = plainNumber(quantity)
  if (unit === 'person_day') return `${count} 人 × ${plainNumber(days)} 天`
  return `${count} ${unit === 'total' ? '项' : amountUnitLabel(unit)}`
}

const styles = StyleSheet.create({
  row: {minHeight: 48, flexDirection: 'row', alignItems: 'center', gap: 16},
  note: {gap: 4, paddingTop: 6},
  total: {borderTopWidth: StyleSheet.hairlineWidth, marginTop: 8},
  amount: {flex: 1, textAlign: 'right', fontSize: 26, lineHeight: 32},
})
