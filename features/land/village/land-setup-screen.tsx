/*
 * Fills the screen with one of three bodies under a back button: a spinner while the land loads,
 * an error with a retry, or a page with a village drawing above the caller's choice. The drawing
 * shrinks in a short window or above a keyboard, which moves the choice. Its measured top is
 * therefore kept in a ref, and the page scrolls there again after a layout or when the parent asks
 * through the handle.
 */
import {type ReactNode, type Ref, useEffect, useImperativeHandle, useRef} from 'react'
import {ActivityIndicator, ScrollView, StyleSheet, Text, useWindowDimensions, View} from 'react-native'
import Animated, {
  cancelAnimation,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import Svg from 'react-native-svg'
import {VillageMarker} from '@/features/land/map/village-marker'
import {dragClosesKeyboard, KeyboardAvoidingView, useIsKeyboardOpen} from '@/platform/screen/keyboard'
import {Button} from '@/shell/controls/button'
import {TextButton} from '@/shell/controls/text-button'
import {pageColumn} from '@/shell/pages/page-column'
import {type, useAppTheme} from '@/shell/theme'

/** Below the drawing a small phone has no room left. */
export type LandSetupHandle = {scrollToChoice: () => void}

type LandSetupScreenProps = {
  ref?: Ref<LandSetupHandle>
  /** What is still to be chosen before there is a map. */
  children?: ReactNode
  loading: boolean
  /** Why the land can't be read. */
  error?: string | null
  isRetrying: boolean
  onRetry: () => void
  onClose: () => void
}

/** Stands in the map's place until the land is read and has its village. */
export function LandSetupScreen({
  ref,
  children,
  loading,
  error,
  isRetrying,
  onRetry,
  onClose,
}: LandSetupScreenProps) {
  const {colors} = useAppTheme()
  const {top, bottom} = useSafeAreaInsets()
  // The limit for a small screen grows with the text size: at a font scale of 1 the drawing
  // shrinks below a height of 670, at 1.5 below 745.
  const {height, fontScale} = useWindowDimensions()
  const isTyping = useIsKeyboardOpen()
  // Otherwise a small phone would show only the end of the drawing above the choice.
  const isSmall = isTyping || height < 520 + 150 * fontScale
  const page = useRef<ScrollView>(null)

  const choiceTop = useRef(0)
  // With room for all of it nothing scrolls. Above a keyboard a small phone has room for the choice only.
  const showChoice = (animated: boolean) => page.current?.scrollTo({y: choiceTop.current, animated})
  // The handle reads both refs when it is called, so it uses the latest measure. While the spinner
  // or the error is shown there is no scroll view, and the call does nothing.
  useImperativeHandle(ref, () => ({scrollToChoice: () => showChoice(true)}))

  return (
    <View style={[styles.screen, {paddingTop: top, paddingBottom: isTyping ? 0 : bottom}]}>
      <TextButton label="返回" onPress={onClose} style={styles.back} />
      {loading ? (
        <View style={styles.middle}>
          <ActivityIndicator size="large" color={colors.secondaryText} />
          <Text style={[type(16), {color: colors.secondaryText}]}>正在读取土地信息…</Text>
        </View>
      ) : error ? (
        <View style={styles.middle}>
          <Text style={[type(20, '700'), styles.centred, {color: colors.text}]}>土地信息暂时无法读取</Text>
          <Text selectable style={[type(16), styles.centred, {color: colors.secondaryText}]}>
            {error}
          </Text>
          <Button label="重试读取" busy={isRetrying} onPress={onRetry} style={styles.retry} />
        </View>
      ) : (
        <KeyboardAvoidingView behavior="height" style={styles.fill}>
          <ScrollView
            ref={page}
            keyboardShouldPersistTaps="handled"
            {...dragClosesKeyboard}
            showsVerticalScrollIndicator={false}
            onLayout={() => showChoice(false)}
            contentContainerStyle={[styles.content, isTyping && styles.contentTyping]}
          >
            <Village small={isSmall} />
            <View style={isSmall ? styles.smallGap : styles.gap} />
            <View
              style={styles.choice}
              onLayout={({nativeEvent}) => {
                const {y} = nativeEvent.layout
                // A choice that only changes its height keeps its top, and the page must not jump
                // under the person then.
                if (y === choiceTop.current) return
                // Stored before the scroll, which reads it. When the keyboard opens on a tall
                // phone, the least room above the choice falls from 88 + 336 + 28 = 452 to 12 +
                // 144 + 16 = 172, so the old offset would lie too far down.
                choiceTop.current = y
                showChoice(false)
              }}
            >
              {children}
            </View>
          </ScrollView>
        </KeyboardAvoidingView>
      )}
    </View>
  )
}

/** Rises into its place when it comes. */
function Village({small}: {small: boolean}) {
  const {isDark} = useAppTheme()
  const shown = useSharedValue(0)
  // Runs once per mount: `small` is no dependency, so a keyboard that opens midway changes the
  // size without starting the rise again.
  useEffect(() => {
    shown.set(withTiming(1, {duration: 1600}))
    return () => cancelAnimation(shown)
  }, [shown])
  // Halfway, at 0.5, the drawing is half transparent, 12 below its place and at 0.94 of its size.
  const rising = useAnimatedStyle(() => ({
    opacity: shown.get(),
    transform: [{translateY: (1 - shown.get()) * 24}, {scale: 0.88 + 0.12 * shown.get()}],
  }))
  return (
    <Animated.View pointerEvents="none" style={[small ? styles.smallVillage : styles.village, rising]}>
      <Svg width="100%" height="100%" viewBox="-200 -180 400 480">
        <VillageMarker x={0} y={0} name="我的村庄" dark={isDark} isHome />
      </Svg>
    </Animated.View>
  )
}

/**
 * Both village sizes keep the 5:6 shape of the 400 by 480 view box, so the drawing fills them.
 * `content` grows to the page's height, which lets the gaps push the choice down.
 */
const styles = StyleSheet.create({
  screen: {flex: 1},
  fill: {flex: 1},
  back: {alignSelf: 'flex-start', paddingHorizontal: 20},
  middle: {flex: 1, alignItems: 'center', justifyContent: 'center', gap: 14, padding: 32},
  centred: {textAlign: 'center'},
  retry: {minWidth: 160, paddingHorizontal: 24},
  content: {
    ...pageColumn,
    flexGrow: 1,
    alignItems: 'center',
    paddingHorizontal: 20,
    paddingBottom: 24,
  },
  contentTyping: {paddingBottom: 12},
  choice: {width: '100%'},
  village: {width: 280, height: 336, marginTop: 88},
  smallVillage: {width: 120, height: 144, marginTop: 12},
  gap: {flexGrow: 1, minHeight: 28},
  smallGap: {flexGrow: 1, minHeight: 16},
})
