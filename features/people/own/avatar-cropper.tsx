/*
 * Lets a photo be dragged and pinched under a fixed circle and hands over a way to cut out what
 * the circle shows. The gestures write to one shared `place`, which `nearestPlace` keeps within
 * bounds, and the photo's style follows it without a render. Saving reads the same `place` through
 * `avatarCut`, so the picture on screen and the cut rest on the same numbers. While `saving` is
 * set, both gestures and the reset button are off, which keeps the place still.
 */
import {Image} from 'expo-image'
import {StyleSheet, Text, useWindowDimensions, View} from 'react-native'
import {Gesture, GestureDetector} from 'react-native-gesture-handler'
import Animated, {useAnimatedStyle, useSharedValue, withTiming} from 'react-native-reanimated'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {type Media, saveAsJpeg} from '@/platform/camera/media'
import {Button} from '@/shell/controls/button'
import {IconButton} from '@/shell/controls/icon-button'
import {SymbolView} from '@/shell/icons/symbol-view'
import {radii, type} from '@/shell/theme'
import {Window} from '@/shell/windows/window'
import {avatarCut, fittingScale, nearestPlace, type Place} from './avatar-cut'

/**
 * The cut is square, so one number serves as width and height of the saved picture, in pixels and
 * not in points.
 */
const SIDE_PIXELS = 768
const SHADE = 0.68
/**
 * Both the place at the start and the one that the reset button goes back to.
 */
const middle: Place = {x: 0, y: 0, zoom: 1}

type AvatarCropperProps = {
  /** It tells nobody any more where it was taken. */
  photo: Media
  saving: boolean
  onCancel: () => void
  /**
   * Gets the function and not a finished file, so the owner chooses when the cutting starts and
   * can set `saving` around it.
   */
  onSave: (cutOut: () => Promise<string>) => void
}

/** Lets the person choose the part of a photo that their circle shows. */
export function AvatarCropper({photo, saving, onCancel, onSave}: AvatarCropperProps) {
  const {top, bottom} = useSafeAreaInsets()
  const {width: window} = useWindowDimensions()
  // Leaves 24 points on either side, up to a circle of 360: a window of 390 gives 342, one of 500
  // gives 360.
  const circle = Math.min(window - 48, 360)
  const canvas = {width: window, height: circle + 150}
  const size = {width: photo.width, height: photo.height}
  // A photo of 4000 by 3000 under a circle of 342 gets 0.114 and is laid out at 456 by 342: the
  // shorter side fits exactly, the longer one sticks out.
  const scale = fittingScale(size, circle)
  const place = useSharedValue(middle)
  // The place when the fingers came down. Gestures report their movement from that moment on, so
  // they are reckoned from here.
  const start = useSharedValue(middle)
  const shade = useSharedValue(SHADE)

  // Run by the pan alone, yet the pinch depends on it too, for the zoom it starts from. The shade
  // fades so that the whole photo can be seen while it is moved.
  const begin = () => {
    'worklet'
    start.set(place.get())
    shade.set(withTiming(0, {duration: 180}))
  }
  const end = () => {
    'worklet'
    shade.set(withTiming(SHADE, {duration: 520}))
  }
  const pan = Gesture.Pan()
    .enabled(!saving)
    .minDistance(0)
    .onBegin(begin)
    .onUpdate(({translationX, translationY}) => {
      // `translationX` is the whole way since the start; added to the current `place` it would
      // count again at each update. The zoom does come from `place`, because a pinch may be
      // changing it at the same time.
      const {x, y} = start.get()
      place.set(nearestPlace(size, circle, {...place.get(), x: x + translationX, y: y + translationY}))
    })
    .onFinalize(end)
  // Starting at zoom 2, fingers spread to 1.5 times give 3; `nearestPlace` stops at 4. It also
  // pulls the photo back in when shrinking would bare part of the circle. `scale` here is the
  // gesture's and hides the outer one.
  const pinch = Gesture.Pinch()
    .enabled(!saving)
    .onUpdate(({scale}) =>
      place.set(nearestPlace(size, circle, {...place.get(), zoom: start.get().zoom * scale})),
    )
  // Moving stands before scaling, so x and y stay in screen points at any zoom, as `avatarCut`
  // takes them.
  const photoStyle = useAnimatedStyle(() => {
    const {x, y, zoom} = place.get()
    return {transform: [{translateX: x}, {translateY: y}, {scale: zoom}]}
  })
  const shadeStyle = useAnimatedStyle(() => ({opacity: shade.get()}))

  /** What the circle shows. A photo that can't be cut is sent as a whole. */
  async function cutOut() {
    const cut = avatarCut(size, circle, place.get())
    try {
      return (await saveAsJpeg(photo.uri, {cut, width: SIDE_PIXELS, height: SIDE_PIXELS})).uri
    } catch (error) {
      console.warn('[profile] avatar not cut', error)
      return photo.uri
    }
  }

  // All around the circle, however far the photo reaches.
  const edge = canvas.height
  // The shade is a hollow frame whose border does the covering. A circle of 342 makes the canvas
  // 492 high and the frame 342 + 2 × 492 = 1326 wide, which leaves a hole of exactly 342.
  const frame = {width: circle + 2 * edge, height: circle + 2 * edge, borderWidth: edge}
  return (
    <Window open onClose={onCancel} aria-label="调整头像">
      <View style={[styles.page, {paddingTop: top + 8, paddingBottom: Math.max(16, bottom)}]}>
        <View style={styles.head}>
          <Text role="heading" style={[type(20, '700'), styles.white]}>
            调整头像
          </Text>
          <IconButton label="重置头像位置" disabled={saving} onPress={() => place.set(withTiming(middle))}>
            <SymbolView name="arrow.counterclockwise" size={22} tintColor="#FFFFFF" />
          </IconButton>
        </View>
        <View style={styles.middle}>
          <GestureDetector gesture={Gesture.Simultaneous(pan, pinch)}>
            <View accessible accessibilityLabel="头像显示区域" style={[styles.canvas, canvas]}>
              <Animated.View style={photoStyle}>
                <Image
                  source={photo.uri}
                  allowDownscaling={false}
                  style={{width: size.width * scale, height: size.height * scale}}
                />
              </Animated.View>
              <Animated.View pointerEvents="none" style={[styles.shade, frame, shadeStyle]} />
              <View pointerEvents="none" style={[styles.circle, {width: circle, height: circle}]} />
            </View>
          </GestureDetector>
          <Text style={[type(15), styles.hint]}>按住拖动照片，双指缩放</Text>
        </View>
        <View style={styles.buttons}>
          <Button
            label="取消"
            icon={<SymbolView name="xmark" size={18} tintColor="#FFFFFF" />}
            fill="rgba(255, 255, 255, 0.16)"
            color="#FFFFFF"
            disabled={saving}
            onPress={onCancel}
            style={styles.cancel}
          />
          <Button
            label="使用此头像"
            icon={<SymbolView name="checkmark" size={18} tintColor="#111827" />}
            fill="#FFFFFF"
            color="#111827"
            busy={saving}
            onPress={() => onSave(cutOut)}
            style={styles.use}
          />
        </View>
      </View>
    </Window>
  )
}

/**
 * `shade` has the colour of the page, so the covered part of the photo sinks into the background.
 */
const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: '#0C0C0C'},
  head: {flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', paddingHorizontal: 18},
  white: {color: '#FFFFFF'},
  middle: {flex: 1, justifyContent: 'center', gap: 16},
  canvas: {alignItems: 'center', justifyContent: 'center', overflow: 'hidden'},
  shade: {position: 'absolute', borderRadius: radii.round * 9, borderColor: '#0C0C0C'},
  circle: {
    position: 'absolute',
    borderRadius: radii.round,
    borderWidth: 1.5,
    borderColor: 'rgba(255, 255, 255, 0.72)',
  },
  hint: {color: 'rgba(255, 255, 255, 0.72)', textAlign: 'center'},
  buttons: {flexDirection: 'row', gap: 12, paddingHorizontal: 18},
  cancel: {paddingHorizontal: 22},
  use: {flex: 1},
})
