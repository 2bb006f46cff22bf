import type {ReactNode} from 'react'
import {
  Pressable,
  type PressableProps,
  type StyleProp,
  StyleSheet,
  type TextStyle,
  View,
  type ViewStyle,
} from 'react-native'
import {CappedText} from '@/shell/looks/capped-text'
import {pressed as underFinger, useAppTheme} from '@/shell/theme'

type TabProps = Omit<PressableProps, 'style' | 'children'> & {
  selected: boolean
  /** The size of what lies beneath the chosen name. */
  line: {width: number; height: number}
  nameStyle: StyleProp<TextStyle>
  selectedWeight?: TextStyle['fontWeight']
  /** How many times as large as usual its letters may get. */
  largest?: number
  style?: StyleProp<ViewStyle>
  children: ReactNode
}

/** A name, with a line beneath it while it is the chosen one. */
export function Tab({
  selected,
  line,
  nameStyle,
  selectedWeight = '700',
  largest = 1.3,
  style,
  children,
  ...press
}: TabProps) {
  const {colors} = useAppTheme()
  return (
    <Pressable
      accessibilityRole="tab"
      aria-selected={selected}
      style={({pressed}) => [styles.tab, style, pressed && underFinger]}
      {...press}
    >
      <CappedText
        numberOfLines={1}
        largest={largest}
        style={[
          nameStyle,
          selected ? {color: colors.text, fontWeight: selectedWeight} : {color: colors.secondaryText},
        ]}
      >
        {children}
      </CappedText>
      <View style={[styles.line, line, selected && {backgroundColor: colors.tint}]} />
    </Pressable>
  )
}

const styles = StyleSheet.create({tab: {alignItems: 'center'}, line: {borderRadius: 2}})
