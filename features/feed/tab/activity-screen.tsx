/*
 * Draws the activity tab as one list of posts under a header, with the uploads and a sheet for
 * comments beside it. The posts take a detour: an effect merges the answers of the query into the
 * shared feed store, and the list is drawn from there, so that a like or a removal made elsewhere
 * shows here as well. Tab and search go both to the query and to filterActivityPosts, which
 * narrows and sorts what the store holds. Live sessions come from a query of their own and are
 * matched to posts by their host.
 */
import {FlashList} from '@shopify/flash-list'
import {useQuery} from '@tanstack/react-query'
import {Image} from 'expo-image'
import {useIsFocused} from 'expo-router'
import {useEffect, useState} from 'react'
import {StyleSheet, Text, useWindowDimensions, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import type {ActivityPost} from '@/api/activity-post'
import {liveSessionsQuery, useFeed} from '@/api/queries/activities'
import {isNoticePost} from '@/api/schema/activity'
import {useActivityFeed} from '@/features/feed/activity-feed-store'
import {ActivityCommentSheet} from '@/features/feed/comments/activity-comment-sheet'
import {RefreshControl} from '@/platform/screen/refresh-control'
import {IconButton} from '@/shell/controls/icon-button'
import {onceATap} from '@/shell/controls/last-touch'
import {SymbolView} from '@/shell/icons/symbol-view'
import {ListState, RefreshFailed} from '@/shell/lists/list-state'
import {useSearchInSight} from '@/shell/lists/search-head'
import {usePatience} from '@/shell/lists/use-patience'
import {useFresh} from '@/shell/pages/use-fresh'
import {TAB_BAR_HEIGHT} from '@/shell/start/glass-tab-bar'
import {radii, type, useAppTheme} from '@/shell/theme'
import {ActivityHeader, LiveSection, OverviewCard} from './activity-header'
import {activityTabs, type ActivityTab, filterActivityPosts, uniquePosts} from './feed-rules'
import {PostCard} from './post-card'
import {picturesAhead} from './post-pictures'
import {TripStory} from './trip-story'
import {UploadStrip} from './upload-strip'

const LIVE_POLL_MS = 15000
/**
 * Counts posts, not pictures: one post may bring several.
 */
const LOADED_AHEAD = 8
/**
 * The widest that the column of posts gets. In a window 800 wide each side is padded by (800 -
 * 560) / 2 = 120; up to a width of 592 the padding stays at 16.
 */
const WIDEST = 560

/** What the neighbours write, film and show. */
export function ActivityScreen() {
  const {colors} = useAppTheme()
  const {top, bottom} = useSafeAreaInsets()
  const {width} = useWindowDimensions()
  const [tab, setTab] = useState<ActivityTab>(activityTabs[0])
  const [search, setSearch] = useState('')
  const [isAdShown, setAdShown] = useState(true)
  // Tells both whose comments are open and whether the sheet is: undefined closes it.
  const [commentedId, setCommentedId] = useState<string>()
  const [isPulled, setPulled] = useState(false)
  // The function is handed over, not called, so React calls it for the first render only. The
  // overview card takes its day from this until an answer has come, as dataUpdatedAt is 0 before.
  const [openedAt] = useState(Date.now)
  const [isAtTop, setAtTop] = useState(true)
  const posts = useActivityFeed((feed) => feed.posts)
  const query = useFeed(tab, search)
  // Out of focus this is false, which turns the polling off. In focus it asks again every 15
  // seconds.
  const live = useQuery({...liveSessionsQuery, refetchInterval: useIsFocused() && LIVE_POLL_MS})
  const {data: sessions = []} = live
  const {notices, posts: received} = query
  const {list, place} = useSearchInSight<ActivityPost>()
  const isPatient = usePatience(notices !== undefined || received !== undefined)
  // Waiting counts only while patience lasts. After that, the half that has come is taken over
  // without the other.
  const isPending = isPatient && query.isPending

  useEffect(() => {
    // With neither half here the store keeps its posts; to replace them now would empty the list.
    if (isPending || !(notices || received)) return
    // Read here and not listed as a dependency: the effect writes these posts itself, and would
    // run again after its own write and after each like.
    const {posts: known, replacePosts} = useActivityFeed.getState()
    // Of the half that has not come, what was there before stays.
    const next = uniquePosts([
      ...(notices ?? known.filter(({id}) => isNoticePost(id))),
      ...(received ?? known.filter(({id}) => !isNoticePost(id))),
    ])
    replacePosts(next)
    const pictures = picturesAhead(next.slice(0, LOADED_AHEAD))
    if (pictures.length) void Image.prefetch(pictures, 'memory-disk')
  }, [notices, received, isPending])

  useFresh(['activities', 'live-sessions'], {stale: true})

  // A flag of its own, so that the spinner turns for a pull and not for each fetch in the
  // background. It is cleared whether or not the fetch succeeds.
  async function pull() {
    setPulled(true)
    await query.refetch().finally(() => setPulled(false))
  }

  // Who is live stands on top, and would push all that came before it down.
  const isTopOpen = isPatient && live.isPending && !live.failureCount
  // Empty on purpose while the live sessions are awaited: the empty list is then handed the live
  // query, and so shows that wait and not a lack of posts. One failed try ends the wait, as does
  // the end of patience.
  const shown = isTopOpen ? [] : filterActivityPosts(uniquePosts(posts), tab, search)
  // The card's count stays undefined until the posts have come, even if the notices are there; 20
  // posts and 2 notices make 22. The advert hangs on the first card, so an empty list has none.
  return (
    <View style={{flex: 1, backgroundColor: colors.background}}>
      <FlashList
        ref={list}
        data={shown}
        keyExtractor={({id}) => id}
        renderItem={({item, index}) => (
          <>
            <PostCard
              key={item.id}
              post={item}
              last={index === shown.length - 1 && !isAdShown}
              liveSession={sessions.find(({hostUserId}) => hostUserId === item.userId)}
              onComment={setCommentedId}
            />
            {index === 0 && isAdShown && <TripAd onClose={() => setAdShown(false)} />}
          </>
        )}
        ListHeaderComponent={
          <View style={styles.head}>
            <ActivityHeader search={search} onSearch={setSearch} tab={tab} onTab={setTab} place={place} />
            {/* Both would push what somebody searches for out of sight. */}
            {!search && <LiveSection sessions={sessions} />}
            {!search && !isTopOpen && (
              <OverviewCard
                count={received && received.length + (notices?.length ?? 0)}
                asOf={query.dataUpdatedAt || openedAt}
              />
            )}
            {shown.length > 0 && <RefreshFailed query={query} title="动态加载失败，点击重试" />}
          </View>
        }
        ListEmptyComponent={<NothingShown query={isTopOpen ? live : query} search={search} />}
        keyboardShouldPersistTaps="handled"
        onScroll={({nativeEvent}) => setAtTop(nativeEvent.contentOffset.y <= 0)}
        // Who reads further down keeps the place. At the top a new post comes into view.
        maintainVisibleContentPosition={{disabled: isAtTop}}
        refreshControl={<RefreshControl refreshing={isPulled} onRefresh={pull} progressViewOffset={top} />}
        contentContainerStyle={{
          paddingTop: top + 10,
          paddingHorizontal: Math.max(16, (width - WIDEST) / 2),
          paddingBottom: bottom + TAB_BAR_HEIGHT + 44,
        }}
      />
      <UploadStrip />
      <ActivityCommentSheet
        postId={commentedId}
        visible={commentedId !== undefined}
        onClose={() => setCommentedId(undefined)}
      />
    </View>
  )
}

/**
 * Asks for no more than both queries have, since the list hands in the feed's or that of the live
 * sessions.
 */
type NothingShownProps = {
  query: {isError: boolean; isPending: boolean; error: unknown; refetch: () => unknown}
  search: string
}

function NothingShown({query, search}: NothingShownProps) {
  const {colors} = useAppTheme()
  const icon = <SymbolView name="text.bubble" size={48} tintColor={colors.tertiaryText} />
  return (
    <ListState
      query={query}
      failed={{icon, title: '动态加载失败', line: '请检查网络后下拉重试'}}
      empty={
        search
          ? {icon, title: '没有找到相关动态', line: '换个关键词试试'}
          : {icon, title: '还没有动态', line: '发布第一条动态，和大家分享此刻'}
      }
    />
  )
}

/**
 * Closing it only sets state in ActivityScreen, so it is back once that screen is mounted anew.
 */
function TripAd({onClose}: {onClose: () => void}) {
  const {colors} = useAppTheme()
  return (
    <View style={[styles.ad, {backgroundColor: colors.elevated}]}>
      <View style={styles.adHead}>
        <SymbolView name="sparkles" size={17} tintColor={colors.secondaryText} />
        <Text style={[type(14, '600'), styles.adTitle, {color: colors.secondaryText}]}>
          为你推荐 · 顺路匹配
        </Text>
        <IconButton label="关闭顺路行程广告" hitSlop={10} onPress={onceATap(onClose)} style={styles.adClose}>
          <SymbolView name="xmark" size={18} tintColor={colors.secondaryText} />
        </IconButton>
      </View>
      <TripStory showHeader={false} adLabel />
    </View>
  )
}

const styles = StyleSheet.create({
  head: {gap: 16, paddingBottom: 4},
  ad: {marginVertical: 14, padding: 10, paddingTop: 4, gap: 4, borderRadius: radii.panel},
  adHead: {flexDirection: 'row', alignItems: 'center', gap: 6, paddingLeft: 6},
  adTitle: {flex: 1},
  adClose: {height: 40},
})
