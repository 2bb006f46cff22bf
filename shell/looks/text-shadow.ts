import {PixelRatio, Platform} from 'react-native'

/** Android takes the measures of a text's shadow for pixels of its screen, of which a point has up to four. */
const POINT = Platform.OS === 'android' ? PixelRatio.get() : 1

/** For letters on a picture. */
export const textShadow = (color: string, radius: number, down = 0) => ({
  textShadowColor: color,
  textShadowRadius: radius * POINT,
  textShadowOffset: {width: 0, height: down * POINT},
})
