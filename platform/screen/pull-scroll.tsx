import type {ScrollViewProps} from 'react-native'
import {Gesture, GestureDetector} from 'react-native-gesture-handler'
import Animated, {useAnimatedScrollHandler, useSharedValue} from 'react-native-reanimated'

export type PullScrollProps = ScrollViewProps & {
  /** How far a finger has pulled it down from its top, as worklets. */
  onPull: (way: number) => void
  onRelease: (way: number, velocity?: number) => void
}

/** Scrolls, and hands on what pulls further than its top. */
export function PullScroll({onPull, onRelease, ...props}: PullScrollProps) {
  const offset = useSharedValue(0)
  const isPulled = useSharedValue(false)
  const onScroll = useAnimatedScrollHandler(({contentOffset}) => offset.set(contentOffset.y))
  const pull = Gesture.Pan()
    .activeOffsetY(8)
    .failOffsetX([-16, 16])
    .onStart(() => isPulled.set(offset.get() <= 0))
    .onUpdate(({translationY}) => {
      if (isPulled.get()) onPull(translationY)
    })
    .onEnd(({translationY, velocityY}) => {
      if (isPulled.get()) onRelease(translationY, velocityY)
    })
  return (
    // The scroll view would take the touch for itself.
    <GestureDetector gesture={Gesture.Simultaneous(pull, Gesture.Native())}>
      <Animated.ScrollView bounces={false} overScrollMode="never" onScroll={onScroll} {...props} />
    </GestureDetector>
  )
}
