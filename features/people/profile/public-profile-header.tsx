/*
 * Fills `ProfileHero` for a public page: it sums the likes, picks the note and builds the bar with
 * the way back and, on somebody else's page, the buttons to follow and to write. Both buttons run
 * their work through a hook that reports when it is busy, and share one look that blocks presses
 * meanwhile. The follow button keeps no state of its own. It reads `following` from the profile,
 * so its label turns only when a changed profile comes in.
 */
import {ActivityIndicator, Pressable, StyleSheet, Text, View} from 'react-native'
import {setFollowing} from '@/api/queries/people'
import type {PublicProfile} from '@/api/schema/public-profile'
import {OpenEndError} from '@/api/wire/error'
import {useDirectChat} from '@/features/messages/store/use-direct-chat'
import {IconButton} from '@/shell/controls/icon-button'
import {selectionHaptic} from '@/shell/controls/selection-haptic'
import {useAction} from '@/shell/controls/use-action'
import {SymbolView} from '@/shell/icons/symbol-view'
import {useGoBack} from '@/shell/pages/use-go-back'
import {pressed as underFinger, radii, type, useAppTheme} from '@/shell/theme'
import {tellFailure} from '@/shell/windows/dialog'
import {ProfileHero} from './profile-hero'

type PublicProfileHeaderProps = {
  profile: PublicProfile
  /** The signed-in person's own, whom they can neither follow nor write to. */
  mine: boolean
}

/** Who somebody is, and the ways to them. */
export function PublicProfileHeader({profile, mine}: PublicProfileHeaderProps) {
  const {colors} = useAppTheme()
  const goBack = useGoBack()
  // The likes are those of the posts at hand: 3 and 4 make 7, and no posts make 0. `profileNote`
  // goes before `helperTags`, and if both are empty the hero falls back to its own text. No
  // `cover` is passed on, so nothing can be changed from here, even on one's own page.
  const {posts, coverUrl, profileNote, helperTags} = profile
  return (
    <ProfileHero
      person={profile}
      likes={posts.reduce((sum, post) => sum + post.likes, 0)}
      counts={profile}
      note={profileNote || helperTags}
      bar={
        <View style={styles.bar}>
          <IconButton label="返回" hitSlop={8} onPress={goBack}>
            <SymbolView name="chevron.left" size={24} tintColor={coverUrl ? '#FFFFFF' : colors.text} />
          </IconButton>
          {!mine && (
            <View style={styles.actions}>
              <FollowButton profile={profile} />
              <MessageButton profile={profile} />
            </View>
          )}
        </View>
      }
    />
  )
}

function FollowButton({profile: {id, nickname, following, coverUrl}}: {profile: PublicProfile}) {
  // The first function tells of a failure, the second does the work. An `OpenEndError` is shown as
  // it is; other errors are replaced by a general sentence. The request asks for the opposite of
  // what the profile says: with `following` true it sends false.
  const follow = useAction(
    (error) =>
      tellFailure(
        '操作失败',
        error instanceof OpenEndError ? error : new Error('关注状态未能更新，请稍后再试。'),
      ),
    () => setFollowing(id, !following),
  )
  return (
    <PersonButton
      icon={following ? 'checkmark' : 'plus'}
      label={following ? '已关注' : '关注'}
      accessibilityLabel={`${following ? '取消关注' : '关注'}${nickname}`}
      isFilled={following}
      onCover={!!coverUrl}
      busy={follow.busy}
      onPress={follow.run}
    />
  )
}

/**
 * Unlike the follow action, this one gets the person's id when it runs. `void` drops the promise,
 * as the button waits for `busy` and not for a result.
 */
function MessageButton({profile: {id, nickname, coverUrl}}: {profile: PublicProfile}) {
  const chat = useDirectChat('私信打开失败')
  return (
    <PersonButton
      icon="bubble.left.fill"
      label="私信"
      accessibilityLabel={`给${nickname}发私信`}
      onCover={!!coverUrl}
      busy={chat.busy}
      onPress={() => void chat.run(id)}
    />
  )
}

type PersonButtonProps = {
  icon: string
  label: string
  accessibilityLabel: string
  isFilled?: boolean
  onCover: boolean
  busy: boolean
  onPress: () => void
}

function PersonButton(props: PersonButtonProps) {
  const {icon, label, accessibilityLabel, isFilled = false, onCover, busy, onPress} = props
  const {colors} = useAppTheme()
  // Ink and fill must be changed together, as each is chosen to be readable on the other. Away
  // from a cover, a filled button swaps the theme's text and background colours. Over a cover
  // `isFilled` has no effect on either, and only the icon and the label tell the two states apart.
  const ink = onCover ? '#FFFFFF' : isFilled ? colors.background : colors.text
  const fill = onCover
    ? {backgroundColor: 'rgba(0, 0, 0, 0.32)', borderColor: 'rgba(255, 255, 255, 0.55)'}
    : {backgroundColor: isFilled ? colors.text : colors.surface, borderColor: colors.separator}
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={accessibilityLabel}
      aria-busy={busy}
      disabled={busy}
      onPress={() => {
        // Comes before the action, so the finger feels the press without waiting for the network.
        selectionHaptic()
        onPress()
      }}
      style={({pressed}) => [styles.button, fill, (pressed || busy) && underFinger]}
    >
      {busy ? (
        <ActivityIndicator size="small" color={ink} />
      ) : (
        <>
          <SymbolView name={icon} size={16} tintColor={ink} />
          <Text style={[type(15, '600'), {color: ink}]}>{label}</Text>
        </>
      )}
    </Pressable>
  )
}

/**
 * The least width and height keep the button from collapsing around the spinner, which is smaller
 * than icon and label. The bar's negative margin takes back 10 of the hero's side padding of 18,
 * so the back button stands nearer the edge.
 */
const styles = StyleSheet.create({
  bar: {flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', marginLeft: -10},
  actions: {flexDirection: 'row', gap: 10},
  button: {
    minWidth: 92,
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 5,
    paddingHorizontal: 14,
    borderRadius: radii.round,
    borderWidth: StyleSheet.hairlineWidth,
  },
})
