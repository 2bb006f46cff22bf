import {BlurView, type BlurViewProps} from 'expo-blur'
import {Platform, StyleSheet, View} from 'react-native'
import {useAppTheme} from '@/shell/theme'

/** What makes a view blur a target, or nothing on a phone that can't do that smoothly. */
export function blurOf(target: BlurViewProps['blurTarget']): BlurViewProps | undefined {
  if (Platform.OS !== 'android') return {}
  // Before version 12 Android would draw the whole target once more for each frame, and without its graphics chip.
  if (!target || Number(Platform.Version) < 31) return undefined
  return {blurTarget: target, blurMethod: 'dimezisBlurViewSdk31Plus'}
}

type BlurredBackdropProps = Pick<BlurViewProps, 'blurTarget' | 'intensity' | 'tint'>

/** Fills its parent with a blurred picture of what lies beneath. */
export function BlurredBackdrop({blurTarget, intensity = 65, tint}: BlurredBackdropProps) {
  const {colors, isDark} = useAppTheme()
  const blur = blurOf(blurTarget)
  // Through a tint alone, sharp pictures would make the words on top hard to read.
  if (!blur)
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
