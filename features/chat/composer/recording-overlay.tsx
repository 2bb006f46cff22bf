/*
 * Draws the picture of a running recording: a dark shade over the screen and a sheet at its bottom
 * with an arc, moving bars, the seconds and a hint. It records nothing and decides nothing;
 * `cancelled` and `durationMillis` come from the parent, and each change of them redraws the
 * sheet. The shade is cut to fit the sheet's round corners, so both are computed from the same
 * height and corner. The arc animates by itself between two scales whenever `cancelled` flips.
 */
import {BlurView} from 'expo-blur'
import {type RefObject, useEffect, useState} from 'react'
import {StyleSheet, Text, useWindowDimensions, View} from 'react-native'
import Animated, {
  FadeIn,
  FadeOut,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import Svg, {Path} from 'react-native-svg'
import {blurOf} from '@/shell/looks/blurred-backdrop'
import {type, useAppTheme} from '@/shell/theme'

const SHEET_HEIGHT = 344
/**
 * Rounds the sheet and cuts the shade. With two different values a gap or a dark rim would show at
 * the corners.
 */
const CORNER = 30
const ARC_HEIGHT = 162
const ARC_NORMAL_SCALE = 0.85
const ARC_CANCELLED_SCALE = 0.7
const WARNING = '#F04461'
/**
 * The bars' indexes, 0 to 40, made once as they serve as keys and as phase.
 */
const BARS = Array.from({length: 41}, (_, bar) => bar)

type RecordingOverlayProps = {
  cancelled: boolean
  durationMillis: number
  blurTarget?: RefObject<View | null>
}

/** Covers the screen while a finger speaks. It takes no touches: the finger stays with the strip beneath. */
export function RecordingOverlay({cancelled, durationMillis, blurTarget}: RecordingOverlayProps) {
  const {colors, isDark} = useAppTheme()
  const {bottom} = useSafeAreaInsets()
  const {width, height: windowHeight} = useWindowDimensions()
  // The window's height serves until the first layout tells the overlay's own, which may be
  // smaller.
  const [height, setHeight] = useState(windowHeight)
  const blur = blurTarget && blurOf(blurTarget)
  const sheetHeight = SHEET_HEIGHT + bottom
  // With a height of 800 and an inset of 34 the sheet takes 378 and starts at 422. An overlay
  // lower than the sheet gives 0, never a negative path.
  const top = Math.max(0, height - sheetHeight)
  // Reaches one corner below the sheet's top and curves back around it. For a width of 400 and a
  // top of 422 it runs down to 452, arcs to (370, 422), goes left to 30 and arcs down to (0, 452).
  const shade =
    `M0 0H${width}V${top + CORNER}A${CORNER} ${CORNER} 0 0 0 ${width - CORNER} ${top}` +
    `H${CORNER}A${CORNER} ${CORNER} 0 0 0 0 ${top + CORNER}Z`

  return (
    <Animated.View
      pointerEvents="none"
      entering={FadeIn.duration(160)}
      exiting={FadeOut.duration(140)}
      onLayout={({nativeEvent}) => setHeight(nativeEvent.layout.height)}
      style={styles.overlay}
    >
      <Svg width={width} height={top + CORNER} style={styles.shade}>
        <Path d={shade} fill="#000000" fillOpacity={0.55} />
      </Svg>
      <View
        style={[
          styles.sheet,
          {height: sheetHeight},
          !blur && {backgroundColor: isDark ? colors.elevated : '#F3F4F6'},
        ]}
      >
        {!!blur && (
          <BlurView
            intensity={65}
            tint={isDark ? 'dark' : 'light'}
            {...blur}
            style={StyleSheet.absoluteFill}
          />
        )}
        {!!blur && (
          <View
            style={[
              StyleSheet.absoluteFill,
              {backgroundColor: isDark ? 'rgba(17, 17, 17, 0.55)' : 'rgba(255, 255, 255, 0.6)'},
            ]}
          />
        )}
        <Arc cancelled={cancelled} />
        <Text style={[type(20, '500'), {color: colors.text}]}>请说出你的问题…</Text>
        <View style={styles.wave}>
          {BARS.map((bar) => (
            <View
              key={bar}
              style={[
                styles.bar,
                cancelled
                  ? {height: 6, backgroundColor: colors.separator}
                  : {height: barHeight(bar, durationMillis), backgroundColor: colors.text},
              ]}
            />
          ))}
        </View>
        <Text style={[type(15, '600'), {color: colors.text}]}>{Math.floor(durationMillis / 1000)}s</Text>
        <Text
          accessibilityLiveRegion="polite"
          style={[type(15), {color: cancelled ? WARNING : colors.secondaryText}]}
        >
          {cancelled ? '松手取消' : '松手发送，上滑取消'}
        </Text>
      </View>
    </Animated.View>
  )
}

/**
 * Follows the clock and not the loudness: each bar is a sine of the time, shifted by its index.
 * The second sine makes the middle swing wider. Bar 0 moves between 7 and 15, bar 20 up to about
 * 27, which stays within the wave's 32.
 */
const barHeight = (bar: number, ms: number) =>
  7 + Math.abs(Math.sin(ms / 190 + 0.65 * bar)) * (8 + 12 * Math.sin((Math.PI * bar) / BARS.length))

/** The edge of a large disc, which sinks and loses its glow when a release would cancel. */
function Arc({cancelled}: {cancelled: boolean}) {
  const {colors, isDark} = useAppTheme()
  const {bottom} = useSafeAreaInsets()
  // A width of 400 gives 150 + (40000 + 6400 - 22500) / 140, rounded up to a radius of 321.
  const {width} = useWindowDimensions()
  // The circle through both ends of the window's width that rises 70 points between them.
  const radius = Math.ceil(150 + (width ** 2 / 4 + 6400 - 22500) / 140)
  const scale = useSharedValue(ARC_NORMAL_SCALE)
  useEffect(() => {
    scale.set(withTiming(cancelled ? ARC_CANCELLED_SCALE : ARC_NORMAL_SCALE, {duration: 150}))
  }, [cancelled, scale])
  // Scaling works from the centre, so half of the lost height is added as a shift downwards, or
  // the foot would rise too. At 0.85 that is 162 × 0.15 / 2 = 12.15 points, at 0.7 it is 24.3.
  const squashed = useAnimatedStyle(() => ({
    transform: [{translateY: (ARC_HEIGHT * (1 - scale.get())) / 2}, {scaleY: scale.get()}],
  }))
  // Runs from 1 at the normal scale to 0 at the cancelled one; halfway, at 0.775, it is 0.5.
  const glowing = useAnimatedStyle(() => ({
    opacity: Math.min(
      1,
      Math.max(0, (scale.get() - ARC_CANCELLED_SCALE) / (ARC_NORMAL_SCALE - ARC_CANCELLED_SCALE)),
    ),
  }))
  // The box begins 24 points left of the window, hence the 24 that puts the disc back in the
  // middle. The 40 above it leave room for the glow.
  const disc = {
    top: 40,
    left: width / 2 + 24 - radius,
    width: 2 * radius,
    height: 2 * radius,
    borderRadius: radius,
    backgroundColor: colors.background,
  }
  const glow = isDark ? 'rgba(140, 184, 245, 0.55)' : 'rgba(49, 94, 154, 0.35)'
  // Two equal discs: the lower one carries the glow and fades, the upper one stays, so the arc
  // itself doesn't vanish.
  return (
    <View style={[styles.arcBox, {height: ARC_HEIGHT + bottom}]}>
      <Animated.View style={[StyleSheet.absoluteFill, squashed]}>
        <Animated.View style={[styles.disc, disc, {boxShadow: `0 0 32px 4px ${glow}`}, glowing]} />
        <View style={[styles.disc, disc]} />
      </Animated.View>
    </View>
  )
}

const styles = StyleSheet.create({
  // Above the title bar, too.
  overlay: {...StyleSheet.absoluteFill, zIndex: 200, elevation: 200},
  shade: {position: 'absolute', top: 0, left: 0},
  sheet: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    alignItems: 'center',
    gap: 14,
    paddingTop: 34,
    borderTopLeftRadius: CORNER,
    borderTopRightRadius: CORNER,
    overflow: 'hidden',
  },
  wave: {height: 32, flexDirection: 'row', alignItems: 'center', gap: 3},
  bar: {width: 3, borderRadius: 2},
  arcBox: {position: 'absolute', left: -24, right: -24, bottom: 0, overflow: 'hidden'},
  disc: {position: 'absolute'},
})
