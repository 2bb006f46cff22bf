import {FlashList, type FlashListProps} from '@shopify/flash-list'
import type {ReactElement, ReactNode} from 'react'
import {StyleSheet, View} from 'react-native'
import type {RefreshControlProps} from 'react-native'

/** What every tab of one's own page has around its rows. */
export type ProfileListFrame = {
  header: ReactNode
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
  list: {header, refreshControl, onPulled, bottom},
  section,
  wide = false,
  ...props
}: ProfileListProps<Item>) {
  return (
    <View style={[styles.column, !wide && styles.narrow]}>
      <FlashList
        maintainVisibleContentPosition={{disabled: true}}
        showsVerticalScrollIndicator={false}
        refreshControl={refreshControl}
        onScroll={({nativeEvent}) => onPulled(Math.max(0, -nativeEvent.contentOffset.y))}
        ListHeaderComponent={
          <>
            {header}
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
