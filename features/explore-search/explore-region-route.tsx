import {FlashList} from '@shopify/flash-list'
import {useQuery, useQueryClient} from '@tanstack/react-query'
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
import {fetchPublicContracts} from '@/api/contracts'
import {fetchHometownCampaigns} from '@/api/hometown'
import {fetchLiveAssistCampaigns} from '@/api/live-tasks'
import {fetchHome} from '@/api/tasks'
import {exploreTaskHref} from '@/features/explore/explore-card-item'
import {ExploreWaterfallCard} from '@/features/explore/explore-waterfall-card'
import {useFavorites} from '@/features/explore/use-favorites'
import {ArrowLeft, MapPin, RefreshDouble} from '@/shell/icons/glyphs'
import {selectionHaptic} from '@/shell/selection-haptic'
import {useAppTheme} from '@/shell/theme'
import {cardsOfTab, regionCards, type RegionTab, regionTabs} from './region-cards'
import {TypeTabs} from './type-tabs'
import {useBackToExplore} from './use-back-to-explore'

const GAP = 10
const MARGIN = 12
const WIDEST = 640

const refreshed = ['home', 'public-contracts', 'favorites', 'hometown-campaigns', 'live-assist-campaigns']

/** Everything that can be taken on in one region. */
export function ExploreRegionRoute() {
  const params = useLocalSearchParams<{region?: string; keyword?: string}>()
  const region = params.region?.trim() || '同城'
  const keyword = params.keyword?.trim() || undefined
  const {colors} = useAppTheme()
  const {bottom} = useSafeAreaInsets()
  const router = useRouter()
  const cache = useQueryClient()
  const [tab, setTab] = useState<RegionTab>('全部')
  const [refreshing, setRefreshing] = useState(false)
  const favorites = useFavorites()
  const home = useQuery({queryKey: ['home', keyword], queryFn: () => fetchHome(keyword)})
  const contracts = useQuery({queryKey: ['public-contracts'], queryFn: fetchPublicContracts})
  const hometown = useQuery({queryKey: ['hometown-campaigns'], queryFn: fetchHometownCampaigns})
  const liveAssist = useQuery({queryKey: ['live-assist-campaigns'], queryFn: fetchLiveAssistCampaigns})

  const listWidth = Math.min(useWindowDimensions().width, WIDEST) - 2 * MARGIN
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
  async function refresh() {
    setRefreshing(true)
    await Promise.all(refreshed.map((name) => cache.invalidateQueries({queryKey: [name]})))
    setRefreshing(false)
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
        style={styles.list}
        contentContainerStyle={{paddingTop: 10, paddingHorizontal: MARGIN, paddingBottom: bottom + 16}}
      />
    </View>
  )
}

function RegionHeader({region}: {region: string}) {
  const {colors} = useAppTheme()
  const {top} = useSafeAreaInsets()
  const goBack = useBackToExplore()
  return (
    <View style={[styles.header, {paddingTop: top + 6}]}>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel="返回探索"
        onPress={goBack}
        style={({pressed}) => [styles.side, pressed && styles.pressed]}
      >
        <ArrowLeft size={22} color={colors.text} />
      </Pressable>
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
        <Pressable
          accessibilityRole="button"
          onPress={() => lists.forEach(({refetch}) => void refetch())}
          style={({pressed}) => [
            styles.retry,
            {backgroundColor: colors.primaryButtonSoft},
            pressed && styles.pressed,
          ]}
        >
          <RefreshDouble size={19} color={colors.primaryButtonSoftText} />
          <Text style={[styles.retryText, {color: colors.primaryButtonSoftText}]}>重新加载</Text>
        </Pressable>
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
      accessibilityState={{busy: refreshing, disabled: refreshing}}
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
  header: {flexDirection: 'row', alignItems: 'center', paddingHorizontal: 8, paddingBottom: 2},
  side: {width: 44, height: 48, alignItems: 'center', justifyContent: 'center'},
  middle: {flex: 1, alignItems: 'center', gap: 2},
  name: {maxWidth: '100%', flexDirection: 'row', alignItems: 'center', gap: 5},
  region: {flexShrink: 1, fontSize: 19, lineHeight: 26, fontWeight: '700'},
  about: {fontSize: 14, lineHeight: 20},
  list: {width: '100%', maxWidth: WIDEST, alignSelf: 'center'},
  cell: {flex: 1, paddingBottom: GAP},
  nothing: {alignItems: 'center', gap: 10, paddingVertical: 88, paddingHorizontal: 24},
  nothingTitle: {fontSize: 19, lineHeight: 27, fontWeight: '600'},
  nothingLine: {fontSize: 16, lineHeight: 24, textAlign: 'center'},
  retry: {
    minHeight: 48,
    marginTop: 8,
    borderRadius: 24,
    paddingHorizontal: 22,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
  },
  retryText: {fontSize: 17, fontWeight: '600'},
  footer: {minHeight: 52, flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 8},
  footerText: {fontSize: 15, lineHeight: 22},
})
