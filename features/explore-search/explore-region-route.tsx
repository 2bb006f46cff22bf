import {FlashList} from '@shopify/flash-list'
import {useLocalSearchParams, useRouter} from 'expo-router'
import {useState} from 'react'
import {
  ActivityIndicator,
  Pressable,
  RefreshControl,
  StyleSheet,
  Text,
  useWindowDimensions,
  View,
} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {exploreTaskHref} from '@/features/explore-card/explore-card-item'
import {ExploreWaterfallCard} from '@/features/explore-card/explore-waterfall-card'
import {useFavorites} from '@/features/explore-card/use-favorites'
import {useNearbyLists} from '@/features/explore/use-nearby-lists'
import {useRefresh} from '@/features/explore/use-refresh'
import {Button} from '@/shell/button'
import {RefreshDouble} from '@/shell/icons/glyphs'
import {PAGE_WIDTH, pageColumn} from '@/shell/page-column'
import {selectionHaptic} from '@/shell/selection-haptic'
import {useAppTheme} from '@/shell/theme'
import {cardsOfTab, regionCards, type RegionTab, regionTabs} from './region-cards'
import {RegionHeader} from './region-header'
import {TypeTabs} from './type-tabs'

const GAP = 10
const MARGIN = 12

const refreshed = ['home', 'public-contracts', 'favorites', 'hometown-campaigns', 'live-assist-campaigns']

/** Everything that can be taken on in one region. */
export function ExploreRegionRoute() {
  const params = useLocalSearchParams<{region?: string; keyword?: string}>()
  const region = params.region?.trim() || '同城'
  const keyword = params.keyword?.trim() || undefined
  const {colors} = useAppTheme()
  const {bottom} = useSafeAreaInsets()
  const router = useRouter()
  const [tab, setTab] = useState<RegionTab>('全部')
  const {refreshing, refresh} = useRefresh(refreshed)
  const favorites = useFavorites()
  const {home, contracts, hometown, liveAssist} = useNearbyLists(keyword)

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

  return (
    <View style={[styles.page, {backgroundColor: colors.background}]}>
      <RegionHeader region={region} />
      <TypeTabs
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
        ListEmptyComponent={<NothingHere lists={[home, contracts, hometown, liveAssist]} />}
        ListFooterComponent={<RefreshFooter region={region} refreshing={refreshing} onRefresh={refresh} />}
        refreshControl={<RefreshControl refreshing={refreshing} onRefresh={refresh} />}
        style={pageColumn}
        contentContainerStyle={{paddingTop: 10, paddingHorizontal: MARGIN, paddingBottom: bottom + 16}}
      />
    </View>
  )
}

type List = {isLoading: boolean; isError: boolean; refetch: () => unknown}

function NothingHere({lists}: {lists: [home: List, contracts: List, ...campaigns: List[]]}) {
  const {colors} = useAppTheme()
  const [home, contracts] = lists
  if (lists.some(({isLoading}) => isLoading))
    return (
      <View style={styles.nothing}>
        <ActivityIndicator accessibilityLabel="正在加载" size="large" color={colors.tertiaryText} />
      </View>
    )
  if (home.isError && contracts.isError)
    return (
      <View style={styles.nothing}>
        <Text style={[styles.nothingTitle, {color: colors.text}]}>内容加载失败</Text>
        <Button
          soft
          label="重新加载"
          icon={<RefreshDouble size={19} color={colors.primaryButtonSoftText} />}
          onPress={() => lists.forEach(({refetch}) => void refetch())}
          style={styles.retry}
          labelStyle={styles.retryText}
        />
      </View>
    )
  return (
    <View style={styles.nothing}>
      <Text style={[styles.nothingTitle, {color: colors.text}]}>暂无可接内容</Text>
      <Text style={[styles.nothingLine, {color: colors.secondaryText}]}>新任务和合约发布后会显示在这里</Text>
    </View>
  )
}

type RefreshFooterProps = {region: string; refreshing: boolean; onRefresh: () => void}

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

const styles = StyleSheet.create({
  page: {flex: 1},
  pressed: {opacity: 0.55},
  cell: {flex: 1, paddingBottom: GAP},
  nothing: {alignItems: 'center', gap: 10, paddingVertical: 88, paddingHorizontal: 24},
  nothingTitle: {fontSize: 19, lineHeight: 27, fontWeight: '600'},
  nothingLine: {fontSize: 16, lineHeight: 24, textAlign: 'center'},
  retry: {minHeight: 48, marginTop: 8, borderRadius: 24, paddingHorizontal: 22},
  retryText: {fontWeight: '600'},
  footer: {minHeight: 52, flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 8},
  footerText: {fontSize: 15, lineHeight: 22},
})
