/*
 * Lays out a row of the messages tab and supplies the frame that other cards share.
 * `MessageListCard` puts the picture and the words into a swipeable row and wraps that in
 * `CardShell`; opening and the swipe actions are handed on to the row. Only layout is decided
 * here, while names, times and actions come from the caller.
 */
import {type ReactNode, useId} from 'react'
import {StyleSheet, Text, View} from 'react-native'
import {type MessageSwipeAction, SwipeRow} from '@/shell/lists/message-swipeable'
import {useLargeType} from '@/shell/looks/use-large-type'
import {radii, type, useAppTheme} from '@/shell/theme'

/** Pictures of conversations and notices are as wide as this. */
export const PICTURE_SIZE = 54

type MessageListCardProps = {
  owner?: string
  accessibilityLabel: string
  accessibilityHint?: string
  onOpen: () => void
  /**
   * Handed to the swipe row as they are; the card neither adds nor sorts any.
   */
  actions: MessageSwipeAction[]
  picture: ReactNode
  name: string
  /** Stands behind the name. */
  marks?: ReactNode
  /**
   * Left out or empty, no time is drawn. The `!!` in the markup matters: an empty string would
   * otherwise become a bare child of a View, which React Native doesn't accept outside a Text.
   */
  time?: string
  /**
   * Goes below the name line, inside the part that `wordsId` marks.
   */
  children: ReactNode
}

/** One row of the messages tab: a picture, a name with what belongs to it, and what was said last. */
export function MessageListCard(props: MessageListCardProps) {
  const {
    owner,
    accessibilityLabel,
    accessibilityHint,
    onOpen,
    actions,
    picture,
    name,
    marks,
    time,
    children,
  } = props
  const {colors} = useAppTheme()
  // The same id goes to the row and to the View around the words, which lets the row refer to that
  // text.
  const wordsId = useId()
  // With large type the name takes the full width on as many lines as it needs, and the marks and
  // the time wrap below it. Otherwise it is cut to one line and shrinks before the time does.
  const isLarge = useLargeType()
  return (
    <CardShell>
      <SwipeRow
        owner={owner}
        accessibilityLabel={accessibilityLabel}
        accessibilityHint={accessibilityHint}
        wordsId={wordsId}
        actions={actions}
        onOpen={onOpen}
        style={[styles.card, {backgroundColor: colors.surface}]}
        pressedStyle={cardPressed}
      >
        {picture}
        <View id={wordsId} style={styles.words}>
          <View style={[styles.top, isLarge && styles.wrapping]}>
            <Text
              numberOfLines={isLarge ? undefined : 1}
              style={[styles.name, isLarge && styles.whole, {color: colors.text}]}
            >
              {name}
            </Text>
            {marks}
            <View style={styles.space} />
            {!!time && (
              <Text numberOfLines={1} style={[styles.time, {color: colors.secondaryText}]}>
                {time}
              </Text>
            )}
          </View>
          {children}
        </View>
      </SwipeRow>
    </CardShell>
  )
}

/** Rounds and lifts a card, and cuts off what is swiped out of it. */
export function CardShell({children}: {children: ReactNode}) {
  // Two Views share the work: the outer one carries the shadow, the inner one clips. With both on
  // one View the clipping could take the shadow away too.
  const {colors, isDark} = useAppTheme()
  const boxShadow = `0 3px 12px rgba(${isDark ? '0, 0, 0, 0.4' : '20, 30, 45, 0.06'})`
  return (
    <View style={[styles.shell, {boxShadow, backgroundColor: colors.surface}]}>
      <View style={styles.clip}>{children}</View>
    </View>
  )
}

/**
 * Shared with cards that bring their own Pressable, so that all of them react to a press alike.
 */
export const cardPressed = {opacity: 0.58, transform: [{scale: 0.985}]}

/**
 * `shell` and `clip` need the same radius, or the content's corners would part from the card's.
 * `space` grows between the marks and the time and so pushes the time to the far edge.
 */
const styles = StyleSheet.create({
  shell: {borderRadius: radii.card},
  clip: {borderRadius: radii.card, overflow: 'hidden'},
  card: {minHeight: 104, padding: 14},
  words: {flex: 1, gap: 3},
  top: {flexDirection: 'row', alignItems: 'center', gap: 6},
  name: {...type(17, '600'), flexShrink: 1},
  wrapping: {flexWrap: 'wrap'},
  whole: {width: '100%'},
  space: {flexGrow: 1},
  time: {...type(13), flexShrink: 0, fontVariant: ['tabular-nums']},
})
