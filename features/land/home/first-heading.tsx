import {useEffect, useRef} from 'react'
import {Text, type TextProps} from 'react-native'
import {readFrom} from '@/platform/screen/reader'
import {noFocusRing} from '@/shell/windows/window'

/** The heading of what has come over the map: reading, and the way of the Tab key, go on from it. */
export function FirstHeading({style, ...text}: TextProps) {
  const heading = useRef<Text>(null)
  useEffect(() => {
    if (heading.current) readFrom(heading.current)
  }, [])
  return <Text ref={heading} role="heading" tabIndex={-1} style={[noFocusRing, style]} {...text} />
}
