import {createElement, type ReactNode, useSyncExternalStore} from 'react'
import {type StyleProp, View, type ViewStyle} from 'react-native'
import {ICONS, onIconsRegistered} from './registry'

type SymbolViewProps = {
  name: string
  size?: number
  tintColor?: string
  style?: StyleProp<ViewStyle>
  /** Drawn in place of an unknown name. */
  fallback?: ReactNode
  /** Without effect: each icon has one weight. */
  weight?: 'medium' | 'semibold' | 'bold'
}

export function SymbolView({name, size = 24, tintColor, style, fallback}: SymbolViewProps) {
  const Glyph = useSyncExternalStore(onIconsRegistered, () => ICONS.get(name))
  // As JSX, lint would take it for a component that is made anew at each drawing.
  if (Glyph) return createElement(Glyph, {size, color: tintColor, style})
  return fallback ?? <View style={[style, {width: size, height: size}]} />
}
