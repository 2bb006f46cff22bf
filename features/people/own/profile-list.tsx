import {FlashList, type FlashListProps, type FlashListRef} from '@shopify/flash-list'
import {type ReactElement, type ReactNode, useRef} from 'react'
import {
  type LayoutChangeEvent,
  type RefreshControlProps,
  StyleSheet,
  useWindowDimensions,
  View,
} from 'react-native'

/** What every tab of one's own page has around its rows. */
export type ProfileListFrame = {
  /** Ends with the tabs. */
  header: ReactNode
  /** Somebody has pressed its tab, and looks for what comes of that. */
  chosen: boolean
  refreshControl: ReactElement<RefreshControlProps>
  /** Hears how far the list is pulled down past its top. */
  onPulled: (way: number) => void
  /** Room for the app's tab bar. */
  bottom: number
}

type ProfileListProps<Item> = Omit<FlashListProps<Item>, 'ListHeaderComponent'> & {
  list: ProfileListFrame
  /** Stands between the tabs and the rows. */
  section?: ReactNode
  /** The rows reach the sides of any screen. */
  wide?: boolean
}

/** The one list that scrolls one's own page: the header, and the rows of a tab. */
export function ProfileList<Item>({
  list: {header, chosen, refreshControl, onPulled, bottom},
  section,
  wide = false,
  ...props
}: ProfileListProps<Item>) {
  const view = useRef<FlashListRef<Item>>(null)
  const isPlaced = useRef(false)
  const {height} = useWindowDimensions()
  /** A list begins at its top. In large letters the tabs lie below the screen then, and a press would seem lost. */
  function showTabs({nativeEvent: {layout}}: LayoutChangeEvent) {
    if (isPlaced.current) return
    isPlaced.current = true
    if (chosen && layout.height > height - bottom)
      view.current?.scrollToOffset({offset: layout.height - height / 2, animated: false})
  }
  return (
    <View style={[styles.column, !wide && styles.narrow]}>
      <FlashList
        ref={view}
        maintainVisibleContentPosition={{disabled: true}}
        showsVerticalScrollIndicator={false}
        refreshControl={refreshControl}
        onScroll={({nativeEvent}) => onPulled(Math.max(0, -nativeEvent.contentOffset.y))}
        ListHeaderComponent={
          <>
            <View onLayout={showTabs}>{header}</View>
            {section}
          </>
        }
        contentContainerStyle={{paddingBottom: bottom}}
        {...props}
      />
    </View>
  )
}

const styles = StyleSheet.create({
  column: {flex: 1, width: '100%', alignSelf: 'center'},
  narrow: {maxWidth: 560},
})
