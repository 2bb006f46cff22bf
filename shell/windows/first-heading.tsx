import {useEffect, useRef} from 'react'
import {Text, type TextProps} from 'react-native'
import {readFrom} from '@/platform/screen/reader'
import {noFocusRing} from './window'

/** The heading of what has come over a page: reading, and the way of the Tab key, go on from it. */
export function FirstHeading({style, ...text}: TextProps) {
  const heading = useRef<Text>(null)
  useEffect(() => {
    if (heading.current) readFrom(heading.current)
  }, [])
  return <Text ref={heading} role="heading" tabIndex={-1} style={[noFocusRing, style]} {...text} />
}
