import {useEffect, useEffectEvent, useRef, useState} from 'react'
import {useSharedValue} from 'react-native-reanimated'
import {fetchCall, hangupCall} from '@/api/calls'
import {subscribeToMessages} from '@/api/realtime'
import type {CallSession} from '@/api/schema/call'
import {formatDuration} from '@/api/schema/values/duration-text'
import {beforeSignOut} from '@/api/session'
import {silenceOthers} from '@/features/media/play/silence'
import {syncCallMessages} from '@/features/messages/store/sync-call-messages'
import {startRoomAudio, stopRoomAudio} from '@/platform/calls/media-device'
import type {RoomView} from '@/platform/calls/media-room'
import {beginErrand} from '@/platform/screen/away'
import {onceATap} from '@/shell/controls/last-touch'
import {promptly, Window} from '@/shell/windows/window'
import {useCallOverlay} from './call-overlay'
import {callPictures} from './call-pictures'
import {startCallRingtone, stopCallRingtone, useHangupSound} from './call-sounds'
import {FullCall} from './full-call'
import {tellHangup} from './hang-up'
import {MiniCall} from './mini-call'
import {useCallMedia} from './use-call-media'
import {useLasting} from './use-lasting'

/** Until two people first hear each other on a weak line. Who reads of a loss before that hangs up. */
const FIRST_TRY_MS = 15000

type CallRoomProps = {call: CallSession; peerName: string; avatarUrl?: string}

/** A call from the first ring to the end: over the whole screen, or as a small window above the app. */
export function CallRoom({call, peerName, avatarUrl}: CallRoomProps) {
  const media = useCallMedia(call)
  const others = media.members.filter(({isLocal}) => !isLocal)
  const {isAnswered, hangUp} = useCallCourse(call, others.length > 0, media.ended)
  const [hasMet, setHasMet] = useState(false)
  if (!hasMet && others.some(({isNew}) => !isNew)) setHasMet(true)
  const isPeerLost = useLasting(
    isAnswered && !others.some(({isReachable}) => isReachable),
    hasMet ? undefined : FIRST_TRY_MS,
  )
  const status = useStatusText(isAnswered)
  const [isMinimised, setIsMinimised] = useState(false)
  const [isSwapped, setIsSwapped] = useState(false)
  const corner = useSharedValue({right: true, bottom: false})
  const offset = useSharedValue({x: 0, y: 0})
  useEffect(beginErrand, [])

  // Their last picture would stand still as if they were there.
  const shown = isPeerLost ? media.members.filter(({isLocal}) => isLocal) : media.members
  const pictures = callPictures(shown, media.isCameraOn, isSwapped)
  const face = {
    peerName,
    avatarUrl,
    status,
    pictures,
    isPeerLost,
    isVideo: call.type === 'video',
    isMirrored: media.isMirrored,
  }
  return (
    <>
      <Window
        aboveLock
        animationType={promptly}
        open={!isMinimised}
        onClose={() => setIsMinimised(true)}
        aria-label={`与${peerName}通话`}
      >
        <FullCall
          {...face}
          media={media}
          corner={corner}
          onSwap={onceATap(() => setIsSwapped(!isSwapped))}
          onMinimise={() => setIsMinimised(true)}
          hangUp={hangUp}
        />
      </Window>
      {isMinimised && (
        <MiniCall {...face} isWaiting={!isAnswered} offset={offset} onRestore={() => setIsMinimised(false)} />
      )}
    </>
  )
}

/** Whether the call has been answered, and all the ways in which it ends. */
function useCallCourse(
  {id, conversationId, status}: CallSession,
  hasOther: boolean,
  roomEnded: RoomView['ended'],
) {
  const [isAnswered, setIsAnswered] = useState(status === 'connected')
  const playHangupSound = useHangupSound()
  const isEnded = useRef(false)
  // Who has come into the room has answered, also when the word of it got lost.
  if (hasOther && !isAnswered) setIsAnswered(true)

  useEffect(() => silenceOthers(), [])
  useEffect(() => {
    let isCurrent = true
    // The sound of the call comes first: on a phone it silences whatever played before, also the ringing.
    startRoomAudio('call')
      .catch((error: unknown) => console.warn('[call] no audio session', error))
      .then(() => {
        if (isCurrent && !isAnswered) startCallRingtone(false)
      })
    return () => {
      isCurrent = false
      stopCallRingtone()
    }
  }, [isAnswered])
  useEffect(() => () => void stopRoomAudio().catch(() => {}), [])

  function leave(told?: Promise<void>) {
    playHangupSound()
    useCallOverlay.getState().close(id)
    void Promise.resolve(told).then(() => syncCallMessages(conversationId, id))
  }

  const end = useEffectEvent(() => {
    if (isEnded.current) return
    isEnded.current = true
    leave()
  })
  const hear = useEffectEvent((news: string) => {
    if (news !== 'connected') end()
    else if (!isEnded.current) setIsAnswered(true)
  })

  useEffect(() => {
    // What happened while the socket was closed shows in the call's record.
    const check = async () => {
      const {status: now} = await fetchCall(id)
      if (now !== 'ringing') hear(now)
    }
    return subscribeToMessages(
      (event) => {
        if ('callerId' in event && event.id === id && event.type !== 'call.incoming')
          hear(event.type.replace('call.', ''))
      },
      () => void check().catch(() => {}),
    )
  }, [id])

  useEffect(() => {
    // The word of the end can get lost.
    if (roomEnded === 'over') end()
    // On another device of this person the call goes on.
    if (roomEnded === 'elsewhere') useCallOverlay.getState().close(id)
  }, [roomEnded, id])
  useEffect(() => beforeSignOut(() => hangupCall(id)), [id])

  /** Camera and microphone are off at once, also where the server can't be told yet. */
  function hangUp() {
    if (isEnded.current) return
    isEnded.current = true
    leave(tellHangup(id))
  }
  return {isAnswered, hangUp}
}

function useStatusText(isAnswered: boolean) {
  const [seconds, setSeconds] = useState(0)
  useEffect(() => {
    if (!isAnswered) return
    // A phone's timers stand still at times.
    const start = Date.now()
    const clock = setInterval(() => setSeconds((Date.now() - start) / 1000), 1000)
    return () => clearInterval(clock)
  }, [isAnswered])
  return isAnswered ? formatDuration(seconds) : '等待对方接听…'
}
