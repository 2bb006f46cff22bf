/*
 * Draws a service offer or a booking of one as a card that opens its page. The record passes down
 * to Cover, which measures its own width before it draws a publication, and to Figures, which
 * fetches the likes. Whether the card may be opened also decides whether the likes are asked for
 * with the user's id. When it is shared, the cover stands alone and Figures isn't mounted, so no
 * likes are fetched.
 */
import {useQuery} from '@tanstack/react-query'
import {useRouter} from 'expo-router'
import {useState} from 'react'
import {Pressable, StyleSheet, Text, View} from 'react-native'
import {abilityLikeQuery} from '@/api/queries/abilities'
import type {FulfillmentRecord} from '@/api/schema/public-profile'
import {useAuth} from '@/api/session'
import {FulfillmentCardData, FulfillmentCardStats} from './fulfillment-card'
import {PublicationCard} from '@/features/cards/cover/publication-card'
import {type, useAppTheme} from '@/shell/theme'

/** The size at which small covers are made. */
const COVER = {width: 220, height: 320}

/**
 * An abilityId wins; otherwise the id loses a leading "ability-", so "ability-42" gives "42" and a
 * plain "42" stays. Navigation and the like query both use it and so mean the same offer.
 */
export const offerIdOf = ({abilityId, id}: FulfillmentRecord) => abilityId ?? id.replace(/^ability-/, '')

type FulfillmentServiceCardProps = {
  record: FulfillmentRecord
  /** The signed-in person's own: it opens also while it is off the market. */
  mine?: boolean
  /** In place of opening the offer or the booking. */
  onPress?: () => void
  accessibilityLabel?: string
  /** The cover alone, to be sent in a chat. */
  sharing?: boolean
}

/** A service offer, or a booking of one, among what somebody has done. */
export function FulfillmentServiceCard(props: FulfillmentServiceCardProps) {
  const {record, mine = false, onPress, accessibilityLabel, sharing = false} = props
  const {colors, isDark} = useAppTheme()
  const router = useRouter()
  const {bookingId, title, statusText} = record
  // Also holds for a card with its own onPress: an unpublished record that isn't `mine` ignores
  // taps altogether.
  const isEnabled = mine || record.status === 'published'

  // A booking is looked for first, because its record also yields an offer id and would otherwise
  // open the offer.
  function open() {
    if (bookingId) router.push({pathname: '/ability-bookings/[id]', params: {id: bookingId}})
    else router.push({pathname: '/abilities/[id]', params: {id: offerIdOf(record)}})
  }

  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={accessibilityLabel ?? `${title}，${statusText}`}
      disabled={!isEnabled}
      onPress={onPress ?? open}
      style={({pressed}) => [
        styles.card,
        {backgroundColor: colors.surface, borderColor: colors.separator},
        !isDark && styles.shadow,
        pressed && styles.pressed,
      ]}
    >
      <View style={styles.clipped}>
        <Cover record={record} sharing={sharing} />
        {!sharing && <Figures record={record} isEnabled={isEnabled} />}
      </View>
    </Pressable>
  )
}

function Cover({record, sharing}: {record: FulfillmentRecord; sharing: boolean}) {
  const {colors} = useAppTheme()
  // Zero until the first layout, and the publication waits for it. Only the width is taken from
  // the layout, so the height worked out from it below can't set off another round.
  const [width, setWidth] = useState(0)
  const {publication, title, amount = '', location = ''} = record
  // Used just for sharing: 165 wide gives 0.75, and the cover's 320 become 240, the same height
  // that the aspect ratio gives the frame.
  const scale = width / COVER.width
  // Outside a chat the height is at least 290: a width of 200 would give 236 and is raised, while
  // 300 gives 354. The styles switch off touches here, so they reach the card's Pressable.
  return (
    <View
      onLayout={({nativeEvent}) => setWidth(nativeEvent.layout.width)}
      style={[
        styles.cover,
        {backgroundColor: colors.elevated},
        sharing
          ? {aspectRatio: COVER.width / COVER.height}
          : {height: Math.max(290, Math.round(width * 1.18))},
      ]}
    >
      {!publication ? (
        <Text numberOfLines={3} style={[type(16, '600'), styles.title, {color: colors.text}]}>
          {title}
        </Text>
      ) : (
        width > 0 && (
          <View style={sharing ? [styles.scaled, {transform: [{scale}]}] : styles.filling}>
            <PublicationCard compact card={publication} title={title} amount={amount} location={location} />
          </View>
        )
      )}
    </View>
  )
}

function Figures({record, isEnabled}: {record: FulfillmentRecord; isEnabled: boolean}) {
  const {colors} = useAppTheme()
  const userId = useAuth(({user}) => user?.id)
  const {bookingId, schedule = '', statusText, completedBookings = 0} = record
  // For a booking, or a card that can't be opened, undefined goes in place of the user's id.
  // staleTime stands after the spread to win over one from the query; likes count as fresh for 30
  // seconds. Without data the count shows as "—".
  const {data: like} = useQuery({
    ...abilityLikeQuery(offerIdOf(record), isEnabled && !bookingId ? userId : undefined),
    staleTime: 30000,
  })
  const line = [type(13), {color: colors.secondaryText}]
  return (
    <FulfillmentCardData>
      {bookingId && <Text style={line}>我的预约 · {schedule}</Text>}
      <FulfillmentCardStats likes={like?.likes} status={statusText} />
      {completedBookings > 0 && <Text style={line}>已完成 {completedBookings} 笔</Text>}
    </FulfillmentCardData>
  )
}

/**
 * The scaled cover is laid out at its full size and shrunk from its top left corner. It is
 * positioned absolutely because a transform doesn't change the room a view takes.
 */
const styles = StyleSheet.create({
  card: {borderWidth: StyleSheet.hairlineWidth, borderRadius: 12, borderCurve: 'continuous'},
  shadow: {boxShadow: '0 2px 8px rgba(17, 24, 39, 0.06)'},
  pressed: {opacity: 0.78},
  clipped: {borderRadius: 12, borderCurve: 'continuous', overflow: 'hidden'},
  cover: {overflow: 'hidden', pointerEvents: 'none'},
  scaled: {...COVER, position: 'absolute', top: 0, left: 0, transformOrigin: 'top left'},
  filling: {flex: 1},
  title: {padding: 14},
})
