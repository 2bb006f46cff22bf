import {StyleSheet, Text, View} from 'react-native'
import {Slider} from '@/shell/controls/slider'
import {type, useAppTheme} from '@/shell/theme'

export type SliderProps = Parameters<typeof Slider>[0]

type SliderRowProps = SliderProps & {label: string; shown: string}

/** A slider with its name and value above it. */
export function SliderRow({label, shown, disabled, ...slider}: SliderRowProps) {
  const {colors} = useAppTheme()
  return (
    <View style={disabled && styles.disabled}>
      <View style={styles.words}>
        <Text style={[type(15, '600'), {color: colors.text}]}>{label}</Text>
        <Text style={[type(15), {color: colors.secondaryText}]}>{shown}</Text>
      </View>
      <Slider
        disabled={disabled}
        {...slider}
        // A page that scrolls takes the finger away, which also ends the drag.
        onResponderTerminate={() => slider.onSlidingComplete?.(slider.value ?? 0)}
      />
    </View>
  )
}

const styles = StyleSheet.create({
  words: {flexDirection: 'row', justifyContent: 'space-between'},
  disabled: {opacity: 0.42},
})
