/*
 * Shows an offer's photos as pages to swipe, with a counter, and lets them recede as the page
 * scrolls. The vertical scroll offset comes in through collapse and drives three animated styles:
 * a shift of the whole header, a veil in the background colour and a blurred layer. The horizontal
 * position is separate: it is read through useScrollRest and sets the number in the counter.
 */
import {BlurTargetView} from 'expo-blur'
import {useRef, useState} from 'react'
import {Pressable, ScrollView, StyleSheet, Text, useWindowDimensions, View} from 'react-native'
import Animated, {Extrapolation, interpolate, useAnimatedStyle} from 'react-native-reanimated'
import {smallCopy} from '@/api/schema/media'
import type {Picture} from '@/features/media/view/task-media'
import {useScrollRest} from '@/features/media/view/use-scroll-rest'
import {BlurredBackdrop} from '@/shell/looks/blurred-backdrop'
import {PatientImage} from '@/shell/looks/patient-image'
import {PAGE_WIDTH} from '@/shell/pages/page-column'
import {type, useAppTheme} from '@/shell/theme'
import type {Collapse} from './use-ability-scroll'

/**
 * Each photo has this height as well as the header, so the two cannot drift apart.
 */
export const PHOTO_HEIGHT = 330
/** A wide window shows only a strip of a photo. Here most people keep their heads. */
const aboveMiddle = {left: '50%', top: '40%'} as const

/**
 * onOpen gets no index, so the tapped photo and the counter open the gallery in the same way.
 */
type PhotoHeaderProps = {photos: Picture[]; collapse: Collapse; onOpen: () => void}

/** The photos of an offer, to leaf through. They stay behind and blur as the page is scrolled over them. */
export function PhotoHeader({photos, collapse, onOpen}: PhotoHeaderProps) {
  const {colors, isDark} = useAppTheme()
  const {width} = useWindowDimensions()
  // Ties the blurred layer to the photos it blurs. That layer lies beside the target and not
  // within it, or it would be part of its own source.
  const target = useRef<View>(null)
  const [page, setPage] = useState(0)
  // A page is as wide as the window, so the nearest whole number of widths is the page: with a
  // width of 400, an offset of 790 gives 1.975 and so page 2, counted from 0.
  const rest = useScrollRest((offset) => setPage(Math.round(offset / width)))
  const {offset, start} = collapse
  // The steps must rise for interpolate, so a small start is lifted to 19, just above the fixed
  // 18. A start of 0 gives 0, 18, 19, 89 and a start of 200 gives 0, 18, 200, 270.
  const steps = [0, 18, Math.max(19, start), Math.max(19, start) + 70]
  // At an offset of 100 the header is moved down by 35, which makes it lag behind the content. A
  // pull beyond the top has a negative offset and moves nothing.
  const shift = useAnimatedStyle(() => ({transform: [{translateY: Math.max(0, offset.get()) * 0.35}]}))
  // The strength of the blur is fixed and just the opacity of its layer changes, reaching 1 at the
  // last step.
  const blur = useAnimatedStyle(() => ({
    opacity: interpolate(offset.get(), steps, [0, 0.42, 0.82, 1], Extrapolation.CLAMP),
  }))
  // Runs on the same steps as the blur but ends at 0.46, so the veil tones the photos down without
  // covering them.
  const fade = useAnimatedStyle(() => ({
    opacity: interpolate(offset.get(), steps, [0, 0.18, 0.34, 0.46], Extrapolation.CLAMP),
  }))

  // The order is the stacking: photos, shade, veil, blur, and the counter on top, where it stays
  // sharp. The three layers between let touches through, without which neither swipe nor tap would
  // reach the photos. The counter is capped by the number of photos, in case the list shrinks: on
  // the fifth page with three left, it reads 3/3.
  return (
    <Animated.View style={[styles.header, shift]}>
      <BlurTargetView ref={target} style={StyleSheet.absoluteFill}>
        <ScrollView horizontal pagingEnabled showsHorizontalScrollIndicator={false} {...rest}>
          {photos.map((photo, index) => (
            <Pressable
              key={index}
              accessibilityRole="button"
              accessibilityLabel="打开图片库"
              onPress={onOpen}
              style={{width, height: PHOTO_HEIGHT}}
            >
              <PatientImage
                source={photo}
                // Its card has shown that one already.
                placeholder={typeof photo === 'string' ? smallCopy(photo) : undefined}
                placeholderContentFit="cover"
                contentFit="cover"
                contentPosition={width > PAGE_WIDTH ? aboveMiddle : 'center'}
                style={StyleSheet.absoluteFill}
              />
            </Pressable>
          ))}
        </ScrollView>
      </BlurTargetView>
      <View pointerEvents="none" style={[StyleSheet.absoluteFill, styles.shade]} />
      <Animated.View
        pointerEvents="none"
        style={[StyleSheet.absoluteFill, {backgroundColor: colors.background}, fade]}
      />
      <Animated.View pointerEvents="none" style={[StyleSheet.absoluteFill, blur]}>
        <BlurredBackdrop blurTarget={target} intensity={100} tint={isDark ? 'dark' : 'light'} />
      </Animated.View>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel="打开图片库"
        hitSlop={8}
        onPress={onOpen}
        style={styles.counter}
      >
        <Text style={styles.count}>
          {Math.min(page + 1, photos.length)}/{photos.length}
        </Text>
      </Pressable>
    </Animated.View>
  )
}

/**
 * Digits of equal width keep the counter from changing its size as the pages go by.
 */
const styles = StyleSheet.create({
  header: {height: PHOTO_HEIGHT, overflow: 'hidden'},
  shade: {backgroundColor: 'rgba(0, 0, 0, 0.06)'},
  counter: {
    position: 'absolute',
    right: 16,
    bottom: 36,
    minHeight: 30,
    justifyContent: 'center',
    paddingHorizontal: 12,
    borderRadius: 15,
    backgroundColor: 'rgba(0, 0, 0, 0.55)',
  },
  count: {...type(14, '600'), color: '#FFFFFF', fontVariant: ['tabular-nums']},
})
