/*
 * Turns a filter id into a color matrix and has TintedPicture draw the picture with it. The id may
 * be absent, and 'contain' is the default, which shows the whole picture uncropped.
 */
import {type StyleProp, StyleSheet, View, type ViewStyle} from 'react-native'
import {getNativeFilterShaderParams} from '@/features/feed/draft/color-filters'
import {TintedPicture} from '@/platform/pictures/tinted-picture'

type FilterImageProps = {
  uri: string
  filterId?: string
  fit?: 'contain' | 'cover'
  style?: StyleProp<ViewStyle>
}

/** Fills its parent with a picture, seen through a filter. */
export const FilterImage = ({uri, filterId, fit = 'contain', style}: FilterImageProps) => (
  <View style={[StyleSheet.absoluteFill, style]}>
    <TintedPicture uri={uri} fit={fit} matrix={getNativeFilterShaderParams(filterId).matrix} />
  </View>
)
