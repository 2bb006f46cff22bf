/*
 * Shows the booking that a conversation belongs to, as a card that opens its page. The
 * conversation's id yields the booking's id, the booking is queried with it, and the result leads
 * to the offer whose face fills the cover. Until there is an offer, a placeholder with the
 * service's name stands in its place.
 */
import {useQuery} from '@tanstack/react-query'
import {useRouter} from 'expo-router'
import {ActivityIndicator, Pressable, StyleSheet, Text, View} from 'react-native'
import {bookingQuery} from '@/api/queries/bookings'
import {BOOKING_CONVERSATION, type Conversation} from '@/api/schema/conversation'
import {OfferFace, readForRow, useBookedOffer} from '@/features/cards/cover/booked-offer'
import {bookedService} from '@/features/messages/conversations/booking-labels'
import {SymbolView} from '@/shell/icons/symbol-view'
import {type, useAppTheme} from '@/shell/theme'

/**
 * Shared by the card, the offer's face and the cover, whose height follows from it: 260 * 1.25 =
 * 325.
 */
const WIDTH = 260

/** What a booking's chat is about. Leads to the booking. */
export function BookingOrderLinkCard({conversation}: {conversation: Conversation}) {
  const {colors, isDark} = useAppTheme()
  const router = useRouter()
  const id = conversation.id.replace(BOOKING_CONVERSATION, '')
  // readForRow is spread last, so its options win over those of bookingQuery.
  const booking = useQuery({...bookingQuery(id), ...readForRow})
  // Gets undefined until the booking has arrived, so the two load one after the other.
  const offer = useBookedOffer(booking.data)
  const {service, schedule} = bookedService(conversation, booking.data)
  // Missing parts are left out of the spoken label, so no empty pauses remain. If a query fails,
  // the spinner goes and the placeholder stays; the card can still be pressed, as the id doesn't
  // depend on either query.
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={['预约订单', service, schedule, '查看订单详情'].filter(Boolean).join('，')}
      onPress={() => router.push({pathname: '/ability-bookings/[id]', params: {id}})}
      style={({pressed}) => [
        styles.card,
        {backgroundColor: colors.surface},
        !isDark && styles.shadow,
        pressed && styles.pressed,
      ]}
    >
      <View style={[styles.cover, {backgroundColor: colors.elevated}]}>
        {offer.data ? (
          <OfferFace offer={offer.data} width={WIDTH} />
        ) : (
          <View style={styles.placeholder}>
            <SymbolView name="calendar" size={28} tintColor={colors.secondaryText} />
            {(booking.isLoading || offer.isLoading) && <ActivityIndicator color={colors.tertiaryText} />}
            <Text numberOfLines={3} style={[type(24, '700'), {color: colors.text}]}>
              {service || '预约服务'}
            </Text>
          </View>
        )}
      </View>
      <View style={styles.words}>
        <Text style={[type(15, '600'), styles.schedule, {color: colors.text}]}>
          {schedule || '预约时间待确认'}
        </Text>
        <View style={styles.row}>
          <Text style={[type(13), {color: colors.secondaryText}]}>预约订单 · 查看详情</Text>
          <SymbolView name="chevron.right" size={14} tintColor={colors.secondaryText} />
        </View>
      </View>
    </Pressable>
  )
}

/**
 * The card doesn't clip its children, so the cover rounds its own top corners. The cover also
 * ignores touches, which leaves presses on the offer's face to the card.
 */
const styles = StyleSheet.create({
  card: {width: WIDTH, alignSelf: 'flex-start', borderRadius: 16, borderCurve: 'continuous'},
  shadow: {boxShadow: '0 2px 10px rgba(17, 24, 39, 0.06)'},
  pressed: {opacity: 0.76},
  cover: {
    height: WIDTH * 1.25,
    borderTopLeftRadius: 16,
    borderTopRightRadius: 16,
    overflow: 'hidden',
    pointerEvents: 'none',
  },
  placeholder: {flex: 1, justifyContent: 'space-between', alignItems: 'flex-start', padding: 20},
  words: {padding: 14, gap: 4},
  schedule: {fontVariant: ['tabular-nums']},
  row: {flexDirection: 'row', alignItems: 'center', gap: 2},
})
