/*
 * Draws sheets in the browser: a shade over the page beneath, and a panel at the window's lower
 * end. The layout gets a screen's content and options, and wraps the content only if the options
 * mark it as a sheet. A tap on the shade goes back, which closes the sheet.
 */
import type {NativeStackNavigationOptions} from 'expo-router'
import type {ReactElement} from 'react'
import {Pressable, StyleSheet, Text, useWindowDimensions, View} from 'react-native'
import {pageColumn} from '@/shell/pages/page-column'
import {useGoBack} from '@/shell/pages/use-go-back'
import {radii, type, useAppTheme} from '@/shell/theme'

/** A browser's navigator knows no sheets: the page below stays visible, and the frame draws the sheet. */
export const sheetOptions: NativeStackNavigationOptions = {
  presentation: 'transparentModal',
  // The frame draws the title within the panel, so the navigator must not add a header of its own.
  header: () => null,
}

type Frame = {children: ReactElement; options: NativeStackNavigationOptions}
/**
 * False marks a sheet as well, one without a grabber. The presentation couldn't tell, since other
 * see-through pages are transparentModal too.
 */
export const sheetLayout = ({children, options}: Frame) =>
  options.sheetGrabberVisible === undefined ? children : <SheetFrame options={options}>{children}</SheetFrame>

function SheetFrame({children, options}: Frame) {
  const goBack = useGoBack()
  const {height} = useWindowDimensions()
  const {colors, isDark} = useAppTheme()
  // The option can also be a word, such as fitToContents, and then half the window is taken. Only
  // the first detent counts here: [0.62, 0.9] in a window 800 high gives a sheet of 496.
  const detents = Array.isArray(options.sheetAllowedDetents) ? options.sheetAllowedDetents : [0.5]
  const radius = options.sheetCornerRadius ?? radii.sheet
  return (
    <View style={styles.window}>
      <Pressable
        accessibilityLabel="关闭"
        accessibilityRole="button"
        onPress={goBack}
        style={[StyleSheet.absoluteFill, styles.shade]}
      />
      <View
        style={[
          styles.sheet,
          {
            height: height * (detents[0] ?? 0.5),
            borderTopLeftRadius: radius,
            borderTopRightRadius: radius,
            backgroundColor: isDark ? colors.elevated : colors.surface,
          },
        ]}
      >
        {options.headerShown !== false && (
          <Text role="heading" style={[styles.title, {color: colors.text}]}>
            {options.title}
          </Text>
        )}
        {options.sheetGrabberVisible && (
          <View style={[styles.grabber, {backgroundColor: colors.separator}]} />
        )}
        {children}
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  window: {flex: 1, justifyContent: 'flex-end'},
  shade: {backgroundColor: 'rgba(0, 0, 0, 0.32)'},
  sheet: {...pageColumn, overflow: 'hidden'},
  title: {...type(17, '600'), paddingTop: 20, paddingBottom: 8, textAlign: 'center'},
  grabber: {
    position: 'absolute',
    top: 6,
    alignSelf: 'center',
    width: 36,
    height: 5,
    borderRadius: 3,
    zIndex: 1,
  },
})
