/*
 * Lays out a title between whatever its caller puts at either side, and keeps no state. Whether
 * `left` is given decides the form: without it the title starts at the edge with the subtitle in
 * the same column, with it both are centred and the subtitle moves below the row.
 */
import type {ReactNode} from 'react'
import {type StyleProp, StyleSheet, Text, type TextStyle, View, type ViewStyle} from 'react-native'
import {type, useAppTheme} from '@/shell/theme'

type SheetHeadProps = {
  title: string
  subtitle?: string
  /** Directly before the title. */
  icon?: ReactNode
  /** With something at its left the title stands in the middle. */
  left?: ReactNode
  right?: ReactNode
  /**
   * Goes last on the row, so it overrides the paddings there; a subtitle below the row gets none
   * of it.
   */
  style?: StyleProp<ViewStyle>
  titleStyle?: StyleProp<TextStyle>
}

/** What a sheet is about, between the buttons that leave it. */
export function SheetHead({title, subtitle, icon, left, right, style, titleStyle}: SheetHeadProps) {
  const {colors} = useAppTheme()
  const caption = !!subtitle && (
    <Text style={[type(13), !!left && styles.centred, {color: colors.secondaryText}]}>{subtitle}</Text>
  )
  return (
    <>
      <View style={[styles.row, left ? styles.between : styles.atEdge, style]}>
        {left}
        <View style={styles.words}>
          <View style={[styles.title, !!left && styles.middle]}>
            {icon}
            <Text
              role="heading"
              numberOfLines={2}
              style={[
                left ? type(17, '600') : type(18, '700'),
                styles.titleText,
                !!left && styles.centred,
                {color: colors.text},
                titleStyle,
              ]}
            >
              {title}
            </Text>
          </View>
          {!left && caption}
        </View>
        {right}
      </View>
      {!!left && caption}
    </>
  )
}

/**
 * `words` takes the width the sides leave, so a centred title stands mid-row only if both are
 * equally wide. `titleText` shrinks so that a long title wraps beside its icon.
 */
const styles = StyleSheet.create({
  row: {flexDirection: 'row', alignItems: 'center'},
  atEdge: {paddingLeft: 20, paddingRight: 8, paddingTop: 8},
  between: {paddingHorizontal: 10, paddingTop: 6},
  words: {flex: 1},
  title: {flexDirection: 'row', alignItems: 'center', gap: 6},
  middle: {justifyContent: 'center'},
  titleText: {flexShrink: 1},
  centred: {textAlign: 'center'},
})
