/*
 * Draws one button of a call: an icon on glass or, for danger, on plain red, with a label below.
 * It keeps no state; what is active or busy comes from the caller.
 */
import type {ReactNode} from 'react'
import {ActivityIndicator, Pressable, StyleSheet, View} from 'react-native'
import {CappedText} from '@/shell/looks/capped-text'
import {GlassSurface} from '@/shell/looks/glass-surface'
import {textShadow} from '@/shell/looks/text-shadow'
import {radii, type, useAppTheme} from '@/shell/theme'

type CallControlProps = {
  icon: ReactNode
  label: string
  onPress: () => void
  /**
   * Told to screen readers as selected, but without effect on the looks, so the icon has to show
   * the state.
   */
  active: boolean
  /** Red: it ends the call. */
  danger?: boolean
  /**
   * Puts a spinner in the icon's place. Presses still reach onPress, so the caller has to deal
   * with a second one.
   */
  busy?: boolean
  /**
   * A hidden label is still read out, as accessibilityLabel is set in any case.
   */
  showLabel?: boolean
  /** For a label over a moving picture, which then gets a shadow. */
  labelColor?: string
}

/** A round button of a call, in a cell that is larger than what one sees. */
export function CallControl(props: CallControlProps) {
  const {icon, label, onPress, active, danger = false, busy = false, showLabel = true, labelColor} = props
  const {colors, isDark} = useAppTheme()
  // A given labelColor counts as dark ground in the light theme too: the glass then gets the white
  // veil of 0.16 and not the dark one of 0.07.
  const isOnDark = isDark || labelColor !== undefined
  const content = busy ? <ActivityIndicator color={labelColor ?? colors.text} /> : icon
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={label}
      accessibilityState={{selected: active}}
      onPress={onPress}
      style={({pressed}) => [styles.cell, pressed && styles.pressed]}
    >
      {danger ? (
        <View style={[styles.circle, styles.danger]}>{content}</View>
      ) : (
        <GlassSurface isDark={isOnDark} style={styles.circle}>
          <View style={[StyleSheet.absoluteFill, isOnDark ? styles.onDark : styles.onLight]} />
          {content}
        </GlassSurface>
      )}
      {showLabel && (
        <CappedText
          largest={1.3}
          numberOfLines={1}
          style={[type(13, '500'), {color: labelColor ?? colors.text}, labelColor && styles.shadow]}
        >
          {label}
        </CappedText>
      )}
    </Pressable>
  )
}

/**
 * Three cells of 33.33% fill the width of their parent.
 */
const styles = StyleSheet.create({
  cell: {width: '33.33%', height: 92, alignItems: 'center', gap: 2},
  pressed: {opacity: 0.68},
  circle: {width: 64, height: 64, borderRadius: radii.round, alignItems: 'center', justifyContent: 'center'},
  onDark: {backgroundColor: 'rgba(255, 255, 255, 0.16)'},
  onLight: {backgroundColor: 'rgba(17, 24, 39, 0.07)'},
  danger: {backgroundColor: '#E5342B'},
  shadow: textShadow('rgba(0, 0, 0, 0.7)', 4, 1),
})
