import {type ReactNode, useLayoutEffect} from 'react'
import {type GestureResponderEvent, StyleSheet, View} from 'react-native'
import {Gesture, GestureDetector} from 'react-native-gesture-handler'
import Animated, {clamp, useAnimatedStyle, useSharedValue} from 'react-native-reanimated'
import {scheduleOnRN} from 'react-native-worklets'
import {selectionHaptic} from '@/shell/controls/selection-haptic'
import {type DecorationPlace, fractionOf, type Size} from './card-layout'
import type {LiveTransform} from './cover-transform'

type CoverDecorationProps = DecorationPlace & {
  areaWidth: number
  areaHeight: number
  /** By how much the whole card is scaled. */
  zoom?: number
  label: string
  /** Keeps its upper left corner in place when it is scaled: larger words would else begin outside of the card. */
  growsFromStart?: boolean
  rotation?: number
  scale?: number
  /** Stacking order among the decorations. */
  layer?: number
  selected?: boolean
  /** Takes the place of rotation and scale on the selected decoration. */
  liveTransform?: LiveTransform
  onSelect?: () => void
  onEdit?: () => void
  onMove?: (left: number, top: number) => void
  children: ReactNode
}

/** One decoration at its place on the card. It can be picked up when somebody listens. */
export function CoverDecoration(props: CoverDecorationProps) {
  const {
    left,
    top,
    width,
    height,
    areaWidth,
    areaHeight,
    growsFromStart,
    rotation = 0,
    scale = 1,
    layer = 1,
  } = props
  const roomX = Math.max(0, areaWidth - width)
  const roomY = Math.max(0, areaHeight - height)
  const rest = {left: left * roomX, top: top * roomY}
  if (props.onSelect || props.onEdit || props.onMove)
    return <MovableDecoration {...props} {...{roomX, roomY, rest, rotation, scale, layer}} />
  const turned = {transform: turnAndScale(rotation, scale, growsFromStart ? {width, height} : undefined)}
  return <View style={[styles.box, rest, {width, height, zIndex: layer}, turned]}>{props.children}</View>
}

/** A box that grows from its start is moved along its own edges, however it is turned. */
function turnAndScale(rotation: number, scale: number, box?: Size) {
  'worklet'
  return [
    {rotate: `${rotation}deg`},
    {translateX: box ? ((scale - 1) * box.width) / 2 : 0},
    {translateY: box ? ((scale - 1) * box.height) / 2 : 0},
    {scale},
  ]
}

type MovableDecorationProps = CoverDecorationProps & {
  roomX: number
  roomY: number
  rest: {left: number; top: number}
  rotation: number
  scale: number
  layer: number
}

function MovableDecoration({
  roomX,
  roomY,
  rest,
  width,
  height,
  rotation,
  scale,
  layer,
  label,
  growsFromStart,
  zoom = 1,
  selected = false,
  liveTransform,
  onSelect,
  onEdit,
  onMove,
  children,
}: MovableDecorationProps) {
  const {left: restX, top: restY} = rest
  const x = useSharedValue(restX)
  const y = useSharedValue(restY)
  const startX = useSharedValue(0)
  const startY = useSharedValue(0)
  const dragged = useSharedValue(false)

  useLayoutEffect(() => {
    x.set(restX)
    y.set(restY)
  }, [restX, restY, x, y])

  const pickUp = () => {
    onSelect?.()
    selectionHaptic()
  }
  const drop = (left: number, top: number) => {
    onSelect?.()
    onMove?.(left, top)
  }
  const release = (event: GestureResponderEvent) => {
    // A browser would go on to click what the tap has opened under the finger.
    event.preventDefault()
    onSelect?.()
  }
  const edit = () => {
    onSelect?.()
    onEdit?.()
  }

  const drag = Gesture.Pan()
    .activateAfterLongPress(300)
    .maxPointers(1)
    .onStart(() => {
      startX.set(x.get())
      startY.set(y.get())
      dragged.set(true)
      scheduleOnRN(pickUp)
    })
    .onUpdate(({translationX, translationY}) => {
      x.set(clamp(startX.get() + translationX / zoom, 0, roomX))
      y.set(clamp(startY.get() + translationY / zoom, 0, roomY))
    })
    .onEnd(() => scheduleOnRN(drop, fractionOf(x.get(), roomX), fractionOf(y.get(), roomY)))
    .onFinalize((_, success) => {
      dragged.set(false)
      if (success) return
      x.set(restX)
      y.set(restY)
    })
  const tap = Gesture.Tap()
    .maxDuration(250)
    .onEnd((_, success) => {
      if (success) scheduleOnRN(edit)
    })

  const look = useAnimatedStyle(() => ({
    zIndex: dragged.get() ? 10 : layer,
    backgroundColor: dragged.get() ? '#FFFFFF30' : 'transparent',
    transform: [
      {translateX: x.get() - restX},
      {translateY: y.get() - restY},
      ...turnAndScale(
        liveTransform ? liveTransform.angle.get() : rotation,
        liveTransform ? liveTransform.scale.get() : scale,
        growsFromStart ? {width, height} : undefined,
      ),
    ],
  }))
  const frame = useAnimatedStyle(() => ({
    borderColor: selected || dragged.get() ? '#287B64' : 'transparent',
  }))

  return (
    <GestureDetector gesture={Gesture.Exclusive(drag, tap)}>
      <Animated.View
        accessible
        accessibilityRole="button"
        accessibilityLabel={label}
        accessibilityHint="长按拖动，选中后双指缩放或旋转"
        accessibilityActions={[{name: 'activate', label: '选择并编辑'}]}
        onAccessibilityAction={edit}
        onTouchEnd={release}
        style={[styles.box, styles.framed, rest, {width, height}, look]}
      >
        {children}
        {/* Lies over the content, which so keeps the size that it has on a card at rest. */}
        <Animated.View style={[StyleSheet.absoluteFill, styles.framed, styles.frame, frame]} />
      </Animated.View>
    </GestureDetector>
  )
}

const styles = StyleSheet.create({
  box: {position: 'absolute'},
  framed: {borderRadius: 8},
  frame: {borderWidth: 1, pointerEvents: 'none'},
})
