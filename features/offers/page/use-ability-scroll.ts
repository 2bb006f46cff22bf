import {useState} from 'react'
import type {LayoutChangeEvent} from 'react-native'
import type Animated from 'react-native-reanimated'
import {
  type SharedValue,
  useAnimatedRef,
  useAnimatedScrollHandler,
  useDerivedValue,
  useSharedValue,
} from 'react-native-reanimated'
import {scheduleOnRN} from 'react-native-worklets'

export const abilitySections = {
  photos: '照片',
  detail: '关于',
  bookings: '服务',
  team: '团队',
  comments: '评价',
  other: '其他',
}
export type AbilitySection = keyof typeof abilitySections
const sections = Object.keys(abilitySections) as AbilitySection[]

/** Where the sheet with the texts begins, over the lower edge of the photos. */
export const SHEET_TOP = 310
const COLLAPSE_LENGTH = 70
/** A smooth scroll to a section passes others, whose tabs must not flash up on the way. */
const SCROLL_MS = 800

export type Collapse = {
  offset: SharedValue<number>
  /** The offset at which the sheet reaches the pinned header. */
  start: number
  /** From 0, the photos in full, to 1, the header alone. */
  progress: SharedValue<number>
}

/** Follows the page on the UI thread. React only hears of another section. */
export function useAbilityScroll(pinnedHeaderBottom: number, firstSection?: string) {
  const scroll = useAnimatedRef<Animated.ScrollView>()
  const [active, setActive] = useState<AbilitySection>('photos')
  const shown = useSharedValue<AbilitySection>('photos')
  const tops = useSharedValue<Partial<Record<AbilitySection, number>>>({photos: 0})
  const offset = useSharedValue(0)
  const restsFrom = useSharedValue(0)
  /** The section that was asked for stays in its place while the parts above it load, until somebody scrolls on. */
  const kept = useSharedValue<{section?: string; y: number} | undefined>({section: firstSection, y: 0})

  const start = Math.max(0, SHEET_TOP - pinnedHeaderBottom)
  const progress = useDerivedValue(() => Math.min(1, Math.max(0, (offset.get() - start) / COLLAPSE_LENGTH)))

  const onScroll = useAnimatedScrollHandler(({contentOffset: {y}, contentSize, layoutMeasurement}) => {
    offset.set(y)
    if (Date.now() < restsFrom.get()) return
    const end = contentSize.height - layoutMeasurement.height
    const keptAt = kept.get()?.y
    if (keptAt !== undefined && Math.abs(y - Math.min(keptAt, end)) < 2) return
    kept.set(undefined)
    // The last section may be too short to reach the header.
    const line = y > 0 && y >= end - 1 ? Infinity : y + pinnedHeaderBottom
    const section = sections.findLast((key) => (tops.get()[key] ?? Infinity) <= line) ?? 'photos'
    if (section === shown.get()) return
    shown.set(section)
    scheduleOnRN(setActive, section)
  })

  function scrollTo(section: AbilitySection, animated = true) {
    shown.set(section)
    setActive(section)
    const top = tops.get()[section]
    if (top === undefined) return
    const y = Math.max(0, top - pinnedHeaderBottom + 8)
    kept.set({section, y})
    if (animated) restsFrom.set(Date.now() + SCROLL_MS)
    scroll.current?.scrollTo({y, animated})
  }

  const placeSection =
    (section: AbilitySection) =>
    ({nativeEvent}: LayoutChangeEvent) => {
      tops.set({...tops.get(), [section]: SHEET_TOP + nativeEvent.layout.y})
      // The page isn't as long as it will be until all of it has been laid out.
      if (section === kept.get()?.section) requestAnimationFrame(() => scrollTo(section, false))
    }

  return {scroll, onScroll, active, scrollTo, placeSection, collapse: {offset, start, progress}}
}
