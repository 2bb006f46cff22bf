/*
 * Holds the two scrolling lists of the explore page: a two-column waterfall of cards, and a single
 * column of campaign rows. Both take their data from the same lists object, report their vertical
 * offset through onScroll, and start with the caller's spacer. The waterfall joins in favorites
 * and the overlay state, so each card knows whether it is liked and whether it is the one now
 * open. Loading, failure and emptiness are worked out from the query flags: the waterfall shows
 * them in place of cards, the campaigns in a footer below the rows.
 */
import {FlashList} from '@shopify/flash-list'
import {useRouter} from 'expo-router'
import type {ReactElement} from 'react'
import {
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  Pressable,
  RefreshControl,
  StyleSheet,
  Text,
  useWindowDimensions,
  View,
} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {useAppTheme} from '@/shell/theme'
import {ExploreActivitiesHeader, ExploreActivitiesStatus, ExploreActivityRow} from './explore-activities'
import type {ExploreCardItem} from './explore-card-item'
import type {ExploreSection} from './explore-sections'
import {ExploreWaterfallCard} from './explore-waterfall-card'
import type {CardOverlayState} from './use-card-overlay'
import type {useExploreLists} from './use-explore-lists'
import type {useFavorites} from './use-favorites'
import {cardWidth, pictureHeight} from './waterfall-layout'

export type FeedProps = {
  lists: ReturnType<typeof useExploreLists>
  onScroll: (offset: number) => void
  /** Keeps the first row clear of the header that floats over the list. */
  spacer: ReactElement
}

/**
 * The props that both lists spread to report scrolling. A throttle of 16 ms gives about one event
 * per frame at 60 Hz.
 */
const scrolling = (onScroll: FeedProps['onScroll']) => ({
  scrollEventThrottle: 16,
  onScroll: ({nativeEvent}: NativeSyntheticEvent<NativeScrollEvent>) => onScroll(nativeEvent.contentOffset.y),
})

/**
 * This is a hook although it returns an element, so it must run on every render of the list and
 * not behind a condition. The offset moves the spinner down past the floating header: a top inset
 * of 47 puts it at 97.
 */
function usePullToRefresh({refreshing, refresh}: FeedProps['lists']) {
  const {top} = useSafeAreaInsets()
  return <RefreshControl refreshing={refreshing} onRefresh={refresh} progressViewOffset={top + 50} />
}

type WaterfallProps = FeedProps & {
  cards: ExploreCardItem[]
  section: ExploreSection
  favorites: ReturnType<typeof useFavorites>
  overlay: CardOverlayState
}

/** The cards in two columns that are kept even. */
export function ExploreWaterfall({
  cards,
  section,
  lists,
  favorites,
  overlay,
  onScroll,
  spacer,
}: WaterfallProps) {
  // Taken from the window, so a rotation or resize gives new widths and picture heights.
  const width = cardWidth(useWindowDimensions().width)
  const {opened, open, cardRef} = overlay
  // Both id and entityType must match, so a contract that shares its id with the opened task is
  // not taken for it.
  const isOpened = ({id, entityType}: ExploreCardItem) =>
    opened?.id === id && opened.entityType === entityType
  // Likes and the opened card are not part of data, so extraData carries them; otherwise cells
  // would keep an old heart or glass. The item types keep covers and photos apart, so a cell is
  // reused only for a card of like build. Ability cards get no onFavorite.
  return (
    <FlashList
      {...scrolling(onScroll)}
      masonry
      // Lists that arrive late would push the first cards out of sight.
      maintainVisibleContentPosition={{disabled: true}}
      optimizeItemArrangement
      numColumns={2}
      data={cards}
      extraData={[favorites.ids, opened]}
      keyExtractor={({id}) => id}
      getItemType={({publication, entityType}) => (publication ? `cover-${entityType}` : 'photo')}
      renderItem={({item, index}) => (
        <View style={styles.cell}>
          <ExploreWaterfallCard
            task={item}
            width={width}
            imageHeight={pictureHeight(index, width, Boolean(item.publication))}
            favorite={favorites.ids.has(item.id)}
            onFavorite={item.entityType === 'ability' ? undefined : favorites.toggle}
            onOpen={open}
            cardRef={cardRef(item.id)}
            isDetailSource={isOpened(item)}
          />
        </View>
      )}
      ListHeaderComponent={
        <>
          {spacer}
          {section === '能力' && <OwnOffersLink offers={lists.abilities} />}
        </>
      }
      ListEmptyComponent={<NothingHere {...lists} />}
      refreshControl={usePullToRefresh(lists)}
      contentContainerStyle={styles.waterfall}
      showsVerticalScrollIndicator={false}
    />
  )
}

/** The section of campaigns: one column of rows. */
export function ExploreActivityList({lists, onScroll, spacer}: FeedProps) {
  // One query among the campaigns is enough to set either flag. If one of two fails, the rows of
  // the other stay and the status appears beneath them. A retry refetches all campaigns, not only
  // the failed one.
  const {activities, campaigns} = lists
  const loading = campaigns.some(({isLoading}) => isLoading)
  const error = campaigns.some(({isError}) => isError)
  return (
    <FlashList
      {...scrolling(onScroll)}
      data={activities}
      keyExtractor={({entityType, id}) => `${entityType}-${id}`}
      renderItem={({item}) => <ExploreActivityRow task={item} />}
      ListHeaderComponent={
        <>
          {spacer}
          <ExploreActivitiesHeader />
        </>
      }
      ListFooterComponent={
        loading || error || !activities.length ? (
          <ExploreActivitiesStatus
            loading={loading}
            error={error}
            onRetry={() => campaigns.forEach(({refetch}) => void refetch())}
          />
        ) : null
      }
      refreshControl={usePullToRefresh(lists)}
      contentContainerStyle={styles.activities}
      showsVerticalScrollIndicator={false}
    />
  )
}

/**
 * The link doesn't depend on the offers having loaded; their failure only adds a retry line below
 * it.
 */
function OwnOffersLink({offers}: {offers: FeedProps['lists']['abilities']}) {
  const {colors} = useAppTheme()
  const router = useRouter()
  return (
    <View style={styles.ownOffers}>
      <Pressable accessibilityRole="link" onPress={() => router.push('/abilities')} style={styles.link}>
        <Text style={[styles.linkText, {color: colors.text}]}>我的能力集与预约 →</Text>
      </Pressable>
      {offers.isError && (
        <Pressable accessibilityRole="button" onPress={() => void offers.refetch()} style={styles.link}>
          <Text style={{color: colors.secondaryText}}>能力集加载失败，点击重试</Text>
        </Pressable>
      )}
    </View>
  )
}

function NothingHere({home, contracts}: FeedProps['lists']) {
  const {colors} = useAppTheme()
  // Counts as failed only when both queries failed. If just one did and the other brought nothing,
  // the plain empty text is shown.
  const failed = home.isError && contracts.isError
  // Nothing is drawn while either query is on its first load, so the empty text doesn't flash
  // before the cards arrive.
  if (!failed && (home.isLoading || contracts.isLoading)) return null
  const [title, line] = failed
    ? ['探索内容加载失败', '点击重新加载真实任务与合约']
    : ['附近暂无可接内容', '新任务和合约发布后会显示在这里']
  // Used only after a failure, since the Pressable is disabled otherwise. It starts both queries
  // and doesn't wait for them.
  const retry = () => [home, contracts].forEach(({refetch}) => void refetch())
  return (
    <Pressable
      accessibilityRole={failed ? 'button' : undefined}
      disabled={!failed}
      onPress={retry}
      style={styles.nothing}
    >
      <Text style={[styles.nothingTitle, {color: colors.text}]}>{title}</Text>
      <Text style={[styles.nothingLine, {color: colors.secondaryText}]}>{line}</Text>
    </Pressable>
  )
}

/**
 * Bottom padding of 100 for both lists, so that the last row can be scrolled up clear of the
 * screen's lower edge.
 */
const TAB_BAR_ROOM = 40 + 60

/**
 * The list's padding and the cell's margins bear on the room for a card. On a 390 wide screen each
 * column has (390 - 10) / 2 = 190, less 6 of margins leaves 184. The card's width comes from
 * cardWidth, so change these together.
 */
const styles = StyleSheet.create({
  waterfall: {padding: 5, paddingBottom: TAB_BAR_ROOM},
  activities: {paddingBottom: TAB_BAR_ROOM},
  cell: {marginHorizontal: 3, marginBottom: 8},
  ownOffers: {paddingHorizontal: 8},
  link: {minHeight: 44, justifyContent: 'center'},
  linkText: {fontSize: 15, fontWeight: '600'},
  nothing: {alignItems: 'center', gap: 8, paddingVertical: 96, paddingHorizontal: 24},
  nothingTitle: {fontSize: 18, fontWeight: '600'},
  nothingLine: {fontSize: 14, lineHeight: 21, textAlign: 'center'},
})
