import type {RefObject} from 'react'
import type {View} from 'react-native'

/** On a phone the view's own property keeps readers away from it. */
export const useInertBeneath = (_view: RefObject<View | null>, _covered: boolean) => {}

/** A phone doesn't paint what is covered. */
export const useUnpaintedPage = (_covered: boolean) => {}
