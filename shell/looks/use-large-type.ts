import {useWindowDimensions} from 'react-native'

/** From here on a row for one line has no room for what it says. */
export const LARGE_TYPE = 1.6

export const useLargeType = () => useWindowDimensions().fontScale >= LARGE_TYPE
