import {type BlurTint, BlurView, type BlurViewProps} from 'expo-blur'
import {StyleSheet} from 'react-native'
import {blurOf} from './blurred-backdrop'

type GlassSurfaceProps = Omit<BlurViewProps, 'tint' | 'blurMethod'> & {
  blurTint?: BlurTint
  isDark?: boolean
  /** Options of a native glass material, which no system of ours has. */
  interactive?: boolean
  tintColor?: string
  glassEffectStyle?: 'clear' | 'regular'
}

export const usesNativeLiquidGlass = () => false

/** A panel of frosted glass. Android only blurs a `blurTarget`; without one the panel is a tinted sheet there. */
export function GlassSurface({
  intensity = 48,
  isDark = false,
  blurTint = isDark ? 'dark' : 'light',
  interactive,
  tintColor,
  glassEffectStyle,
  blurTarget,
  style,
  ...panel
}: GlassSurfaceProps) {
  return (
    <BlurView
      intensity={intensity}
      tint={blurTint}
      style={[styles.panel, style]}
      {...panel}
      {...blurOf(blurTarget)}
    />
  )
}

const styles = StyleSheet.create({panel: {overflow: 'hidden'}})
