/*
 * Draws the cards for an offer or a booking sent as a chat message. A message carries just a small
 * share, so each card shows the share's words at once and uses its id to load the rest. Face swaps
 * those words for the offer's own card when that arrives, and Card gives both kinds the same
 * frame, tap and long press. The share stays as it was sent, while the booking's state is read
 * again and again.
 */
import {useQuery} from '@tanstack/react-query'
import {useIsFocused, useRouter} from 'expo-router'
import type {ReactNode} from 'react'
import {Pressable, StyleSheet, Text, View} from 'react-native'
import {abilityQuery} from '@/api/queries/abilities'
import {bookingQuery} from '@/api/queries/bookings'
import type {Ability} from '@/api/schema/ability'
import {bookingDisplayLabel} from '@/features/offers/refund/booking-words'
import {OfferFace, readForRow, useBookedOffer} from '@/features/cards/cover/booked-offer'
import {MENU_DELAY_MS} from '@/features/chat/looks/message-bubble-context'
import type {AbilityShare, BookingShare} from '@/features/messages/conversations/share-texts'
import {pressed as underFinger, type, useAppTheme} from '@/shell/theme'

/**
 * The card and the OfferFace in it both take this width, and the face's height follows from it.
 */
const WIDTH = 240
/**
 * In milliseconds, so half a minute between two looks at a booking.
 */
const BOOKING_POLL_MS = 30000

type AbilityChatCardProps = {ability: AbilityShare; senderId?: string; onLongPress: () => void}

/** A service offer that somebody sent: their own, or one that they ask about. */
export function AbilityChatCard({ability: share, senderId, onLongPress}: AbilityChatCardProps) {
  // Title and location come from the share, so the card has words to show before the query answers
  // and keeps them if it fails.
  const {colors} = useAppTheme()
  const router = useRouter()
  const {data: offer} = useQuery({...abilityQuery(share.id), ...readForRow})
  // Somebody who sends an offer that is not their own is asking about it. As long as the offer is
  // not loaded or the sender is not known, this is falsy and the card reads 能力分享.
  const isAsking = offer && senderId && offer.publisherId !== senderId
  return (
    <Card
      label={`查看能力：${share.title}`}
      onPress={() => router.push({pathname: '/abilities/[id]', params: {id: share.id}})}
      onLongPress={onLongPress}
    >
      <Face offer={offer}>
        <Text style={[type(22, '600'), {color: colors.text}]}>{share.title}</Text>
        <Text style={[type(15), {color: colors.secondaryText}]}>{share.location}</Text>
      </Face>
      <View style={[styles.words, styles.row]}>
        <Text style={[type(12), {color: colors.secondaryText}]}>{isAsking ? '能力咨询' : '能力分享'}</Text>
        <Text style={[type(12), {color: colors.text}]}>查看详情 ›</Text>
      </View>
    </Card>
  )
}

type BookingChatCardProps = {booking: BookingShare; onLongPress: () => void}

/** A booking that somebody sent, with where it stands now. */
export function BookingChatCard({booking: share, onLongPress}: BookingChatCardProps) {
  // Title, schedule and amount are those of the moment of sending. The state is the part read from
  // the loaded booking, with 预约信息 in its place until then.
  const {colors} = useAppTheme()
  const router = useRouter()
  // This is 30000 on a focused screen and false on any other, and false turns the polling off, so
  // chats left open in the background do not keep asking.
  const refetchInterval = useIsFocused() && BOOKING_POLL_MS
  // The options after the spread override those of bookingQuery. With staleTime 0 a cached booking
  // is shown but read again when the card mounts, and without retries a booking that cannot be
  // read fails at once.
  const {data: booking} = useQuery({...bookingQuery(share.id), staleTime: 0, retry: false, refetchInterval})
  // The booking is undefined in the first renders, so the hook has to be called without one too.
  // The face can therefore change later than the label does.
  const {data: offer} = useBookedOffer(booking)
  return (
    <Card
      label={`查看预约：${share.title}`}
      onPress={() => router.push({pathname: '/ability-bookings/[id]', params: {id: share.id}})}
      onLongPress={onLongPress}
    >
      <Face offer={offer}>
        <Text style={[type(12), {color: colors.secondaryText}]}>预约服务</Text>
        <Text style={[type(22, '600'), {color: colors.text}]}>{share.title}</Text>
      </Face>
      <View style={styles.words}>
        <Text style={[type(14, '600'), {color: colors.text}]}>
          {booking ? bookingDisplayLabel(booking) : '预约信息'}
        </Text>
        <Text style={[type(13), {color: colors.secondaryText}]}>{share.schedule}</Text>
        <View style={styles.row}>
          <Text style={[styles.amount, {color: colors.text}]}>¥{share.amount}</Text>
          <Text style={[type(12), {color: colors.secondaryText}]}>预约详情</Text>
        </View>
      </View>
    </Card>
  )
}

type CardProps = {label: string; onPress: () => void; onLongPress: () => void; children: ReactNode}

/**
 * The rest props hand both press handlers to the Pressable. MENU_DELAY_MS comes from the message
 * bubbles, so holding a card takes as long as holding any message that uses it.
 */
function Card({label, children, ...presses}: CardProps) {
  const {colors} = useAppTheme()
  return (
    <Pressable
      accessibilityRole="link"
      accessibilityLabel={label}
      delayLongPress={MENU_DELAY_MS}
      {...presses}
      style={({pressed}) => [styles.card, {backgroundColor: colors.surface}, pressed && underFinger]}
    >
      {children}
    </Pressable>
  )
}

/** The offer's own card, or these words until it is there. */
function Face({offer, children}: {offer?: Ability; children: ReactNode}) {
  // Both contents sit in the same frame of fixed height, so the message list does not jump when
  // the offer replaces the words.
  const {colors} = useAppTheme()
  return (
    <View style={[styles.face, {backgroundColor: colors.elevated}]}>
      {offer ? <OfferFace offer={offer} width={WIDTH} /> : <View style={styles.title}>{children}</View>}
    </View>
  )
}

/**
 * The face is 240 * 1.25 = 300 high. It takes no touches, so that a tap or a long press on it
 * reaches the Card around it and not something inside OfferFace.
 */
const styles = StyleSheet.create({
  card: {width: WIDTH, borderRadius: 16, borderCurve: 'continuous', overflow: 'hidden'},
  face: {height: WIDTH * 1.25, pointerEvents: 'none'},
  title: {flex: 1, justifyContent: 'flex-end', padding: 20, gap: 8},
  words: {padding: 14, gap: 9},
  row: {flexDirection: 'row', alignItems: 'baseline', justifyContent: 'space-between', gap: 8},
  amount: {fontSize: 19, lineHeight: 26, fontWeight: '600', flexShrink: 1, fontVariant: ['tabular-nums']},
})
