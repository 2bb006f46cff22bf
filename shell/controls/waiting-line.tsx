import {StyleSheet, Text} from 'react-native'
import {type, useAppTheme} from '@/shell/theme'

/** Says beside a button what it still waits for. */
export function WaitingLine({children}: {children: string}) {
  const {colors} = useAppTheme()
  return (
    <Text accessibilityLiveRegion="polite" style={[type(14), styles.line, {color: colors.secondaryText}]}>
      {children}
    </Text>
  )
}

const styles = StyleSheet.create({line: {textAlign: 'center'}})
