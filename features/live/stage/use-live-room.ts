import {useEffect, useState} from 'react'
import {markLiveHostAway} from '@/api/live'
import type {LiveConnection} from '@/api/schema/live'
import {useCallOverlay} from '@/features/calls/call-overlay'
import {type LiveRole, useLiveOverlay} from '@/features/live/live-overlay'
import {keepScreenOn} from '@/platform/lit-screen'
import {startRoomAudio, stopRoomAudio} from '@/platform/media-device'
import {type PictureOptions, useMediaRoom} from '@/platform/media-room'
import {tellFailure} from '@/shell/dialog'
import {useIsSilent} from '@/shell/silence'
import {comeBack} from './come-back'

const PICTURE: PictureOptions = {
  bitRate: 1700000,
  layers: true,
  degradationPreference: 'maintain-resolution',
}

/** The media room of a live session. One that was lost is entered again, with a new pass. */
export function useLiveRoom(atFirst: LiveConnection, role: LiveRole) {
  const [connection, setConnection] = useState(atFirst)
  const {id} = connection.session
  const media = useMediaRoom({address: connection.serverUrl, token: connection.token}, 0, PICTURE)
  const {room, ended, error} = media
  const isLost = ended === 'lost'

  useEffect(() => {
    if (!isLost) return
    if (role === 'host') markLiveHostAway(id).catch(() => {})
    return comeBack(id, {onBack: setConnection, onGone: useLiveOverlay.getState().close})
  }, [isLost, id, role])
  useEffect(() => {
    if (error) tellFailure('直播连接失败', error)
  }, [error])

  useRoomSound(room, role)
  useEffect(keepScreenOn, [])
  return {connection, ...media}
}

/** While somebody calls or speaks, nobody is heard. A call also takes the phone's way of sound, until it is over. */
function useRoomSound(room: ReturnType<typeof useMediaRoom>['room'], role: LiveRole) {
  const isSilent = useIsSilent()
  const isInCall = useCallOverlay(({call}) => call !== undefined)
  useEffect(() => room?.setSound(!isSilent), [room, isSilent])
  useEffect(() => {
    if (isInCall) return
    startRoomAudio(role === 'host' ? 'call' : 'film').catch((error: unknown) =>
      console.warn('[live] no audio session', error),
    )
    return () => void stopRoomAudio().catch(() => {})
  }, [isInCall, role])
}
