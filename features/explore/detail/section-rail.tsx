import {useState} from 'react'
import {type LayoutChangeEvent, Pressable, StyleSheet, Text, View} from 'react-native'
import Animated, {
  type SharedValue,
  useAnimatedRef,
  useAnimatedScrollHandler,
  useAnimatedStyle,
  useDerivedValue,
  useSharedValue,
} from 'react-native-reanimated'
import {scheduleOnRN} from 'react-native-worklets'
import {BlurredBackdrop} from '@/shell/looks/blurred-backdrop'
import {useGlassContent} from '@/shell/pages/glass-page'
import {radii, type, useAppTheme} from '@/shell/theme'

const pageSections = {content: '内容', requirements: '履约', publisher: '发布'}
type SectionKey = keyof typeof pageSections

/** What the rail covers of the page's right edge. */
export const RAIL_ROOM = 34

/** The last section that begins above a height of the page. */
function sectionAt(height: number, tops: Record<SectionKey, number>): SectionKey {
  'worklet'
  if (tops.publisher <= height) return 'publisher'
  return tops.requirements <= height ? 'requirements' : 'content'
}

/** Follows the page's scrolling on the UI thread; React only hears of another section. */
export function useSectionScroll(titleBarHeight: number) {
  const scroll = useAnimatedRef<Animated.ScrollView>()
  const [active, setActive] = useState<SectionKey>('content')
  const shown = useSharedValue<SectionKey>('content')
  const tops = useSharedValue({content: 0, requirements: 0, publisher: 0})
  const offset = useSharedValue(0)
  const titleAnchor = useSharedValue(0)

  const updateActiveSection = useAnimatedScrollHandler(({contentOffset}) => {
    offset.set(Math.max(0, contentOffset.y))
    const section = sectionAt(offset.get() + titleBarHeight + 36, tops.get())
    if (section === shown.get()) return
    shown.set(section)
    scheduleOnRN(setActive, section)
  })

  function scrollToSection(section: SectionKey) {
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

type SectionRailProps = {
  active: SectionKey
  onChoose: (section: SectionKey) => void
  offset: SharedValue<number>
  /** Where the heading begins in the page; 0 while that is unknown. */
  titleAnchor: SharedValue<number>
  titleBarHeight: number
}

/** Leads to the parts of a long page. It appears when the heading has gone under the title bar. */
export function SectionRail({active, onChoose, offset, titleAnchor, titleBarHeight}: SectionRailProps) {
  const {colors, isDark} = useAppTheme()
  const blurTarget = useGlassContent()
  // A value of its own, which rests while the page scrolls on: a phone need not lay the rail out for each frame.
  const visibility = useDerivedValue(() => {
    const anchor = titleAnchor.get()
    const showAt = Math.max(0, anchor - titleBarHeight)
    return anchor === 0 ? 0 : Math.min(1, Math.max(0, (offset.get() - showAt) / 24))
  })
  const fade = useAnimatedStyle(() => ({
    opacity: visibility.get(),
    // Unseen, it must leave touches to the pictures beneath it.
    pointerEvents: visibility.get() > 0 ? 'auto' : 'none',
    transform: [{translateY: 8 * (visibility.get() - 1)}],
  }))
  return (
    <Animated.View
      role="tablist"
      style={[styles.rail, {top: titleBarHeight + 150, borderColor: colors.separator}, fade]}
    >
      <BlurredBackdrop blurTarget={blurTarget} intensity={55} tint={isDark ? 'dark' : 'light'} />
      <View
        pointerEvents="none"
        style={[
          StyleSheet.absoluteFill,
          {backgroundColor: isDark ? 'rgba(28, 28, 30, 0.5)' : 'rgba(255, 255, 255, 0.6)'},
        ]}
      />
      {Object.entries(pageSections).map(([key, label]) => {
        const isActive = key === active
        return (
          <Pressable
            key={key}
            role="tab"
            aria-selected={isActive}
            accessibilityLabel={`跳转到${label}`}
            onPress={() => onChoose(key as SectionKey)}
            style={[styles.tab, isActive && {backgroundColor: colors.primaryButton}]}
          >
            {[...label].map((character) => (
              <Text
                key={character}
                allowFontScaling={false}
                style={[
                  styles.character,
                  {color: isActive ? colors.primaryButtonText : colors.secondaryText},
                ]}
              >
                {character}
              </Text>
            ))}
          </Pressable>
        )
      })}
    </Animated.View>
  )
}

const styles = StyleSheet.create({
  rail: {
    position: 'absolute',
    right: 8,
    zIndex: 50,
    borderRadius: 18,
    borderWidth: StyleSheet.hairlineWidth,
    overflow: 'hidden',
  },
  tab: {
    width: 34,
    height: 64,
    borderRadius: radii.round,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 2,
  },
  character: type(11, '700'),
})
