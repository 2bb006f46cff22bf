/*
 * Draws a row with the role, avatar and name of one party to a booking; a tap opens their profile.
 * The profile is looked up by user id, and the row is complete without it, so it can be drawn and
 * tapped before the answer is there.
 */
import {useRouter} from 'expo-router'
import {Pressable, StyleSheet, Text, View} from 'react-native'
import {usePublicProfile} from '@/api/queries/use-public-profile'
import {ChevronRight} from '@/shell/icons/glyphs'
import {useLargeType} from '@/shell/looks/use-large-type'
import {UserAvatar} from '@/shell/looks/user-avatar'
import {pressed as underFinger, type, useAppTheme} from '@/shell/theme'

type BookingPersonProps = {
  /** What the person is in the booking. */
  part: string
  userId: string
  /**
   * Adds “（我）” to the name. The row still leads to the profile.
   */
  isMe?: boolean
}

/** One side of a booking. Leads to their profile. */
export function BookingPerson({part, userId, isMe = false}: BookingPersonProps) {
  const {colors} = useAppTheme()
  const router = useRouter()
  const isLarge = useLargeType()
  const person = usePublicProfile(userId)
  // The role stands in until the profile is there, and also for an empty nickname, which ?? would
  // let through. The avatar gets the same text as its label.
  const name = person?.nickname || part
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`查看${part}主页`}
      onPress={() => router.push({pathname: '/profile/[id]', params: {id: userId}})}
      style={({pressed}) => [styles.row, pressed && underFinger]}
    >
      <Text style={[type(16), {color: colors.secondaryText}]}>{part}</Text>
      <View style={styles.person}>
        <UserAvatar uri={person?.avatarUrl} label={name} size={32} />
        <Text numberOfLines={isLarge ? 2 : 1} style={[type(16, '600'), styles.name, {color: colors.text}]}>
          {isMe ? `${name}（我）` : name}
        </Text>
        <ChevronRight size={16} color={colors.tertiaryText} />
      </View>
    </Pressable>
  )
}

const styles = StyleSheet.create({
  row: {minHeight: 48, flexDirection: 'row', alignItems: 'center', gap: 12},
  person: {flex: 1, flexDirection: 'row', alignItems: 'center', justifyContent: 'flex-end', gap: 8},
  name: {flexShrink: 1},
})
