import type {ReactNode} from 'react'
import {StyleSheet, View} from 'react-native'
import {Gesture, GestureDetector} from 'react-native-gesture-handler'
import {useSharedValue} from 'react-native-reanimated'
import {scheduleOnRN} from 'react-native-worklets'

type SwipeBackGestureProps = {
  children?: ReactNode
  onSwipeBack: () => void
  enabled?: boolean
  /** Height of a strip at the bottom whose controls keep their drags. */
  bottomExclusion?: number
  /** What lies in it can be swiped to the left. */
  hasPages?: boolean
}

/** A browser keeps for itself those swipes that may scroll. It takes two words, unlike the type. */
const swipesLeft = 'pan-y pan-right' as 'pan-y'

/** Goes back when its content is swiped to the right. */
export function SwipeBackGesture({
  children,
  onSwipeBack,
  enabled = true,
  bottomExclusion = 0,
  hasPages = false,
}: SwipeBackGestureProps) {
  // The gesture's own translation begins where it became active, not where the finger touched down.
  const touchedDownAt = useSharedValue(0)
  const pan = Gesture.Pan()
    .enabled(enabled)
    .activeOffsetX(28)
    .failOffsetY([-20, 20])
    .hitSlop({bottom: -bottomExclusion})
    .onBegin(({absoluteX}) => touchedDownAt.set(absoluteX))
    .onEnd(({absoluteX, velocityX}) => {
      if (absoluteX - touchedDownAt.get() >= 72 || velocityX >= 650) scheduleOnRN(onSwipeBack)
    })
  return (
    <GestureDetector gesture={pan} touchAction={hasPages ? swipesLeft : 'pan-y'}>
      <View style={styles.fill}>{children}</View>
    </GestureDetector>
  )
}

const styles = StyleSheet.create({fill: {flex: 1}})
