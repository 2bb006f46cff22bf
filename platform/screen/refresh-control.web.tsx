import {type ReactNode, useEffect, useEffectEvent, useRef} from 'react'
import {ActivityIndicator, type RefreshControlProps, StyleSheet, View} from 'react-native'
import Animated, {useAnimatedStyle, useSharedValue, withTiming} from 'react-native-reanimated'
import {followPulls} from './follow-pulls'

const SIZE = 40
/** How far down the spinner turns while the list loads. A finger has to pull it there. */
const REST = SIZE + 16
const FURTHEST = 2 * REST
/** The spinner lags behind the finger. */
const LAG = 0.5

/** Loads a list again that is pulled down at its top. React Native's ScrollView puts the list in as child. */
export function RefreshControl(props: RefreshControlProps & {children?: ReactNode}) {
  const {
    refreshing,
    onRefresh,
    progressViewOffset = 0,
    colors,
    tintColor = '#101722',
    style,
    children,
  } = props
  const frame = useRef<View>(null)
  const way = useSharedValue(0)

  const pull = useEffectEvent((pulled: number) => {
    if (!refreshing) way.set(Math.min(FURTHEST, pulled * LAG))
  })
  const release = useEffectEvent(() => {
    if (refreshing) return
    if (way.get() >= REST) onRefresh?.()
    way.set(withTiming(0))
  })
  useEffect(() => way.set(withTiming(refreshing ? REST : 0)), [refreshing, way])
  useEffect(() => {
    const list = (frame.current as unknown as HTMLElement).firstElementChild as HTMLElement
    const abort = new AbortController()
    followPulls(list, pull, release, abort.signal)
    return () => abort.abort()
  }, [])

  const place = useAnimatedStyle(() => ({
    display: way.get() > 0 ? 'flex' : 'none',
    opacity: Math.min(1, way.get() / REST),
    transform: [{translateY: way.get() - SIZE}, {rotate: `${4 * way.get()}deg`}],
  }))
  return (
    <View ref={frame} style={style}>
      {children}
      <Animated.View style={[styles.disc, {top: progressViewOffset}, place]}>
        <ActivityIndicator animating={refreshing} hidesWhenStopped={false} color={colors?.[0] ?? tintColor} />
      </Animated.View>
    </View>
  )
}

const styles = StyleSheet.create({
  disc: {
    position: 'absolute',
    alignSelf: 'center',
    width: SIZE,
    height: SIZE,
    borderRadius: SIZE / 2,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: '#FFFFFF',
    boxShadow: '0 1px 6px rgba(0,0,0,.24)',
    pointerEvents: 'none',
  },
})
