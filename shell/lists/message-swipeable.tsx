import {type ReactNode, useEffect, useEffectEvent, useRef, useState} from 'react'
import {
  type GestureResponderEvent,
  Pressable,
  type StyleProp,
  StyleSheet,
  View,
  type ViewStyle,
} from 'react-native'
import ReanimatedSwipeable, {type SwipeableMethods} from 'react-native-gesture-handler/ReanimatedSwipeable'
import {useInertBeneath} from '@/platform/screen/beneath'
import {SymbolView} from '@/shell/icons/symbol-view'
import {CappedText} from '@/shell/looks/capped-text'
import {pressed as underFinger, type} from '@/shell/theme'

export type MessageSwipeAction = {
  label: string
  accessibilityLabel: string
  icon: string
  backgroundColor: string
  disabled?: boolean
  onPress: () => void
}

type MessageSwipeableProps = {
  /** Whose row it is: a list lends it to another one, which must not find it swiped open. */
  owner?: string
  /** From left to right. */
  actions: MessageSwipeAction[]
  /** Its buttons are seen, at least in part. */
  isSwiping: boolean
  onSwipeStart: () => void
  onSwipeEnd: () => void
  children: ReactNode
}

/** A row that uncovers its buttons when it is swiped to the left. */
export function MessageSwipeable(props: MessageSwipeableProps) {
  const {owner, actions, isSwiping, onSwipeStart, onSwipeEnd, children} = props
  const row = useRef<SwipeableMethods>(null)
  const buttons = useRef<View>(null)
  // The list tells nothing of a row that it closes this way.
  const reset = useEffectEvent(() => {
    row.current?.reset()
    onSwipeEnd()
  })
  useEffect(() => reset(), [owner])
  useInertBeneath(buttons, !isSwiping)
  return (
    <ReanimatedSwipeable
      ref={row}
      enabled={actions.length > 0}
      friction={2}
      rightThreshold={36}
      overshootRight={false}
      onSwipeableOpenStartDrag={onSwipeStart}
      onSwipeableCloseStartDrag={onSwipeStart}
      onSwipeableClose={onSwipeEnd}
      renderRightActions={() => (
        <View ref={buttons} style={styles.actions}>
          {actions.map(({label, accessibilityLabel, icon, backgroundColor, disabled, onPress}) => (
            <Pressable
              key={accessibilityLabel + label}
              accessibilityRole="button"
              accessibilityLabel={accessibilityLabel}
              disabled={disabled}
              onPress={() => {
                row.current?.close()
                onPress()
              }}
              style={({pressed}) => [styles.action, {backgroundColor}, (pressed || disabled) && underFinger]}
            >
              <SymbolView name={icon} size={20} tintColor="#FFFFFF" />
              <CappedText largest={1.3} style={styles.label}>
                {label}
              </CappedText>
            </Pressable>
          ))}
        </View>
      )}
    >
      {children}
    </ReanimatedSwipeable>
  )
}

/** How far a finger may slide in a tap. */
const TAP_SLOP = 6
/** A browser sends the tap of a swipe's end only after the row has closed. */
const REST_MS = 120

/** Keeps a swipe, or a finger that slid, from also opening the row. */
export function useMessageSwipePress(onPress: () => void) {
  const [isSwiping, setSwiping] = useState(false)
  const isBlocked = useRef(false)
  const start = useRef<{x: number; y: number}>(undefined)
  const rest = useRef<ReturnType<typeof setTimeout>>(undefined)
  useEffect(() => () => clearTimeout(rest.current), [])

  return {
    isSwiping,
    onPressIn({nativeEvent: {pageX, pageY}}: GestureResponderEvent) {
      start.current = {x: pageX, y: pageY}
    },
    guardedPress({nativeEvent: {pageX, pageY}}: GestureResponderEvent) {
      const from = start.current
      start.current = undefined
      const hasMoved = from && (Math.abs(pageX - from.x) > TAP_SLOP || Math.abs(pageY - from.y) > TAP_SLOP)
      if (!isBlocked.current && !hasMoved) onPress()
    },
    onSwipeStart() {
      clearTimeout(rest.current)
      isBlocked.current = true
      setSwiping(true)
    },
    onSwipeEnd() {
      setSwiping(false)
      clearTimeout(rest.current)
      rest.current = setTimeout(() => (isBlocked.current = false), REST_MS)
    },
  }
}

type SwipeRowProps = Pick<MessageSwipeableProps, 'owner'> & {
  accessibilityLabel: string
  /** What its words say beyond the label, which a reader hears in their place. */
  accessibilityHint?: string
  /** The view with these words, for a browser, which knows no hints. */
  wordsId?: string
  actions: MessageSwipeAction[]
  onOpen: () => void
  busy?: boolean
  style?: StyleProp<ViewStyle>
  pressedStyle?: StyleProp<ViewStyle>
  /** Stands beside the part that opens the row: a button of its own. */
  aside?: ReactNode
  children: ReactNode
}

/** A row that opens when it is tapped and can be swiped. */
export function SwipeRow(props: SwipeRowProps) {
  const {
    owner,
    accessibilityLabel,
    accessibilityHint,
    wordsId,
    actions,
    onOpen,
    busy,
    style,
    pressedStyle = underFinger,
    aside,
    children,
  } = props
  const {isSwiping, onPressIn, guardedPress, onSwipeStart, onSwipeEnd} = useMessageSwipePress(onOpen)
  return (
    <MessageSwipeable
      owner={owner}
      actions={actions}
      isSwiping={isSwiping}
      onSwipeStart={onSwipeStart}
      onSwipeEnd={onSwipeEnd}
    >
      <View style={[styles.row, style]}>
        <Pressable
          accessibilityRole="button"
          accessibilityLabel={accessibilityLabel}
          accessibilityHint={accessibilityHint}
          {...{'aria-describedby': wordsId}}
          // A phone's reader offers in its own menu what others swipe for.
          accessibilityActions={actions
            .filter(({disabled}) => !disabled)
            .map((action) => ({name: action.accessibilityLabel, label: action.label}))}
          onAccessibilityAction={({nativeEvent}) =>
            actions.find((action) => action.accessibilityLabel === nativeEvent.actionName)?.onPress()
          }
          aria-busy={busy}
          disabled={busy}
          unstable_pressDelay={100}
          onPressIn={onPressIn}
          onPress={guardedPress}
          style={({pressed}) => [styles.opening, ((pressed && !isSwiping) || busy) && pressedStyle]}
        >
          {children}
        </Pressable>
        {aside}
      </View>
    </MessageSwipeable>
  )
}

const styles = StyleSheet.create({
  row: {flexDirection: 'row', alignItems: 'center'},
  opening: {flex: 1, flexDirection: 'row', alignItems: 'center', gap: 12},
  actions: {flexDirection: 'row'},
  action: {width: 82, alignItems: 'center', justifyContent: 'center', gap: 5},
  label: {...type(12, '700'), color: '#FFFFFF'},
})
