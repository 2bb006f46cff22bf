/*
 * Merges four separately loaded lists into one array of cards and shows it as a two-column page
 * with tabs. The address supplies the region for the wording and an optional keyword for the
 * lists. The chosen tab is local state: it filters the merged cards, and the same filter gives the
 * count on each tab. Pulling the list down and pressing the footer run the same refresh and share
 * its busy flag.
 */
import {FlashList} from '@shopify/flash-list'
import {useLocalSearchParams, useRouter} from 'expo-router'
import {useState} from 'react'
import {ActivityIndicator, Pressable, StyleSheet, Text, useWindowDimensions, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {combined} from '@/api/queries/combined'
import {exploreTaskHref} from '@/features/explore-card/explore-card-item'
import {ExploreWaterfallCard} from '@/features/explore-card/explore-waterfall-card'
import {useFavorites} from '@/features/explore-card/use-favorites'
import {useNearbyLists} from '@/features/explore-card/use-nearby-lists'
import {RefreshControl} from '@/platform/refresh-control'
import {useRefresh} from '@/shell/use-refresh'
import {ListState} from '@/shell/list-state'
import {RefreshDouble} from '@/shell/icons/glyphs'
import {PAGE_WIDTH, pageColumn} from '@/shell/page-column'
import {selectionHaptic} from '@/shell/selection-haptic'
import {TabRow} from '@/shell/tab-row'
import {type, useAppTheme} from '@/shell/theme'
import {cardsOfTab, regionCards, type RegionTab, regionTabs} from './region-cards'
import {RegionHeader} from './region-header'

const GAP = 10
const MARGIN = 12

/**
 * Declared outside the component, so each render hands useRefresh the same array.
 */
const refreshed = [
  'home',
  'public-contracts',
  'favorites',
  'hometown-campaigns',
  'live-assist-campaigns',
] as const

/** Everything that can be taken on in one region. */
export function ExploreRegionRoute() {
  const params = useLocalSearchParams<{region?: string; keyword?: string}>()
  // A blank value trims to an empty string, which ?? would let through; || replaces it as well as
  // a missing one.
  const region = params.region?.trim() || '同城'
  // A blank keyword becomes undefined, so the lists see no keyword rather than an empty one.
  const keyword = params.keyword?.trim() || undefined
  const {colors} = useAppTheme()
  const {bottom} = useSafeAreaInsets()
  const router = useRouter()
  const [tab, setTab] = useState<RegionTab>('全部')
  const {refreshing, refresh} = useRefresh(refreshed)
  const favorites = useFavorites()
  const {home, contracts, hometown, liveAssist} = useNearbyLists(keyword)

  // The window counts up to PAGE_WIDTH, so cards stop growing on wide screens. The margins taken
  // off here are the list's horizontal padding and must change with it.
  const listWidth = Math.min(useWindowDimensions().width, PAGE_WIDTH) - 2 * MARGIN
  // Rounding down keeps two cards and the gap within the row. For a list 366 wide, a card is 178
  // and its picture 210 high.
  const width = Math.floor((listWidth - GAP) / 2)
  // A list without data is passed as undefined and adds no cards, so the page fills up while other
  // lists are still loading.
  const cards = regionCards({
    liveAssist: liveAssist.data,
    hometown: hometown.data,
    home: home.data,
    contracts: contracts.data,
  })

  function select(name: RegionTab) {
    selectionHaptic()
    setTab(name)
  }

  // The list is keyed by tab, so a switch mounts a new one that starts at the top instead of
  // keeping the old scroll position. Favorites are not part of the card data; extraData makes the
  // rows render again when they change. Cells take half the row each and push their cards to the
  // outer edges: with 183-point cells and 178-point cards, 5 points remain on each side of the
  // middle, which together make GAP.
  return (
    <View style={[styles.page, {backgroundColor: colors.background}]}>
      <RegionHeader region={region} />
      <TabRow
        names={regionTabs}
        selected={tab}
        countOf={(name) => cardsOfTab(cards, name).length}
        onSelect={select}
      />
      <FlashList
        key={tab}
        numColumns={2}
        // The lists arrive one by one; the first of them must not be pushed out of sight above.
        maintainVisibleContentPosition={{disabled: true}}
        data={cardsOfTab(cards, tab)}
        extraData={favorites.ids}
        keyExtractor={({entityType, id}) => `${entityType}-${id}`}
        renderItem={({item, index}) => (
          <View style={[styles.cell, {alignItems: index % 2 ? 'flex-end' : 'flex-start'}]}>
            <ExploreWaterfallCard
              task={item}
              width={width}
              imageHeight={Math.round(1.18 * width)}
              favorite={favorites.ids.has(item.id)}
              onFavorite={favorites.toggle}
              onOpen={(card) => router.push(exploreTaskHref(card))}
            />
          </View>
        )}
        ListEmptyComponent={
          <ListState
            query={combined([home, contracts, hometown, liveAssist], [home, contracts])}
            failed={{title: '内容加载失败', retry: '重新加载'}}
            empty={{title: '暂无可接内容', line: '新任务和合约发布后会显示在这里'}}
          />
        }
        ListFooterComponent={<RefreshFooter region={region} refreshing={refreshing} onRefresh={refresh} />}
        refreshControl={<RefreshControl refreshing={refreshing} onRefresh={refresh} />}
        style={pageColumn}
        contentContainerStyle={{paddingTop: 10, paddingHorizontal: MARGIN, paddingBottom: bottom + 16}}
      />
    </View>
  )
}

type RefreshFooterProps = {region: string; refreshing: boolean; onRefresh: () => void}

/**
 * Gives a way to refresh without the pull gesture. While a refresh runs the button is disabled, so
 * a second press cannot start another from here.
 */
function RefreshFooter({region, refreshing, onRefresh}: RefreshFooterProps) {
  const {colors} = useAppTheme()
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`刷新${region}内容`}
      aria-busy={refreshing}
      disabled={refreshing}
      onPress={onRefresh}
      style={({pressed}) => [styles.footer, pressed && styles.pressed]}
    >
      {refreshing ? (
        <ActivityIndicator size="small" color={colors.secondaryText} />
      ) : (
        <RefreshDouble size={18} color={colors.secondaryText} />
      )}
      <Text style={[styles.footerText, {color: colors.secondaryText}]}>下拉或点击刷新</Text>
    </Pressable>
  )
}

/**
 * The vertical gap is the cell's bottom padding; the horizontal one comes from the card width, so
 * GAP serves both directions.
 */
const styles = StyleSheet.create({
  page: {flex: 1},
  pressed: {opacity: 0.55},
  cell: {flex: 1, paddingBottom: GAP},
  footer: {minHeight: 52, flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 8},
  footerText: type(15),
})
