/*
 * Layout events store the section tops in shared values, and the scroll handler compares the
 * offset with them without a React render. A jump to a section reads the same tops.
 */
import {useState} from 'react'
import type {LayoutChangeEvent} from 'react-native'
import {useAnimatedRef, useAnimatedScrollHandler, useSharedValue} from 'react-native-reanimated'
import type Animated from 'react-native-reanimated'
import {scheduleOnRN} from 'react-native-worklets'
import {type SectionKey, sectionAt} from './page-sections'

/** Follows the page's scrolling on the UI thread; React only hears of another section. */
export function useSectionScroll(titleBarHeight: number) {
  const scroll = useAnimatedRef<Animated.ScrollView>()
  const [active, setActive] = useState<SectionKey>('content')
  const shown = useSharedValue<SectionKey>('content')
  const tops = useSharedValue({content: 0, requirements: 0, publisher: 0})
  const offset = useSharedValue(0)
  const titleAnchor = useSharedValue(0)

  const updateActiveSection = useAnimatedScrollHandler(({contentOffset}) => {
    // An iOS bounce gives negative offsets, which count as 0.
    offset.set(Math.max(0, contentOffset.y))
    // The probe lies 36 points under the title bar, while scrollToSection leaves a gap of 12. With
    // a bar of 90 and a top of 500, the page scrolls to 398 and the probe falls on 524, 24 past
    // that top.
    const section = sectionAt(offset.get() + titleBarHeight + 36, tops.get())
    if (section === shown.get()) return
    shown.set(section)
    scheduleOnRN(setActive, section)
  })

  function scrollToSection(section: SectionKey) {
    // shown must follow too, or the handler could take a later section for one already reported.
    shown.set(section)
    setActive(section)
    scroll.current?.scrollTo({y: Math.max(0, tops.get()[section] - titleBarHeight - 12), animated: true})
  }

  return {
    scroll,
    active,
    offset,
    titleAnchor,
    updateActiveSection,
    scrollToSection,
    placeTitle: ({nativeEvent}: LayoutChangeEvent) => titleAnchor.set(nativeEvent.layout.y),
    placeSection:
      (section: SectionKey) =>
      ({nativeEvent}: LayoutChangeEvent) =>
        tops.set({...tops.get(), [section]: nativeEvent.layout.y}),
  }
}
