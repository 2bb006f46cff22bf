import {useRouter} from 'expo-router'
import {Pressable, StyleSheet, View} from 'react-native'
import type {ActivityPost} from '@/api/activity-post'
import {noteLeading} from '@/shell/controls/last-touch'
import {SymbolView} from '@/shell/icons/symbol-view'
import {CappedText} from '@/shell/looks/capped-text'
import {textShadow} from '@/shell/looks/text-shadow'
import {UserAvatar} from '@/shell/looks/user-avatar'

type AuthorProps = {
  post: ActivityPost
  following?: boolean
  isOwnPost?: boolean
  followPending?: boolean
  /** Without it there is nothing to follow with. */
  onFollow?: () => void
}

type ImmersiveActionRailProps = Omit<AuthorProps, 'followPending'> & {
  liked: boolean
  favorited: boolean
  likes: number | string
  comments: number | string
  favorites: number | string
  /** Between its buttons a finger swipes what lies beneath. */
  swipesThrough?: boolean
  /** On a page that is too low for its usual gaps. */
  tight?: boolean
  /** How far above the bottom of the page it ends. */
  bottom?: number
  onLike: () => void
  onComments: () => void
  onFavorite: () => void
  onShare: () => void
}

/** What to do with a post that fills the screen, at its right edge. */
export function ImmersiveActionRail({
  liked,
  favorited,
  likes,
  comments,
  favorites,
  swipesThrough = false,
  tight = false,
  bottom = 148,
  onLike,
  onComments,
  onFavorite,
  onShare,
  ...author
}: ImmersiveActionRailProps) {
  return (
    <View style={[styles.rail, {bottom}, tight && styles.tight, swipesThrough && styles.through]}>
      <ActivityAuthorRailAction {...author} />
      <RailAction
        icon="heart.fill"
        size={30}
        tint={liked ? '#FF4D67' : '#FFFFFF'}
        text={likes}
        label={liked ? '取消点赞' : '点赞'}
        onPress={onLike}
      />
      <RailAction icon="bubble.left" text={comments} label="评论" onPress={onComments} />
      <RailAction
        icon="star.fill"
        tint={favorited ? '#FFD166' : '#FFFFFF'}
        text={favorites}
        label={favorited ? '取消收藏' : '收藏'}
        onPress={onFavorite}
      />
      <RailAction icon="arrowshape.turn.up.right.fill" text="分享" label="分享" onPress={onShare} />
    </View>
  )
}

/** Who wrote it, with a plus to follow them. */
export function ActivityAuthorRailAction({
  post,
  following = true,
  isOwnPost = false,
  followPending = false,
  onFollow,
}: AuthorProps) {
  const router = useRouter()
  const {userId: id, name, avatar, avatarUrl} = post
  return (
    <View style={[styles.author, styles.through]}>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={`查看${name}的主页`}
        disabled={!id}
        hitSlop={8}
        onPress={() => id && router.push({pathname: '/profile/[id]', params: {id}})}
      >
        <UserAvatar uri={avatarUrl} label={avatar} size={44} borderColor="#FFFFFF" borderWidth={2} />
      </Pressable>
      {onFollow && !!id && !isOwnPost && !following && (
        <Pressable
          accessibilityRole="button"
          accessibilityLabel={`关注${name}`}
          aria-busy={followPending}
          disabled={followPending}
          hitSlop={8}
          onPress={() => {
            onFollow()
            // The plus goes at once. A second tap must not open the page of who is below it.
            noteLeading()
          }}
          style={({pressed}) => [styles.follow, pressed && styles.followPressed]}
        >
          <SymbolView name="plus" size={13} tintColor="#FFFFFF" />
        </Pressable>
      )}
    </View>
  )
}

type RailActionProps = {
  icon: string
  size?: number
  tint?: string
  text: number | string
  label: string
  onPress: () => void
}

const RailAction = ({icon, size = 31, tint = '#FFFFFF', text, label, onPress}: RailActionProps) => (
  <Pressable
    accessibilityRole="button"
    accessibilityLabel={label}
    hitSlop={4}
    onPress={onPress}
    style={({pressed}) => [styles.action, pressed && styles.pressed]}
  >
    <SymbolView name={icon} size={size} tintColor={tint} />
    <CappedText largest={1.3} style={styles.text}>
      {text}
    </CappedText>
  </Pressable>
)

const styles = StyleSheet.create({
  rail: {position: 'absolute', right: 16, width: 50, alignItems: 'center', gap: 30},
  tight: {gap: 4},
  through: {pointerEvents: 'box-none'},
  // A wider gap follows, so that the plus is not hit in place of the heart.
  author: {width: 50, height: 52, marginBottom: 22, alignItems: 'center'},
  follow: {
    position: 'absolute',
    top: 30,
    width: 20,
    height: 20,
    borderRadius: 10,
    borderWidth: 2,
    borderColor: '#FFFFFF',
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: '#FF7A45',
  },
  followPressed: {opacity: 0.72, transform: [{scale: 0.9}]},
  action: {width: 48, minHeight: 52, alignItems: 'center', gap: 4},
  pressed: {opacity: 0.68, transform: [{scale: 0.96}]},
  text: {
    fontSize: 13,
    fontWeight: '600',
    fontVariant: ['tabular-nums'],
    color: 'rgba(255, 255, 255, 0.92)',
    ...textShadow('rgba(0, 0, 0, 0.35)', 2, 1),
  },
})
