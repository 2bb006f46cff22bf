import {Pressable, StyleSheet, Text, View} from 'react-native'
import Animated, {type SharedValue, useAnimatedStyle, useDerivedValue} from 'react-native-reanimated'
import {BlurredBackdrop} from '@/shell/blurred-backdrop'
import {useGlassContent} from '@/shell/glass-page'
import {useAppTheme} from '@/shell/theme'
import {pageSections, type SectionKey} from './page-sections'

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
  tab: {width: 34, height: 64, borderRadius: 17, alignItems: 'center', justifyContent: 'center', gap: 2},
  character: {fontSize: 11, lineHeight: 15, fontWeight: '700'},
})
