import {type RefObject, useEffect, useLayoutEffect, useRef} from 'react'
import type {View} from 'react-native'

/** Keeps the keyboard and readers away from a view while it is covered, and gives it the focus back afterwards. */
export function useInertBeneath(view: RefObject<View | null>, covered: boolean) {
  const left = useRef<Element>(null)
  // Before what covers it takes the focus.
  useLayoutEffect(() => {
    if (covered) left.current = document.activeElement
  }, [covered])
  useEffect(() => {
    const element = view.current as HTMLElement | null
    if (!covered || !element) return
    const focused = left.current
    element.toggleAttribute('inert', true)
    return () => {
      element.toggleAttribute('inert', false)
      if (focused instanceof HTMLElement && element.contains(focused)) focused.focus({preventScroll: true})
    }
  }, [view, covered])
}

/**
 * Leaves the page unpainted while a window covers all of it. For every frame of what moves in the window the browser
 * would otherwise sort the page's layers too, which takes a quarter of the time.
 */
export function useUnpaintedPage(covered: boolean) {
  // Before the window gives the focus back: what can't be seen would not take it.
  useLayoutEffect(() => {
    const page = document.getElementById('root')
    if (!covered || !page) return
    page.style.visibility = 'hidden'
    return () => {
      page.style.visibility = ''
    }
  }, [covered])
}
