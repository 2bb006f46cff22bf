/*
 * Lays a title bar over the top of a page in layers: a blurred backdrop, a translucent film that
 * evens out its colour, a hairline at the lower edge, and the controls. Its height comes from
 * exploreTitleBarHeight, which the page also uses to keep its content clear of the bar.
 */
import type {ReactNode, RefObject} from 'react'
import {StyleSheet, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {IconButton} from '@/shell/controls/icon-button'
import {ArrowLeft} from '@/shell/icons/glyphs'
import {BlurredBackdrop} from '@/shell/looks/blurred-backdrop'
import {CappedText} from '@/shell/looks/capped-text'
import {useAppTheme} from '@/shell/theme'

type ExploreTitleBarProps = {
  title?: string
  titleIcon?: ReactNode
  onBack?: () => void
  /**
   * Takes the place of the back button, and onBack is then never called.
   */
  leftAction?: ReactNode
  rightAction?: ReactNode
  /**
   * The view that holds the content beneath. On Android, without it, the backdrop is a plain
   * surface instead of a blur.
   */
  blurTarget?: RefObject<View | null>
  backAccessibilityLabel?: string
  /** Without effect: the bar looks the same over every page and at every scroll position. */
  backgroundColor?: string
  scrollOffset?: unknown
}

/**
 * The bar and the space left free for it must agree, so both take their height from here. A top
 * inset of 47 gives 103. Of the 56 points below the inset, 6 above and 6 below the controls leave
 * 44, the least height of a slot.
 */
export const exploreTitleBarHeight = (topInset: number) => topInset + 56

/** Floats over the top of a scrolling screen and blurs what passes beneath. */
export function ExploreTitleBar({
  title,
  titleIcon,
  onBack,
  leftAction,
  rightAction,
  blurTarget,
  backAccessibilityLabel = '返回探索',
}: ExploreTitleBarProps) {
  const {colors, isDark} = useAppTheme()
  const {top} = useSafeAreaInsets()
  // With box-none the containers take no touches themselves, so between the controls a finger
  // still reaches the content beneath.
  return (
    <View pointerEvents="box-none" style={[styles.bar, {height: exploreTitleBarHeight(top)}]}>
      <BlurredBackdrop blurTarget={blurTarget} />
      <View
        pointerEvents="none"
        style={[
          StyleSheet.absoluteFill,
          {backgroundColor: isDark ? 'rgba(22, 22, 24, 0.38)' : 'rgba(255, 255, 255, 0.80)'},
        ]}
      />
      <View pointerEvents="none" style={[styles.hairline, {backgroundColor: colors.separator}]} />
      <View pointerEvents="box-none" style={[styles.controls, {top: top + 6}]}>
        {leftAction ? (
          <View style={styles.slot}>{leftAction}</View>
        ) : (
          <IconButton label={backAccessibilityLabel} hitSlop={12} onPress={onBack}>
            <ArrowLeft size={21} color={colors.text} />
          </IconButton>
        )}
        <View pointerEvents="none" style={styles.middle}>
          {titleIcon}
          <CappedText
            role="heading"
            numberOfLines={1}
            largest={1.5}
            style={[styles.title, {color: colors.text}]}
          >
            {title}
          </CappedText>
        </View>
        <View pointerEvents="box-none" style={styles.slot}>
          {rightAction}
        </View>
      </View>
    </View>
  )
}

/**
 * In a browser BarOver puts the bar ahead of the content, so zIndex is what keeps it on top there.
 * A slot stays 44 wide even when empty, which holds the title in the middle opposite a left action
 * of that width. A long title shrinks and is cut off before it can push the icon aside.
 */
const styles = StyleSheet.create({
  bar: {position: 'absolute', top: 0, left: 0, right: 0, zIndex: 100, elevation: 100},
  hairline: {position: 'absolute', left: 0, right: 0, bottom: 0, height: StyleSheet.hairlineWidth},
  controls: {
    position: 'absolute',
    left: 10,
    right: 10,
    bottom: 6,
    flexDirection: 'row',
    alignItems: 'center',
  },
  slot: {minWidth: 44, minHeight: 44, alignItems: 'center', justifyContent: 'center'},
  middle: {flex: 1, flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 6},
  title: {flexShrink: 1, fontSize: 16, lineHeight: 22, fontWeight: '500', letterSpacing: 0.1},
})
