import {useQuery, type UseQueryResult} from '@tanstack/react-query'
import {useLocalSearchParams, useRouter} from 'expo-router'
import {type ReactNode, useState} from 'react'
import {Pressable, ScrollView, StyleSheet, Text, View} from 'react-native'
import {myAbilitiesQuery} from '@/api/queries/abilities'
import {bookingsQuery} from '@/api/queries/bookings'
import type {BookingStatus} from '@/api/schema/booking'
import {formatCardAmount} from '@/api/schema/publication'
import {useAuth} from '@/api/session'
import {Button} from '@/shell/button'
import {Chips} from '@/shell/chips'
import {GlassPage} from '@/shell/glass-page'
import {ChevronRight} from '@/shell/icons/glyphs'
import {ListState, RefreshFailed} from '@/shell/list-state'
import {pageColumn} from '@/shell/page-column'
import {TabRow} from '@/shell/tab-row'
import {pressed as underFinger, radii, type, useAppTheme} from '@/shell/theme'
import {useFresh} from '@/shell/use-fresh'
import {bookingLabelsForViewer} from '@/features/offers/refund/booking-words'

const tabs = ['收到的报名', '我的预约', '我的服务'] as const
type Tab = (typeof tabs)[number]
type Filter = BookingStatus | 'all'

/** The bookings that others made with the user, those that the user made, and what the user offers. */
export function MyAbilitiesScreen() {
  const params = useLocalSearchParams<{tab?: string}>()
  const {colors} = useAppTheme()
  const [tab, setTab] = useState<Tab>(params.tab === 'services' ? '我的服务' : '收到的报名')
  const [filter, setFilter] = useState<Filter>('all')
  useFresh(['ability-bookings', 'my-abilities'])
  return (
    <GlassPage title="预约与报名管理">
      {(barHeight) => (
        <View style={[styles.page, {paddingTop: barHeight}]}>
          <TabRow names={tabs} selected={tab} onSelect={setTab} />
          {tab === '我的服务' ? (
            <>
              <Text style={[type(15), styles.hint, {color: colors.secondaryText}]}>
                进入服务查看完整报名名单、预约时间与备注，并逐一沟通。
              </Text>
              <OwnOffers />
            </>
          ) : (
            <>
              <StatusFilter isProvider={tab === '收到的报名'} selected={filter} onSelect={setFilter} />
              {/* Each list begins at its top. */}
              <Bookings key={`${tab} ${filter}`} isProvider={tab === '收到的报名'} filter={filter} />
            </>
          )}
        </View>
      )}
    </GlassPage>
  )
}

type StatusFilterProps = {isProvider: boolean; selected: Filter; onSelect: (filter: Filter) => void}

function StatusFilter({isProvider, selected, onSelect}: StatusFilterProps) {
  const labels: Record<Filter, string> = {all: '全部', ...bookingLabelsForViewer(isProvider)}
  return (
    <Chips
      layout="scroll"
      names={Object.keys(labels) as Filter[]}
      labelOf={(status) => labels[status]}
      selected={selected}
      onSelect={onSelect}
      style={styles.chips}
      labelStyle={type(15, '600')}
    />
  )
}

function Bookings({isProvider, filter}: {isProvider: boolean; filter: Filter}) {
  const {colors} = useAppTheme()
  const router = useRouter()
  const openOffer = useOpenOffer()
  const userId = useAuth(({user}) => user?.id)
  const query = useQuery(bookingsQuery(userId, isProvider ? 'received' : 'mine', filter))
  const labels = bookingLabelsForViewer(isProvider)
  const bookings = query.data ?? []
  const offers = [...new Set(bookings.map(({abilityId}) => abilityId))]
  return (
    <List query={query} empty="当前筛选下暂无预约">
      {offers.map((offerId) => {
        const booked = bookings.filter(({abilityId}) => abilityId === offerId)
        const heading = booked[0]?.title
        return (
          <View key={offerId} style={styles.group}>
            <Text role="heading" style={[type(20, '700'), {color: colors.text}]}>
              {heading}
            </Text>
            {booked.map(({id, title, schedule, amount, status, note}) => (
              <ListRow
                key={id}
                title={`${schedule} · ¥${amount}`}
                state={labels[status]}
                // An offer's bookings may be of several services.
                line={[title !== heading && title, note || '查看预约详情与沟通', id.slice(-6)]
                  .filter(Boolean)
                  .join(' · ')}
                onPress={() => router.push({pathname: '/ability-bookings/[id]', params: {id}})}
              />
            ))}
            {isProvider && (
              <Button
                soft
                label="查看完整报名名单与沟通"
                onPress={() => openOffer(offerId)}
                style={styles.all}
                labelStyle={styles.allText}
              />
            )}
          </View>
        )
      })}
    </List>
  )
}

function OwnOffers() {
  const openOffer = useOpenOffer()
  const userId = useAuth(({user}) => user?.id)
  const query = useQuery(myAbilitiesQuery(userId))
  return (
    <List query={query} empty="还没有发布服务">
      {query.data?.map(({id, title, amount, publication}) => (
        <ListRow
          key={id}
          title={title}
          line={`${formatCardAmount(amount, publication.amountUnit)} · 查看报名名单`}
          onPress={() => openOffer(id)}
        />
      ))}
    </List>
  )
}

/** The page of an own offer, at the people who booked it. */
function useOpenOffer() {
  const router = useRouter()
  return (id: string) =>
    router.push({pathname: '/abilities/[id]', params: {id, section: 'bookings', origin: 'mine'}})
}

type ListProps = {
  query: UseQueryResult<unknown[]>
  empty: string
  children: ReactNode
}

function List({query, empty, children}: ListProps) {
  return (
    <ScrollView style={styles.page} contentContainerStyle={styles.list}>
      {!!query.data?.length && <RefreshFailed query={query} title="加载失败，点击重试" />}
      <ListState query={query} empty={{title: empty}}>
        {() => children}
      </ListState>
    </ScrollView>
  )
}

type ListRowProps = {title: string; state?: string; line: string; onPress: () => void}

function ListRow({title, state, line, onPress}: ListRowProps) {
  const {colors} = useAppTheme()
  return (
    <Pressable
      accessibilityRole="button"
      onPress={onPress}
      style={({pressed}) => [styles.row, {borderColor: colors.separator}, pressed && underFinger]}
    >
      <View style={styles.words}>
        <View style={styles.head}>
          <Text style={[type(16, '600'), styles.title, {color: colors.text}]}>{title}</Text>
          {!!state && <Text style={[type(15, '600'), {color: colors.secondaryText}]}>{state}</Text>}
        </View>
        <Text numberOfLines={2} style={[type(15), {color: colors.secondaryText}]}>
          {line}
        </Text>
      </View>
      <ChevronRight size={16} color={colors.tertiaryText} />
    </Pressable>
  )
}

const styles = StyleSheet.create({
  page: {flex: 1},
  hint: {...pageColumn, padding: 16},
  chips: {gap: 8, paddingHorizontal: 16, paddingVertical: 12},
  list: {...pageColumn, flexGrow: 1, paddingHorizontal: 16, paddingTop: 4, paddingBottom: 40, gap: 12},
  group: {gap: 10, paddingBottom: 16},
  row: {
    minHeight: 68,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 16,
    paddingVertical: 12,
    borderWidth: 1,
    borderRadius: radii.control,
  },
  words: {flex: 1, gap: 3},
  // A state that finds no room beside a long amount stands below it.
  head: {flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 12},
  title: {flexGrow: 1, fontVariant: ['tabular-nums']},
  all: {minHeight: 46},
  allText: {fontSize: 16, fontWeight: '600'},
})
