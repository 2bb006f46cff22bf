import {StyleSheet, Text} from 'react-native'
import {useIsKeyboardOpen} from '@/platform/screen/keyboard'
import {useLargeType} from '@/shell/looks/use-large-type'
import {type, useAppTheme} from '@/shell/theme'

/** Says beside a button what it still waits for. */
export function WaitingLine({children}: {children: string}) {
  const {colors} = useAppTheme()
  const isTyping = useIsKeyboardOpen()
  // In large letters it would take the room in which somebody types.
  if (useLargeType() && isTyping) return null
  return (
    <Text accessibilityLiveRegion="polite" style={[type(14), styles.line, {color: colors.secondaryText}]}>
      {children}
    </Text>
  )
}

const styles = StyleSheet.create({line: {textAlign: 'center'}})
