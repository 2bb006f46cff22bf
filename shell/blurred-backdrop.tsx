import {BlurView, type BlurViewProps} from 'expo-blur'
import {Platform, StyleSheet, View} from 'react-native'
import {useAppTheme} from './theme'

// Before version 12 Android would draw the whole target once more for each frame, and without its graphics chip.
const canBlur = Platform.OS !== 'android' || Number(Platform.Version) >= 31

/** What makes a view blur a target. A phone that can't do that smoothly shows its tint alone. */
export const blurOf = (target: BlurViewProps['blurTarget']): BlurViewProps =>
  target && canBlur ? {blurTarget: target, blurMethod: 'dimezisBlurViewSdk31Plus'} : {}

type BlurredBackdropProps = Pick<BlurViewProps, 'blurTarget' | 'intensity' | 'tint'>

/** Fills its parent with a blurred picture of what lies beneath. */
export function BlurredBackdrop({blurTarget, intensity = 65, tint}: BlurredBackdropProps) {
  const {colors, isDark} = useAppTheme()
  const blur = blurOf(blurTarget)
  // Through a tint alone, sharp pictures would make the words on top hard to read.
  if (Platform.OS === 'android' && !blur.blurTarget)
    return <View pointerEvents="none" style={[StyleSheet.absoluteFill, {backgroundColor: colors.surface}]} />
  return (
    <BlurView
      pointerEvents="none"
      intensity={intensity}
      tint={tint ?? (isDark ? 'systemUltraThinMaterialDark' : 'systemUltraThinMaterialLight')}
      {...blur}
      style={StyleSheet.absoluteFill}
    />
  )
}
