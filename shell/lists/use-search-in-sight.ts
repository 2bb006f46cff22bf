import type {FlashListRef} from '@shopify/flash-list'
import {useRef} from 'react'
import type {LayoutChangeEvent} from 'react-native'
import {useLargeType} from '@/shell/looks/use-large-type'

/**
 * For a list whose head has a title and a search field. In large letters the title goes out of sight when somebody
 * begins to search: above the keyboard there would be no room for what is found.
 */
export function useSearchInSight<Row>() {
  const list = useRef<FlashListRef<Row>>(null)
  const titleHeight = useRef(0)
  const isLarge = useLargeType()
  return {
    list,
    onTitleLayout({nativeEvent}: LayoutChangeEvent) {
      titleHeight.current = nativeEvent.layout.height
    },
    onSearchFocus() {
      // The keyboard comes up meanwhile, and would stop a list on its way.
      if (isLarge) list.current?.scrollToOffset({offset: titleHeight.current, animated: false})
    },
  }
}
