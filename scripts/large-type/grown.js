/*
 * Wraps a text component so that its letters and line heights are multiplied by
 * EXPO_PUBLIC_FONT_SCALE. The same scale is written into the window's dimensions, at once and
 * after each change.
 */
import {createElement, useContext} from 'react'
import Dimensions from 'react-native-web/dist/exports/Dimensions'
import StyleSheet from 'react-native-web/dist/exports/StyleSheet'
import TextAncestorContext from 'react-native-web/dist/exports/Text/TextAncestorContext'

const fontScale = Number(process.env.EXPO_PUBLIC_FONT_SCALE)
const note = ({window}) => Object.assign(window, {fontScale})
note({window: Dimensions.get('window')})
Dimensions.addEventListener('change', note)

/** Lets the letters of a text grow as a phone does whose owner asked for larger ones. */
export const grown = (Component) =>
  function Grown({allowFontScaling = true, maxFontSizeMultiplier, ...props}) {
    const isInText = useContext(TextAncestorContext)
    const scale = allowFontScaling ? Math.min(fontScale, maxFontSizeMultiplier || fontScale) : 1
    // A text inside another without a size of its own gets none, so it inherits the grown size and
    // is not grown twice.
    const {fontSize = isInText ? undefined : 14, lineHeight, ...style} = StyleSheet.flatten(props.style) ?? {}
    return createElement(Component, {
      ...props,
      style: {
        ...style,
        ...(fontSize && {fontSize: fontSize * scale}),
        ...(lineHeight && {lineHeight: lineHeight * scale}),
      },
    })
  }
