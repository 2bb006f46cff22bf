import {StyleSheet, View} from 'react-native'
import {SAME_PLACE, useAwaitedTap} from './last-touch'

/** Lies for a moment where a finger has just opened something: its second tap was not meant for what came up there. */
export function SecondTapCover() {
  const place = useAwaitedTap(({touch}) => touch?.place)
  if (!place) return null
  return (
    <View
      // A phone leaves out views that show nothing.
      collapsable={false}
      aria-hidden
      // Nobody else shall take it for the newest touch.
      onTouchStart={(event) => event.stopPropagation()}
      style={[styles.cover, {left: place.x - SAME_PLACE, top: place.y - SAME_PLACE}]}
    />
  )
}

const styles = StyleSheet.create({
  cover: {
    position: 'absolute',
    width: 2 * SAME_PLACE,
    height: 2 * SAME_PLACE,
    // A phone's gestures reach through a view that has no colour. Nobody sees this one.
    backgroundColor: '#00000001',
    // In a browser two taps select the words beside it.
    userSelect: 'none',
  },
})
