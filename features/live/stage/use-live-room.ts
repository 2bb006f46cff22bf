/*
 * Enters the media room of a live session, holds on to it through lost connections, and sets sound
 * and screen to suit. When the room ends as lost, `comeBack` works towards a new connection;
 * storing that with a higher attempt hands `useMediaRoom` its new address and token. The caller
 * gets the current connection together with the state of the room.
 */
import {useEffect, useEffectEvent, useRef, useState} from 'react'
import {markLiveHostAway} from '@/api/live'
import type {LiveConnection} from '@/api/schema/live'
import {useCallOverlay} from '@/features/calls/call-overlay'
import {type LiveRole, useLiveOverlay} from '@/features/live/live-overlay'
import {useIsSilent} from '@/features/media/play/silence'
import {startRoomAudio, stopRoomAudio} from '@/platform/calls/media-device'
import type {PictureOptions} from '@/platform/calls/media-room'
import {useMediaRoom} from '@/platform/calls/use-media-room'
import {keepScreenOn} from '@/platform/screen/lit-screen'
import {useIsActive} from '@/shell/pages/use-in-front'
import {tellFailure} from '@/shell/windows/dialog'
import {comeBack, newOutage, type Outage} from './come-back'

const PICTURE: PictureOptions = {
  bitRate: 1700000,
  layers: true,
  degradationPreference: 'maintain-resolution',
}

/** The media room of a live session. One that was lost is entered again, with a new pass. */
export function useLiveRoom(atFirst: LiveConnection, role: LiveRole) {
  // Kept in one state so that a new pass and its attempt number reach `useMediaRoom` in the same
  // render.
  const [{connection, attempt}, setEntry] = useState({connection: atFirst, attempt: 0})
  const {id} = connection.session
  const media = useMediaRoom({address: connection.serverUrl, token: connection.token}, attempt, PICTURE)
  const {room, state, ended, error} = media
  const isLost = ended === 'lost'
  // One outage spans every failed return and is cleared only by a real connection. That is why the
  // failure dialog comes up once, not after each attempt.
  const outage = useRef<Outage>(undefined)

  const lose = useEffectEvent(() => {
    if (error && !outage.current) tellFailure('直播连接失败', error)
    if (role === 'host') markLiveHostAway(id).catch(() => {})
    outage.current ??= newOutage()
    return comeBack(id, outage.current, {
      onBack: (connection) => setEntry({connection, attempt: attempt + 1}),
      onGone: useLiveOverlay.getState().close,
    })
  })
  // What `comeBack` answers becomes the cleanup, which runs when the room is no longer lost or the
  // component unmounts.
  useEffect(() => (isLost ? lose() : undefined), [isLost])
  useEffect(() => {
    if (state === 'connected') outage.current = undefined
  }, [state])

  useRoomSound(room, role)
  // A browser forgets it when the tab is left.
  const isActive = useIsActive()
  useEffect(() => (isActive ? keepScreenOn() : undefined), [isActive])
  return {connection, ...media}
}

/** While somebody calls or speaks, nobody is heard. A call also takes the phone's way of sound, until it is over. */
function useRoomSound(room: ReturnType<typeof useMediaRoom>['room'], role: LiveRole) {
  const isSilent = useIsSilent()
  const isInCall = useCallOverlay(({call}) => call !== undefined)
  // Depends on the room as well, since a room entered anew has to be told about silence again.
  useEffect(() => room?.setSound(!isSilent), [room, isSilent])
  useEffect(() => {
    // When a call begins, the cleanup of the previous run stops the room's audio; when it ends,
    // the effect starts it again.
    if (isInCall) return
    startRoomAudio(role === 'host' ? 'call' : 'film').catch((error: unknown) =>
      console.warn('[live] no audio session', error),
    )
    return () => void stopRoomAudio().catch(() => {})
  }, [isInCall, role])
}
