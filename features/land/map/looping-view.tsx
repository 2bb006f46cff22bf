/*
 * Moves its children along a way in an endless loop, reading place, scale and opacity for the
 * present phase within an animated style, so no render is needed per frame.
 */
import type {ReactNode} from 'react'
import type {StyleProp, ViewStyle} from 'react-native'
import Animated, {useAnimatedStyle} from 'react-native-reanimated'
import {useLoop} from './use-loop'
import {type Loop, momentOf} from './way'

export type LoopingViewProps = Loop & {style?: StyleProp<ViewStyle>; children: ReactNode}

/** Goes the same way again and again. */
export function LoopingView({way, duration, startAt = 0, inUse, style, children}: LoopingViewProps) {
  const phase = useLoop(duration, inUse)
  const moved = useAnimatedStyle(() => {
    // The remainder wraps the shifted phase: 0.8 with `startAt` 0.5 gives 0.3.
    const {x, y, scale, opacity} = momentOf(way, (phase.get() + startAt) % 1)
    return {opacity, transform: [{translateX: x}, {translateY: y}, {scale}]}
  })
  return (
    <Animated.View style={[style, moved]} renderToHardwareTextureAndroid>
      {children}
    </Animated.View>
  )
}
