/*
 * Plays one gift at a time as a show of flight, burst, action and exit, with a caption naming the
 * sender. GiftStage picks the event, and GiftShow draws it from four shared values that useShow
 * starts together on mount, each with its own delay. The animated styles only read those values,
 * so the timing lives entirely in useShow. The path of the gift and the flight of the dots come
 * from gift-motion.
 */
import {useEffect} from 'react'
import {StyleSheet, Text, View} from 'react-native'
import Animated, {
  cancelAnimation,
  Easing,
  interpolate,
  ReduceMotion,
  type SharedValue,
  useAnimatedStyle,
  useSharedValue,
  withDelay,
  withSpring,
  withTiming,
} from 'react-native-reanimated'
import type {GiftEvent} from '@/api/schema/gift'
import {Lottie} from '@/platform/screen/lottie'
import {radii, type} from '@/shell/theme'
import {giftAnimations} from './gift-animations'
import {type GiftMotion, giftMotion, giftTransform, type Particle, particlesOf} from './gift-motion'
import type {LottieDocument} from './lottie-drawing'

/** Plays the newest gift over the whole room, if it is one that can be drawn. */
export function GiftStage({gifts}: {gifts: GiftEvent[]}) {
  // An empty list gives undefined and nothing is drawn. The same happens when the newest gift has
  // no animation, even if an earlier one has.
  const event = gifts.at(-1)
  const animation = event && giftAnimations.get(event.giftId)
  // The key mounts a new show for each event. Without it, the same gift sent twice would keep its
  // finished values and not play again.
  return animation && <GiftShow key={event.eventId} animation={animation} event={event} />
}

const SIZE = 310
const particleLooks = {
  spark: {backgroundColor: '#FFFFFF', boxShadow: '0 0 8px #FFFFFF'},
  glow: {backgroundColor: '#FFFFFF', boxShadow: '0 0 8px #FFFFFF'},
  dust: {backgroundColor: '#B8B0A3', boxShadow: '0 0 4px rgba(184, 176, 163, 0.6)'},
  grain: {backgroundColor: '#F2D37A'},
}

/** A gift flies in, does what it is there for, and leaves upward. */
function GiftShow({animation, event}: {animation: LottieDocument; event: GiftEvent}) {
  const motion = giftMotion(event.giftId)
  const {entry, burst, action, exit} = useShow(motion)
  // The spring takes entry above 1, so the opacity is capped while the transform gets the raw
  // value and shows the overshoot.
  const object = useAnimatedStyle(() => ({
    opacity: Math.min(1, entry.get()) * (1 - exit.get()),
    transform: giftTransform(motion, {entry: entry.get(), action: action.get(), exit: exit.get()}),
  }))
  // The ring grows from about 60 to 393 points across, is brightest a fifth of the way through and
  // is gone at the end.
  const ring = useAnimatedStyle(() => ({
    opacity: interpolate(burst.get(), [0, 0.2, 0.7, 1], [0, 0.72, 0.2, 0]),
    transform: [{scale: interpolate(burst.get(), [0, 1], [0.25, 1.65])}],
  }))
  const shadow = useAnimatedStyle(() => ({
    opacity: 0.3 * entry.get(),
    transform: [{scaleX: interpolate(entry.get(), [0, 1], [0.2, 1])}],
  }))
  // Clamped, since entry starts below 0.55 and overshoots 1. The words are half visible at 0.775.
  const caption = useAnimatedStyle(() => ({
    opacity: interpolate(entry.get(), [0.55, 1], [0, 1], 'clamp'),
    transform: [{translateY: -25 * exit.get()}],
  }))
  return (
    <View style={styles.stage}>
      <Animated.View style={[styles.centred, styles.ring, asBitmap, ring]} />
      {particlesOf(motion).map((particle, index) => (
        <Dot key={index} particle={particle} look={particleLooks[motion.particles]} burst={burst} />
      ))}
      <Animated.View style={[styles.shadow, asBitmap, shadow]} />
      <Animated.View style={[asBitmap, object]}>
        <Lottie animation={animation} size={SIZE} />
      </Animated.View>
      <Animated.View style={[styles.caption, asBitmap, caption]}>
        <Text accessibilityLiveRegion="polite" numberOfLines={2} style={styles.words}>
          <Text style={styles.sender}>{event.senderName}</Text> 送出 {event.quantity} 个{event.giftName}
        </Text>
      </Animated.View>
    </View>
  )
}

type DotProps = {particle: Particle; look: object; burst: SharedValue<number>}

/**
 * Each dot is a component of its own because it needs its own animated style, and hooks may not be
 * called in a loop.
 */
function Dot({particle: {size, x, y}, look, burst}: DotProps) {
  const flight = useAnimatedStyle(() => {
    // All dots share one progress value and differ only in their end points. At 0.5 a dot is
    // halfway there, at about 0.79 of its size.
    const flown = burst.get()
    return {
      opacity: interpolate(flown, [0, 0.16, 0.72, 1], [0, 1, 0.6, 0]),
      transform: [
        {translateX: flown * x},
        {translateY: flown * y},
        {scale: interpolate(flown, [0, 0.2, 1], [0.2, 1.2, 0.1])},
      ],
    }
  })
  // The negative margin puts the centre of the dot, not its corner, on the middle of the stage: a
  // size of 8 gets -4.
  const circle = {width: size, height: size, borderRadius: size / 2, margin: -size / 2}
  return <Animated.View style={[styles.centred, circle, look, asBitmap, flight]} />
}

/** A browser would otherwise paint each of them anew in every frame. */
const asBitmap = {willChange: 'transform, opacity'} as object

const BURST_MS = 280
const BURSTING_MS = 1200
/**
 * The action starts at 1480 ms, just as the burst ends.
 */
const ACTION_MS = BURST_MS + BURSTING_MS
const HOLD_MS = 250

/** The gift comes and the burst goes off, then it acts, and after a moment it leaves. */
function useShow({action: kind}: GiftMotion) {
  const entry = useSharedValue(0)
  const burst = useSharedValue(0)
  const action = useSharedValue(0)
  const exit = useSharedValue(0)
  useEffect(() => {
    // The gift was paid for: without motion nobody would see it.
    const reduceMotion = ReduceMotion.Never
    // Both the delay and the timing take the setting, as each has its own.
    const after = (wait: number, duration: number, easing: (time: number) => number) =>
      withDelay(wait, withTiming(1, {duration, easing, reduceMotion}), reduceMotion)
    const acting = kind === 'drive' ? 1350 : 1050
    // The damping stays below critical, about 33.5 for the stiffer spring and 30.8 for driving, so
    // the gift always overshoots; the lower 16 makes a bounce swing further. It has settled long
    // before the action begins.
    entry.set(
      withSpring(1, {
        mass: 1,
        stiffness: kind === 'drive' ? 237.44 : 280.88,
        damping: kind === 'bounce' ? 16 : 22,
        reduceMotion,
      }),
    )
    burst.set(after(BURST_MS, BURSTING_MS, Easing.out(Easing.cubic)))
    action.set(after(ACTION_MS, acting, Easing.inOut(Easing.cubic)))
    // Most gifts leave at 2780 ms and are gone at 3260; one that drives acts 300 ms longer and is
    // gone at 3560.
    exit.set(after(ACTION_MS + acting + HOLD_MS, 480, Easing.in(Easing.cubic)))
    // Stops whatever still runs or waits when the show is replaced midway.
    return () => [entry, burst, action, exit].forEach(cancelAnimation)
  }, [kind, entry, burst, action, exit])
  return {entry, burst, action, exit}
}

/**
 * The stage lets touches through to the room and clips what starts outside it, such as a gift that
 * enters from far to the left.
 */
const styles = StyleSheet.create({
  stage: {
    ...StyleSheet.absoluteFill,
    zIndex: 13,
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
    pointerEvents: 'none',
  },
  centred: {position: 'absolute', left: '50%', top: '50%'},
  ring: {
    width: 238,
    height: 238,
    margin: -119,
    borderRadius: 119,
    borderWidth: 2,
    borderColor: 'rgba(255, 255, 255, 0.65)',
  },
  shadow: {
    position: 'absolute',
    top: '61%',
    width: 180,
    height: 26,
    borderRadius: 13,
    backgroundColor: '#000000',
    boxShadow: '0 6px 18px #000000',
  },
  caption: {
    position: 'absolute',
    top: '68%',
    maxWidth: '88%',
    paddingHorizontal: 18,
    paddingVertical: 9,
    borderRadius: radii.panel,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: 'rgba(255, 255, 255, 0.4)',
    backgroundColor: 'rgba(12, 12, 14, 0.72)',
  },
  words: {...type(16, '600'), color: '#FFFFFF', textAlign: 'center'},
  sender: {fontWeight: '800'},
})
