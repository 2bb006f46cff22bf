import {useRef, useState} from 'react'
import {StyleSheet, Text} from 'react-native'
import type {FittedTextProps} from './fitted-text'

/** A browser shrinks no text by itself. */
export function FittedText({smallest, style, ...text}: FittedTextProps) {
  const line = useRef<Text>(null)
  const [scale, setScale] = useState(1)
  const {fontSize = 14} = StyleSheet.flatten(style) ?? {}

  function fit() {
    const element = line.current as unknown as HTMLElement
    // Hidden at present. It is laid out again when it shows.
    if (!element.clientWidth) return
    const words = document.createRange()
    words.selectNodeContents(element)
    const wanted = words.getBoundingClientRect().width / scale
    setScale(Math.max(smallest, Math.min(1, element.clientWidth / wanted)))
  }

  return (
    <Text
      ref={line}
      numberOfLines={1}
      onLayout={fit}
      style={[style, {fontSize: fontSize * scale}]}
      {...text}
    />
  )
}
