import type {ComponentProps} from 'react'
import {StyleSheet} from 'react-native'
import {GlassSurface} from '@/shell/looks/glass-surface'
import {radii} from '@/shell/theme'

type MapGlassSurfaceProps = Omit<ComponentProps<typeof GlassSurface>, 'isDark' | 'intensity' | 'blurTint'> & {
  dark: boolean
  /** A sheet holds text to read, and lets less of the map through. */
  variant?: 'control' | 'sheet'
}

/** The frosted panel under everything that floats over the land map. */
export function MapGlassSurface({dark, variant = 'control', style, ...panel}: MapGlassSurfaceProps) {
  return (
    <GlassSurface
      isDark={dark}
      blurTint={dark ? 'dark' : 'light'}
      intensity={variant === 'sheet' ? 65 : 35}
      style={[styles.panel, dark ? styles.dark : styles.light, style]}
      {...panel}
    />
  )
}

const styles = StyleSheet.create({
  panel: {
    borderRadius: radii.card,
    borderWidth: StyleSheet.hairlineWidth,
    // Pale glass on pale ground would have no edge.
    boxShadow: '0 1px 10px rgba(0,0,0,0.14)',
  },
  light: {borderColor: 'rgba(255,255,255,0.6)'},
  dark: {borderColor: 'rgba(255,255,255,0.22)'},
})
