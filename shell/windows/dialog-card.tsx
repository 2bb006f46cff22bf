/*
 * Draws one question or message as a card in a window, with its buttons beneath the words, and
 * hands the pressed button to `onAnswer`. It runs no `onPress` itself: the caller decides whether
 * an answer counts and when the card goes away. From the list of buttons it first works out the
 * way out, the layout and the order, and the focus, the back key and the colours follow from
 * these. `onShow` tells the caller that the window has come up, from which moment the reading time
 * is counted.
 */
import {useId, useRef} from 'react'
import {Platform, Pressable, ScrollView, StyleSheet, Text, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {announce} from '@/platform/screen/announce'
import {useLargeType} from '@/shell/looks/use-large-type'
import {pressed as underFinger, radii, type, type ThemePalette, typography, useAppTheme} from '@/shell/theme'
import {promptly, Window} from './window'

/**
 * Without a `style` a button is an ordinary choice. The style also decides behaviour: `cancel`
 * marks the way out, which the caller accepts without a reading time.
 */
export type DialogButton = {text: string; style?: 'cancel' | 'destructive'; onPress?: () => void}

type DialogCardProps = {
  title: string
  message?: string
  buttons: DialogButton[]
  onShow: () => void
  aboveLock: boolean
  onAnswer: (button: DialogButton) => void
}

/** What fits beside another button on a narrow phone, and what does in large letters. */
const SHORT_TEXT = 5
const SHORT_LARGE_TEXT = 2
/** Up to two lines stand centred; a longer text reads better from the left. */
const LONGEST_CENTRED = 32

export function DialogCard({title, message, buttons, onShow, aboveLock, onAnswer}: DialogCardProps) {
  const {colors, isDark} = useAppTheme()
  const insets = useSafeAreaInsets()
  const firstFocus = useRef<View>(null)
  const scroll = useRef<ScrollView>(null)
  const messageId = useId()
  const isCancel = (button: DialogButton) => button.style === 'cancel'
  // What closing the window answers: the cancelling button, or the sole button of a plain message.
  // Two choices without a cancelling one leave it undefined, and then closing does nothing.
  const wayOut = buttons.find(isCancel) ?? (buttons.length === 1 ? buttons[0] : undefined)
  const longest = useLargeType() ? SHORT_LARGE_TEXT : SHORT_TEXT
  // Both texts must fit. 返回 and 确认支付 have 2 and 4 characters, so they share a row under the usual
  // limit of 5, but stand one above the other in large type, where the limit is 2.
  const sideBySide = buttons.length === 2 && buttons.every(({text}) => text.length <= longest)
  const choices = buttons.filter((button) => !isCancel(button))
  // A row keeps the caller's order. In a column the cancelling button moves to the bottom, so [返回,
  // 确认支付] is drawn as [确认支付, 返回].
  const ordered = sideBySide ? buttons : [...choices, ...buttons.filter(isCancel)]
  // Built once and placed in one of two spots below: inside the scrolling part when there are more
  // than three buttons, otherwise under it, where they stay in view while a long message scrolls.
  const answers = (
    <View style={sideBySide ? styles.row : styles.column}>
      {ordered.map((button, index) => (
        <Pressable
          key={index}
          ref={button === (wayOut ?? ordered[0]) ? firstFocus : undefined}
          role="button"
          onPress={() => onAnswer(button)}
          style={({pressed}) => [
            styles.button,
            sideBySide && styles.half,
            {backgroundColor: toneOf(button, choices.length === 1, colors).fill},
            pressed && underFinger,
          ]}
        >
          <Text style={[styles.buttonText, {color: toneOf(button, choices.length === 1, colors).text}]}>
            {button.text}
          </Text>
        </Pressable>
      ))}
    </View>
  )
  // In large type a long row of answers would leave no room for the question.
  const scrollsWhole = ordered.length > 3
  return (
    <Window
      open
      aboveLock={aboveLock}
      animationType={promptly}
      aria-label={title}
      describedBy={message && messageId}
      // Without this the browser gives the focus to a long message, and Enter would do nothing.
      onShow={() => {
        // This is the way out if there is one, so that Enter pressed at once cancels rather than
        // agrees; otherwise it is the first button as drawn.
        firstFocus.current?.focus()
        // It may lie further down, and the question comes first.
        scroll.current?.scrollTo({y: 0, animated: false})
        // A phone's reader begins with the title and stops there.
        if (Platform.OS !== 'web' && message) announce(message)
        // `DialogHost` sets the dialog's `shownAt` here; without it the time a slow phone needs to
        // open the window would count as reading time.
        onShow()
      }}
      onClose={() => wayOut && onAnswer(wayOut)}
    >
      <View style={[styles.shade, {paddingTop: insets.top + 24, paddingBottom: insets.bottom + 24}]}>
        <View
          accessibilityViewIsModal
          style={[styles.card, {backgroundColor: isDark ? colors.elevated : colors.surface}]}
        >
          <ScrollView ref={scroll} style={styles.scroll} contentContainerStyle={styles.parts} bounces={false}>
            <View style={styles.words}>
              <Text role="heading" style={[styles.title, {color: colors.text}]}>
                {title}
              </Text>
              {!!message && (
                <Text
                  id={messageId}
                  selectable
                  style={[
                    styles.message,
                    {
                      color: colors.secondaryText,
                      textAlign: message.length > LONGEST_CENTRED ? 'left' : 'center',
                    },
                  ]}
                >
                  {message}
                </Text>
              )}
            </View>
            {scrollsWhole && answers}
          </ScrollView>
          {!scrollsWhole && answers}
        </View>
      </View>
    </Window>
  )
}

/** Only a single choice stands out; among several none is pushed. */
function toneOf({style}: DialogButton, isOnlyChoice: boolean, colors: ThemePalette) {
  // Tested before the rest, so that a destructive choice keeps its red among several too, there in
  // its words instead of its fill.
  if (style === 'destructive')
    return isOnlyChoice
      ? {fill: '#D92D20', text: '#FFFFFF'}
      : {fill: colors.primaryButtonSoft, text: colors.destructiveText}
  // The sole button of a plain message has no style and counts as the only choice, so it is filled
  // as well.
  return style !== 'cancel' && isOnlyChoice
    ? {fill: colors.primaryButton, text: colors.primaryButtonText}
    : {fill: colors.primaryButtonSoft, text: colors.primaryButtonSoftText}
}

/** Between the words and the answers. */
const PARTS_GAP = 22

/**
 * The card may grow to the height within the padding of the shade. Beyond that `scroll` shrinks,
 * not the buttons under it.
 */
const styles = StyleSheet.create({
  shade: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 28,
    backgroundColor: 'rgba(8, 12, 20, 0.5)',
  },
  card: {
    width: '100%',
    maxWidth: 360,
    maxHeight: '100%',
    borderRadius: radii.sheet,
    padding: 20,
    gap: PARTS_GAP,
    boxShadow: '0 18px 48px rgba(8, 12, 20, 0.24)',
  },
  scroll: {flexGrow: 0, flexShrink: 1},
  parts: {gap: PARTS_GAP},
  words: {gap: 10, paddingTop: 8, paddingHorizontal: 4},
  title: {...type(20, '700'), textAlign: 'center'},
  message: typography.bodyLarge,
  row: {flexDirection: 'row', gap: 12},
  column: {gap: 10},
  button: {
    minHeight: 52,
    borderRadius: radii.control,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 12,
    paddingVertical: 10,
  },
  half: {flex: 1},
  buttonText: {...type(18, '600'), textAlign: 'center'},
})
