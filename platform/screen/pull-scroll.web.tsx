/*
 * Scrolls as usual, and listens for touches on the list's own element to tell of pulls from its
 * top, without a velocity on release.
 */
import {useEffect, useEffectEvent, useRef} from 'react'
import {ScrollView} from 'react-native'
import {followPulls} from './follow-pulls'
import type {PullScrollProps} from './pull-scroll'

export function PullScroll({onPull, onRelease, ...props}: PullScrollProps) {
  const view = useRef<ScrollView>(null)
  // The listeners are added only once, so these lead them to the callbacks of the latest render.
  const pull = useEffectEvent(onPull)
  const release = useEffectEvent(onRelease)
  useEffect(() => {
    const abort = new AbortController()
    const list: HTMLElement = view.current?.getScrollableNode()
    followPulls(
      list,
      (way) => pull(way),
      (way) => release(way),
      abort.signal,
    )
    // The one signal takes away every listener that followPulls added.
    return () => abort.abort()
  }, [])
  return <ScrollView ref={view} {...props} />
}
