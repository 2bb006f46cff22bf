import type {FlashListRef} from '@shopify/flash-list'
import {type ComponentProps, type ReactNode, useRef} from 'react'
import {type LayoutChangeEvent, StyleSheet, Text, View} from 'react-native'
import {SearchField} from '@/shell/controls/search-field'
import {useLargeType} from '@/shell/looks/use-large-type'
import {type, typography, useAppTheme} from '@/shell/theme'

export type SearchPlace = {onTitleLayout: (event: LayoutChangeEvent) => void; onFocus: () => void}

type SearchHeadProps = SearchPlace &
  ComponentProps<typeof SearchField> & {
    title: string
    subtitle: string
    /** Stands beside the title. */
    button: ReactNode
    /** Chooses what is listed below. */
    children: ReactNode
  }

/** The top of a tab whose list can be searched. */
export function SearchHead({title, subtitle, button, onTitleLayout, children, ...search}: SearchHeadProps) {
  const {colors} = useAppTheme()
  return (
    <View style={styles.head}>
      <View onLayout={onTitleLayout} style={styles.top}>
        <View style={styles.titles}>
          <Text role="heading" style={[typography.pageTitle, {color: colors.text}]}>
            {title}
          </Text>
          <Text style={[type(15), {color: colors.secondaryText}]}>{subtitle}</Text>
        </View>
        {button}
      </View>
      <SearchField {...search} />
      {children}
    </View>
  )
}

/**
 * In large letters the title goes out of sight when somebody begins to search: above the keyboard there would be no
 * room for what is found.
 */
export function useSearchInSight<Row>() {
  const list = useRef<FlashListRef<Row>>(null)
  const titleHeight = useRef(0)
  const isLarge = useLargeType()
  const place: SearchPlace = {
    onTitleLayout({nativeEvent}) {
      titleHeight.current = nativeEvent.layout.height
    },
    onFocus() {
      // The keyboard comes up meanwhile, and would stop a list on its way.
      if (isLarge) list.current?.scrollToOffset({offset: titleHeight.current, animated: false})
    },
  }
  return {list, place}
}

const styles = StyleSheet.create({
  head: {gap: 14},
  top: {flexDirection: 'row', alignItems: 'center', gap: 12},
  titles: {flex: 1, gap: 2},
})
