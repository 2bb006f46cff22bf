import {useQuery} from '@tanstack/react-query'
import {useIsFocused, useLocalSearchParams} from 'expo-router'
import {StatusBar} from 'expo-status-bar'
import {type ReactNode, useEffect, useLayoutEffect, useRef, useState} from 'react'
import {
  ActivityIndicator,
  FlatList,
  StyleSheet,
  Text,
  useWindowDimensions,
  View,
  type ViewToken,
} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import type {ActivityPost} from '@/api/activity-post'
import {activityQuery, feedQuery} from '@/api/queries/activities'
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
import {showDialog} from '@/shell/windows/dialog'
import {ImmersivePage} from './immersive-page'
import {immersivePosts} from './immersive-posts'
import {stopHere} from './media-gallery'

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
      onlyMine={mine === '1'}
    />
  )
}

/** The feed, opened on a post by a link. */
export function ActivityDetailScreen() {
  const {id, focusComment} = useLocalSearchParams<{id: string; focusComment?: string}>()
  return <ActivityImmersiveFeed key={id} initialPostId={id} openComments={focusComment === '1'} />
}

type ActivityImmersiveFeedProps = {initialPostId?: string; openComments: boolean; onlyMine?: boolean}

/** One post a page. The one on the screen plays. */
function ActivityImmersiveFeed({initialPostId, openComments, onlyMine = false}: ActivityImmersiveFeedProps) {
  const isFocused = useIsFocused()
  const userId = useAuth(({user}) => user?.id)
  const stored = useActivityFeed((feed) => feed.posts)
  const own = useOwnPosts({wanted: onlyMine})
  const [openedAt] = useState(Date.now)
  const [shownId, setShownId] = useState(initialPostId)
  const [scrubbing, setScrubbing] = useState(false)
  const [isCommenting, setCommenting] = useState(openComments)
  const feed = useQuery(feedQuery())
  const chosen = useChosenPost(initialPostId)
  const posts = immersivePosts({
    chosen: chosen.data?.post,
    lists: onlyMine ? [own] : [feed.data ?? [], stored],
    onlyOf: onlyMine ? userId : undefined,
    now: openedAt,
  })
  const isThere = posts.some(({id}) => id === initialPostId)
  useEffect(() => {
    if (chosen.isError && !isThere && feed.isSuccess) showDialog('打不开这条动态', failureText(chosen.error))
  }, [chosen.error, chosen.isError, feed.isSuccess, isThere])

  const isLoading = (!posts.length && feed.isLoading) || (!isThere && chosen.isLoading)
  if (isLoading) return <Loading />
  if (!posts.length) return <Nothing query={feed} />
  return (
    <View style={styles.feed}>
      {isFocused && <StatusBar style="light" />}
      <Pages
        posts={posts}
        shownId={shownId}
        onShown={setShownId}
        active={isFocused}
        onlyMine={onlyMine}
        scrubbing={scrubbing}
        onScrubbingChange={setScrubbing}
        onComments={() => setCommenting(true)}
      />
      {/* Beside the pages: they hear every finger on what lies in them. */}
      <ActivityCommentSheet
        postId={shownId ?? posts[0]?.id}
        visible={isCommenting}
        onClose={() => setCommenting(false)}
      />
    </View>
  )
}

/** What the feed was opened on. A notice stands in the lists only. */
const useChosenPost = (id?: string) => useQuery(activityQuery(id?.startsWith('notice-') ? undefined : id))

type PagesProps = {
  posts: ActivityPost[]
  shownId?: string
  onShown: (id: string) => void
  active: boolean
  onlyMine: boolean
  scrubbing: boolean
  onScrubbingChange: (isScrubbing: boolean) => void
  onComments: () => void
}

function Pages({posts, shownId, onShown, active, scrubbing, ...page}: PagesProps) {
  const {width, height} = useWindowDimensions()
  const list = useRef<FlatList<ActivityPost>>(null)
  const found = posts.findIndex(({id}) => id === shownId)
  const shown = Math.max(0, found)
  /** Where the list stands, which is not where the page belongs once newer ones have come in above it. */
  const stands = useRef({at: shown, height})
  useLayoutEffect(() => {
    const {at, height: before} = stands.current
    if (at === shown && before === height) return
    stands.current = {at: shown, height}
    list.current?.scrollToOffset({offset: shown * height, animated: false})
  }, [height, shown])

  // A list takes no other function later on.
  const [seen] = useState(() => [
    {
      viewabilityConfig: {itemVisiblePercentThreshold: 80},
      onViewableItemsChanged({viewableItems: [first]}: {viewableItems: ViewToken<ActivityPost>[]}) {
        if (!first) return
        stands.current.at = first.index ?? 0
        onShown(first.item.id)
      },
    },
  ])

  return (
    <FlatList
      ref={list}
      data={posts}
      extraData={[shownId, active, scrubbing]}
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
      viewabilityConfigCallbackPairs={seen}
      renderItem={({item, index}) => (
        <View aria-hidden={index !== shown} style={stopHere}>
          <ImmersivePage
            post={item}
            active={active && index === shown}
            near={Math.abs(index - shown) <= 1}
            width={width}
            height={height}
            scrubbing={scrubbing && index === shown}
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
  line: {...type(16), color: 'rgba(255, 255, 255, 0.7)'},
  leave: {position: 'absolute', left: 14},
  button: {marginTop: 8, paddingHorizontal: 28, borderRadius: radii.round},
})
