/*
 * Plays one release over the room. A single shared value runs from 0 to RUN_END, and both the
 * effect and the banner take their look from it, which keeps them in step. A new event id starts
 * the run again, and onFinished hears only of a run that got to its end.
 */
import {useEffect, useEffectEvent, useState} from 'react'
import {StyleSheet, Text, View} from 'react-native'
import Animated, {
  Easing,
  ReduceMotion,
  type SharedValue,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {scheduleOnRN} from 'react-native-worklets'
import {UserAvatar} from '@/shell/looks/user-avatar'
import {type} from '@/shell/theme'
import {TaskReleaseEffect} from './task-release-effect'
import {bannerStyle, layerInset, RUN_END, RUN_MS} from './task-release-motion'
import type {TaskReleaseEvent} from './use-task-releases'

/** Without it, whoever has switched off the system's motion would not see that there are new tasks. */
const course = {duration: RUN_MS, easing: Easing.linear, reduceMotion: ReduceMotion.Never}

/** The banner and the flying cards of a release. */
export function TaskReleaseLayer({event, onFinished}: {event: TaskReleaseEvent; onFinished: () => void}) {
  const {top, bottom} = useSafeAreaInsets()
  const now = useSharedValue(0)
  // A size to reckon with until onLayout has measured the layer.
  const [size, setSize] = useState({width: 360, height: 520})
  // Calls the newest onFinished without being a dependency of the effect, so a parent that passes
  // a new function at each render doesn't restart the run.
  const finish = useEffectEvent(onFinished)

  useEffect(() => {
    const end = () => finish()
    now.set(0)
    now.set(
      withTiming(RUN_END, course, (isOver) => {
        // A run cut short by the cleanup's set(0) arrives with isOver false and reports nothing.
        // The callback runs on the UI thread, so end has to be scheduled back.
        if (isOver) scheduleOnRN(end)
      }),
    )
    return () => now.set(0)
  }, [event.eventId, now])

  return (
    <>
      <View
        pointerEvents="none"
        style={[styles.layer, {top: top + layerInset.top, bottom: bottom + layerInset.bottom}]}
        onLayout={({nativeEvent: {layout}}) => {
          const {width, height} = layout
          // A side of 0 is passed over, because ringStyle divides by a radius made from both
          // sides. For an equal size the old object is returned, which spares a render.
          if (width && height) setSize((size) => (isSame(size, layout) ? size : {width, height}))
        }}
      >
        <TaskReleaseEffect event={event} now={now} size={size} />
      </View>
      <Banner {...event} now={now} />
    </>
  )
}

const isSame = (a: {width: number; height: number}, b: {width: number; height: number}) =>
  a.width === b.width && a.height === b.height

type BannerProps = Pick<TaskReleaseEvent, 'promoterName' | 'promoterAvatarUrl'> & {now: SharedValue<number>}

function Banner({promoterName, promoterAvatarUrl, now}: BannerProps) {
  // At 90 ms shown is 0.5: half opaque, 5 points above its place, at scale 0.98. From 1470 ms on
  // the banner is invisible, though still mounted.
  const motion = useAnimatedStyle(() => bannerStyle(now.get()))
  return (
    <Animated.View pointerEvents="none" style={[styles.banner, motion]}>
      <UserAvatar uri={promoterAvatarUrl} label={promoterName} size={52} />
      <View style={styles.words}>
        <Text numberOfLines={1} style={[type(17, '700'), styles.name]}>
          {promoterName}
        </Text>
        <Text style={[type(14), styles.line]}>正在投放推广任务</Text>
      </View>
    </Animated.View>
  )
}

const styles = StyleSheet.create({
  layer: {
    position: 'absolute',
    left: 0,
    right: 0,
    zIndex: 11,
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
  },
  banner: {
    position: 'absolute',
    top: '20%',
    left: '15%',
    width: '70%',
    zIndex: 12,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    padding: 12,
    borderRadius: 18,
    backgroundColor: 'rgba(20,24,22,0.78)',
  },
  words: {flex: 1, gap: 2},
  name: {color: '#FFFFFF'},
  line: {color: 'rgba(255,255,255,0.82)'},
})
