/*
 * Shows a post that is only words, centred on a plain page, with its body in a box of at most half
 * the page's height. While the page is active, a frame loop moves the box on by a fraction of a
 * point at a time until the end of the text. Position, sizes and touch state live in one ref, so
 * neither the loop nor the scroll events cause a render. The handlers fill that ref, and the loop
 * reads it on each frame. With reduced motion switched on the loop never starts, and the reader
 * scrolls by hand.
 */
import {useEffect, useEffectEvent, useRef} from 'react'
import {
  type LayoutChangeEvent,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  ScrollView,
  StyleSheet,
  Text,
  View,
} from 'react-native'
import {useReducedMotion} from 'react-native-reanimated'
import {type} from '@/shell/theme'

type TextOnlyCanvasProps = {
  active: boolean
  title: string
  body: string
  height: number
  /** How much of the page something else covers at its top and at its foot. */
  above: number
  below: number
}

const GAP = 18
/** Points a second: some seven characters, as old people read. */
const SPEED = 12
/**
 * The wait before the text first moves, counted from when the page becomes active.
 */
const BEFORE_MS = 1000
const AFTER_TOUCH_MS = 2500
/** A late frame moves the text no further than this. */
const LONGEST_FRAME_MS = 34

/** A post without a picture. What is longer than its place scrolls by itself. */
export function TextOnlyCanvas({active, title, body, height, above, below}: TextOnlyCanvasProps) {
  // Everything but the ref is spread onto the ScrollView, so the hook's other keys must be valid
  // props of it.
  const {area, ...follow} = useSlowScroll(active)
  return (
    <View style={[styles.page, {paddingTop: above, paddingBottom: below + GAP}]}>
      <Text style={styles.label}>乡里此刻</Text>
      {!!title && (
        <Text numberOfLines={2} style={styles.title}>
          {title}
        </Text>
      )}
      <ScrollView
        ref={area}
        nestedScrollEnabled
        directionalLockEnabled
        showsVerticalScrollIndicator={false}
        style={[styles.area, {maxHeight: height * 0.5}]}
        {...follow}
      >
        <Text style={styles.body}>{body}</Text>
      </ScrollView>
    </View>
  )
}

function useSlowScroll(active: boolean) {
  const area = useRef<ScrollView>(null)
  const still = useReducedMotion()
  const scroll = useRef({offset: 0, content: 0, seen: 0, isTouched: false, resumeAt: 0})

  // As an effect event it can be called from the loop without being a dependency of the effect
  // that runs it.
  const move = useEffectEvent((elapsed: number) => {
    const {offset, content, seen, isTouched, resumeAt} = scroll.current
    // Text of 500 points in a box of 300 ends at 200. Text that fits gives 0, and so does a box
    // not yet measured for content, so nothing moves.
    const end = Math.max(0, content - seen)
    if (isTouched || performance.now() < resumeAt || offset >= end) return
    // At 16 ms a frame this adds 0.192 points. The sum is kept here with its fraction, as steps
    // this small would be lost if a rounded position were read back.
    scroll.current.offset = Math.min(end, offset + (SPEED * elapsed) / 1000)
    area.current?.scrollTo({y: scroll.current.offset, animated: false})
  })
  useEffect(() => {
    if (!active || still) return
    scroll.current.resumeAt = performance.now() + BEFORE_MS
    // Unset until the first frame, which therefore counts as 0 ms and not as the time since some
    // earlier run.
    let last: number | undefined
    let frame = requestAnimationFrame(function next(now) {
      move(Math.min(LONGEST_FRAME_MS, now - (last ?? now)))
      last = now
      frame = requestAnimationFrame(next)
    })
    return () => cancelAnimationFrame(frame)
  }, [active, still])

  // Changes the ref's object in place. A finger on the text stops the loop's steps, and lifting it
  // starts the wait of 2.5 seconds afresh.
  const rest = (isTouched: boolean) =>
    Object.assign(scroll.current, {isTouched, resumeAt: performance.now() + AFTER_TOUCH_MS})
  return {
    area,
    onLayout: ({nativeEvent}: LayoutChangeEvent) => {
      scroll.current.seen = nativeEvent.layout.height
    },
    onContentSizeChange: (_: number, content: number) => {
      scroll.current.content = content
    },
    onTouchStart: () => rest(true),
    onTouchEnd: () => rest(false),
    onTouchCancel: () => rest(false),
    scrollEventThrottle: 16,
    // Tells the reader's scrolling from the loop's. A difference of 2 points or more is taken as
    // the new position, so that the text goes on from where the reader left it, and each such
    // event puts off the restart, also while the text still glides after the finger is gone.
    // Without the check the loop's own events would hold it up.
    onScroll: ({nativeEvent: {contentOffset}}: NativeSyntheticEvent<NativeScrollEvent>) => {
      // Its own steps are smaller.
      if (Math.abs(contentOffset.y - scroll.current.offset) < 2) return
      scroll.current.offset = contentOffset.y
      rest(scroll.current.isTouched)
    },
  }
}

const styles = StyleSheet.create({
  page: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: GAP,
    paddingLeft: 28,
    // The buttons at the side keep their room.
    paddingRight: 76,
    backgroundColor: '#12352A',
  },
  label: {...type(14, '600'), letterSpacing: 4, color: 'rgba(255, 255, 255, 0.66)'},
  title: {...type(28, '700'), textAlign: 'center', color: '#FFFFFF'},
  area: {flexGrow: 0, flexShrink: 1, width: '100%'},
  body: {fontSize: 19, lineHeight: 32, textAlign: 'center', color: 'rgba(255, 255, 255, 0.94)'},
})
