import {StyleSheet, View} from 'react-native'
import {REACH, useAwaitedTap} from './last-touch'

/** Lies for a moment where a finger has just opened something: its second tap was not meant for what came up there. */
export function SecondTapCover() {
  const finger = useAwaitedTap(({touch}) => touch?.finger)
  if (!finger) return null
  return (
    <View
      // A phone leaves out views that show nothing.
      collapsable={false}
      aria-hidden
      // Nobody else shall take it for the newest touch.
      onTouchStart={(event) => event.stopPropagation()}
      style={[styles.cover, {left: finger.x - REACH, top: finger.y - REACH}]}
    />
  )
}

const styles = StyleSheet.create({
  cover: {
    position: 'absolute',
    width: 2 * REACH,
    height: 2 * REACH,
    // A phone's gestures reach through a view that has no colour. Nobody sees this one.
    backgroundColor: '#00000001',
    // In a browser two taps select the words beside it.
    userSelect: 'none',
  },
})
