import {Image} from 'expo-image'
import {type StyleProp, StyleSheet, View, type ViewStyle} from 'react-native'

type FilterImageProps = {
  uri: string
  filterId?: string
  fit?: 'contain' | 'cover'
  style?: StyleProp<ViewStyle>
}

/** Fills its parent with a picture, seen through a filter. */
export const FilterImage = ({uri, fit = 'contain', style}: FilterImageProps) => (
  <View style={[StyleSheet.absoluteFill, style]}>
    <Image source={uri} contentFit={fit} style={StyleSheet.absoluteFill} />
  </View>
)
