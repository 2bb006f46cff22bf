import {type StyleProp, StyleSheet, Text, type TextStyle} from 'react-native'
import {useIsKeyboardOpen} from '@/platform/screen/keyboard'
import {useLargeType} from '@/shell/looks/use-large-type'
import {type, useAppTheme} from '@/shell/theme'

/** Says beside a button what it still waits for, or what it is about to do. */
export function WaitingLine({children, style}: {children: string; style?: StyleProp<TextStyle>}) {
  const {colors} = useAppTheme()
  const isTyping = useIsKeyboardOpen()
  // In large letters it would take the room in which somebody types.
  if (useLargeType() && isTyping) return null
  return (
    <Text
      accessibilityLiveRegion="polite"
      style={[type(14), styles.line, {color: colors.secondaryText}, style]}
    >
      {children}
    </Text>
  )
}

const styles = StyleSheet.create({line: {textAlign: 'center'}})
