import {Gesture} from 'react-native-gesture-handler'
import {useSharedValue} from 'react-native-reanimated'
import {scheduleOnRN} from 'react-native-worklets'

const LEAST_TRAVEL = 36

/** A sideways swipe that moves one entry on (1) or back (-1). */
export function useHorizontalSteps(onStep: (step: 1 | -1) => void) {
  // The gesture's own translation leaves out the way to where it became active.
  const touchedDownAt = useSharedValue(0)
  return Gesture.Pan()
    .activeOffsetX([-18, 18])
    .failOffsetY([-24, 24])
    .onBegin(({absoluteX}) => touchedDownAt.set(absoluteX))
    .onEnd(({absoluteX}, isComplete) => {
      const travel = absoluteX - touchedDownAt.get()
      if (isComplete && Math.abs(travel) >= LEAST_TRAVEL) scheduleOnRN(onStep, travel < 0 ? 1 : -1)
    })
}

/** The neighbour of an entry; the ends stay where they are. */
export const neighbour = <T>(entries: readonly T[], current: T, step: 1 | -1): T =>
  entries[entries.indexOf(current) + step] ?? current
