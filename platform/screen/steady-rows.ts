import type {RefObject} from 'react'
import type {FlatList} from 'react-native'

/** For a list whose rows stay beneath the finger when its header grows. */
export const steadyRows = {maintainVisibleContentPosition: {minIndexForVisible: 0}}

/** The list does it by itself. */
export const useSteadyRows = (_list: RefObject<FlatList | null>, _headerHeight: number) => {}
