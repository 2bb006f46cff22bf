/*
 * Puts a scrolling page in a blur target and lays the title bar over it as a later sibling, so
 * content passes beneath the bar. The bar receives the target's ref, which tells it what to blur.
 * One bar height, worked out from the top inset, serves both the content's top padding and the
 * offset of the refresh spinner.
 */
import {BlurTargetView} from 'expo-blur'
import {cloneElement, type ReactNode, useRef} from 'react'
import {StyleSheet, View} from 'react-native'
import {KeyboardAwareScrollView, type KeyboardAwareScrollViewProps} from 'react-native-keyboard-controller'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {ExploreTitleBar, exploreTitleBarHeight} from './explore-title-bar'
import {useAppTheme} from './theme'
import {useGoBack} from './use-go-back'

type GlassScreenProps = KeyboardAwareScrollViewProps & {
  title: string
  onBack?: () => void
  leftAction?: ReactNode
  rightAction?: ReactNode
  backgroundColor?: string
  topSpacing?: number
}

/** A whole scrolling page under a title bar of glass. */
export function GlassScreen({
  title,
  onBack,
  leftAction,
  rightAction,
  backgroundColor,
  topSpacing = 0,
  contentContainerStyle,
  refreshControl,
  ...scroll
}: GlassScreenProps) {
  const goBack = useGoBack()
  const {colors} = useAppTheme()
  const insets = useSafeAreaInsets()
  const content = useRef<View>(null)
  const barHeight = exploreTitleBarHeight(insets.top)
  const own = StyleSheet.flatten(contentContainerStyle) ?? {}
  // A caller's bottom padding wins, the most specific key first, and 0 counts as given. Otherwise
  // an inset of 34 gives 50, and an inset of 0 gives the minimum of 40.
  const paddingBottom =
    own.paddingBottom ?? own.paddingVertical ?? own.padding ?? Math.max(40, insets.bottom + 16)
  return (
    <View style={[styles.fill, {backgroundColor: backgroundColor ?? colors.background}]}>
      <BlurTargetView ref={content} style={styles.fill}>
        <KeyboardAwareScrollView
          bottomOffset={20}
          {...scroll}
          // The spinner would turn unseen behind the bar.
          refreshControl={
            refreshControl &&
            cloneElement(refreshControl, {progressViewOffset: barHeight, ...refreshControl.props})
          }
          contentContainerStyle={[own, {paddingTop: barHeight + topSpacing, paddingBottom}]}
        />
      </BlurTargetView>
      <ExploreTitleBar
        title={title}
        onBack={onBack ?? goBack}
        leftAction={leftAction}
        rightAction={rightAction}
        blurTarget={content}
      />
    </View>
  )
}

const styles = StyleSheet.create({fill: {flex: 1}})
