/*
 * Draws the bar fixed at the top of the explore page, with its two icon buttons, the primary tabs
 * and the row of sections. Being positioned absolutely, it takes no room in the layout, so lists
 * beneath must leave space for it. The scroll position comes in through row and thins the veil
 * over the blurred backdrop.
 */
import {useRouter} from 'expo-router'
import type {RefObject} from 'react'
import {StyleSheet, View} from 'react-native'
import Animated, {clamp, useAnimatedStyle} from 'react-native-reanimated'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {IconButton} from '@/shell/controls/icon-button'
import {ChatBubbleIcon} from '@/shell/icons/chat-bubble-icon'
import {Search} from '@/shell/icons/glyphs'
import {BlurredBackdrop} from '@/shell/looks/blurred-backdrop'
import {useAppTheme} from '@/shell/theme'
import {PrimaryTabs, type PrimaryTabsProps} from './primary-tabs'
import {SectionTabs, type SectionTabsProps} from './section-tabs'

type ExploreHeaderProps = PrimaryTabsProps & SectionTabsProps & {blurTarget: RefObject<View | null>}

/** Floats over the lists: the assistant, the reach and the search; under them the row of sections. */
export function ExploreHeader({row, blurTarget, ...tabs}: ExploreHeaderProps) {
  // row is taken out of the props because only SectionTabs and the veil need it; the remaining tab
  // props go to both tab components.
  const {isDark, colors} = useAppTheme()
  const {top} = useSafeAreaInsets()
  const router = useRouter()
  // The veil's opacity falls from 1 at the top to 0.94 at 40 points and 0.88 from 80 on. The clamp
  // holds it at 1 when the list is pulled down below zero.
  const {scrollY} = row
  // It never clears up altogether: a picture of the other scheme beneath would swallow the words.
  const veil = useAnimatedStyle(() => ({opacity: 1 - 0.12 * clamp(scrollY.get() / 80, 0, 1)}))
  return (
    <View style={[styles.header, {paddingTop: top + 4}]}>
      <BlurredBackdrop blurTarget={blurTarget} />
      <Animated.View
        pointerEvents="none"
        style={[
          StyleSheet.absoluteFill,
          {backgroundColor: isDark ? 'rgba(30,30,32,0.92)' : 'rgba(248,248,250,0.92)'},
          veil,
        ]}
      />
      <View style={[styles.bar, {borderBottomColor: colors.separator}]}>
        <IconButton
          label="Wenlo AI：帮你找小活、估费用、看合约"
          onPress={() => router.push('/explore-ai')}
          style={styles.button}
        >
          <ChatBubbleIcon size={24} color={colors.text} />
        </IconButton>
        <PrimaryTabs {...tabs} />
        <IconButton
          label="搜索任务、合约和活动"
          onPress={() => router.push('/explore-search')}
          style={styles.button}
        >
          <Search size={21} color={colors.text} />
        </IconButton>
      </View>
      <SectionTabs {...tabs} row={row} />
    </View>
  )
}

const styles = StyleSheet.create({
  header: {position: 'absolute', top: 0, left: 0, right: 0, zIndex: 10},
  bar: {
    minHeight: 46,
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: 8,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  button: {width: 42, height: 42},
})
