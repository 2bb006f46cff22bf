import {BlurView} from 'expo-blur'
import type {RefObject} from 'react'
import {StyleSheet, View} from 'react-native'
import {blurOf} from '@/shell/looks/blurred-backdrop'
import {useAppTheme} from '@/shell/theme'

type ChatControlMaterialProps = {
  /** What lies behind it and shines through. Without it the material is solid. */
  blurTarget?: RefObject<View | null>
  solidBackground?: boolean
  radius?: number
  /** For small things, which float less high. */
  compact?: boolean
  showEdge?: boolean
}

/** The glass that the controls of a chat are made of. It fills its parent and takes no touches. */
export function ChatControlMaterial(props: ChatControlMaterialProps) {
  const {blurTarget, solidBackground = false, radius = 34, compact = false, showEdge = true} = props
  const {colors, isDark} = useAppTheme()
  const blur = blurTarget && !solidBackground ? blurOf(blurTarget) : undefined
  const shade = `rgba(0, 0, 0, ${isDark ? 0.5 : 0.14})`
  return (
    <View
      pointerEvents="none"
      style={[
        styles.behind,
        {borderRadius: radius, boxShadow: `0 ${compact ? '1px 4px' : '3px 10px'} ${shade}`},
      ]}
    >
      <View style={[styles.material, {borderRadius: radius}]}>
        {blur ? (
          <BlurView
            intensity={72}
            tint={isDark ? 'systemUltraThinMaterialDark' : 'systemUltraThinMaterialLight'}
            {...blur}
            style={StyleSheet.absoluteFill}
          />
        ) : (
          <View style={[StyleSheet.absoluteFill, {backgroundColor: colors.elevated}]} />
        )}
      </View>
      {showEdge && (
        <View
          style={[
            StyleSheet.absoluteFill,
            {borderRadius: radius, borderWidth: 1},
            isDark ? styles.darkEdge : styles.lightEdge,
            // What is written on it has to be read over any picture.
            !!blur && {backgroundColor: isDark ? 'rgba(30, 30, 33, 0.8)' : 'rgba(255, 255, 255, 0.8)'},
          ]}
        />
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  // A browser would draw it over an icon.
  behind: {...StyleSheet.absoluteFill, zIndex: -1},
  material: {...StyleSheet.absoluteFill, overflow: 'hidden'},
  darkEdge: {borderColor: 'rgba(255, 255, 255, 0.10)', borderTopColor: 'rgba(255, 255, 255, 0.20)'},
  lightEdge: {borderColor: 'rgba(17, 24, 39, 0.08)', borderTopColor: 'rgba(255, 255, 255, 0.90)'},
})
