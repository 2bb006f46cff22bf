/*
 * Lists the bookings of one offer for its provider, with a text search and a status filter. Both
 * inputs go into an infinite query, whose pages are joined into one list of rows, and whose first
 * page also supplies the numbers on the filter. A 403 from that query swaps the whole screen for
 * the node that the caller passed in. A row opens its booking, and the contact button beside it
 * gets the same booking id.
 */
import {keepPreviousData, useInfiniteQuery} from '@tanstack/react-query'
import {useIsFocused, useRouter} from 'expo-router'
import {type ReactNode, useState} from 'react'
import {StyleSheet, Text, View} from 'react-native'
import {BOOKINGS_POLL_MS, offerBookingsQuery} from '@/api/queries/bookings'
import {toApiError} from '@/api/wire/error'
import {bookingLabelsForViewer} from '@/features/offers/refund/booking-words'
import {SearchField} from '@/shell/controls/search-field'
import {useSought} from '@/shell/controls/use-sought'
import {GlassPage} from '@/shell/pages/glass-page'
import {pageColumn} from '@/shell/pages/page-column'
import {useFresh} from '@/shell/pages/use-fresh'
import {type, useAppTheme} from '@/shell/theme'
import {BookingContactButton} from './booking-contact-button'
import {extentOf} from './booking-facts'
import {type BookingFilter, ListRow, PagedRows, StatusFilter} from './booking-rows'

/**
 * The viewer counts as the provider in every case here, so one set of labels serves all renders.
 */
const labels = bookingLabelsForViewer(true)

/** Who booked an own offer, for when, and what they wish. What comes next stands first. Others see `elsewhere`. */
export function OfferBookingsScreen({abilityId, elsewhere}: {abilityId: string; elsewhere: ReactNode}) {
  const {colors} = useAppTheme()
  const router = useRouter()
  const [filter, setFilter] = useState<BookingFilter>('all')
  const [search, setSearch] = useState('')
  // Trimmed before it is sought, so " Li " and "Li" are the same search, while the field keeps the
  // spaces as typed.
  const [sought] = useSought(search.trim())
  useFresh(['booking-management'])
  // When the filter or the search leads to another query, `keepPreviousData` leaves the old rows
  // and counts in place until the new ones arrive. The interval is `false` while the screen is out
  // of focus, which stops the polling.
  const query = useInfiniteQuery({
    ...offerBookingsQuery(abilityId, filter, sought),
    placeholderData: keepPreviousData,
    refetchInterval: useIsFocused() && BOOKINGS_POLL_MS,
  })
  // Somebody got this address from the publisher.
  if (query.error && toApiError(query.error).status === 403) return elsewhere
  // The hooks all stand above the early return, because React needs the same ones in the same
  // order at each render. Before the first answer there are no pages, hence no rows and no counts.
  const pages = query.data?.pages ?? []
  // Taken from the first page alone and not summed over the pages. The filter 'all' gets no number
  // even when the counts are there.
  const counts = pages[0]?.counts
  return (
    <GlassPage title="报名名单">
      {(barHeight) => (
        <View style={[styles.fill, {paddingTop: barHeight}]}>
          <View style={styles.search}>
            <SearchField
              text={search}
              onType={setSearch}
              label="搜索报名"
              placeholder="搜索姓名、日期或备注"
            />
          </View>
          <StatusFilter
            isProvider
            selected={filter}
            onSelect={setFilter}
            countOf={(status) => (status === 'all' ? undefined : counts?.[status])}
          />
          <PagedRows
            key={filter}
            query={query}
            rows={pages.flatMap(({items}) => items)}
            keyOf={({id}) => id}
            empty={sought ? '没有找到相关报名' : '当前筛选下暂无预约'}
            draw={({id, name, schedule, status, note, ...amount}) => (
              <View style={styles.entry}>
                <View style={styles.fill}>
                  <ListRow
                    title={name}
                    state={labels[status]}
                    line={`${schedule} · ${extentOf(amount)}`}
                    onPress={() => router.push({pathname: '/ability-bookings/[id]', params: {id}})}
                  >
                    {!!note && <Text style={[type(15), {color: colors.text}]}>{note}</Text>}
                  </ListRow>
                </View>
                <BookingContactButton bookingId={id} label={`联系${name}`} style={styles.contact} />
              </View>
            )}
          />
        </View>
      )}
    </GlassPage>
  )
}

/**
 * In an `entry`, `fill` takes the width that the contact button leaves; `flexGrow: 0` keeps the
 * button from claiming a share.
 */
const styles = StyleSheet.create({
  fill: {flex: 1},
  search: {...pageColumn, paddingHorizontal: 16, paddingTop: 8},
  entry: {flexDirection: 'row', gap: 8},
  contact: {flexGrow: 0, minWidth: 64, flexDirection: 'column', gap: 2, paddingHorizontal: 8},
})
