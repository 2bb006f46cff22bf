import {Text, type TextProps} from 'react-native'
import {type, useAppTheme} from '@/shell/theme'

/** What went wrong, beside what it is about. A phone's reader speaks of it by itself only as a live region. */
export function ErrorLine({style, ...text}: TextProps) {
  const {colors} = useAppTheme()
  return (
    <Text
      role="alert"
      accessibilityLiveRegion="polite"
      style={[type(15), {color: colors.destructiveText}, style]}
      {...text}
    />
  )
}
