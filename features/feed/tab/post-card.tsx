/*
 * Draws one post of the feed: its author, its words with a video or pictures, the place, and a row
 * of actions. The card keeps no state. A like goes to toggleLike, which changes the shared store,
 * and the new post comes back down as a prop; comments are opened by the list through onComment.
 * Other taps lead to the post's own page, the author's profile or their live session.
 */
import {useRouter} from 'expo-router'
import {memo} from 'react'
import {Pressable, StyleSheet, Text, View} from 'react-native'
import type {ActivityPost} from '@/api/activity-post'
import type {LiveSession} from '@/api/schema/live'
import {toggleLike} from '@/features/feed/post-changes'
import {onceATap} from '@/shell/controls/last-touch'
import {selectionHaptic} from '@/shell/controls/selection-haptic'
import {SymbolView} from '@/shell/icons/symbol-view'
import {pressed as underFinger, type, typography, useAppTheme} from '@/shell/theme'
import {shareText} from '@/shell/windows/share-text'
import {LiveAvatar} from './live-avatar'
import {picturesOf, PostMediaGrid, SinglePicture, VideoThumbnail} from './post-pictures'

type PostCardProps = {
  post: ActivityPost
  /** No line follows it. */
  last: boolean
  /** What its author shows right now. */
  liveSession?: LiveSession
  /**
   * Takes the id, so that the list can hand the same function to all cards. A new closure for each
   * would make the props differ on each render and undo the memo.
   */
  onComment: (postId: string) => void
}

/** A post among many. Each change of one draws one card. */
export const PostCard = memo(function PostCard({post, last, liveSession, onComment}: PostCardProps) {
  const {colors, isDark} = useAppTheme()
  const router = useRouter()
  // A title of nothing but spaces counts as none: no heading is drawn, and the body gets larger
  // type and four lines where it would have two.
  const {id, title, body, video, location} = post
  const pictures = picturesOf(post)
  // Shared by the card, its content and the grid, so that a tap on any of them leads to the same
  // page.
  const open = () => router.push({pathname: '/activity-immersive', params: {initialPostId: id}})
  // Undefined for a post without pictures. A single picture is drawn within the content's button,
  // while two or more go into a grid outside it, which takes presses itself. A video leaves out
  // both.
  const [picture] = pictures
  return (
    // What is read out and reached by keyboard is the text in it, beside the other buttons.
    <Pressable
      accessible={false}
      tabIndex={-1}
      onPress={open}
      style={({pressed}) => [
        styles.card,
        !last && {borderBottomWidth: StyleSheet.hairlineWidth, borderColor: isDark ? '#242426' : '#F3F4F6'},
        pressed && styles.pressed,
      ]}
    >
      <Author post={post} liveSession={liveSession} />
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={`查看动态：${title || body}`}
        onPress={open}
        style={({pressed}) => [styles.content, pressed && styles.pressed]}
      >
        {!!title.trim() && <Text style={[type(18, '700'), {color: colors.text}]}>{title}</Text>}
        {!!body && (
          <Text
            numberOfLines={title.trim() ? 2 : 4}
            style={
              title.trim()
                ? [typography.body, {color: colors.secondaryText}]
                : [typography.bodyLarge, {color: colors.text}]
            }
          >
            {body}
          </Text>
        )}
        {video ? (
          <VideoThumbnail post={post} />
        ) : (
          picture && pictures.length === 1 && <SinglePicture item={picture} />
        )}
      </Pressable>
      {!video && pictures.length > 1 && <PostMediaGrid items={pictures} onMediaPress={open} />}
      {!!location && (
        <View style={styles.place}>
          <SymbolView name="location.fill" size={15} tintColor={colors.tertiaryText} />
          <Text numberOfLines={1} style={[type(14), styles.placeName, {color: colors.secondaryText}]}>
            {location}
          </Text>
        </View>
      )}
      <Actions post={post} onComment={onComment} />
    </Pressable>
  )
})

function Author({post, liveSession}: Pick<PostCardProps, 'post' | 'liveSession'>) {
  const {colors} = useAppTheme()
  const router = useRouter()
  const {userId, name, avatar, avatarUrl, time} = post

  // A live session comes before the profile, and is opened by its own id, not by that of its host.
  // With neither a session nor a userId there is nowhere to go; LiveAvatar then gets no onPress
  // and is disabled.
  function open() {
    if (liveSession) router.push({pathname: '/live/[id]', params: {id: liveSession.id}})
    else if (userId) router.push({pathname: '/profile/[id]', params: {id: userId}})
  }

  return (
    <View style={styles.author}>
      <LiveAvatar
        uri={avatarUrl}
        label={avatar}
        size={40}
        live={liveSession !== undefined}
        accessibilityLabel={liveSession ? `观看${name}的直播` : `查看${name}的主页`}
        onPress={liveSession || userId ? open : undefined}
      />
      <View style={styles.names}>
        <Text numberOfLines={1} style={[type(16, '700'), {color: colors.text}]}>
          {name}
        </Text>
        <Text style={[type(13), {color: colors.tertiaryText}]}>{time}</Text>
      </View>
      <SymbolView name="ellipsis" size={20} tintColor={colors.tertiaryText} />
    </View>
  )
}

function Actions({post, onComment}: Pick<PostCardProps, 'post' | 'onComment'>) {
  const {colors} = useAppTheme()
  const {id, title, body, location, likes, liked, comments} = post
  const share = () => shareText([title, body, `地点：${location}`].filter(Boolean).join('\n'))
  const likeColor = liked ? '#EF4444' : colors.secondaryText
  return (
    <View style={styles.actions}>
      <Action
        icon={liked ? 'heart.fill' : 'heart'}
        color={likeColor}
        count={likes}
        label={liked ? '取消点赞' : '点赞'}
        onPress={onceATap(() => {
          selectionHaptic()
          // Not awaited: the heart changes at once through the store, and settleLike catches what
          // the server refuses. A tap before the answer turns the last wish around and sends no
          // second request of its own.
          void toggleLike(post)
        })}
      />
      <Action
        icon="bubble.left"
        color={colors.secondaryText}
        count={comments}
        label={`评论，当前 ${comments} 条`}
        onPress={() => onComment(id)}
      />
      <View style={styles.gap} />
      <Action icon="square.and.arrow.up" color={colors.secondaryText} label="分享动态" onPress={share} />
    </View>
  )
}

/**
 * Without a count no figure is drawn, as for sharing. A count of 0 is drawn.
 */
type ActionProps = {icon: string; color: string; count?: number; label: string; onPress: () => void}

/**
 * The colour serves icon and figure alike, so a liked heart has a red number too. With 8 of
 * hitSlop above and below, the minimum height of 32 takes touches over 48.
 */
const Action = ({icon, color, count, label, onPress}: ActionProps) => (
  <Pressable
    accessibilityRole="button"
    accessibilityLabel={label}
    hitSlop={8}
    onPress={onPress}
    style={({pressed}) => [styles.action, pressed && underFinger]}
  >
    <SymbolView name={icon} size={22} tintColor={color} />
    {count !== undefined && <Text style={[type(15, '600'), styles.count, {color}]}>{count}</Text>}
  </Pressable>
)

/**
 * The author's margin of -4 makes up for the avatar's ring, 2 of padding and 2 of border, so that
 * the picture lines up with the text below. Digits of equal width keep the row still when 18
 * becomes 19, and "gap" pushes the share button to the far end.
 */
const styles = StyleSheet.create({
  card: {gap: 12, paddingVertical: 16},
  pressed: {opacity: 0.62},
  author: {flexDirection: 'row', alignItems: 'center', gap: 8, marginLeft: -4},
  names: {flex: 1, gap: 1},
  content: {gap: 8},
  place: {flexDirection: 'row', alignItems: 'center', gap: 5},
  placeName: {flexShrink: 1},
  actions: {flexDirection: 'row', alignItems: 'center', gap: 26},
  action: {flexDirection: 'row', alignItems: 'center', gap: 6, minHeight: 32},
  count: {fontVariant: ['tabular-nums']},
  gap: {flex: 1},
})
