/*
 * Provides a radio-style option whose content is up to the caller. It does not remember being
 * chosen: a press only reports, and the outline changes once the parent passes selected back. The
 * parent also supplies the surrounding radiogroup.
 */
import type {ReactNode} from 'react'
import {Pressable, type StyleProp, StyleSheet, type ViewStyle} from 'react-native'
import {useAppTheme} from '@/shell/theme'
import {hometownColors} from './hometown-colors'

type ChoiceProps = {
  label: string
  selected: boolean
  onPress: () => void
  style?: StyleProp<ViewStyle>
  children: ReactNode
}

/** One of several options, outlined when it is the chosen one. */
export function Choice({label, selected, onPress, style, children}: ChoiceProps) {
  const {colors, scheme} = useAppTheme()
  const {accent, soft} = hometownColors[scheme].violet
  return (
    <Pressable
      role="radio"
      aria-checked={selected}
      accessibilityLabel={label}
      onPress={onPress}
      style={({pressed}) => [
        styles.choice,
        selected
          ? {borderColor: accent, backgroundColor: soft}
          : {borderColor: colors.separator, backgroundColor: colors.surface},
        pressed && {opacity: 0.7},
        style,
      ]}
    >
      {children}
    </Pressable>
  )
}

/**
 * The border is equally wide whether chosen or not, so selecting changes colours without shifting
 * the content. The caller's style is applied last and can override these values.
 */
const styles = StyleSheet.create({
  choice: {
    minHeight: 48,
    borderWidth: 1.5,
    borderRadius: 14,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 2,
  },
})
