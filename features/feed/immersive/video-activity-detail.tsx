/*
 * Plays one film in two forms, full screen or above a sheet with its text and comments, and
 * switches between them with a single flag. The main component owns the player and builds the play
 * controls once, then places them in whichever form is shown. Player events feed the play button,
 * the poster and the music disc, while the film's position feeds the progress bar and the times.
 * Likes, favourites, following and the comment draft are not kept here: they come in as props, and
 * taps go back out through the callbacks.
 */
import {useEvent} from 'expo'
import {Image} from 'expo-image'
import {LinearGradient} from 'expo-linear-gradient'
import {useRouter} from 'expo-router'
import {StatusBar} from 'expo-status-bar'
import {VideoView} from 'expo-video'
import {type ReactNode, useState} from 'react'
import {Pressable, ScrollView, StyleSheet, Text, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import type {ActivityComment, ActivityPost} from '@/api/activity-post'
import {formatDuration} from '@/api/schema/values/duration-text'
import {ComposerInput} from '@/features/feed/comments/composer-input'
import {posterOf} from '@/features/feed/tab/post-pictures'
import {useAsyncVideoPlayer} from '@/features/media/play/use-async-video-player'
import {Button} from '@/shell/controls/button'
import {IconButton} from '@/shell/controls/icon-button'
import {onceATap} from '@/shell/controls/last-touch'
import {SymbolView} from '@/shell/icons/symbol-view'
import {UserAvatar} from '@/shell/looks/user-avatar'
import {SwipeBackGesture} from '@/shell/pages/swipe-back-gesture'
import {radii, type, typography, useAppTheme} from '@/shell/theme'
import {showDialog} from '@/shell/windows/dialog'
import {ImmersiveActionRail} from './action-rail'
import {AnimatedFavoriteAction} from './animated-favorite-action'
import {useFilmPlace} from './film-stage'
import {ActivityOverlayInfo} from './overlay-info'
import {askReason} from './post-menu'
import {VideoProgressBar} from './video-progress-bar'

type VideoActivityDetailProps = {
  /**
   * Narrowed so that a post without a film is refused by the type check; the code below reads the
   * source and the duration without testing for a film.
   */
  post: ActivityPost & {video: NonNullable<ActivityPost['video']>}
  comments: ActivityComment[]
  /**
   * Passed apart from the list and shown as the count in both forms; the length of the list is not
   * used.
   */
  totalComments: number
  /** What stands in the composer. */
  comment: string
  autoFocusComment: boolean
  following: boolean
  isOwnPost: boolean
  liked: boolean
  favorited: boolean
  favoriteCount: number
  onCommentChange: (text: string) => void
  onAddComment: () => void
  onFollow: () => void
  onLike: () => void
  onFavorite: () => void
  onShare: () => void
  /**
   * Called from the top bar's menu button and from the sheet's button, in both cases only on one's
   * own post.
   */
  onManage: () => void
}

/**
 * In characters; handed to the composer as its limit.
 */
const LONGEST_COMMENT = 500

/**
 * One film with all that belongs to it: first over the whole screen, then above its text and its comments.
 * No screen opens it so far.
 */
export function VideoActivityDetail(props: VideoActivityDetailProps) {
  const {post, isOwnPost, onManage} = props
  const router = useRouter()
  // The size button flips it, and the comment button of the full form sets it to false. Since the
  // player lives above both forms, a switch does not start the film anew.
  const [isFull, setFull] = useState(true)
  // The first callback makes the film loop, the second starts it, so it plays without a tap.
  const player = useAsyncVideoPlayer(
    post.video.source,
    (created) => {
      created.loop = true
    },
    (ready) => ready.play(),
  )
  // The player's present value stands in until the first event comes, so the button is right from
  // the first render.
  const {isPlaying} = useEvent(player, 'playingChange', {isPlaying: player.playing})
  // The poster covers the film in any state but readyToPlay, so it also comes back when loading
  // fails or starts again.
  const {status} = useEvent(player, 'statusChange', {status: player.status})
  // Spread whole into the progress bar, and read here for the two times beside it.
  const place = useFilmPlace(player, true)
  // The post's number already contains the reader's own like if post.liked is set, so only the
  // difference is added. With 10 likes, a fresh like gives 10 + 1 - 0 = 11; a like taken back
  // gives 10 + 0 - 1 = 9; an unchanged one stays at 10.
  const likes = post.likes + Number(props.liked) - Number(post.liked)
  // A page opened with nothing behind it has no way back, so the feed takes its place instead.
  const goBack = () => (router.canGoBack() ? router.back() : router.replace('/activity'))

  // One's own post goes to the caller's menu. For the posts of others the menu is built here, and
  // reporting goes on to the shared dialog that asks for a reason.
  const showMore = () =>
    isOwnPost
      ? onManage()
      : showDialog('动态操作', undefined, [
          {text: '取消', style: 'cancel'},
          {text: '减少此类内容', onPress: () => showDialog('已调整推荐', '我们会减少相似动态的推荐。')},
          {text: '举报', style: 'destructive', onPress: () => askReason(post.id)},
        ])

  // An element and not a component, so it can be handed to the full form as a prop or placed
  // directly above the sheet. The right-hand time shows the text stored with the post until the
  // player reports a duration above 0.
  const controls = (
    <>
      <IconButton
        label={isPlaying ? '暂停' : '播放'}
        onPress={onceATap(() => (isPlaying ? player.pause() : player.play()))}
      >
        <SymbolView name={isPlaying ? 'pause.fill' : 'play.fill'} size={22} tintColor="#FFFFFF" />
      </IconButton>
      <Text style={styles.time}>{formatDuration(place.currentTime)}</Text>
      <View style={styles.fill}>
        <VideoProgressBar {...place} />
      </View>
      <Text style={styles.time}>
        {place.duration > 0 ? formatDuration(place.duration) : post.video.duration}
      </Text>
      <IconButton label={isFull ? '退出全屏' : '全屏播放'} onPress={onceATap(() => setFull(!isFull))}>
        <SymbolView
          name={isFull ? 'arrow.down.right.and.arrow.up.left' : 'arrow.up.left.and.arrow.down.right'}
          size={20}
          tintColor="#FFFFFF"
        />
      </IconButton>
    </>
  )

  // Swiping back works only in full screen. The order of the children sets the layers: film,
  // poster, the two shades, then the buttons and text, so the poster hides the film but never the
  // controls.
  return (
    <SwipeBackGesture enabled={isFull} onSwipeBack={goBack}>
      <StatusBar hidden={isFull} style="light" />
      <View style={styles.page}>
        {/* One view in both forms, so that the film goes on where it is. */}
        <View style={[styles.stage, {height: isFull ? '100%' : '58%'}]}>
          <VideoView
            player={player}
            nativeControls={false}
            allowsPictureInPicture={!isFull}
            contentFit="cover"
            accessibilityLabel={isFull ? '全屏动态视频' : '动态视频'}
            style={styles.fill}
          />
          {status !== 'readyToPlay' && (
            <Image source={posterOf(post)} contentFit="cover" style={StyleSheet.absoluteFill} />
          )}
          <LinearGradient colors={['rgba(0, 0, 0, 0.5)', 'transparent']} style={[styles.shade, {top: 0}]} />
          <LinearGradient
            colors={['transparent', 'rgba(0, 0, 0, 0.62)']}
            style={[styles.shade, {bottom: 0}]}
          />
          <TopBar
            backLabel={isFull ? '退出全屏' : '返回'}
            moreLabel={isOwnPost ? '管理动态' : '更多'}
            onBack={goBack}
            onMore={showMore}
          />
          {isFull ? (
            <FullOverlay
              {...props}
              likes={likes}
              isPlaying={isPlaying}
              controls={controls}
              onComments={() => setFull(false)}
            />
          ) : (
            <>
              <SplitRail {...props} likes={likes} />
              <View style={[styles.controls, styles.overSheet]}>{controls}</View>
            </>
          )}
        </View>
        {!isFull && <DetailSheet {...props} />}
      </View>
    </SwipeBackGesture>
  )
}

type TopBarProps = {backLabel: string; moreLabel: string; onBack: () => void; onMore: () => void}

/**
 * Kept 6 points below the safe area, so that a notch or status bar does not cover the buttons. It
 * is the same bar in both forms; only its labels change.
 */
function TopBar({backLabel, moreLabel, onBack, onMore}: TopBarProps) {
  const {top} = useSafeAreaInsets()
  return (
    <View style={[styles.top, {top: top + 6}]}>
      <IconButton label={backLabel} onPress={onBack}>
        <SymbolView name="chevron.left" size={24} tintColor="#FFFFFF" />
      </IconButton>
      <IconButton label={moreLabel} onPress={onMore}>
        <SymbolView name="ellipsis" size={24} tintColor="#FFFFFF" />
      </IconButton>
    </View>
  )
}

/**
 * The likes here are the corrected number worked out above, not post.likes, which would miss a tap
 * made on this page.
 */
type FullOverlayProps = VideoActivityDetailProps & {
  likes: number
  isPlaying: boolean
  controls: ReactNode
  onComments: () => void
}

/**
 * The place in the overlay gets no handler here, so it is a label that cannot be pressed.
 */
function FullOverlay({post, isPlaying, controls, ...props}: FullOverlayProps) {
  // Both heights follow the bottom inset but have a floor. With an inset of 34 the controls sit at
  // 42 and the text at 90; with none they sit at 22 and 72. The controls are 44 high, so they end
  // at 86 or 66, just under the text. Change one of these numbers only together with the others.
  const {bottom} = useSafeAreaInsets()
  return (
    <>
      <ImmersiveActionRail
        post={post}
        liked={props.liked}
        favorited={props.favorited}
        likes={props.likes}
        comments={props.totalComments}
        favorites={props.favoriteCount}
        onLike={props.onLike}
        onComments={props.onComments}
        onFavorite={props.onFavorite}
        onShare={props.onShare}
      />
      <View style={[styles.info, {bottom: Math.max(72, bottom + 56)}]}>
        <ActivityOverlayInfo post={post} musicPlaying={isPlaying} />
      </View>
      <View style={[styles.controls, {bottom: Math.max(22, bottom + 8)}]}>{controls}</View>
    </>
  )
}

/**
 * The comment count is a plain View and not a button, as the comments are already open in this
 * form. The heart changes colour with the flag while the number comes in ready made.
 */
function SplitRail(props: VideoActivityDetailProps & {likes: number}) {
  const {liked, likes, onLike, totalComments, favorited, favoriteCount, onFavorite, onShare} = props
  return (
    <View style={styles.rail}>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={liked ? '取消点赞' : '点赞'}
        onPress={onLike}
        style={styles.action}
      >
        <SymbolView name="heart.fill" size={25} tintColor={liked ? '#FF4D67' : '#FFFFFF'} />
        <Text style={styles.count}>{likes}</Text>
      </Pressable>
      <View style={styles.action}>
        <SymbolView name="bubble.left.fill" size={23} tintColor="#FFFFFF" />
        <Text style={styles.count}>{totalComments}</Text>
      </View>
      <AnimatedFavoriteAction
        count={favoriteCount}
        iconSize={28}
        selected={favorited}
        onPress={onFavorite}
        style={styles.action}
        textStyle={styles.count}
      />
      <Pressable accessibilityRole="button" accessibilityLabel="分享" onPress={onShare} style={styles.action}>
        <SymbolView name="arrowshape.turn.up.right.fill" size={23} tintColor="#FFFFFF" />
        <Text style={styles.count}>分享</Text>
      </Pressable>
    </View>
  )
}

/** Who wrote the post and what, its comments, and a line to write one. */
function DetailSheet(props: VideoActivityDetailProps) {
  // The composer stands outside the ScrollView, so it stays at the foot while text and comments
  // scroll. The list keeps "handled" taps: with the keyboard open, a tap on a button inside it
  // works at once and does not merely close the keyboard.
  const {post, comments, totalComments, following, isOwnPost} = props
  const {colors, isDark} = useAppTheme()
  const {bottom} = useSafeAreaInsets()
  // One backdrop for avatars and tags, so that they match in either theme.
  const soft = isDark ? '#242426' : '#F3F4F6'
  const faint = {color: colors.secondaryText}
  // In the line with the pin, empty parts are dropped before joining: a post without a location
  // shows only its time, with no dot before it. Tags serve as their own keys, so a post's tags
  // need to differ from one another.
  return (
    <View style={[styles.sheet, {backgroundColor: isDark ? '#111111' : '#FFFFFF'}]}>
      <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.column}>
        <View style={styles.row}>
          <PersonPicture person={post} size={40} backgroundColor={soft} />
          <View style={styles.fill}>
            <Text numberOfLines={1} style={[type(16, '700'), {color: colors.text}]}>
              {post.name}
            </Text>
            <Text style={[type(13), faint]}>{post.time}</Text>
          </View>
          {isOwnPost ? (
            <Button
              soft
              label="管理"
              accessibilityLabel="管理动态"
              onPress={props.onManage}
              style={styles.small}
            />
          ) : (
            <Button
              soft={following}
              label={following ? '已关注' : '关注'}
              onPress={props.onFollow}
              style={styles.small}
            />
          )}
        </View>
        {!!post.title.trim() && <Text style={[type(20, '700'), {color: colors.text}]}>{post.title}</Text>}
        {!!post.body && <Text style={[typography.bodyLarge, faint]}>{post.body}</Text>}
        <View style={styles.place}>
          <SymbolView name="location.fill" size={15} tintColor={colors.tertiaryText} />
          <Text style={[type(14), styles.placeText, faint]}>
            {[post.location, post.time].filter(Boolean).join(' · ')}
          </Text>
        </View>
        {post.tags.length > 0 && (
          <View style={styles.topics}>
            {post.tags.map((topic) => (
              <Text key={topic} style={[styles.topic, {backgroundColor: soft, color: colors.text}]}>
                #{topic}
              </Text>
            ))}
          </View>
        )}
        <View style={styles.row}>
          <Text style={[type(16, '700'), styles.fill, {color: colors.text}]}>共 {totalComments} 条评论</Text>
          <Text style={[type(14), faint]}>最新</Text>
        </View>
        {comments.map((comment) => (
          <View key={comment.id} style={styles.comment}>
            <PersonPicture person={comment} size={34} backgroundColor={soft} />
            <View style={styles.fill}>
              <Text style={[type(14, '600'), faint]}>{comment.name}</Text>
              <Text selectable style={[typography.body, {color: colors.text}]}>
                {comment.content}
              </Text>
            </View>
          </View>
        ))}
      </ScrollView>
      <ComposerInput
        value={props.comment}
        onChangeText={props.onCommentChange}
        onSubmit={props.onAddComment}
        autoFocus={props.autoFocusComment}
        maxLength={LONGEST_COMMENT}
        accessibilityLabel="输入评论"
        submitAccessibilityLabel="发送评论"
        placeholder="说点什么..."
        leadingAccessory={<SymbolView name="face.smiling" size={22} tintColor={colors.tertiaryText} />}
        barStyle={{paddingBottom: Math.max(8, bottom)}}
      />
    </View>
  )
}

/**
 * Just the fields that a post and a comment have in common, so either can be passed as it is.
 */
type PersonPictureProps = {
  person: Pick<ActivityPost, 'userId' | 'name' | 'avatar' | 'avatarUrl'>
  size: number
  backgroundColor: string
}

/**
 * Without a user id the picture still shows but cannot be pressed. The id is tested again in the
 * handler, which also assures the type check that the route gets a real one. Size and backdrop
 * travel on to the avatar through the rest object.
 */
function PersonPicture({person: {userId: id, name, avatar, avatarUrl}, ...look}: PersonPictureProps) {
  const router = useRouter()
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`查看${name}的主页`}
      disabled={!id}
      onPress={() => id && router.push({pathname: '/profile/[id]', params: {id}})}
    >
      <UserAvatar uri={avatarUrl} label={avatar} {...look} />
    </Pressable>
  )
}

/**
 * The film takes 58% of the page and the sheet begins at 54%, so its round corners lie over the
 * picture. On a page 800 high the film ends at 464 and the sheet starts at 432, hiding 32 points.
 * The controls, 38 above the film's foot, then end at 426, just clear of the sheet. These three
 * values belong together.
 */
const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: '#000000'},
  fill: {flex: 1},
  stage: {overflow: 'hidden'},
  shade: {position: 'absolute', left: 0, right: 0, height: 180, pointerEvents: 'none'},
  top: {position: 'absolute', left: 12, right: 12, flexDirection: 'row', justifyContent: 'space-between'},
  info: {position: 'absolute', left: 18, right: 84, pointerEvents: 'box-none'},
  controls: {
    position: 'absolute',
    left: 12,
    right: 12,
    height: 44,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
  },
  // The sheet covers the lowest part of the film.
  overSheet: {bottom: 38},
  time: {...type(12, '600'), color: '#FFFFFF', fontVariant: ['tabular-nums']},
  rail: {position: 'absolute', right: 16, bottom: 84, gap: 14},
  action: {width: 42, alignItems: 'center', gap: 2},
  count: {...type(12, '600'), color: '#FFFFFF', fontVariant: ['tabular-nums']},
  sheet: {
    position: 'absolute',
    top: '54%',
    left: 0,
    right: 0,
    bottom: 0,
    borderTopLeftRadius: radii.card,
    borderTopRightRadius: radii.card,
    overflow: 'hidden',
  },
  column: {padding: 16, gap: 12},
  row: {flexDirection: 'row', alignItems: 'center', gap: 10},
  small: {minHeight: 40, paddingHorizontal: 18},
  place: {flexDirection: 'row', alignItems: 'center', gap: 5},
  placeText: {flexShrink: 1},
  topics: {flexDirection: 'row', flexWrap: 'wrap', gap: 8},
  topic: {
    ...type(14),
    paddingHorizontal: 12,
    paddingVertical: 6,
    borderRadius: radii.round,
    overflow: 'hidden',
  },
  comment: {flexDirection: 'row', gap: 10},
})
