import {useQuery} from '@tanstack/react-query'
import {useIsFocused, useLocalSearchParams} from 'expo-router'
import {StatusBar} from 'expo-status-bar'
import {type ReactNode, useEffect, useLayoutEffect, useRef, useState} from 'react'
import {
  ActivityIndicator,
  FlatList,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  StyleSheet,
  Text,
  useWindowDimensions,
  View,
} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import type {ActivityPost} from '@/api/activity-post'
import {activityQuery, useFeed} from '@/api/queries/activities'
import {isNoticePost} from '@/api/schema/activity'
import {useAuth} from '@/api/session'
import {failureText} from '@/api/wire/failure-text'
import {useActivityFeed} from '@/features/feed/activity-feed-store'
import {ActivityCommentSheet} from '@/features/feed/comments/activity-comment-sheet'
import {useOwnPosts} from '@/features/feed/tab/own-posts'
import {Button} from '@/shell/controls/button'
import {IconButton} from '@/shell/controls/icon-button'
import {SymbolView} from '@/shell/icons/symbol-view'
import {useGoBack} from '@/shell/pages/use-go-back'
import {radii, type} from '@/shell/theme'
import {tellFailure} from '@/shell/windows/dialog'
import {ImmersivePage} from './immersive-page'
import {immersivePosts} from './immersive-posts'
import {stopHere} from './media-gallery'
import {type OwnPostSteps, useOwnPostSteps} from './post-menu'

/** The feed, opened on a post by somebody who saw it listed. */
export function ActivityImmersiveScreen() {
  const {initialPostId, openComments, mine} = useLocalSearchParams<{
    initialPostId?: string
    openComments?: string
    mine?: string
  }>()
  return (
    <ActivityImmersiveFeed
      key={initialPostId}
      initialPostId={initialPostId}
      openComments={openComments === '1'}
      mine={mine === '1'}
    />
  )
}

/** The feed, opened on a post by a link. */
export function ActivityDetailScreen() {
  const {id, focusComment} = useLocalSearchParams<{id: string; focusComment?: string}>()
  return <ActivityImmersiveFeed key={id} initialPostId={id} openComments={focusComment === '1'} />
}

type ActivityImmersiveFeedProps = {initialPostId?: string; openComments: boolean; mine?: boolean}

/** One post a page. The one on the screen plays. */
function ActivityImmersiveFeed({initialPostId, openComments, mine = false}: ActivityImmersiveFeedProps) {
  const isFocused = useIsFocused()
  const userId = useAuth(({user}) => user?.id)
  const stored = useActivityFeed((feed) => feed.posts)
  const chosen = useChosenPost(initialPostId)
  // The address of one's own post may have been handed to a neighbour.
  const onlyMine = mine && (!chosen.data || chosen.data.post.userId === userId)
  const own = useOwnPosts({wanted: onlyMine})
  const [openedAt] = useState(Date.now)
  const [seen, setSeen] = useState<Seen>({id: initialPostId, index: 0})
  const [scrubbing, setScrubbing] = useState(false)
  /** Comments stay with the post that they were opened on. Where none was named, that is the first one. */
  const [commented, setCommented] = useState(openComments ? {id: initialPostId} : undefined)
  const goBack = useGoBack()
  const ownSteps = useOwnPostSteps((id) => seen.id === id && goBack())
  const page = usePageSize(!!commented)
  const feed = useFeed()
  const posts = immersivePosts({
    openedId: initialPostId,
    lists: [
      chosen.data ? [chosen.data.post] : [],
      ...(onlyMine ? [own] : [feed.notices ?? [], feed.posts ?? [], stored]),
    ],
    onlyOf: onlyMine ? userId : undefined,
    now: openedAt,
  })
  const isThere = posts.some(({id}) => id === initialPostId)
  const isNowhere = chosen.isError && !isThere && !feed.isPending && !feed.isError
  useEffect(() => {
    if (isNowhere) tellFailure('打不开这条动态', chosen.error)
  }, [chosen.error, isNowhere])

  const found = posts.findIndex(({id}) => id === seen.id)
  // Where a post has gone, the next one has come.
  const shown = found < 0 ? Math.min(seen.index, posts.length - 1) : found

  const isLoading = (!posts.length && feed.isPending) || (!isThere && chosen.isLoading)
  if (isLoading) return <Loading />
  if (!posts.length) return <Nothing query={feed} />
  return (
    <View style={styles.feed}>
      {isFocused && <StatusBar style="light" />}
      <Pages
        // In pages of another size the list would stand between two posts.
        key={`${page.width}x${page.height}`}
        {...page}
        posts={posts}
        shown={shown}
        onSeen={setSeen}
        active={isFocused}
        onlyMine={onlyMine}
        ownSteps={ownSteps}
        scrubbing={scrubbing}
        onScrubbingChange={setScrubbing}
        onComments={(id) => setCommented({id})}
      />
      {/* Beside the pages: they hear every finger on what lies in them. */}
      <ActivityCommentSheet
        postId={commented?.id ?? posts[shown]?.id}
        visible={!!commented}
        onClose={() => setCommented(undefined)}
      />
    </View>
  )
}

/** What the feed was opened on. A notice stands in the lists only. */
const useChosenPost = (id?: string) => useQuery(activityQuery(id && isNoticePost(id) ? undefined : id))

/** The post in front, and where it stood when it came there. */
type Seen = {id?: string; index: number}

type PagesProps = {
  posts: ActivityPost[]
  /** Which of them is in front. */
  shown: number
  onSeen: (seen: Seen) => void
  width: number
  height: number
  active: boolean
  onlyMine: boolean
  ownSteps: OwnPostSteps
  scrubbing: boolean
  onScrubbingChange: (isScrubbing: boolean) => void
  onComments: (id: string) => void
}

/** How long a keyboard takes to go. */
const KEYBOARD_MS = 1000

/** A browser's window shrinks for the keyboard. Pages that shrank with it would let another post in. */
function usePageSize(isTyping: boolean) {
  const {width, height} = useWindowDimensions()
  const [page, setPage] = useState({width, height})
  if (page.width !== width || page.height < height) setPage({width, height})
  const isShorter = height < page.height && !isTyping
  useEffect(() => {
    if (!isShorter) return
    const timer = setTimeout(() => setPage({width, height}), KEYBOARD_MS)
    return () => clearTimeout(timer)
  }, [isShorter, width, height])
  return page
}

/** How much of a page is in sight once it is the one that is seen. */
const IN_SIGHT = 0.8

function Pages({posts, shown, onSeen, onComments, width, height, active, scrubbing, ...page}: PagesProps) {
  const list = useRef<FlatList<ActivityPost>>(null)
  const [jumps, setJumps] = useState(0)
  /** Where the list stands, which is not where the page belongs once newer ones have come in above it. */
  const stands = useRef({index: shown, of: posts.length})
  useLayoutEffect(() => {
    const {index, of} = stands.current
    stands.current = {index: shown, of: posts.length}
    const way = Math.abs(index - shown)
    // Only the neighbours are drawn, and a browser rests at nothing else. A phone scrolls no further than the list
    // reached before. Beyond either the list begins anew.
    if (way > 1 || shown >= of) setJumps((count) => count + 1)
    else if (way) list.current?.scrollToOffset({offset: shown * height, animated: false})
  }, [height, posts.length, shown])

  /**
   * Only a list that moves has been leafed through. What it calls visible is, after a change of its posts, whatever has
   * come to lie at the old place.
   */
  function look({nativeEvent}: NativeSyntheticEvent<NativeScrollEvent>) {
    const {contentOffset, layoutMeasurement} = nativeEvent
    const index = Math.round(contentOffset.y / height)
    const inSight = layoutMeasurement.height - Math.abs(contentOffset.y - index * height)
    const post = posts[index]
    if (!post || index === stands.current.index || inSight < IN_SIGHT * height) return
    stands.current.index = index
    onSeen({id: post.id, index})
  }

  return (
    <FlatList
      key={jumps}
      ref={list}
      data={posts}
      extraData={[shown, active, scrubbing, page.ownSteps.busyId]}
      keyExtractor={({id}) => id}
      getItemLayout={(_, index) => ({length: height, offset: height * index, index})}
      initialScrollIndex={shown}
      initialNumToRender={1}
      maxToRenderPerBatch={2}
      windowSize={3}
      removeClippedSubviews
      pagingEnabled
      disableIntervalMomentum
      decelerationRate="fast"
      scrollEnabled={!scrubbing}
      showsVerticalScrollIndicator={false}
      onScroll={look}
      renderItem={({item, index}) => (
        <View aria-hidden={index !== shown} style={stopHere}>
          <ImmersivePage
            post={item}
            active={active && index === shown}
            near={Math.abs(index - shown) <= 1}
            width={width}
            height={height}
            scrubbing={scrubbing && index === shown}
            onComments={() => onComments(item.id)}
            {...page}
          />
        </View>
      )}
      style={styles.feed}
    />
  )
}

function Face({children}: {children: ReactNode}) {
  const goBack = useGoBack()
  const {top} = useSafeAreaInsets()
  return (
    <View style={styles.face}>
      <StatusBar style="light" />
      <IconButton label="返回" onPress={goBack} style={[styles.leave, {top: top + 8}]}>
        <SymbolView name="chevron.left" size={23} tintColor="#FFFFFF" />
      </IconButton>
      {children}
    </View>
  )
}

const Loading = () => (
  <Face>
    <ActivityIndicator color="#FFFFFF" size="large" />
    <Text style={styles.line}>正在加载沉浸动态</Text>
  </Face>
)

type NothingProps = {query: {isError: boolean; error: unknown; refetch: () => unknown}}

function Nothing({query: {isError, error, refetch}}: NothingProps) {
  const goBack = useGoBack()
  return (
    <Face>
      <SymbolView name="rectangle.stack" size={38} tintColor="#8E8E93" />
      <Text style={styles.title}>{isError ? '动态加载失败' : '还没有动态'}</Text>
      <Text style={styles.line}>{isError ? failureText(error) : '发布内容后会显示在这里'}</Text>
      <Button
        label={isError ? '重试' : '返回列表'}
        fill="#FFFFFF"
        color="#111111"
        onPress={isError ? () => void refetch() : goBack}
        style={styles.button}
      />
    </Face>
  )
}

const styles = StyleSheet.create({
  feed: {flex: 1, backgroundColor: '#000000'},
  face: {flex: 1, alignItems: 'center', justifyContent: 'center', gap: 12, backgroundColor: '#000000'},
  title: {...type(20, '700'), color: '#FFFFFF'},
  line: {...type(16), paddingHorizontal: 28, textAlign: 'center', color: 'rgba(255, 255, 255, 0.7)'},
  leave: {position: 'absolute', left: 14},
  button: {marginTop: 8, paddingHorizontal: 28, borderRadius: radii.round},
})
