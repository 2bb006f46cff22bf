/*
 * Shows live assists, hometown campaigns, tasks and contracts as one two-column waterfall with
 * tabs. useNearbyLists delivers four separate queries, regionCards turns whatever has arrived into
 * cards of one shape, and cardsOfTab narrows them both for the list and for the counts on the
 * tabs. The region from the route feeds the header and footer texts, while the keyword goes to the
 * lists. Pulling down and tapping the footer run the same refresh.
 */
import {FlashList} from '@shopify/flash-list'
import {useLocalSearchParams, useRouter} from 'expo-router'
import {useState} from 'react'
import {ActivityIndicator, Pressable, StyleSheet, Text, useWindowDimensions, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {combined} from '@/api/queries/combined'
import type {Contract} from '@/api/schema/contract'
import type {HometownCampaign} from '@/api/schema/hometown'
import type {LiveAssistCampaign} from '@/api/schema/live-task'
import type {HomeTasks} from '@/api/schema/task'
import {type ExploreCardItem, exploreTaskHref} from '@/features/cards/waterfall/explore-card-item'
import {contractCard, hometownCard, liveAssistCard, taskCard} from '@/features/cards/waterfall/explore-cards'
import {ExploreWaterfallCard} from '@/features/cards/waterfall/explore-waterfall-card'
import {useFavorites} from '@/features/cards/waterfall/use-favorites'
import {useNearbyLists} from '@/features/cards/waterfall/use-nearby-lists'
import {RefreshControl} from '@/platform/screen/refresh-control'
import {selectionHaptic} from '@/shell/controls/selection-haptic'
import {TabRow} from '@/shell/controls/tab-row'
import {MapPin, RefreshDouble} from '@/shell/icons/glyphs'
import {ListState} from '@/shell/lists/list-state'
import {useRefresh} from '@/shell/lists/use-refresh'
import {PAGE_WIDTH, pageColumn} from '@/shell/pages/page-column'
import {PageHead} from '@/shell/pages/page-head'
import {pressed as underFinger, type, useAppTheme} from '@/shell/theme'

/**
 * Serves as the space between the columns and, as bottom padding of a cell, between the rows, so
 * both stay equal.
 */
const GAP = 10
const MARGIN = 12

/**
 * Handed to useRefresh as the keys to reload. A list added to the page needs its key here too, or
 * a pull would leave it as it was.
 */
const refreshed = [
  'home',
  'public-contracts',
  'favorites',
  'hometown-campaigns',
  'live-assist-campaigns',
] as const

/** Here all cards look alike: each shows its picture, and none its publisher. */
const plain = (card: ExploreCardItem): ExploreCardItem => ({
  ...card,
  publication: undefined,
  publisherId: undefined,
})

/**
 * Each field is optional because a query has no data until its answer arrives.
 */
type RegionLists = {
  liveAssist?: LiveAssistCampaign[]
  hometown?: HometownCampaign[]
  home?: HomeTasks
  contracts?: Contract[]
}

/**
 * A list that is still missing counts as empty, so the others can be shown already. The order here
 * is the order on the page: live assists, hometown campaigns, urgent tasks, normal tasks,
 * contracts.
 */
function regionCards({liveAssist = [], hometown = [], home, contracts = []}: RegionLists) {
  const tasks = home ? [...home.urgentTasks, ...home.normalTasks] : []
  // The tasks show their pickup place where the card has its distance, and contracts get a fixed
  // badge. plain comes last, so it strips the publisher from every card, whichever list it came
  // from.
  return [
    ...liveAssist.map(liveAssistCard),
    ...hometown.map(hometownCard),
    ...tasks.map((task) => ({...taskCard(task), distance: task.pickupLocation})),
    ...contracts.map((contract, position) => ({...contractCard(contract, position), badge: '平台合约'})),
  ].map(plain)
}

/**
 * Maps the name of a tab to the category its cards carry. The texts must equal those set on the
 * cards, or the tab stays empty. 全部 has none, as cardsOfTab answers it before looking here.
 */
const categories = {全部: undefined, 任务: '附近小活', 合约: '大额农活', 助农: '助农任务'} as const
type RegionTab = keyof typeof categories
/**
 * Object.keys keeps the order written above, which makes it the order of the tabs. The cast is
 * needed because it returns plain strings.
 */
const regionTabs = Object.keys(categories) as RegionTab[]

const cardsOfTab = (cards: ExploreCardItem[], tab: RegionTab) =>
  tab === '全部' ? cards : cards.filter(({category}) => category === categories[tab])

/** Everything that can be taken on in one region. */
export function ExploreRegionScreen() {
  const params = useLocalSearchParams<{region?: string; keyword?: string}>()
  // A blank region counts as none: two spaces trim to an empty text, and || then falls back to 同城,
  // which ?? would not do.
  const region = params.region?.trim() || '同城'
  const keyword = params.keyword?.trim() || undefined
  const {colors} = useAppTheme()
  const {bottom} = useSafeAreaInsets()
  const router = useRouter()
  const [tab, setTab] = useState<RegionTab>('全部')
  const {refreshing, refresh} = useRefresh(refreshed)
  const favorites = useFavorites()
  const {home, contracts, hometown, liveAssist} = useNearbyLists(keyword)

  // Worked through for a window 390 wide, with PAGE_WIDTH no smaller: 390 - 24 leaves 366, and
  // (366 - 10) / 2 makes cards 178 wide with pictures 210 high. Rounding down keeps two cards and
  // the gap from exceeding the row.
  const listWidth = Math.min(useWindowDimensions().width, PAGE_WIDTH) - 2 * MARGIN
  const width = Math.floor((listWidth - GAP) / 2)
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

  // The key builds a new list for each tab, so it starts at the top. The favourites go in as
  // extraData because cards whose data stayed the same must still redraw their star. Ids may
  // repeat between kinds of entry, hence the entity type in the item key. Even positions lean left
  // and odd ones right, which leaves the gap in the middle.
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

/**
 * The empty view at the end is as wide as the back button, which keeps the name in the centre of
 * the page.
 */
function RegionHeader({region}: {region: string}) {
  const {colors} = useAppTheme()
  return (
    <PageHead backLabel="返回探索" backStyle={styles.side} style={styles.header}>
      <View style={styles.middle}>
        <View style={styles.name}>
          <MapPin size={19} color={colors.text} />
          <Text role="heading" numberOfLines={1} style={[styles.region, {color: colors.text}]}>
            {region}
          </Text>
        </View>
        <Text numberOfLines={1} style={[styles.about, {color: colors.secondaryText}]}>
          {`整个${region}区域的任务 · 合约 · 助农`}
        </Text>
      </View>
      <View style={styles.side} />
    </PageHead>
  )
}

type RefreshFooterProps = {region: string; refreshing: boolean; onRefresh: () => void}

/**
 * Takes no press while a refresh runs, and shows a spinner in place of the icon meanwhile.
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
      style={({pressed}) => [styles.footer, pressed && underFinger]}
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
 * In name and region, maxWidth and flexShrink work together: a long region is cut off within its
 * line instead of pushing the pin aside.
 */
const styles = StyleSheet.create({
  page: {flex: 1},
  cell: {flex: 1, paddingBottom: GAP},
  footer: {minHeight: 52, flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 8},
  footerText: type(15),
  header: {paddingHorizontal: 8, paddingTop: 6, paddingBottom: 2},
  side: {width: 44, height: 48},
  middle: {flex: 1, alignItems: 'center', gap: 2},
  name: {maxWidth: '100%', flexDirection: 'row', alignItems: 'center', gap: 5},
  region: {...type(18, '700'), flexShrink: 1},
  about: type(14),
})
