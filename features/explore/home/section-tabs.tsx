/*
 * Draws the sections as tabs inside a row whose height and opacity follow a shared progress value.
 * The tabs report their natural height into the row's state, where the spacer of the feed reads it
 * too, so both must keep to the same product of progress and height. Presses and swipes leave
 * through the callbacks, and the selection returns as `section`.
 */
import {type LayoutChangeEvent, StyleSheet, View} from 'react-native'
import {GestureDetector} from 'react-native-gesture-handler'
import Animated, {useAnimatedStyle} from 'react-native-reanimated'
import {Tab} from '@/shell/controls/tab'
import {typography, useAppTheme} from '@/shell/theme'
import {type ExploreSection, exploreSections} from './explore-sections'
import {useHorizontalSteps} from './use-horizontal-steps'
import type {SectionRow} from './use-section-row'
import {FEED_WIDTH} from './waterfall-layout'

export type SectionTabsProps = {
  section: ExploreSection
  row: SectionRow
  onSection: (section: ExploreSection) => void
  onSectionStep: (step: 1 | -1) => void
}

/** The row that folds away while its list is scrolled down. */
export function SectionTabs({section, onSection, onSectionStep, row}: SectionTabsProps) {
  const {isDark} = useAppTheme()
  // `open` flips as soon as a change begins, while `progress` still runs for 200 or 260 ms. A row
  // that is folding thus already takes no presses or focus.
  const {open, progress, height} = row
  const steps = useHorizontalSteps(onSectionStep)
  // At progress 0.5 a row measured at 48 is 24 high and half transparent.
  const folded = useAnimatedStyle(() => ({height: progress.get() * height.get(), opacity: progress.get()}))
  function measure({nativeEvent}: LayoutChangeEvent) {
    // Rounding keeps fractions of a pixel from rewriting the shared height: 47.6 becomes 48, which
    // equals the starting value. A height of zero is ignored, or the row would open to nothing.
    const measured = Math.round(nativeEvent.layout.height)
    if (measured > 0 && measured !== height.get()) height.set(measured)
  }
  return (
    <Animated.View
      pointerEvents={open ? 'auto' : 'none'}
      aria-hidden={!open}
      style={[
        styles.row,
        {backgroundColor: isDark ? 'rgba(30,30,32,0.85)' : 'rgba(248,248,250,0.85)'},
        folded,
      ]}
    >
      <GestureDetector gesture={steps} touchAction="pan-y">
        <View accessibilityRole="tablist" onLayout={measure} style={styles.tabs}>
          {exploreSections.map((name) => (
            <Tab
              key={name}
              selected={name === section}
              line={line}
              nameStyle={styles.name}
              selectedWeight="600"
              // Five names in one row leave no room for larger ones.
              largest={1}
              // To the sides each would take from its neighbour.
              hitSlop={{top: 8, bottom: 8}}
              tabIndex={open ? 0 : -1}
              onPress={() => onSection(name)}
              style={styles.tab}
            >
              {name === '能力' ? '能力集' : name}
            </Tab>
          ))}
        </View>
      </GestureDetector>
    </Animated.View>
  )
}

const line = {width: 22, height: 2}

/**
 * The tabs are positioned absolutely and keep their own height while the row around them shrinks,
 * so a folded height is not what gets measured. The row's overflow cuts off the rest.
 */
const styles = StyleSheet.create({
  row: {overflow: 'hidden'},
  tabs: {
    position: 'absolute',
    top: 0,
    alignSelf: 'center',
    width: '100%',
    maxWidth: FEED_WIDTH,
    flexDirection: 'row',
    paddingHorizontal: 16,
  },
  tab: {flex: 1, gap: 5, paddingTop: 13, paddingBottom: 6},
  // On the smallest phones the longest name reaches into its neighbours' room.
  name: {minWidth: 61, textAlign: 'center', ...typography.tab},
})
