/*
 * Draws a glass button with an icon and a label that shrinks slightly while it is held. Pressing
 * in and out springs one shared value, and the animated style on the outer view turns that value
 * into a scale. A completed press gives the haptic tick first and then calls the handler that was
 * passed in.
 */
import {Pressable, StyleSheet, Text} from 'react-native'
import Animated, {useAnimatedStyle, useSharedValue, withSpring} from 'react-native-reanimated'
import {selectionHaptic} from '@/shell/controls/selection-haptic'
import {SymbolView} from '@/shell/icons/symbol-view'
import {GlassSurface} from '@/shell/looks/glass-surface'
import {type, useAppTheme} from '@/shell/theme'

type LiquidButtonProps = {label: string; icon: string; disabled?: boolean; onPress: () => void}

/** A button of glass that gives way under the finger. */
export function LiquidButton({label, icon, disabled, onPress}: LiquidButtonProps) {
  const {colors, isDark} = useAppTheme()
  // The scale is a shared value and not React state, so a press animates without rendering the
  // component again.
  const scale = useSharedValue(1)
  const springing = useAnimatedStyle(() => ({transform: [{scale: scale.get()}]}))
  return (
    <Animated.View style={[styles.place, springing, disabled && styles.disabled]}>
      <Pressable
        accessibilityRole="button"
        disabled={disabled}
        onPressIn={() => scale.set(withSpring(0.94))}
        onPressOut={() => scale.set(withSpring(1))}
        onPress={() => {
          // A disabled Pressable does not call its press handlers, so neither the tick nor the
          // action happens then.
          selectionHaptic()
          onPress()
        }}
      >
        <GlassSurface
          intensity={40}
          style={[styles.glass, {borderColor: isDark ? '#FFFFFF29' : colors.separator}]}
        >
          <SymbolView name={icon} size={22} tintColor={colors.tint} />
          <Text style={[type(14, '600'), {color: colors.text}]}>{label}</Text>
        </GlassSurface>
      </Pressable>
    </Animated.View>
  )
}

const styles = StyleSheet.create({
  place: {flex: 1},
  disabled: {opacity: 0.5},
  glass: {
    minHeight: 64,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 7,
    paddingVertical: 10,
    borderRadius: 20,
    borderWidth: 1,
  },
})
