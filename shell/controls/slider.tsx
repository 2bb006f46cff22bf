import NativeSlider, {type SliderProps} from '@react-native-community/slider'
import {StyleSheet} from 'react-native'
import {useAppTheme} from '@/shell/theme'

/** Sets a value between two others. */
export function Slider({style, value, ...slider}: SliderProps) {
  const {colors} = useAppTheme()
  return (
    <NativeSlider
      minimumTrackTintColor={colors.tint}
      maximumTrackTintColor={colors.separator}
      thumbTintColor={colors.tint}
      {...slider}
      // A browser's slider takes zero for no value, and would show its lowest.
      value={value === 0 ? Number.MIN_VALUE : value}
      style={[styles.slider, style]}
    />
  )
}

const styles = StyleSheet.create({
  slider: {height: 44},
})
