import {type BlurTint, BlurView, type BlurViewProps} from 'expo-blur'
import {StyleSheet, View} from 'react-native'
import {useAppTheme} from '@/shell/theme'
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

/** A panel of frosted glass, or a nearly opaque one where nothing can be blurred. */
export function GlassSurface({
  intensity = 48,
  isDark,
  blurTint = 'default',
  interactive,
  tintColor,
  glassEffectStyle,
  blurTarget,
  style,
  ...panel
}: GlassSurfaceProps) {
  const theme = useAppTheme()
  const tint = tintFor(blurTint, isDark ?? theme.isDark)
  const blur = blurOf(blurTarget)
  if (!blur) {
    const backgroundColor = /dark$/i.test(tint) ? 'rgba(30,30,32,0.92)' : 'rgba(248,248,250,0.92)'
    return <View style={[styles.panel, {backgroundColor}, style]} {...panel} />
  }
  return <BlurView intensity={intensity} tint={tint} style={[styles.panel, style]} {...panel} {...blur} />
}

/** A tint without a scheme in its name is a pale one here, whatever the scheme. */
function tintFor(tint: BlurTint, isDark: boolean): BlurTint {
  if (/(dark|light)$/i.test(tint)) return tint
  if (tint.startsWith('system')) return `${tint}${isDark ? 'Dark' : 'Light'}` as BlurTint
  return isDark ? 'dark' : 'light'
}

const styles = StyleSheet.create({panel: {overflow: 'hidden'}})
