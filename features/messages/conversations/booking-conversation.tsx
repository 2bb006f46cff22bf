/*
 * Supplies the cover and the labels of a booking's row in the conversation list. Both take the
 * booking's id from the conversation's id and look up the booking; the cover goes on to the offer,
 * the labels to the provider's profile. Until those are read, the conversation's own data fill in.
 */
import {useQuery} from '@tanstack/react-query'
import {StyleSheet, Text, View} from 'react-native'
import {publicProfileQuery} from '@/api/queries/people'
import {BOOKING_CONVERSATION, type Conversation} from '@/api/schema/conversation'
import {type, useAppTheme} from '@/shell/theme'
import {OfferCover, readForRow, useBookedOffer, useBooking} from '@/features/cards/cover/booked-offer'
import {bookingConversationLabels} from './booking-labels'
import {PICTURE_SIZE} from './message-list-card'

/**
 * An id without the prefix passes through whole, so both forms lead to a lookup.
 */
const bookingIdOf = (conversationId: string) =>
  conversationId.startsWith(BOOKING_CONVERSATION)
    ? conversationId.slice(BOOKING_CONVERSATION.length)
    : conversationId

/** The booked offer in place of a person's picture. */
export function BookingConversationCover({conversationId, title}: {conversationId: string; title: string}) {
  const {colors} = useAppTheme()
  const booking = useBooking(bookingIdOf(conversationId))
  const {data: offer} = useBookedOffer(booking)
  // Before the booking is read, the placeholder shows the first part of the conversation's title:
  // 修水管 · 上门 · 5月3日 上午 gives 修水管.
  return (
    <OfferCover offer={offer} width={PICTURE_SIZE} accessibilityLabel={`${offer?.title ?? title}封面`}>
      <View style={[styles.placeholder, {backgroundColor: colors.elevated}]}>
        <Text
          numberOfLines={3}
          allowFontScaling={false}
          style={[styles.title, {color: colors.secondaryText}]}
        >
          {booking?.title ?? title.split(' · ')[0]}
        </Text>
      </View>
    </OfferCover>
  )
}

/** With whom it is, and what was booked for when. */
export function useBookingConversationLabels(conversation: Conversation) {
  const booking = useBooking(bookingIdOf(conversation.id))
  // The publisher is unknown until the booking has been read. readForRow is spread last, so its
  // options win over the profile query's own.
  const provider = useQuery({...publicProfileQuery(booking?.publisherId), ...readForRow}).data
  return bookingConversationLabels(conversation, booking, provider?.nickname)
}

const styles = StyleSheet.create({
  placeholder: {...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center', padding: 4},
  title: {...type(11), textAlign: 'center'},
})
