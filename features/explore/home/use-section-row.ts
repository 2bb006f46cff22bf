import {useEffect, useEffectEvent, useRef, useState} from 'react'
import {useSharedValue, withTiming} from 'react-native-reanimated'

/** A list at its top may rest a little off it. */
const TOP = 2

/**
 * The row of sections hides while the list is scrolled down. Scrolling only writes shared values; React hears
 * of it when the row opens or closes. Another `list` starts at its top.
 */
export function useSectionRow(list: string, keepOpen: boolean, threshold: number) {
  const [open, setOpen] = useState(false)
  const shown = useRef(false)
  const wasCollapsed = useRef(false)
  const progress = useSharedValue(0)
  const height = useSharedValue(48)
  const scrollY = useSharedValue(0)

  function change(next: boolean) {
    if (shown.current === next) return
    shown.current = next
    setOpen(next)
    progress.set(withTiming(next ? 1 : 0, {duration: next ? 260 : 200}))
  }

  function onScroll(offset: number) {
    scrollY.set(offset)
    if (keepOpen) {
      if (offset <= TOP) change(true)
    } else if (offset > threshold) {
      wasCollapsed.current = true
      change(false)
    } else if (offset <= TOP && wasCollapsed.current) change(true)
  }

  const openRow = useEffectEvent(() => change(true))
  useEffect(() => {
    if (keepOpen) openRow()
  }, [keepOpen])

  // Only now has the last list, which may have been rolling, told its last place.
  const startAtTop = useEffectEvent(() => onScroll(0))
  useEffect(() => startAtTop(), [list])

  return {open, progress, height, scrollY, onScroll}
}

export type SectionRow = ReturnType<typeof useSectionRow>
