/*
 * Draws the top of the sign-in page: a greeting beside a drawing, both over a field of colour. The
 * field is three gradients laid on one another: a still one, one whose opacity and size follow a
 * shared value, and a last one that fades into the page colour at both ends. Reanimated drives
 * that value, so the movement needs no new render.
 */
import {LinearGradient} from 'expo-linear-gradient'
import {useEffect} from 'react'
import {StyleSheet, Text, View} from 'react-native'
import Animated, {
  cancelAnimation,
  Easing,
  useAnimatedStyle,
  useReducedMotion,
  useSharedValue,
  withRepeat,
  withTiming,
} from 'react-native-reanimated'
import {HeroArt} from './hero-art'
import {loginColors} from './login-colors'

export function LoginHero({compact = false}: {compact?: boolean}) {
  return (
    <View style={[styles.hero, compact && styles.compact]}>
      <ColorField />
      <View style={styles.greeting}>
        <Text maxFontSizeMultiplier={1.15} role="heading" style={styles.welcome}>
          欢迎来到 <Text style={styles.brand}>Ruvelo</Text>
        </Text>
        <Text maxFontSizeMultiplier={1.3} style={styles.promise}>
          记录身边的新鲜事，互助更简单
        </Text>
      </View>
      <View pointerEvents="none" style={styles.art}>
        <HeroArt />
      </View>
    </View>
  )
}

/** Breathes slowly, or stands still for those who asked their phone for less motion. */
function ColorField() {
  const still = useReducedMotion()
  // With less motion the phase rests at 0.35, which gives an opacity of 0.16 + 0.5 × 0.35 = 0.335.
  const phase = useSharedValue(still ? 0.35 : 0)
  useEffect(() => {
    if (still) return
    // -1 repeats without end, and true runs every other round backwards: 5.2 seconds up to 1, as
    // many back to 0, with no jump between.
    phase.set(withRepeat(withTiming(1, {duration: 5200, easing: Easing.inOut(Easing.sin)}), -1, true))
    // An endless animation has to be stopped by hand when the component goes or the setting
    // changes.
    return () => cancelAnimation(phase)
  }, [phase, still])
  // Opacity runs from 0.16 to 0.66 and scale from 1.02 to 1.045. As scale stays above 1, the edges
  // of this layer never show inside the field.
  const breath = useAnimatedStyle(() => ({
    opacity: 0.16 + 0.5 * phase.get(),
    transform: [{scale: 1.02 + 0.025 * phase.get()}],
  }))
  return (
    <View pointerEvents="none" style={[StyleSheet.absoluteFill, styles.field]}>
      <LinearGradient
        colors={['#FBFCFF', '#F1F4FF', '#F4FBFA']}
        locations={[0, 0.56, 1]}
        start={{x: 0.04, y: 0.05}}
        end={{x: 0.96, y: 0.88}}
        style={StyleSheet.absoluteFill}
      />
      <Animated.View style={[StyleSheet.absoluteFill, breath]}>
        <LinearGradient
          colors={['#FFF9F0', '#F7F5FF', '#ECFAF8']}
          locations={[0, 0.48, 1]}
          start={{x: 0, y: 1}}
          end={{x: 1, y: 0}}
          style={StyleSheet.absoluteFill}
        />
      </Animated.View>
      <LinearGradient colors={edgeFade} locations={[0, 0.18, 0.78, 1]} style={StyleSheet.absoluteFill} />
    </View>
  )
}

/** Lets the field end softly in the page around it. */
const edgeFade = [
  loginColors.page,
  `${loginColors.page}00`,
  `${loginColors.page}00`,
  loginColors.page,
] as const

const styles = StyleSheet.create({
  hero: {
    minHeight: 250,
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: 24,
    paddingTop: 24,
    overflow: 'hidden',
  },
  compact: {minHeight: 220, paddingTop: 14},
  field: {backgroundColor: '#F8FAFF'},
  // On a small phone the drawing gives way, or the name would break.
  greeting: {flex: 1, minWidth: 134, gap: 10, zIndex: 1},
  welcome: {fontSize: 29, lineHeight: 38, fontWeight: '700', color: loginColors.text},
  brand: {color: loginColors.accent},
  promise: {maxWidth: 130, fontSize: 14, lineHeight: 21, color: loginColors.secondaryText},
  art: {marginLeft: -22},
})
