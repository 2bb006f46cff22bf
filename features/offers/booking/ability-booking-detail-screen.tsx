/*
 * Shows one booking to the person who made it and the person who provides it, and lets either move
 * it on. The query feeds the page body and the footer, and is asked again at an interval while the
 * screen has focus. One step object and one refund draft are made here and handed down, so that
 * the page, its buttons and both places of the refund panel agree on what is running and what has
 * been written. Going back by the header and by the system takes the same path, which asks first
 * when a refund has been written.
 */
import {useQuery} from '@tanstack/react-query'
import {useIsFocused, useLocalSearchParams} from 'expo-router'
import {StyleSheet, Text, View} from 'react-native'
import {TEST_PAYMENT} from '@/api/payment-orders'
import {bookingQuery, paymentModeQuery} from '@/api/queries/bookings'
import type {AbilityBooking} from '@/api/schema/booking'
import {canCancel, hasOpenRefund, nextStep} from '@/api/schema/booking-steps'
import {useAuth} from '@/api/session'
import {BookingRefundPanel} from '@/features/offers/refund/booking-refund-panel'
import {type RefundDraft, useRefundDraft} from '@/features/offers/refund/use-refund-draft'
import {useBackToClose} from '@/platform/screen/back'
import {RefreshControl} from '@/platform/screen/refresh-control'
import {Button} from '@/shell/controls/button'
import {PublishPrimary} from '@/shell/controls/publish-buttons'
import {ListState} from '@/shell/lists/list-state'
import {useRefresh} from '@/shell/lists/use-refresh'
import {GlassScreen} from '@/shell/pages/glass-screen'
import {pageColumn} from '@/shell/pages/page-column'
import {useFresh} from '@/shell/pages/use-fresh'
import {useGoBack} from '@/shell/pages/use-go-back'
import {type, useAppTheme} from '@/shell/theme'
import {askToGiveUp} from '@/shell/windows/ask-to-give-up'
import {BookingContactButton} from './booking-contact-button'
import {BookingCosts, BookingCustomer} from './booking-facts'
import {BookingSummary} from './booking-summary'
import {stepLabels, useBookingStep} from './use-booking-step'

/** While somebody looks at a booking, the other side may move it on. */
const REFETCH_MS = 15000

/** One booking, as its two parties see it. */
export function AbilityBookingDetailScreen() {
  const {id} = useLocalSearchParams<{id: string}>()
  const {colors} = useAppTheme()
  const userId = useAuth(({user}) => user?.id)
  const isFocused = useIsFocused()
  // Out of focus this becomes false, which stops the polling while another screen lies on top.
  const query = useQuery({...bookingQuery(id), refetchInterval: isFocused && REFETCH_MS})
  // Shared with the footer: while a step runs, its buttons are disabled and pulling down does not
  // reload, so a reload by hand cannot cross a change that is still under way.
  const step = useBookingStep()
  const {refreshing, refresh} = useRefresh(['ability-booking', 'ability-refund', 'ability-payment-mode'])
  useFresh(['ability-booking'])
  const booking = query.data
  // Held up here because the refund panel is drawn twice, in the page and among the actions, and
  // both must work on the same draft. The amount is undefined until the booking has loaded.
  const refundDraft = useRefundDraft(id, booking?.amount)
  const goBack = useGoBack()
  // A written refund draft would be lost with the screen, so goBack is then handed to the question
  // instead of being called.
  const leave = () => (refundDraft.isWritten ? askToGiveUp(goBack) : goBack())
  // From the start: what opens later closes before.
  useBackToClose(true, leave)
  // Means nothing before the booking has loaded. The footer and the page body both wait for it, so
  // neither draws with the early value.
  const isProvider = booking?.publisherId === userId

  return (
    <GlassScreen
      title="预约详情"
      onBack={leave}
      topSpacing={12}
      backgroundColor={colors.elevated}
      contentContainerStyle={styles.content}
      refreshControl={<RefreshControl refreshing={refreshing} onRefresh={() => !step.busy && refresh()} />}
      footer={
        booking && (
          <BookingActions booking={booking} isProvider={isProvider} step={step} refundDraft={refundDraft} />
        )
      }
    >
      <ListState query={query}>
        {(booking) => (
          <>
            <BookingSummary booking={booking} isProvider={isProvider} />
            <BookingRefundPanel booking={booking} draft={refundDraft} owner={isProvider} />
            {!hasOpenRefund(booking) && (
              <>
                <BookingCustomer booking={booking} />
                <BookingCosts booking={booking} />
              </>
            )}
            {!isProvider && booking.status === 'pending_payment' && <PaymentNotice />}
          </>
        )}
      </ListState>
    </GlassScreen>
  )
}

function PaymentNotice() {
  const {colors} = useAppTheme()
  const {data: mode, isPending} = useQuery(paymentModeQuery)
  // Without this wait the text below would first say that payment is unavailable and then change.
  // A query that failed is no longer pending and leaves mode undefined, which does give that text.
  if (isPending) return null
  return (
    <Text style={[type(15), styles.notice, {color: colors.secondaryText}]}>
      {mode === 'mock' ? TEST_PAYMENT : '当前在线支付不可用，可稍后重试或取消预约。'}
    </Text>
  )
}

type BookingActionsProps = {
  booking: AbilityBooking
  isProvider: boolean
  step: ReturnType<typeof useBookingStep>
  refundDraft: RefundDraft
}

function BookingActions({booking, isProvider, step, refundDraft}: BookingActionsProps) {
  const {colors} = useAppTheme()
  // The payment mode is undefined until its query answers, and nextStep has to cope with that.
  // When it names no step, the main button is left out.
  const next = nextStep(booking, isProvider, useQuery(paymentModeQuery).data)
  return (
    <View style={styles.actions}>
      <BookingContactButton bookingId={booking.id} label={isProvider ? '联系报名者' : '联系服务方'} />
      {canCancel(booking) && (
        <Button
          label="取消订单"
          fill="transparent"
          color={colors.secondaryText}
          disabled={step.busy}
          onPress={() => step.cancel(booking)}
          style={styles.cancel}
          labelStyle={styles.cancelText}
        />
      )}
      <BookingRefundPanel booking={booking} draft={refundDraft} owner={isProvider} placement="action" />
      {next && (
        <View style={styles.next}>
          <PublishPrimary
            label={step.busy ? '正在处理…' : stepLabels[next]}
            disabled={step.busy}
            press={() => step.take(booking, next)}
          />
        </View>
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  content: {...pageColumn, paddingHorizontal: 16, gap: 16},
  notice: {marginHorizontal: 6},
  // What finds no room beside the others gets a line of its own.
  actions: {flexDirection: 'row', flexWrap: 'wrap', gap: 10},
  cancel: {minHeight: 48, paddingHorizontal: 12},
  cancelText: {fontSize: 16, fontWeight: '600'},
  next: {flexGrow: 1},
})
