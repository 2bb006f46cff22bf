/*
 * Draws a button that asks the server for the conversation of a booking, puts it into the messages
 * store and then opens it. useAction ties these together: its busy flag disables the button and
 * swaps the icon for a spinner, and a failure ends in a dialog without leaving the page.
 */
import {useRouter} from 'expo-router'
import {ActivityIndicator, Pressable, type StyleProp, StyleSheet, Text, type ViewStyle} from 'react-native'
import {startBookingConversation} from '@/api/messages'
import {useMessages} from '@/features/messages/store/messages-store'
import {useAction} from '@/shell/controls/use-action'
import {ChatBubbleEmpty} from '@/shell/icons/glyphs'
import {pressed as underFinger, type, useAppTheme} from '@/shell/theme'
import {tellFailure} from '@/shell/windows/dialog'

type BookingContactButtonProps = {
  bookingId: string
  /** Says who is at the other end. */
  label: string
  /**
   * Applied after the button's own style and so able to override it; the look under a finger still
   * comes last.
   */
  style?: StyleProp<ViewStyle>
}

/** Opens the conversation that belongs to a booking. */
export function BookingContactButton({bookingId, label, style}: BookingContactButtonProps) {
  const {colors} = useAppTheme()
  const router = useRouter()
  // The label is for screen readers alone. The visible word stays the same for both parties.
  const {busy, run} = useAction(
    (error) => tellFailure('暂时无法发起沟通', error, '请稍后重试'),
    async () => {
      const conversation = await startBookingConversation(bookingId)
      // Stored before the route is pushed, so the conversation is already there when its page
      // opens. getState reads the store outside of rendering and does not subscribe the button to
      // it.
      useMessages.getState().upsertConversation(conversation)
      return conversation
    },
    ({id}) => router.push({pathname: '/messages/[id]', params: {id}}),
  )
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={label}
      accessibilityHint="打开订单会话"
      aria-busy={busy}
      disabled={busy}
      onPress={run}
      style={({pressed}) => [styles.button, {borderColor: colors.text}, style, pressed && underFinger]}
    >
      {busy ? (
        <ActivityIndicator size="small" color={colors.text} />
      ) : (
        <ChatBubbleEmpty size={20} color={colors.text} />
      )}
      <Text style={[type(16, '600'), {color: colors.text}]}>{busy ? '连接中' : '联系'}</Text>
    </Pressable>
  )
}

const styles = StyleSheet.create({
  button: {
    flexGrow: 1,
    minWidth: 122,
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    paddingHorizontal: 16,
    borderWidth: 1,
    borderRadius: 12,
  },
})
