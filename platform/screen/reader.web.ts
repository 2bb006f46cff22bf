/*
 * Whether a reader runs stays unknown here, and reading moves on with the focus, without
 * scrolling.
 */
import type {Text} from 'react-native'

export const useScreenReader = (): boolean | undefined => undefined

export const readFrom = (heading: Text) => (heading as unknown as HTMLElement).focus({preventScroll: true})
