import {useLayoutEffect, useRef} from 'react'
import {View} from 'react-native'
import type {LoopingViewProps} from './looping-view'

/** The browser moves it by itself: it costs the page nothing while fingers move the map. */
export function LoopingView({way, duration, startAt = 0, inUse, style, children}: LoopingViewProps) {
  const view = useRef<View>(null)
  useLayoutEffect(() => {
    const element = view.current as unknown as HTMLElement | null
    if (!inUse || !element) return
    const steps = way.map(({at, x, y, scale, opacity}) => ({
      offset: at,
      opacity,
      transform: `translate(${x}px, ${y}px) scale(${scale})`,
    }))
    const loop = element.animate(steps, {duration, iterations: Infinity, iterationStart: startAt})
    return () => loop.cancel()
  }, [way, duration, startAt, inUse])
  return (
    <View ref={view} style={[style, asBitmap]}>
      {children}
    </View>
  )
}

/** It is painted once, not anew in every frame. */
const asBitmap = {willChange: 'transform'} as object
