import type {ComponentProps} from 'react'
import {StyleSheet} from 'react-native'
import {GlassSurface} from '@/shell/looks/glass-surface'
import {radii, useAppTheme} from '@/shell/theme'

type MapGlassSurfaceProps = Omit<ComponentProps<typeof GlassSurface>, 'isDark' | 'intensity' | 'blurTint'> & {
  /** A sheet holds text to read, and lets less of the map through. */
  variant?: 'control' | 'sheet'
}

/** The frosted panel under everything that floats over the land map. */
export function MapGlassSurface({variant = 'control', style, ...panel}: MapGlassSurfaceProps) {
  const {isDark, scheme} = useAppTheme()
  return (
    <GlassSurface
      isDark={isDark}
      blurTint={scheme}
      intensity={variant === 'sheet' ? 65 : 35}
      style={[styles.panel, styles[scheme], style]}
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
