import {useQuery} from '@tanstack/react-query'
import {Pressable, StyleSheet, Text, View} from 'react-native'
import {actOnAbilityBooking} from '@/api/bookings'
import {changed} from '@/api/changed'
import {abilityQuery} from '@/api/queries/abilities'
import {bookingChanged} from '@/api/queries/bookings'
import type {AbilityBooking} from '@/api/schema/booking'
import {hasEnded, isPaid} from '@/api/schema/booking-steps'
import {bookingDisplayLabel} from '@/features/offers/refund/booking-words'
import {OfferFace, readForRow} from '@/features/cards/cover/booked-offer'
import {bookingShareText} from '@/features/messages/conversations/share-texts'
import {Button} from '@/shell/button'
import {showDialog, tellFailure} from '@/shell/dialog'
import {SymbolView} from '@/shell/icons/symbol-view'
import {pressed as underFinger, radii, type, useAppTheme} from '@/shell/theme'
import {useAction} from '@/shell/use-action'

const tones = {
  waiting: {light: ['#956013', '#FBF1DF'], dark: ['#F3C27B', '#32291C']},
  running: {light: ['#20755B', '#EAF5EF'], dark: ['#77D6B7', '#183329']},
}

type OrderCardProps = {
  order: AbilityBooking
  userId: string
  onSend: (text: string) => void
  onRefund: (order: AbilityBooking) => void
}

/** A booking between the two people of a chat, to send it, to call it off or to ask for the money back. */
export function OrderCard({order, userId, onSend, onRefund}: OrderCardProps) {
  const {colors} = useAppTheme()
  const {title, schedule, amount, status, paymentStatus, refundStatus} = order
  const isProvider = order.publisherId === userId
  const label = bookingDisplayLabel(order, isProvider)
  const send = () => onSend(bookingShareText(order))
  const sendLabel = `发送订单卡片：${title}，${schedule}，${label}，${amount}元`
  const cancel = useCancel(order)

  const isOpen = status === 'pending_payment' || status === 'pending_confirmation'
  const canCancel = !isProvider && refundStatus === 'none' && isOpen && paymentStatus !== 'offline_paid'
  const canAskBack = !isProvider && isPaid(order) && (status === 'confirmed' || status === 'completed')
  const hasRefund = refundStatus !== 'none'

  return (
    <View style={[styles.card, {backgroundColor: colors.surface, borderColor: colors.separator}]}>
      <View style={styles.head}>
        <Text style={[type(13), {color: colors.secondaryText}]}>
          {isProvider ? '我提供的服务' : '我预约的服务'}
        </Text>
        <StatusPill order={order} label={label} />
      </View>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={sendLabel}
        onPress={send}
        style={({pressed}) => [styles.main, pressed && underFinger]}
      >
        <Thumbnail abilityId={order.abilityId} />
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
      <Text numberOfLines={1} style={[type(12), styles.figures, {color: colors.tertiaryText}]}>
        订单 {order.orderNo || order.id}
      </Text>
      <View style={styles.actions}>
        {canCancel && (
          <CardButton
            label={cancel.busy ? '处理中…' : '取消预约'}
            disabled={cancel.busy}
            onPress={cancel.ask}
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

function useCancel(order: AbilityBooking) {
  const {busy, run} = useAction(
    (error) => {
      tellFailure('取消未完成', error, '请重试')
      // The other side may have been faster, or the answer alone was lost.
      void changed('booking')
    },
    async () => bookingChanged(await actOnAbilityBooking(order.id, 'cancel')),
  )
  function ask() {
    const [title, message] =
      order.paymentStatus === 'paid'
        ? ['取消预约并退款', '订单尚未确认，取消后退回测试支付款项（未发生真实扣款）。']
        : ['取消预约', '确认取消这笔尚未付款的预约？']
    showDialog(title, message, [
      {text: '返回', style: 'cancel'},
      {text: '确认取消', style: 'destructive', onPress: () => void run()},
    ])
  }
  return {busy, ask}
}

function StatusPill({order, label}: {order: AbilityBooking; label: string}) {
  const {colors, scheme} = useAppTheme()
  const isWaiting = order.status === 'pending_payment' || order.status === 'pending_confirmation'
  const [color, backgroundColor] = hasEnded(order)
    ? [colors.secondaryText, colors.elevated]
    : tones[isWaiting ? 'waiting' : 'running'][scheme]
  return (
    <View style={[styles.pill, {backgroundColor}]}>
      <Text style={[type(13, '600'), {color}]}>{label}</Text>
    </View>
  )
}

const THUMBNAIL = {width: 72, height: 90}

function Thumbnail({abilityId}: {abilityId: string}) {
  const {colors} = useAppTheme()
  const {data: offer} = useQuery({...abilityQuery(abilityId), ...readForRow})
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

const CardButton = (props: {label: string; disabled?: boolean; onPress: () => void}) => (
  <Button soft {...props} style={styles.button} labelStyle={type(14, '600')} />
)

const styles = StyleSheet.create({
  card: {padding: 14, gap: 12, borderWidth: StyleSheet.hairlineWidth, borderRadius: radii.card},
  head: {flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 8},
  pill: {borderRadius: 12, paddingHorizontal: 9, paddingVertical: 3},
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
  button: {minHeight: 44, paddingHorizontal: 14, borderRadius: 22},
})
