/*
 * Listens to the socket and to call pushes while it is mounted, and shows a dialog for the call
 * that waits for an answer. Both sources lead into the store of useIncomingCall, and the window is
 * open exactly while a prompt stands there. The dialog's buttons go through answerCall, which
 * changes the same store, so nothing here shuts the window directly. Should the dialog fail to
 * draw, the call is closed here and a message names the caller.
 */
import {useEffect} from 'react'
import {StyleSheet, Text, View} from 'react-native'
import {subscribeToMessages} from '@/api/realtime'
import {clearNoticesOnReturn, noticeMessages} from '@/features/messages/message-notices'
import {hearOfMessage, refreshConversations} from '@/features/messages/store/hear-of-message'
import {useMessages} from '@/features/messages/store/messages-store'
import {stopListeningForPushes} from '@/platform/network/push'
import {Button} from '@/shell/controls/button'
import {UserAvatar} from '@/shell/looks/user-avatar'
import {useLock} from '@/shell/start/app-lock'
import {radii, type, useAppTheme} from '@/shell/theme'
import {Apart} from '@/shell/windows/apart'
import {noFocusRing, promptly, Window} from '@/shell/windows/window'
import {
  answerCall,
  checkPrompt,
  closeCall,
  hearOfCall,
  hidePrompt,
  presentCall,
  useIncomingCall,
} from './incoming-call'
import {ensurePushRegistration, onIncomingCallPush} from './push-registration'
import {tellInCall} from './tell-in-call'

const CHECK_MS = 3000

/**
 * Hears of calls in every way there is, and rings for them above every screen. New messages come over the same
 * socket, and what was sent or deleted without a signal goes on its way.
 */
export function GlobalCallListener() {
  const {prompt, answer} = useIncomingCall()
  // Stays true while an answer is on its way, as the prompt is cleared only after the server has
  // replied or the call is over.
  const isRinging = prompt !== undefined
  const lock = useLock()

  useEffect(() => {
    // The first, second and third entries start something now and leave behind the function that
    // stops it. The last two are passed uncalled and run at unmount; hidePrompt is among them so
    // that the ringtone doesn't outlive its dialog.
    const stops = [
      subscribeToMessages((event) => {
        // A callerId marks a frame about a call. The two calls after it get every frame, whether
        // it is about a call or not.
        if ('callerId' in event) hearOfCall(event)
        hearOfMessage(event)
        noticeMessages(event)
      }, refreshConversations),
      onIncomingCallPush(({callId, channel}) => {
        // The same call may come over the socket too; presentCall passes over an id it is already
        // handling.
        if (channel === 'alert') void presentCall(callId)
      }),
      clearNoticesOnReturn(),
      stopListeningForPushes,
      hidePrompt,
    ]
    // Read once through getState, so later changes in the message store don't render this
    // component again.
    const {resumeSending, resumeDeleting} = useMessages.getState()
    resumeSending()
    resumeDeleting()
    void ensurePushRegistration()
    return () => stops.forEach((stop) => stop())
  }, [])

  // If the frame that ends a call is lost, the next check closes the dialog, about three seconds
  // later at most plus the time of the request. A failed check is dropped, since another follows.
  // The effect depends on the boolean, so setting an answer doesn't restart the clock.
  useEffect(() => {
    if (!isRinging) return
    const clock = setInterval(() => void checkPrompt().catch(() => {}), CHECK_MS)
    return () => clearInterval(clock)
  }, [isRinging])

  // The empty onClose ignores a wish to close the window: without an answer the call would go on
  // ringing. The key on Apart gives each call a fresh start, so one that failed to draw doesn't
  // spoil the next.
  return (
    // A lock that closes over a ringing call would hide it, so its window is made anew above the lock.
    <Window
      aboveLock
      key={lock}
      animationType={promptly}
      open={isRinging}
      onClose={() => {}}
      aria-label="来电"
    >
      {prompt && (
        // New messages come by this listener, too, whatever becomes of the call.
        <Apart key={prompt.id} onFailure={() => giveUp(prompt)}>
          <IncomingCallDialog {...prompt} answer={answer} />
        </Apart>
      )}
    </Window>
  )
}

/**
 * Closing comes first, as it stops the ringtone and clears the prompt. It also remembers the id,
 * so further word of this call doesn't bring the dialog back. No rejection is sent.
 */
function giveUp({id, callerName}: {id: string; callerName: string}) {
  closeCall(id)
  tellInCall('来电没能显示', `${callerName}刚才来电，请打回去。`)
}

type IncomingCallDialogProps = {
  callerName: string
  avatarUrl?: string
  video: boolean
  /** On its way to the server. */
  answer?: 'accept' | 'reject'
}

function IncomingCallDialog({callerName, avatarUrl, video, answer}: IncomingCallDialogProps) {
  const {colors, isDark} = useAppTheme()
  // One answer disables both buttons, but only the chosen one looks busy. If the request fails,
  // answerCall clears the answer and both can be pressed again.
  const button = {color: '#FFFFFF', disabled: answer !== undefined, style: styles.button}
  return (
    <View style={styles.shade}>
      <View
        accessibilityViewIsModal
        // Takes the keyboard in place of a button: who is just typing must not answer with the next key.
        tabIndex={-1}
        style={[styles.card, {backgroundColor: isDark ? colors.elevated : colors.surface}]}
      >
        <View style={styles.caller}>
          <UserAvatar uri={avatarUrl} label={callerName} size={56} />
          <View style={styles.words}>
            <Text role="heading" style={[type(20, '700'), {color: colors.text}]}>
              {callerName} 来电
            </Text>
            <Text style={[type(16), {color: colors.secondaryText}]}>
              {callerName} 邀请你{video ? '视频' : '语音'}通话。
            </Text>
          </View>
        </View>
        <View style={styles.buttons}>
          <Button
            {...button}
            label="拒绝"
            accessibilityLabel="拒绝来电"
            fill="#D92D20"
            busy={answer === 'reject'}
            onPress={() => answerCall('reject')}
          />
          <Button
            {...button}
            label="接听"
            accessibilityLabel="接听来电"
            fill="#15803D"
            busy={answer === 'accept'}
            onPress={() => answerCall('accept')}
          />
        </View>
      </View>
    </View>
  )
}

/**
 * The card fills the width up to 360: a window 390 wide leaves it 342 after the padding of 24 on
 * either side.
 */
const styles = StyleSheet.create({
  shade: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    padding: 24,
    backgroundColor: 'rgba(8, 12, 20, 0.5)',
  },
  card: {
    width: '100%',
    maxWidth: 360,
    borderRadius: radii.panel,
    padding: 20,
    gap: 24,
    ...noFocusRing,
    boxShadow: '0 18px 48px rgba(8, 12, 20, 0.24)',
  },
  caller: {flexDirection: 'row', alignItems: 'center', gap: 14},
  words: {flex: 1, gap: 4},
  buttons: {flexDirection: 'row', justifyContent: 'flex-end', gap: 12},
  button: {minWidth: 112, paddingHorizontal: 20},
})
