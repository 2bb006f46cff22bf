import {useEffect, useEffectEvent, useState} from 'react'
import {markLiveHostAway, resumeLiveSession} from '@/api/live'
import type {LiveSession} from '@/api/schema/live'
import {shanghaiTime} from '@/api/schema/values/times'
import {serverNow} from '@/api/wire/server-clock'
import {untilAnswered} from '@/api/wire/until-answered'
import type {CameraFormat, MediaRoom, RoomView} from '@/platform/calls/media-room'
import {focusContinuously} from '@/platform/camera/camera-focus'
import {onCameraReturn} from '@/platform/camera/camera-return'
import {createQueue} from '@/platform/queue'
import {selectionTick} from '@/platform/screen/haptics'
import {useAction} from '@/shell/controls/use-action'
import {useIsActive} from '@/shell/pages/use-in-front'
import {tellFailure} from '@/shell/windows/dialog'

const CAPTURE = {width: 1280, height: 720, frameRate: 24}

type HostMediaOptions = {
  isHost: boolean
  room?: MediaRoom
  state: RoomView['state']
  /** What the viewers see. */
  isAway: boolean
  sessionId: string
  patchSession: (part: Partial<LiveSession>) => void
}

/** The host's camera and microphone, which are on only while the app is in front, and what the viewers are told of it. */
export function useHostMedia({room, state, ...host}: HostMediaOptions) {
  const {isHost} = host
  const [isMuted, setIsMuted] = useState(false)
  const [facing, setFacing] = useState<CameraFormat['facing']>('user')
  const [inOrder] = useState(createQueue)
  const isActive = useIsActive()
  const isConnected = state === 'connected'

  const camera = () => room?.view().members.find(({isLocal}) => isLocal)?.camera
  const openDevices = useEffectEvent(async () => {
    // Many a lost connection comes back with everything as it was.
    if (!camera()) await room?.setCamera({...CAPTURE, facing})
    focusContinuously(camera())
    await room?.setMicrophone(!isMuted)
  })
  useEffect(() => {
    // In the background they are off in any case.
    if (!isHost || !room || (isActive && !isConnected)) return
    let isCurrent = true
    // Whatever came in between, the last one finds the state of now.
    void inOrder(async () => {
      if (!isCurrent) return
      if (!isActive) return Promise.allSettled([room.setCamera(undefined), room.setMicrophone(false)])
      await openDevices().catch((error) => isCurrent && tellFailure('摄像头启动失败', error))
    })
    return () => {
      isCurrent = false
    }
  }, [isHost, room, isConnected, isActive, inOrder])

  const openCameraAgain = useEffectEvent(() => {
    if (isHost && camera())
      room?.setCamera({...CAPTURE, facing}).catch((error) => console.warn('[live] camera lost', error))
  })
  useEffect(() => onCameraReturn(openCameraAgain), [])

  useAwayMark({...host, isActive, isConnected})

  const toggleMicrophone = useAction(
    () => {},
    async () => {
      await room?.setMicrophone(isMuted)
      setIsMuted(!isMuted)
      selectionTick()
    },
  )
  const flipCamera = useAction('无法切换摄像头', async () => {
    if (!camera()) return
    const other = facing === 'user' ? 'environment' : 'user'
    await room?.setCamera({...CAPTURE, facing: other})
    setFacing(other)
    selectionTick()
  })
  return {isMuted, isMirrored: facing === 'user', toggleMicrophone, flipCamera}
}

export type HostMedia = ReturnType<typeof useHostMedia>

type AwayMarkOptions = Omit<HostMediaOptions, 'room' | 'state'> & {isActive: boolean; isConnected: boolean}

/** Tells the viewers that their host has left the app, and that they are back, as long as that takes. */
function useAwayMark(options: AwayMarkOptions) {
  const {isHost, isActive, isConnected, isAway, sessionId, patchSession} = options
  const show = useEffectEvent(patchSession)
  useEffect(() => {
    if (!isHost || isActive) return
    show({hostAwayAt: shanghaiTime(serverNow())})
    return tell(() => markLiveHostAway(sessionId))
  }, [isHost, isActive, sessionId])

  // Also when an answer got lost, or the server took a lost signal for somebody who had left.
  const isWronglyAway = isHost && isActive && isConnected && isAway
  useEffect(() => {
    if (!isWronglyAway) return
    return tell(async () => {
      await resumeLiveSession(sessionId)
      show({hostAwayAt: undefined})
    })
  }, [isWronglyAway, sessionId])
}

/** Tries until the server has answered. Answers how to stop. */
function tell(work: () => Promise<void>) {
  const stop = new AbortController()
  const {signal} = stop
  untilAnswered(work, {signal}).catch((error: unknown) => {
    if (!signal.aborted) console.warn('[live] away mark failed', error)
  })
  return () => stop.abort()
}
