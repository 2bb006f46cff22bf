/*
 * Supplies the parts of a booking list: chips that filter by status, a list that loads page after
 * page, and a row to put into it. The owner of the list keeps the query and the selected filter;
 * the parts report back through callbacks. Of their own they hold just one thing, a note that the
 * end of the list was reached.
 */
import {type ReactElement, type ReactNode, useEffect, useRef} from 'react'
import {FlatList, Pressable, StyleSheet, Text, View} from 'react-native'
import type {BookingStatus} from '@/api/schema/booking'
import {bookingLabelsForViewer} from '@/features/offers/refund/booking-words'
import {Chips} from '@/shell/controls/chips'
import {ChevronRight} from '@/shell/icons/glyphs'
import {ListEnd, ListState, RefreshFailed} from '@/shell/lists/list-state'
import {pageColumn} from '@/shell/pages/page-column'
import {pressed as underFinger, radii, type, useAppTheme} from '@/shell/theme'

export type BookingFilter = BookingStatus | 'all'

type StatusFilterProps = {
  isProvider: boolean
  selected: BookingFilter
  onSelect: (filter: BookingFilter) => void
  /**
   * May return undefined while a count is unknown. That and a count of 0 are both dropped from the
   * chip, which then shows its label alone.
   */
  countOf?: (filter: BookingFilter) => number | undefined
}

export function StatusFilter({isProvider, selected, onSelect, countOf}: StatusFilterProps) {
  // The order of the keys is the order of the chips, so 'all' is written first. The other labels
  // depend on which side is looking.
  const labels: Record<BookingFilter, string> = {all: '全部', ...bookingLabelsForViewer(isProvider)}
  return (
    <Chips
      layout="scroll"
      names={Object.keys(labels) as BookingFilter[]}
      labelOf={(status) => [labels[status], countOf?.(status)].filter(Boolean).join(' ')}
      selected={selected}
      onSelect={onSelect}
      style={styles.chips}
      labelStyle={type(15, '600')}
    />
  )
}

type PagedRowsProps<Row> = {
  /**
   * Starts from what ListEnd asks of a query and adds what is needed here, so one query object can
   * be passed on to the header, the empty state and the footer.
   */
  query: Parameters<typeof ListEnd>[0]['query'] & {
    isPending: boolean
    error: unknown
    hasNextPage: boolean
    isFetching: boolean
  }
  rows: Row[]
  keyOf: (row: Row) => string
  draw: (row: Row) => ReactElement
  empty: string
}

/** Rows that go on as long as the server has more of them. */
export function PagedRows<Row>({query, rows, keyOf, draw, empty}: PagedRowsProps<Row>) {
  // A list tells only once that somebody has come to its end, which may be while it is being refreshed.
  const isAtEnd = useRef(false)
  // Loads one page for one arrival at the end. While another fetch runs the arrival stays noted
  // and is taken up later. The stop on an error matters because this runs after each render: a
  // failing page would otherwise be requested again and again, instead of waiting for a tap.
  function goOn() {
    if (!isAtEnd.current || !query.hasNextPage || query.isFetching || query.isError) return
    isAtEnd.current = false
    void query.fetchNextPage()
  }
  // Has no dependency list on purpose: the render that follows a finished fetch is the moment to
  // make good an arrival noted during it.
  useEffect(goOn)
  return (
    <FlatList
      data={rows}
      keyExtractor={keyOf}
      renderItem={({item}) => draw(item)}
      keyboardShouldPersistTaps="handled"
      onEndReached={() => {
        // Noted first, since goOn does nothing without it.
        isAtEnd.current = true
        goOn()
      }}
      ListHeaderComponent={
        rows.length && !query.isFetchNextPageError ? (
          <RefreshFailed query={query} title="加载失败，点击重试" />
        ) : null
      }
      ListEmptyComponent={<ListState query={query} empty={{title: empty}} />}
      ListFooterComponent={
        rows.length && (query.isFetchNextPageError || query.isFetchingNextPage) ? (
          <ListEnd query={query} failed="加载失败，点击重试" />
        ) : null
      }
      style={styles.fill}
      contentContainerStyle={styles.list}
    />
  )
}

/**
 * The state is optional and takes no room when empty. Children go below the line of text, inside
 * the part that can be tapped.
 */
type ListRowProps = {title: string; state?: string; line: string; onPress: () => void; children?: ReactNode}

export function ListRow({title, state, line, onPress, children}: ListRowProps) {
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
        {children}
      </View>
      <ChevronRight size={16} color={colors.tertiaryText} />
    </Pressable>
  )
}

const styles = StyleSheet.create({
  fill: {flex: 1},
  chips: {gap: 8, paddingHorizontal: 16, paddingVertical: 12},
  list: {...pageColumn, flexGrow: 1, paddingHorizontal: 16, paddingTop: 4, paddingBottom: 40, gap: 12},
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
})
