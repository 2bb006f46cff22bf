import {useEffect, useRef} from 'react'
import type {NativeScrollEvent, NativeSyntheticEvent} from 'react-native'

const REST_MS = 120

/** A browser's list never tells that it came to rest: it has, once it no longer tells that it moves. */
export function useScrollRest(onRest: (offset: number) => void) {
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  useEffect(() => () => clearTimeout(timer.current), [])
  return {
    onScroll: ({nativeEvent}: NativeSyntheticEvent<NativeScrollEvent>) => {
      clearTimeout(timer.current)
      timer.current = setTimeout(onRest, REST_MS, nativeEvent.contentOffset.x)
    },
  }
}
