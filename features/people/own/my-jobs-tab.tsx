/*
 * Shows the tasks and contracts that the signed-in person published or accepted, as cards in two
 * columns. Two queries supply them, and no card appears until both have data. Both kinds are then
 * brought into one card shape, filtered by kind and handed to ProfileList, whose empty view covers
 * loading, failure and having no records.
 */
import {useQuery} from '@tanstack/react-query'
import {useRouter} from 'expo-router'
import {useState} from 'react'
import {StyleSheet, useWindowDimensions, View} from 'react-native'
import {combined} from '@/api/queries/combined'
import {myContractsQuery, myTasksQuery} from '@/api/queries/jobs'
import type {Contract} from '@/api/schema/contract'
import type {Task} from '@/api/schema/task'
import repair from '@/assets/images/nearby-helper-tools.png'
import {type ExploreCardItem, exploreTaskHref} from '@/features/cards/waterfall/explore-card-item'
import {ExploreWaterfallCard} from '@/features/cards/waterfall/explore-waterfall-card'
import {type FulfillmentFilter, FulfillmentFilters} from '@/features/people/profile/fulfillment-filters'
import {SymbolView} from '@/shell/icons/symbol-view'
import {ListState} from '@/shell/lists/list-state'
import {useAppTheme} from '@/shell/theme'
import {ProfileList, type ProfileListFrame} from './profile-list'

/**
 * Room on either side of a card within its column; the gap below a card is twice this, like the
 * gap between two cards side by side.
 */
const MARGIN = 7

/** The jobs that one published or took on. */
export function MyJobsTab({list}: {list: ProfileListFrame}) {
  const {colors} = useAppTheme()
  const router = useRouter()
  const [filter, setFilter] = useState<FulfillmentFilter>('all')
  const tasks = useQuery(myTasksQuery)
  const contracts = useQuery(myContractsQuery)
  // In a window 390 wide a card gets 390 / 2 - 14 = 181, and its picture a height of 181 × 1.18,
  // about 214. From 560 upwards the width stays at 266.
  const width = Math.min(560, useWindowDimensions().width) / 2 - 2 * MARGIN
  const both = combined([tasks, contracts])
  // Data already held counts even if a later request fails. This also tells the empty views apart:
  // with both sets there, a filter that matches nothing gives the 'no records' text, while a
  // missing set with nothing pending gives the failure with its retry.
  const isWhole = tasks.data && contracts.data
  // The array runs tasks before contracts and, within each, published before accepted; nothing
  // sorts it by date.
  const cards = isWhole
    ? [
        ...[...tasks.data.published, ...tasks.data.accepted].map(taskCard),
        ...[...contracts.data.published, ...contracts.data.accepted].map(contractCard),
      ].filter(({entityType}) => filter === 'all' || entityType === filter)
    : []
  return (
    <ProfileList
      masonry
      optimizeItemArrangement
      list={list}
      section={
        <View style={styles.filters}>
          <FulfillmentFilters value={filter} onChange={setFilter} />
        </View>
      }
      numColumns={2}
      data={cards}
      // Whoever published a job and took it on themselves has it twice.
      keyExtractor={({entityType, id}, index) => `${entityType}-${id}-${index}`}
      getItemType={({publication}) => (publication ? 'cover' : 'photo')}
      renderItem={({item}) => (
        <View style={styles.cell}>
          <ExploreWaterfallCard
            fulfillment
            task={item}
            favorite={false}
            width={width}
            imageHeight={width * 1.18}
            onOpen={(card) => router.push(exploreTaskHref(card))}
          />
        </View>
      )}
      ListEmptyComponent={
        <ListState
          query={{...both, isError: !isWhole && !both.isPending}}
          loading={{line: '正在加载履约记录…'}}
          failed={{
            icon: <SymbolView name="arrow.clockwise" size={30} tintColor={colors.tertiaryText} />,
            title: '履约记录加载失败',
            retry: '点击重试',
          }}
          empty={{
            icon: <SymbolView name="doc.text.magnifyingglass" size={31} tintColor={colors.tertiaryText} />,
            title: '暂无履约记录',
            line: '发布或承接任务、合约后，会在这里统一展示',
          }}
        />
      }
    />
  )
}

/**
 * Holds what both kinds share. The amount is passed in because a task calls it price and a
 * contract amount: '120' shows as '¥120', and an empty one leaves the reward out. For the picture,
 * || also skips empty strings before it falls back to the bundled image.
 */
const cardOf = (
  {id, title, statusText, publication, promotionImageUrl, imageUrls}: Task | Contract,
  amount: string,
) => ({
  id,
  title,
  schedule: statusText,
  badge: statusText,
  reward: amount ? `¥${amount}` : undefined,
  likes: 0,
  publication,
  image: promotionImageUrl || imageUrls?.[0] || repair,
  remote: true,
})

/**
 * The entityType is what the filter compares, and as part of the key it keeps a task and a
 * contract with equal ids apart.
 */
const taskCard = (task: Task): ExploreCardItem => ({
  ...cardOf(task, task.price),
  category: '附近小活',
  place: task.pickupLocation,
  distance: '任务',
  route: '/tasks',
  entityType: 'task',
})

const contractCard = (contract: Contract): ExploreCardItem => ({
  ...cardOf(contract, contract.amount),
  category: '大额农活',
  place: contract.location ?? '',
  distance: '合约',
  route: '/contracts',
  entityType: 'contract',
})

const styles = StyleSheet.create({
  filters: {paddingHorizontal: 16, paddingVertical: 14},
  cell: {alignItems: 'center', marginBottom: 2 * MARGIN},
})
