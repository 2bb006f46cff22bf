import {useEffect, useEffectEvent, useRef} from 'react'
import type {LayoutChangeEvent, LayoutRectangle, ScrollView} from 'react-native'

/** Brings what is chosen in a row that can be swiped to its middle, as far as that goes. */
export function useChosenInView<Name extends string>(chosen?: Name) {
  const row = useRef<ScrollView>(null)
  const width = useRef(0)
  const places = useRef(new Map<Name, LayoutRectangle>())
  const wasShown = useRef(false)

  function show() {
    const place = chosen !== undefined && places.current.get(chosen)
    if (!place || !width.current) return
    // At first nobody has seen the row elsewhere.
    const animated = wasShown.current
    wasShown.current = true
    row.current?.scrollTo({x: Math.max(0, place.x + (place.width - width.current) / 2), animated})
  }
  const follow = useEffectEvent(show)
  useEffect(() => follow(), [chosen])

  return {
    /** For the scroll view. */
    row: {
      ref: row,
      onLayout({nativeEvent: {layout}}: LayoutChangeEvent) {
        width.current = layout.width
        show()
      },
      onContentSizeChange: show,
    },
    /** For each of the names in it. */
    notePlace:
      (name: Name) =>
      ({nativeEvent: {layout}}: LayoutChangeEvent) => {
        places.current.set(name, layout)
        // The row may have grown before its parts were measured.
        if (name === chosen) show()
      },
  }
}
