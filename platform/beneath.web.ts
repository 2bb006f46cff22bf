import {type RefObject, useEffect} from 'react'
import type {View} from 'react-native'

/** Keeps the keyboard and readers away from a view while it is covered, and gives it the focus back afterwards. */
export function useInertBeneath(view: RefObject<View | null>, covered: boolean) {
  useEffect(() => {
    const element = view.current as HTMLElement | null
    if (!covered || !element) return
    const focused = document.activeElement
    element.toggleAttribute('inert', true)
    return () => {
      element.toggleAttribute('inert', false)
      if (focused instanceof HTMLElement && element.contains(focused)) focused.focus({preventScroll: true})
    }
  }, [view, covered])
}
