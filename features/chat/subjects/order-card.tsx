/*
 * Shows a booking inside a chat with the actions that its state allows. OrderCard compares the
 * viewer with the publisher and reads the booking, payment and refund states, and from these it
 * works out the pill's colors and which buttons appear. Sending and refunds go out through the
 * callbacks, while canceling runs here through useBookingStep after a question from
 * cancelQuestion. Thumbnail looks up the booked offer on its own, so the card is usable before the
 * picture is there.
 */
import {Pressable, StyleSheet, Text, View} from 'react-native'
import type {AbilityBooking} from '@/api/schema/booking'
import {hasEnded, isPaid} from '@/api/schema/booking-steps'
import {OfferFace, useBookedOffer} from '@/features/cards/cover/booked-offer'
import {bookingShareText} from '@/features/messages/conversations/share-texts'
import {useBookingStep} from '@/features/offers/booking/use-booking-step'
import {bookingDisplayLabel} from '@/features/offers/refund/booking-words'
import {Button} from '@/shell/controls/button'
import {SymbolView} from '@/shell/icons/symbol-view'
import {StatusPill} from '@/shell/looks/status-pill'
import {pressed as underFinger, radii, type, useAppTheme} from '@/shell/theme'

/**
 * Each pair is in the order that StatusPill takes as inks, the same as secondaryText and elevated
 * for an ended booking. The as const keeps them as fixed pairs and not as arrays of any length.
 */
const tones = {
  waiting: {light: ['#956013', '#FBF1DF'], dark: ['#F3C27B', '#32291C']},
  running: {light: ['#20755B', '#EAF5EF'], dark: ['#77D6B7', '#183329']},
} as const

/**
 * The onRefund callback gets the order both for a new request and for a refund that exists
 * already, so the receiver has to tell the two apart.
 */
type OrderCardProps = {
  order: AbilityBooking
  userId: string
  onSend: (text: string) => void
  onRefund: (order: AbilityBooking) => void
}

/** A booking between the two people of a chat, to send it, to call it off or to ask for the money back. */
export function OrderCard({order, userId, onSend, onRefund}: OrderCardProps) {
  const {colors, scheme} = useAppTheme()
  const {title, schedule, amount, status, paymentStatus, refundStatus} = order
  // Whoever published the offer is the provider, and anyone else is treated as the one who booked.
  // The label is worded for that side.
  const isProvider = order.publisherId === userId
  const label = bookingDisplayLabel(order, isProvider)
  // Shared by the body of the card and the button at its foot, so both send the same text.
  const send = () => onSend(bookingShareText(order))
  // A tap on the body sends the card and opens nothing, which its look does not tell. The spoken
  // label therefore starts with the action and then gives the details.
  const sendLabel = `发送订单卡片：${title}，${schedule}，${label}，${amount}元`
  // While busy is true the cancel button is disabled and reads 处理中…, so the same cancellation
  // cannot be started again from this card.
  const {busy, cancel} = useBookingStep('取消未完成')

  // Open means still waiting, for the payment or for the confirmation. Both the pill's color and
  // the right to cancel rest on it.
  const isOpen = status === 'pending_payment' || status === 'pending_confirmation'
  // An ended booking is ruled out first, so it turns gray whatever its status says. Of the others,
  // pending_payment and pending_confirmation take the waiting colors, and a confirmed one takes
  // the running colors.
  const inks = hasEnded(order)
    ? ([colors.secondaryText, colors.elevated] as const)
    : tones[isOpen ? 'waiting' : 'running'][scheme]
  // A booking with pending_confirmation, paid and no refund can be canceled by the person who
  // booked. It cannot once a refund exists, nor when it was paid offline.
  const canCancel = !isProvider && refundStatus === 'none' && isOpen && paymentStatus !== 'offline_paid'
  // This needs confirmed or completed while canCancel needs one of the pending states, so the two
  // are never true together.
  const canAskBack = !isProvider && isPaid(order) && (status === 'confirmed' || status === 'completed')
  // There is no check of the side here, so the provider sees 查看退款 too. An existing refund also
  // takes the label over from 申请退款, which keeps it to one button.
  const hasRefund = refundStatus !== 'none'

  return (
    <View style={[styles.card, {backgroundColor: colors.surface, borderColor: colors.separator}]}>
      <View style={styles.head}>
        <Text style={[type(13), {color: colors.secondaryText}]}>
          {isProvider ? '我提供的服务' : '我预约的服务'}
        </Text>
        <StatusPill large label={label} inks={inks} />
      </View>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={sendLabel}
        onPress={send}
        style={({pressed}) => [styles.main, pressed && underFinger]}
      >
        <Thumbnail order={order} />
        <View style={styles.words}>
          <Text numberOfLines={2} style={[type(17, '600'), {color: colors.text}]}>
            {title}
          </Text>
          <View style={styles.when}>
            <SymbolView name="calendar" size={15} tintColor={colors.secondaryText} />
            <Text style={[type(14), styles.schedule, {color: colors.secondaryText}]}>
              {schedule || '预约时间待确认'}
            </Text>
          </View>
          <Text style={[type(17, '700'), styles.figures, {color: colors.text}]}>
            ¥ {amount}
            <Text style={[type(13), {color: colors.secondaryText}]}>{'  订单金额'}</Text>
          </Text>
        </View>
      </Pressable>
      <Text numberOfLines={1} style={[type(12), styles.figures, {color: colors.secondaryText}]}>
        订单 {order.orderNo || order.id}
      </Text>
      <View style={styles.actions}>
        {canCancel && (
          <CardButton
            label={busy ? '处理中…' : '取消预约'}
            disabled={busy}
            onPress={() => cancel(order, cancelQuestion(order))}
          />
        )}
        {(hasRefund || canAskBack) && (
          <CardButton label={hasRefund ? '查看退款' : '申请退款'} onPress={() => onRefund(order)} />
        )}
        <Button
          label="发送卡片"
          icon={<SymbolView name="arrow.up.right" size={15} tintColor={colors.primaryButtonText} />}
          onPress={send}
          style={styles.button}
          labelStyle={type(14, '600')}
        />
      </View>
    </View>
  )
}

/**
 * The question has to match what canceling does to the money, so a paid booking is told about the
 * refund. Bookings paid offline do not get here, because canCancel hides their button.
 */
const cancelQuestion = ({paymentStatus}: AbilityBooking) =>
  paymentStatus === 'paid'
    ? {
        title: '取消预约并退款',
        message: '订单尚未确认，取消后退回测试支付款项（未发生真实扣款）。',
        yes: '确认取消',
      }
    : {title: '取消预约', message: '确认取消这笔尚未付款的预约？', yes: '确认取消'}

/**
 * One constant for the frame and for the width given to OfferFace, so that picture and frame
 * cannot drift apart. The height is 72 * 1.25 = 90.
 */
const THUMBNAIL = {width: 72, height: 90}

/**
 * Until the offer is there, and also if it never comes, the calendar icon stands in a frame of the
 * same size, so the words beside it do not move.
 */
function Thumbnail({order}: {order: AbilityBooking}) {
  const {colors} = useAppTheme()
  const {data: offer} = useBookedOffer(order)
  return (
    <View style={[styles.thumbnail, {backgroundColor: colors.elevated}]}>
      {offer ? (
        <OfferFace offer={offer} width={THUMBNAIL.width} />
      ) : (
        <SymbolView name="calendar" size={24} tintColor={colors.tertiaryText} />
      )}
    </View>
  )
}

/**
 * The style comes after the spread props, so these buttons keep the same shape as the one that
 * sends the card.
 */
const CardButton = (props: {label: string; disabled?: boolean; onPress: () => void}) => (
  <Button soft {...props} style={styles.button} labelStyle={type(14, '600')} />
)

/**
 * The actions wrap, because with large letters or a narrow chat the buttons may not fit side by
 * side.
 */
const styles = StyleSheet.create({
  card: {padding: 14, gap: 12, borderWidth: StyleSheet.hairlineWidth, borderRadius: radii.card},
  head: {flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 8},
  main: {flexDirection: 'row', gap: 12},
  thumbnail: {
    ...THUMBNAIL,
    borderRadius: radii.badge,
    overflow: 'hidden',
    alignItems: 'center',
    justifyContent: 'center',
  },
  words: {flex: 1, gap: 6},
  when: {flexDirection: 'row', alignItems: 'center', gap: 5},
  schedule: {flex: 1},
  figures: {fontVariant: ['tabular-nums']},
  actions: {flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'flex-end', gap: 8},
  button: {minHeight: 44, paddingHorizontal: 14, borderRadius: radii.round},
})
