import {useLayoutEffect, useRef, useState} from 'react'
import type {LayoutChangeEvent, View} from 'react-native'
import type {Size} from './card-layout'

/** The size of a view as it is laid out, whatever its parents scale it to; zero before it is known. */
export function useMeasuredSize() {
  const ref = useRef<View>(null)
  const [size, setSize] = useState<Size>({width: 0, height: 0})
  // The two ways of measuring round differently, which is no reason to draw again.
  const keep = ({width, height}: Size) =>
    setSize((last) =>
      Math.abs(last.width - width) < 1 && Math.abs(last.height - height) < 1 ? last : {width, height},
    )

  // The layout event comes after the first frame, in which everything placed by the size would jump.
  useLayoutEffect(() => {
    if (ref.current?.offsetWidth) keep({width: ref.current.offsetWidth, height: ref.current.offsetHeight})
  }, [])
  const onLayout = ({nativeEvent}: LayoutChangeEvent) => keep(nativeEvent.layout)
  return {size, ref, onLayout}
}
