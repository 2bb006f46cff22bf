import {useWindowDimensions} from 'react-native'

/** From here on a row for one line has no room for what it says. */
export const LARGE_TYPE = 1.5

export const useLargeType = () => useWindowDimensions().fontScale >= LARGE_TYPE

const ownLine = {
  row: {flexWrap: 'wrap'},
  /** What stays together on the line before. */
  rest: {flexBasis: '70%'},
  alone: {flexBasis: '100%'},
} as const

/** In large letters something in a row takes a line of its own. At the usual size these styles are missing. */
export const useOwnLine = () => (useLargeType() ? ownLine : undefined)
