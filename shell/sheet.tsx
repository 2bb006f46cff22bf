import type {ReactNode} from 'react'
import {
  type DimensionValue,
  Pressable,
  type StyleProp,
  StyleSheet,
  Text,
  View,
  type ViewStyle,
} from 'react-native'
import {Gesture, GestureDetector} from 'react-native-gesture-handler'
import Animated, {SlideInDown, useAnimatedStyle, useSharedValue, withTiming} from 'react-native-reanimated'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {scheduleOnRN} from 'react-native-worklets'
import {KeyboardAvoidingView} from '@/platform/keyboard'
import {IconButton} from './icon-button'
import {X} from './icons/glyphs'
import {pageColumn} from './page-column'
import {radii, type, useAppTheme} from './theme'
import {Window} from './window'

type SheetProps = {
  open: boolean
  /** Everything that would close the sheet asks for this; the owner may refuse while it works. */
  onClose: () => void
  /** With a title the sheet has a row for it with a button that closes. */
  title?: string
  closeLabel?: string
  /** Exactly this high. Without it the sheet is as high as its content, up to the top of the screen. */
  height?: DimensionValue
  shade?: string
  /** A tap beside the sheet closes it. */
  closesOutside?: boolean
  /** Its head can be dragged down to close it. */
  draggable?: boolean
  onShow?: () => void
  style?: StyleProp<ViewStyle>
  children: ReactNode
}

/** A panel that rises from the bottom edge over the dimmed page, and makes room for the keyboard. */
export function Sheet(props: SheetProps) {
  const {open, onClose, title, closeLabel = '关闭', height, shade = 'rgba(0, 0, 0, 0.42)', onShow} = props
  const {closesOutside = true, draggable = false, style, children} = props
  const {colors, isDark} = useAppTheme()
  const {top, bottom} = useSafeAreaInsets()
  const drag = useDragToClose(draggable, onClose)
  const head = (
    <View collapsable={false}>
      {draggable && <View style={[styles.grabber, {backgroundColor: colors.separator}]} />}
      {!!title && (
        <View style={styles.titleRow}>
          <Text role="heading" numberOfLines={1} style={[styles.title, {color: colors.text}]}>
            {title}
          </Text>
          <IconButton label={closeLabel} onPress={onClose}>
            <X size={22} color={colors.text} />
          </IconButton>
        </View>
      )}
    </View>
  )
  return (
    <Window open={open} onClose={onClose} onShow={onShow}>
      <KeyboardAvoidingView
        behavior="padding"
        style={[styles.window, {backgroundColor: shade, paddingTop: top + 12}]}
      >
        {closesOutside && (
          <Pressable
            accessibilityRole="button"
            accessibilityLabel="关闭弹层"
            onPress={onClose}
            style={StyleSheet.absoluteFill}
          />
        )}
        <Animated.View entering={SlideInDown.duration(280)} style={[styles.place, {height}, drag.style]}>
          <View
            accessibilityViewIsModal
            style={[
              styles.panel,
              height !== undefined && styles.filling,
              {backgroundColor: colors.elevated, paddingBottom: Math.max(16, bottom)},
              // Black on a dimmed black page would have no edge.
              isDark && {borderTopWidth: 1, borderColor: colors.separator},
              style,
            ]}
          >
            {draggable ? <GestureDetector gesture={drag.gesture}>{head}</GestureDetector> : title && head}
            {children}
          </View>
        </Animated.View>
      </KeyboardAvoidingView>
    </Window>
  )
}

const FAR = 120
const FAST = 900

function useDragToClose(enabled: boolean, onClose: () => void) {
  const offset = useSharedValue(0)
  const gesture = Gesture.Pan()
    .enabled(enabled)
    .activeOffsetY(8)
    .onUpdate(({translationY}) => offset.set(Math.max(0, translationY)))
    .onEnd(({translationY, velocityY}) => {
      if (translationY > FAR || velocityY > FAST) scheduleOnRN(onClose)
      // An owner that refuses keeps its sheet where it was.
      offset.set(withTiming(0))
    })
  return {gesture, style: useAnimatedStyle(() => ({transform: [{translateY: offset.get()}]}))}
}

const styles = StyleSheet.create({
  window: {flex: 1, justifyContent: 'flex-end'},
  place: {...pageColumn, flexShrink: 1},
  panel: {
    flexShrink: 1,
    borderTopLeftRadius: radii.sheet,
    borderTopRightRadius: radii.sheet,
    borderCurve: 'continuous',
    overflow: 'hidden',
  },
  filling: {flex: 1},
  grabber: {alignSelf: 'center', width: 36, height: 5, borderRadius: 3, marginTop: 8},
  titleRow: {flexDirection: 'row', alignItems: 'center', paddingLeft: 20, paddingRight: 8, paddingTop: 8},
  title: {...type(18, '700'), flex: 1},
})
