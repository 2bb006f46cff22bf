import {useWindowDimensions} from 'react-native'

/** As on a turned phone whose browser makes room for the keyboard: what stands fast there leaves nothing to scroll. */
export const useLowWindow = () => useWindowDimensions().height < 300
