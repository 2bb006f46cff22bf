/*
 * Puts a keyboard-aware scroll view inside a GlassPage. The props are split in two: those of the
 * frame go to the page, the rest to the scroll view. The page hands back the height of its bar,
 * which becomes the padding above the content.
 */
import {cloneElement} from 'react'
import {StyleSheet} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {KeyboardAwareScrollView, type KeyboardAwareScrollViewProps} from '@/platform/screen/keyboard'
import {GlassPage, type GlassPageProps} from './glass-page'

type Frame = Omit<GlassPageProps, 'children'>
type GlassScreenProps = KeyboardAwareScrollViewProps & Frame & {topSpacing?: number}

/** A page that scrolls as a whole. */
export function GlassScreen({
  title,
  titleIcon,
  onBack,
  backAccessibilityLabel,
  leftAction,
  rightAction,
  backgroundColor,
  footer,
  over,
  topSpacing = 0,
  contentContainerStyle,
  refreshControl,
  ...scroll
}: GlassScreenProps) {
  const {bottom} = useSafeAreaInsets()
  const own = StyleSheet.flatten(contentContainerStyle) ?? {}
  // All of them, since whatever is left out here would be lost in the scroll view.
  const frame: {[Key in keyof Required<Frame>]: Frame[Key]} = {
    title,
    titleIcon,
    onBack,
    backAccessibilityLabel,
    leftAction,
    rightAction,
    backgroundColor,
    footer,
    over,
  }
  // The caller's closest setting wins, even a zero. With none given, a bottom inset of 34 leaves
  // 50, and no inset leaves 40.
  const paddingBottom = own.paddingBottom ?? own.paddingVertical ?? own.padding ?? Math.max(40, bottom + 16)
  // The caller's scroll props can replace the two defaults ahead of them, but not the top padding,
  // which is changed through topSpacing. A progressViewOffset already set on the refresh control
  // is kept.
  return (
    <GlassPage {...frame}>
      {(barHeight) => (
        <KeyboardAwareScrollView
          bottomOffset={20}
          keyboardShouldPersistTaps="handled"
          {...scroll}
          // The spinner would turn unseen behind the bar.
          refreshControl={
            refreshControl &&
            cloneElement(refreshControl, {progressViewOffset: barHeight, ...refreshControl.props})
          }
          contentContainerStyle={[own, {paddingTop: barHeight + topSpacing, paddingBottom}]}
        />
      )}
    </GlassPage>
  )
}
