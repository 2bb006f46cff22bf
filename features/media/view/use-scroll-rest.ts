import type {NativeScrollEvent, NativeSyntheticEvent} from 'react-native'

/** For a list whose pages are swiped sideways: tells the offset at which it comes to rest. */
export const useScrollRest = (onRest: (offset: number) => void) => ({
  onMomentumScrollEnd: ({nativeEvent}: NativeSyntheticEvent<NativeScrollEvent>) =>
    onRest(nativeEvent.contentOffset.x),
})
