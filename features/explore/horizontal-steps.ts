import {Gesture} from 'react-native-gesture-handler'
import {scheduleOnRN} from 'react-native-worklets'

const LEAST_TRAVEL = 36

/** A sideways swipe that moves one entry on (1) or back (-1). */
export const horizontalSteps = (onStep: (step: 1 | -1) => void) =>
  Gesture.Pan()
    .activeOffsetX([-18, 18])
    .failOffsetY([-24, 24])
    .onEnd(({translationX}) => {
      if (Math.abs(translationX) >= LEAST_TRAVEL) scheduleOnRN(onStep, translationX < 0 ? 1 : -1)
    })

/** The neighbour of an entry; the ends stay where they are. */
export const neighbour = <T>(entries: readonly T[], current: T, step: 1 | -1): T =>
  entries[entries.indexOf(current) + step] ?? current
