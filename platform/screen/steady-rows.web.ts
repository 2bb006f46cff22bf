import {type RefObject, useLayoutEffect, useRef} from 'react'
import type {FlatList} from 'react-native'

export const steadyRows = {}

export function useSteadyRows(list: RefObject<FlatList | null>, headerHeight: number) {
  const before = useRef(headerHeight)
  useLayoutEffect(() => {
    const scroller: HTMLElement | undefined = list.current?.getScrollableNode()
    if (!scroller) return
    // A browser does the same by itself, but not at the list's top.
    scroller.style.setProperty('overflow-anchor', 'none')
    scroller.scrollBy(0, headerHeight - before.current)
    before.current = headerHeight
  }, [list, headerHeight])
}
