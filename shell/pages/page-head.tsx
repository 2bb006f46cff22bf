/*
 * Lays out a row with a back button and whatever the page passes as children, and keeps it below
 * the top safe-area inset. A press runs the page's own handler if there is one, otherwise the
 * shared way back.
 */
import type {ReactNode} from 'react'
import {type StyleProp, StyleSheet, View, type ViewStyle} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {IconButton} from '@/shell/controls/icon-button'
import {ArrowLeft} from '@/shell/icons/glyphs'
import {useAppTheme} from '@/shell/theme'
import {useGoBack} from './use-go-back'

type PageHeadProps = {
  backLabel: string
  /**
   * Takes the place of `useGoBack` entirely, including its check that a second press leads no
   * further.
   */
  onBack?: () => void
  backStyle?: StyleProp<ViewStyle>
  style?: StyleProp<ViewStyle>
  children: ReactNode
}

/** Stands above a page that is about more than a title: a place, or what is searched for. */
export function PageHead({backLabel, onBack, backStyle, style, children}: PageHeadProps) {
  const {colors} = useAppTheme()
  const {top} = useSafeAreaInsets()
  const goBack = useGoBack()
  // `style` comes after the inset, so a `marginTop` in it replaces the inset instead of adding to
  // it.
  return (
    <View style={[styles.head, {marginTop: top}, style]}>
      <IconButton label={backLabel} onPress={onBack ?? goBack} style={backStyle}>
        <ArrowLeft size={22} color={colors.text} />
      </IconButton>
      {children}
    </View>
  )
}

const styles = StyleSheet.create({
  head: {flexDirection: 'row', alignItems: 'center', paddingTop: 8},
})
