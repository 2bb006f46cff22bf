/*
 * Shows an example note on a dark panel with a line moving over it, then a hint and two buttons.
 * Both buttons end in the same pick callback, with true for the camera and false for the album.
 * The moving line keeps its own animation state and knows nothing of the buttons.
 */
import {useEffect} from 'react'
import {StyleSheet, Text, View} from 'react-native'
import Animated, {
  Easing,
  useAnimatedStyle,
  useReducedMotion,
  useSharedValue,
  withRepeat,
  withTiming,
} from 'react-native-reanimated'
import {PublishPrimary, PublishSecondary} from '@/shell/controls/publish-buttons'
import {radii, type} from '@/shell/theme'
import {PublishInfo} from './publish-info'

/**
 * The lines serve as their own React keys, so no two may be equal.
 */
const note = ['找两个人明天收玉米', '预计需要一天', '每人二百元', '李家村东头', '电话：13800000000']

/** Shows what a note should say before it is photographed. */
export function Photo({pick}: {pick: (camera: boolean) => void}) {
  return (
    <View style={styles.page}>
      <View style={styles.camera}>
        <View style={styles.paper}>
          {note.map((line) => (
            <Text key={line} style={[type(17), styles.line]}>
              {line}
            </Text>
          ))}
        </View>
        <ScanLine />
      </View>
      <PublishInfo title="纸上最好写清楚" copy="做什么、什么时候、多少钱、地点和联系电话。" />
      <PublishPrimary label="拍照并识别" icon="camera.fill" press={() => pick(true)} />
      <PublishSecondary label="从相册选择" press={() => pick(false)} />
    </View>
  )
}

/**
 * How far the line moves down, in layout units. It begins at 24% of the 330 high panel, about 79,
 * and so turns round at about 199.
 */
const TRAVEL = 120

function ScanLine() {
  const isStill = useReducedMotion()
  // With reduced motion the line rests halfway, at 60, instead of at its upper end.
  const offset = useSharedValue(isStill ? TRAVEL / 2 : 0)
  // A repeat count of -1 goes on without end, and true runs every second pass backwards: 1200 ms
  // down, 1200 ms up, with no jump between.
  useEffect(() => {
    if (isStill) return
    const easing = Easing.inOut(Easing.ease)
    offset.set(withRepeat(withTiming(TRAVEL, {duration: 1200, easing}), -1, true))
  }, [isStill, offset])
  const motion = useAnimatedStyle(() => ({transform: [{translateY: offset.get()}]}))
  return <Animated.View style={[styles.scan, motion]} />
}

const styles = StyleSheet.create({
  page: {gap: 15},
  camera: {
    height: 330,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radii.card,
    backgroundColor: '#22262B',
    overflow: 'hidden',
  },
  paper: {
    gap: 8,
    paddingHorizontal: 26,
    paddingVertical: 24,
    backgroundColor: '#FBF8EE',
    transform: [{rotate: '-2deg'}],
  },
  line: {color: '#30343A'},
  scan: {
    position: 'absolute',
    top: '24%',
    left: 24,
    right: 24,
    height: 2,
    backgroundColor: '#7CF0B8',
    boxShadow: '0 0 12px #7CF0B8',
    pointerEvents: 'none',
  },
})
