/*
 * Draws a header that floats over a scrolling page and turns from loose buttons into a bar. The
 * scroll hook supplies `collapse`, whose `progress` runs from 0 to 1. The animated styles read it
 * on the UI thread, so fading and sliding need no React render. A pressed tab goes the other way,
 * through `onChoose` with the key of its section. The header and each `RoundButton` in it need the
 * same `collapse`, or they change out of step.
 */
import type {ReactNode} from 'react'
import {StyleSheet, Text, View} from 'react-native'
import Animated, {Extrapolation, interpolate, useAnimatedStyle} from 'react-native-reanimated'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {IconButton} from '@/shell/controls/icon-button'
import {Tab} from '@/shell/controls/tab'
import {ArrowLeft} from '@/shell/icons/glyphs'
import {useGoBack} from '@/shell/pages/use-go-back'
import {radii, type, useAppTheme} from '@/shell/theme'
import {type AbilitySection, abilitySections, type Collapse} from './use-ability-scroll'

/** The lower edge of what stays when the photos have gone. */
export const pinnedHeaderBottom = (topInset: number) => topInset + 120

type PinnedHeaderProps = {
  title: string
  /**
   * Compared with the keys of `abilitySections`, not with the labels that are drawn.
   */
  active: AbilitySection
  onChoose: (section: AbilitySection) => void
  collapse: Collapse
  /** Round buttons at the right. */
  children: ReactNode
}

/** Buttons over the photos, which become a bar with the title and the sections as the page is scrolled. */
export function PinnedHeader({title, active, onChoose, collapse, children}: PinnedHeaderProps) {
  const {colors} = useAppTheme()
  const {top} = useSafeAreaInsets()
  const goBack = useGoBack()
  const {progress} = collapse
  // Opaque from a progress of 0.2 on, which is 14 units of scrolling past `start` (0.2 of 70). The
  // clamp holds it at 1 from there.
  const surface = useAnimatedStyle(() => ({
    opacity: interpolate(progress.get(), [0, 0.2], [0, 1], Extrapolation.CLAMP),
  }))
  // Fades over the whole way, so the title is still faint when the ground behind it is already
  // opaque.
  const compactTitle = useAnimatedStyle(() => ({opacity: progress.get()}))
  // The tabs come down into place while they appear: at a progress of 0.5 they stand 5 units too
  // high, at 1 exactly in place.
  const tabs = useAnimatedStyle(() => ({
    opacity: interpolate(progress.get(), [0, 0.2], [0, 1], Extrapolation.CLAMP),
    // Unseen, they must leave touches to the photos beneath them.
    pointerEvents: progress.get() > 0 ? 'auto' : 'none',
    transform: [{translateY: 10 * (progress.get() - 1)}],
  }))

  // Later siblings lie above earlier ones: ground, title, tabs, then buttons. The frame has the
  // bar's full height from the start, so `box-none` is needed to let touches between the buttons
  // reach the page below.
  return (
    <View pointerEvents="box-none" style={[styles.header, {height: pinnedHeaderBottom(top)}]}>
      <Animated.View
        pointerEvents="none"
        style={[StyleSheet.absoluteFill, {backgroundColor: colors.background}, surface]}
      />
      <Animated.View pointerEvents="none" style={[styles.title, {top: top + 8}, compactTitle]}>
        <Text numberOfLines={1} style={[styles.titleText, {color: colors.text}]}>
          {title}
        </Text>
      </Animated.View>
      <Animated.View
        role="tablist"
        style={[styles.tabs, {top: top + 76, borderBottomColor: colors.separator}, tabs]}
      >
        {Object.entries(abilitySections).map(([key, label]) => (
          <Tab
            key={key}
            selected={key === active}
            line={line}
            nameStyle={type(16)}
            selectedWeight="800"
            largest={1.2}
            onPress={() => onChoose(key as AbilitySection)}
            style={styles.tab}
          >
            {label}
          </Tab>
        ))}
      </Animated.View>
      <View pointerEvents="box-none" style={[styles.actions, {top: top + 10}]}>
        <RoundButton label="返回" collapse={collapse} onPress={goBack}>
          <ArrowLeft size={22} color={colors.text} />
        </RoundButton>
        <View pointerEvents="box-none" style={styles.right}>
          {children}
        </View>
      </View>
    </View>
  )
}

type RoundButtonProps = {
  label: string
  onPress: () => void
  disabled?: boolean
  collapse: Collapse
  children: ReactNode
}

/** Needs its round ground over photos only. */
export function RoundButton({label, onPress, disabled, collapse, children}: RoundButtonProps) {
  const {colors} = useAppTheme()
  const {progress} = collapse
  // Needs no clamp, since `progress` stays within 0 and 1. At 0.35 the ground has an opacity of
  // 0.72 and a scale of about 0.89; at 1 it is gone, and the icon stands on the bar alone.
  const ground = useAnimatedStyle(() => ({
    opacity: interpolate(progress.get(), [0, 0.35, 1], [1, 0.72, 0]),
    transform: [{scale: 1 - 0.32 * progress.get()}],
  }))
  return (
    <IconButton label={label} disabled={disabled} hitSlop={4} onPress={onPress} style={styles.round}>
      <Animated.View style={[styles.ground, {backgroundColor: colors.surface}, ground]} />
      {/* A view of its own lies above the ground, which a bare drawing does not in a browser. */}
      <View>{children}</View>
    </IconButton>
  )
}

const line = {width: 36, height: 3}

/**
 * These numbers depend on each other. Tabs at 76 with a height of 44 end at the 120 of
 * `pinnedHeaderBottom`. The title's right edge of 112 leaves room for two round buttons: 18 + 42 +
 * 10 + 42.
 */
const styles = StyleSheet.create({
  header: {position: 'absolute', top: 0, left: 0, right: 0},
  title: {position: 'absolute', left: 64, right: 112, height: 46, justifyContent: 'center'},
  titleText: type(17, '700'),
  tabs: {
    position: 'absolute',
    left: 0,
    right: 0,
    height: 44,
    paddingLeft: 12,
    flexDirection: 'row',
    gap: 6,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  // A phone narrower than usual brings them closer together.
  tab: {flexBasis: 48, flexShrink: 1, justifyContent: 'flex-end', gap: 7},
  actions: {position: 'absolute', left: 18, right: 18, flexDirection: 'row', justifyContent: 'space-between'},
  right: {flexDirection: 'row', gap: 10},
  round: {width: 42, height: 42},
  ground: {...StyleSheet.absoluteFill, borderRadius: radii.round},
})
