/*
 * Shows who published a job as an avatar with a name, and opens that person's profile on a press.
 * The section is built on the shared `Section`, so it reports its position to the page like the
 * other blocks.
 */
import {useRouter} from 'expo-router'
import {type LayoutChangeEvent, Pressable, StyleSheet, Text} from 'react-native'
import {usePublicProfile} from '@/features/profile/use-public-profile'
import {useAppTheme} from '@/shell/theme'
import {UserAvatar} from '@/shell/user-avatar'
import {Section} from './job-sections'

type PublisherSectionProps = {publisherId: string; onLayout: (event: LayoutChangeEvent) => void}

export function PublisherSection({publisherId, onLayout}: PublisherSectionProps) {
  const {colors} = useAppTheme()
  const router = useRouter()
  const profile = usePublicProfile(publisherId)
  // `||` also replaces an empty nickname. The fallback stands in the visible name, the avatar's
  // label and the screen reader label alike, so none of them is blank while there is no profile.
  // Navigation uses `publisherId` and does not depend on the profile.
  const nickname = profile?.nickname || '发布者'
  return (
    <Section title="发布者" onLayout={onLayout}>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={`查看${nickname}的主页`}
        onPress={() => router.navigate({pathname: '/profile/[id]', params: {id: publisherId}})}
        style={({pressed}) => [styles.person, pressed && styles.pressed]}
      >
        <UserAvatar
          size={92}
          uri={profile?.avatarUrl}
          label={nickname}
          backgroundColor={colors.elevated}
          textColor={colors.text}
          borderColor={colors.separator}
          borderWidth={StyleSheet.hairlineWidth}
        />
        <Text selectable style={[styles.name, {color: colors.text}]}>
          {nickname}
        </Text>
      </Pressable>
    </Section>
  )
}

/**
 * `flex-start` keeps the press area as narrow as its content instead of the full row. Its minimum
 * width matches the avatar's size of 92; a longer name widens it.
 */
const styles = StyleSheet.create({
  person: {alignSelf: 'flex-start', alignItems: 'center', gap: 8, minWidth: 92},
  pressed: {opacity: 0.6},
  name: {fontSize: 17, lineHeight: 24, fontWeight: '600'},
})
