/*
 * Draws a page of three tabs: two show bookings, seen from the provider's or the customer's side,
 * and the third shows what the user offers. The chosen tab and the status filter live in the
 * screen component and go down as props, while each list runs a query of its own for the user's
 * id. Bookings arrive in pages and are grouped by offer within a page. A row leads to its booking,
 * and a shared hook leads from both lists to the bookings section of an offer.
 */
import {useInfiniteQuery, useQuery} from '@tanstack/react-query'
import {useIsFocused, useLocalSearchParams, useRouter} from 'expo-router'
import {useState} from 'react'
import {ScrollView, StyleSheet, Text, View} from 'react-native'
import {myAbilitiesQuery} from '@/api/queries/abilities'
import {BOOKINGS_POLL_MS, bookingsQuery} from '@/api/queries/bookings'
import type {AbilityBooking} from '@/api/schema/booking'
import {formatCardAmount} from '@/api/schema/publication'
import {useAuth} from '@/api/session'
import {bookingLabelsForViewer} from '@/features/offers/refund/booking-words'
import {Button} from '@/shell/controls/button'
import {TabRow} from '@/shell/controls/tab-row'
import {ListState, RefreshFailed} from '@/shell/lists/list-state'
import {GlassPage} from '@/shell/pages/glass-page'
import {pageColumn} from '@/shell/pages/page-column'
import {useFresh} from '@/shell/pages/use-fresh'
import {type, useAppTheme} from '@/shell/theme'
import {type BookingFilter, ListRow, PagedRows, StatusFilter} from './booking-rows'

/**
 * The labels double as the tab values. `as const` keeps them as literals, so `Tab` is a union of
 * these three, and a comparison with a label that was changed only here no longer compiles.
 */
const tabs = ['收到的报名', '我的预约', '我的服务'] as const
type Tab = (typeof tabs)[number]

/** The bookings that others made with the user, those that the user made, and what the user offers. */
export function MyAbilitiesScreen() {
  const params = useLocalSearchParams<{tab?: string}>()
  const {colors} = useAppTheme()
  // The address counts for the first render only, since `useState` ignores its argument
  // afterwards. `tab=services` opens 我的服务; any other value, or none, opens 收到的报名.
  const [tab, setTab] = useState<Tab>(params.tab === 'services' ? '我的服务' : '收到的报名')
  // Kept above both booking tabs, so a filter chosen under one still holds under the other, and
  // after a visit to 我的服务 too.
  const [filter, setFilter] = useState<BookingFilter>('all')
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

/**
 * `isProvider` decides four things together: which side is queried, how a status is worded,
 * whether the customer's name stands in the line, and whether a group ends with the button to its
 * offer.
 */
function Bookings({isProvider, filter}: {isProvider: boolean; filter: BookingFilter}) {
  const {colors} = useAppTheme()
  const router = useRouter()
  const openOffer = useOpenOffer()
  const userId = useAuth(({user}) => user?.id)
  // Away from focus the interval is `false`, which tells the query library not to poll. The hook
  // stands left of `&&`, so it runs at each render, as React requires.
  const query = useInfiniteQuery({
    ...bookingsQuery(userId, isProvider ? 'received' : 'mine', filter),
    refetchInterval: useIsFocused() && BOOKINGS_POLL_MS,
  })
  const labels = bookingLabelsForViewer(isProvider)
  return (
    <PagedRows
      query={query}
      // Each page has groups of its own, so that a later one moves nothing that is being read.
      rows={query.data?.pages.flatMap(groupsOf) ?? []}
      keyOf={([first]) => first.id}
      empty="当前筛选下暂无预约"
      draw={(booked) => {
        // The first booking speaks for its group: its title becomes the heading and its offer id
        // serves the button. A booking with another title shows that in its own line. For a
        // provider, a booking by Li under the same title, without a note and with an id ending in
        // abc123, reads "Li · 查看预约详情与沟通 · abc123".
        const [{abilityId, title: heading}] = booked
        return (
          <View style={styles.group}>
            <Text role="heading" style={[type(20, '700'), {color: colors.text}]}>
              {heading}
            </Text>
            {booked.map(({id, customerName, title, schedule, amount, status, note}) => (
              <ListRow
                key={id}
                title={`${schedule} · ¥${amount}`}
                state={labels[status]}
                // An offer's bookings may be of several services.
                line={[
                  isProvider && customerName,
                  title !== heading && title,
                  note || '查看预约详情与沟通',
                  id.slice(-6),
                ]
                  .filter(Boolean)
                  // A line never begins with the dot.
                  .join('\u00a0· ')}
                onPress={() => router.push({pathname: '/ability-bookings/[id]', params: {id}})}
              />
            ))}
            {isProvider && (
              <Button
                soft
                label="查看完整报名名单与沟通"
                onPress={() => openOffer(abilityId)}
                style={styles.all}
                labelStyle={styles.allText}
              />
            )}
          </View>
        )
      }}
    />
  )
}

/**
 * At least one booking is part of the type, so `keyOf` and `draw` may take the first without a
 * check for `undefined`.
 */
type Group = [AbilityBooking, ...AbilityBooking[]]

/**
 * Runs once for each page. A `Map` keeps the order of insertion, so groups stand in the order of
 * their first booking: offers A, B, A become [A, A] and [B]. An offer found on two pages gets two
 * groups, and an empty page gives none.
 */
function groupsOf(bookings: AbilityBooking[]) {
  const groups = new Map<string, Group>()
  for (const booking of bookings) {
    const group = groups.get(booking.abilityId)
    if (group) group.push(booking)
    else groups.set(booking.abilityId, [booking])
  }
  return [...groups.values()]
}

/**
 * The notice of a failed refresh is drawn only above offers that are already there. With no data
 * or an empty list, `ListState` alone speaks for the query.
 */
function OwnOffers() {
  const openOffer = useOpenOffer()
  const userId = useAuth(({user}) => user?.id)
  const query = useQuery(myAbilitiesQuery(userId))
  return (
    <ScrollView style={styles.page} contentContainerStyle={styles.list}>
      {!!query.data?.length && <RefreshFailed query={query} title="加载失败，点击重试" />}
      <ListState query={query} empty={{title: '还没有发布服务'}}>
        {(offers) =>
          offers.map(({id, title, amount, publication}) => (
            <ListRow
              key={id}
              title={title}
              line={`${formatCardAmount(amount, publication.amountUnit)} · 查看报名名单`}
              onPress={() => openOffer(id)}
            />
          ))
        }
      </ListState>
    </ScrollView>
  )
}

/** The people who booked an own offer. */
function useOpenOffer() {
  // `id` fills the `[id]` segment of the route; `section` and `origin` have no segment and travel
  // as search parameters.
  const router = useRouter()
  return (id: string) =>
    router.push({pathname: '/abilities/[id]', params: {id, section: 'bookings', origin: 'mine'}})
}

/**
 * `flexGrow` on `list` lets short content still fill the height of the scroll view.
 */
const styles = StyleSheet.create({
  page: {flex: 1},
  hint: {...pageColumn, padding: 16},
  list: {...pageColumn, flexGrow: 1, paddingHorizontal: 16, paddingTop: 4, paddingBottom: 40, gap: 12},
  group: {gap: 10, paddingBottom: 16},
  all: {minHeight: 46},
  allText: {fontSize: 16, fontWeight: '600'},
})
