/*
 * Turns the feed's callbacks and the window's measures into the props of a scrolling list.
 */
import type {ReactElement} from 'react'
import {type NativeScrollEvent, type NativeSyntheticEvent, useWindowDimensions} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {RefreshControl} from '@/platform/screen/refresh-control'
import type {useRefresh} from '@/shell/lists/use-refresh'
import {TAB_BAR_HEIGHT} from '@/shell/start/glass-tab-bar'
import type {useExploreLists} from './use-explore-lists'
import {FEED_WIDTH} from './waterfall-layout'

export type FeedProps = ReturnType<typeof useRefresh> & {
  lists: ReturnType<typeof useExploreLists>
  onScroll: (offset: number) => void
  /** Keeps the first row clear of the header that floats over the list. */
  spacer: ReactElement
}

/** What the waterfall and the list of campaigns have in common. */
export function useFeed({onScroll, refreshing, refresh}: FeedProps, padding = 0) {
  // The top inset plus 50 is the header without its section row, and the refresh indicator starts
  // below it.
  const {top, bottom} = useSafeAreaInsets()
  const {width} = useWindowDimensions()
  // Side padding centres the feed: a window of 600 leaves (600 - 520) / 2 = 40 on each side plus
  // `padding`, one of 390 just `padding`.
  return {
    scrollEventThrottle: 16,
    // The offset can be negative while iOS bounces, which the section row counts as the top.
    onScroll: ({nativeEvent}: NativeSyntheticEvent<NativeScrollEvent>) =>
      onScroll(nativeEvent.contentOffset.y),
    refreshControl: (
      <RefreshControl refreshing={refreshing} onRefresh={refresh} progressViewOffset={top + 50} />
    ),
    showsVerticalScrollIndicator: false,
    contentContainerStyle: {
      paddingTop: padding,
      paddingHorizontal: padding + Math.max(0, (width - FEED_WIDTH) / 2),
      paddingBottom: 40 + TAB_BAR_HEIGHT + bottom,
    },
  }
}
