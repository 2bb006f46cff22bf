/*
 * Lays two rows of tabs over the explore lists, with a button at each end of the upper row. The
 * selected tabs belong to the caller: a press reports a name, a sideways swipe reports a step of 1
 * or -1, and the new selection comes back through the props. The row object carries the scroll
 * position, which fades the header's tint, and the progress and height by which the lower row
 * folds away. Those values are read in animated styles, so scrolling and folding need no React
 * render for each frame.
 */
import {useRouter} from 'expo-router'
import type {RefObject} from 'react'
import {type LayoutChangeEvent, Pressable, StyleSheet, Text, View} from 'react-native'
import {GestureDetector} from 'react-native-gesture-handler'
import Animated, {clamp, useAnimatedStyle} from 'react-native-reanimated'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {BlurredBackdrop} from '@/shell/blurred-backdrop'
import {Search} from '@/shell/icons/glyphs'
import {useAppTheme} from '@/shell/theme'
import {ChatBubbleIcon} from './chat-bubble-icon'
import {type ExploreSection, exploreSections} from './explore-sections'
import {useHorizontalSteps} from './horizontal-steps'
import type {SectionRow} from './use-section-row'
import {FEED_WIDTH} from './waterfall-layout'

/**
 * These names serve as keys, as values handed to onPrimary and, for the first, as the text shown.
 * PrimaryTabs compares the other two literally to draw them differently, so a changed name must be
 * changed there as well.
 */
export const primarySections = ['示例', '2 km', '城市'] as const
export type PrimarySection = (typeof primarySections)[number]

type ExploreHeaderProps = {
  primary: PrimarySection
  section: ExploreSection
  /**
   * Stands in for the name '城市' on its tab; onPrimary still receives '城市'.
   */
  placeLabel: string
  row: SectionRow
  blurTarget: RefObject<View | null>
  onPrimary: (primary: PrimarySection) => void
  onPrimaryStep: (step: 1 | -1) => void
  onSection: (section: ExploreSection) => void
  onSectionStep: (step: 1 | -1) => void
}

/** Floats over the lists: the assistant, the reach and the search; under them the row of sections. */
export function ExploreHeader({row, blurTarget, ...tabs}: ExploreHeaderProps) {
  const {isDark, colors} = useAppTheme()
  const {top} = useSafeAreaInsets()
  const router = useRouter()
  const {scrollY} = row
  // The tint is full at the top, half gone at 40 and gone from 80 on. The clamp keeps it at 1 when
  // a list is pulled below its top and scrollY turns negative.
  const backdrop = useAnimatedStyle(() => ({opacity: clamp(1 - scrollY.get() / 80, 0, 1)}))
  return (
    <View style={[styles.header, {paddingTop: top + 4}]}>
      <Animated.View
        pointerEvents="none"
        style={[
          StyleSheet.absoluteFill,
          {backgroundColor: isDark ? 'rgba(30,30,32,0.92)' : 'rgba(248,248,250,0.92)'},
          backdrop,
        ]}
      />
      <BlurredBackdrop
        blurTarget={blurTarget}
        intensity={65}
        tint={isDark ? 'systemUltraThinMaterialDark' : 'systemUltraThinMaterialLight'}
      />
      <View style={[styles.bar, {borderBottomColor: colors.separator}]}>
        <HeaderButton label="Wenlo AI：帮你找小活、估费用、看合约" onPress={() => router.push('/explore-ai')}>
          <ChatBubbleIcon size={24} color={colors.text} />
        </HeaderButton>
        <PrimaryTabs {...tabs} />
        <HeaderButton label="搜索任务、合约和活动" onPress={() => router.push('/explore-search')}>
          <Search size={21} color={colors.text} />
        </HeaderButton>
      </View>
      <SectionTabs {...tabs} row={row} />
    </View>
  )
}

type HeaderButtonProps = {label: string; onPress: () => void; children: React.ReactNode}

/**
 * The children are bare icons, so the label is what a screen reader has to announce.
 */
const HeaderButton = ({label, onPress, children}: HeaderButtonProps) => (
  <Pressable
    accessibilityLabel={label}
    accessibilityRole="button"
    onPress={onPress}
    style={({pressed}) => [styles.button, pressed && {opacity: 0.6}]}
  >
    {children}
  </Pressable>
)

/**
 * Both rows are given the same set of props and pick their own. The row object is left out here
 * because only SectionTabs needs it, and the blur target because only the header itself uses it.
 */
type TabsProps = Omit<ExploreHeaderProps, 'row' | 'blurTarget'>

function PrimaryTabs({primary, placeLabel, onPrimary, onPrimaryStep}: TabsProps) {
  const {colors} = useAppTheme()
  // The swipe covers the whole row, gaps included. On the web, pan-y leaves vertical drags to the
  // browser, so the page can still be scrolled from here.
  const steps = useHorizontalSteps(onPrimaryStep)
  return (
    <GestureDetector gesture={steps} touchAction="pan-y">
      <View accessibilityRole="tablist" style={styles.primaryTabs}>
        {primarySections.map((name) => {
          const selected = name === primary
          // The mark below the name is drawn for unselected tabs too, only transparent, so
          // selecting a tab does not change its height.
          return (
            <Pressable
              key={name}
              accessibilityRole="tab"
              accessibilityState={{selected}}
              aria-selected={selected}
              hitSlop={{top: 8, bottom: 8, left: 7, right: 7}}
              onPress={() => onPrimary(name)}
              style={styles.primaryTab}
            >
              <Text
                numberOfLines={1}
                maxFontSizeMultiplier={1.3}
                style={[
                  styles.primaryText,
                  selected ? {color: colors.text, fontWeight: '600'} : {color: colors.secondaryText},
                ]}
              >
                {name === '2 km' ? (
                  <>
                    2<Text style={styles.unit}> km</Text>
                  </>
                ) : name === '城市' ? (
                  placeLabel
                ) : (
                  name
                )}
              </Text>
              <View
                style={[styles.mark, {width: 24, backgroundColor: selected ? colors.tint : 'transparent'}]}
              />
            </Pressable>
          )
        })}
      </View>
    </GestureDetector>
  )
}

function SectionTabs({section, onSection, onSectionStep, row}: TabsProps & {row: SectionRow}) {
  const {colors, isDark} = useAppTheme()
  // The folding has two sides: progress and height drive the looks on the UI thread, while open is
  // a plain value that React uses for touches, focus and screen readers.
  const {open, progress, height} = row
  const steps = useHorizontalSteps(onSectionStep)
  // The row's natural height is 13 + 20 + 5 + 2 + 6 = 46, so at a progress of 0.5 the box is 23
  // high and half transparent.
  const folded = useAnimatedStyle(() => ({height: progress.get() * height.get(), opacity: progress.get()}))
  // Measures the inner row, not the box that folds. The row is positioned absolutely, so it keeps
  // its full height while the box around it shrinks; measuring the box would feed the folded
  // height back into the folding.
  function measure({nativeEvent}: LayoutChangeEvent) {
    const measured = Math.round(nativeEvent.layout.height)
    // A height of 0 is ignored because it would leave the box closed at any progress, and an
    // unchanged one is not written again.
    if (measured > 0 && measured !== height.get()) height.set(measured)
  }
  // The row stays mounted while folded, so its measured height remains known. It must then be
  // closed to touches, hidden from screen readers and, through focusable on each tab, skipped by
  // the keyboard.
  return (
    <Animated.View
      pointerEvents={open ? 'auto' : 'none'}
      aria-hidden={!open}
      style={[
        styles.sections,
        {backgroundColor: isDark ? 'rgba(30,30,32,0.85)' : 'rgba(248,248,250,0.85)'},
        folded,
      ]}
    >
      <GestureDetector gesture={steps} touchAction="pan-y">
        <View accessibilityRole="tablist" onLayout={measure} style={styles.sectionRow}>
          {exploreSections.map((name) => {
            // Selection and onSection use the name from the list, even for '能力', which is shown
            // with a longer label.
            const selected = name === section
            return (
              <Pressable
                key={name}
                accessibilityRole="tab"
                accessibilityState={{selected}}
                aria-selected={selected}
                hitSlop={{top: 8, bottom: 8, left: 10, right: 10}}
                focusable={open}
                onPress={() => onSection(name)}
                style={({pressed}) => [styles.section, pressed && {opacity: 0.55}]}
              >
                <Text
                  numberOfLines={1}
                  // Five names in one row leave no room for larger ones.
                  allowFontScaling={false}
                  style={[
                    styles.sectionText,
                    selected ? {color: colors.text, fontWeight: '600'} : {color: colors.secondaryText},
                  ]}
                >
                  {name === '能力' ? '能力集' : name}
                </Text>
                <View
                  style={[styles.mark, {width: 22, backgroundColor: selected ? colors.text : 'transparent'}]}
                />
              </Pressable>
            )
          })}
        </View>
      </GestureDetector>
    </Animated.View>
  )
}

/**
 * With five sections and 16 of padding on either side, a screen 320 wide leaves (320 - 32) / 5 =
 * 57.6 for each, less than the 61 the text asks for. From 337 on, the names fit their own room.
 */
const styles = StyleSheet.create({
  header: {position: 'absolute', top: 0, left: 0, right: 0, zIndex: 10},
  bar: {
    minHeight: 46,
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: 8,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  button: {width: 42, height: 42, alignItems: 'center', justifyContent: 'center'},
  primaryTabs: {flex: 1, flexDirection: 'row', justifyContent: 'center', gap: 14},
  // Wider only for a place whose name would be cut off.
  primaryTab: {minWidth: 48, flexShrink: 1, alignItems: 'center', gap: 4},
  primaryText: {fontSize: 16, lineHeight: 22, fontWeight: '400'},
  unit: {fontSize: 11, opacity: 0.6},
  mark: {height: 2, borderRadius: 1},
  sections: {overflow: 'hidden'},
  sectionRow: {
    position: 'absolute',
    top: 0,
    alignSelf: 'center',
    width: '100%',
    maxWidth: FEED_WIDTH,
    flexDirection: 'row',
    paddingHorizontal: 16,
  },
  section: {flex: 1, alignItems: 'center', gap: 5, paddingTop: 13, paddingBottom: 6},
  // On the smallest phones the longest name reaches into its neighbours' room.
  sectionText: {minWidth: 61, textAlign: 'center', fontSize: 15, lineHeight: 20, fontWeight: '500'},
})
