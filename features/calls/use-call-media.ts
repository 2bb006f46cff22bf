import {useEffect, useEffectEvent, useState} from 'react'
import type {CallSession} from '@/api/schema/call'
import {failureText} from '@/api/wire/failure-text'
import {hasCameraDevice, hasHeadset, setLoudspeaker, startRoomAudio} from '@/platform/calls/media-device'
import {type CameraFormat, isDeclined} from '@/platform/calls/media-room'
import {useMediaRoom} from '@/platform/calls/use-media-room'
import {onCameraReturn} from '@/platform/camera/camera-return'
import {keepScreenOn} from '@/platform/screen/lit-screen'
import {tolvaneNative} from '@/platform/tolvane-native'
import {useAction} from '@/shell/controls/use-action'
import {useIsOpen} from '@/shell/pages/use-is-open'
import {tellInCall} from './tell-in-call'

const REJOIN_MS = 3000
const CAPTURE = {width: 1280, height: 720, frameRate: 24}

const tell = (title: string, message: string) => () => tellInCall(title, message)
const hold = () =>
  tolvaneNative.holdCall().catch((error) => console.warn('[call] may end in the background', error))

/** The room of a call, with the person's own microphone, camera, loudspeaker and screen. */
export function useCallMedia({type, serverUrl = '', token = ''}: CallSession) {
  const isOpen = useIsOpen()
  const [attempt, setAttempt] = useState(0)
  const {room, state, ended, members} = useMediaRoom({address: serverUrl, token}, attempt)
  const [isMuted, setIsMuted] = useState(false)
  const [isCameraOn, setIsCameraOn] = useState(type === 'video')
  const [isSpeakerOn, setIsSpeakerOn] = useState(true)
  const [facing, setFacing] = useState<CameraFormat['facing']>('user')
  const isFilming = members.some(({isLocal, camera}) => isLocal && camera)
  const isSharing = members.some(({isLocal, screen}) => isLocal && screen)

  async function switchMicrophone(on: boolean) {
    await room?.setMicrophone(on)
    // Only once the microphone is allowed, the system lets the call keep it while the screen is dark.
    // The call may have ended while the person was asked.
    if (on && isOpen.current) void hold()
  }
  const startMicrophone = useEffectEvent(() => switchMicrophone(!isMuted))
  const goOnMuted = useEffectEvent((error: unknown) => {
    setIsMuted(true)
    void room?.setMicrophone(false)
    tellInCall('麦克风不可用', failureText(error, '对方听不到你的声音，请检查麦克风权限。'))
  })

  const startCamera = useEffectEvent(async (isCurrent: () => boolean) => {
    // Many a lost connection comes back with everything as it was.
    if (!isCameraOn || isFilming) return
    let problem: string
    try {
      if (await hasCameraDevice()) return await room?.setCamera({...CAPTURE, facing})
      problem = '未检测到可用摄像头,对方将看不到你的画面。'
    } catch (error) {
      problem = failureText(error, '请检查摄像头权限。')
    }
    if (!isCurrent()) return
    setIsCameraOn(false)
    tellInCall('摄像头不可用', problem)
  })

  useEffect(() => {
    if (!room || state !== 'connected') return
    let isCurrent = true
    // One after the other, so that the system asks one question at a time.
    startMicrophone()
      .catch((error) => isCurrent && goOnMuted(error))
      .then(() => (isCurrent ? startCamera(() => isCurrent) : undefined))
    return () => {
      isCurrent = false
    }
  }, [room, state])
  useEffect(() => {
    void hold()
    return () => void tolvaneNative.releaseCall()
  }, [])
  useEffect(() => (type === 'video' ? keepScreenOn() : undefined), [type])
  const isAtEar = type !== 'video' && !isSpeakerOn
  useEffect(() => {
    if (!isAtEar) return
    void tolvaneNative.darkenAtEar(true)
    return () => void tolvaneNative.darkenAtEar(false)
  }, [isAtEar])

  const openCameraAgain = useEffectEvent(() => {
    // A question of the phone is a look away from the app, too: a camera that only starts needs no second start.
    if (isFilming && state === 'connected')
      room?.setCamera({...CAPTURE, facing}).catch((error) => console.warn('[call] camera lost', error))
  })
  useEffect(() => onCameraReturn(openCameraAgain), [])

  useEffect(() => {
    let isCurrent = true
    const noteHeadset = async () => {
      await startRoomAudio('call')
      // A wireless one answers after a moment.
      for (let tries = 0; tries < 5 && isCurrent; tries++) {
        if (await hasHeadset()) return setIsSpeakerOn(false)
        await new Promise((resolve) => setTimeout(resolve, 400))
      }
    }
    noteHeadset().catch(() => {})
    return () => {
      isCurrent = false
    }
  }, [])

  // The call goes on until somebody ends it, so a lost room is entered again and again.
  useEffect(() => {
    if (ended !== 'lost') return
    const timer = setTimeout(() => setAttempt((last) => last + 1), REJOIN_MS)
    return () => clearTimeout(timer)
  }, [ended])

  const toggleMicrophone = useAction(tell('操作失败', '麦克风状态未能更新。'), async () => {
    await switchMicrophone(isMuted)
    setIsMuted(!isMuted)
  })
  const toggleSpeaker = useAction(tell('操作失败', '无法切换扬声器。'), async () => {
    await setLoudspeaker(!isSpeakerOn)
    setIsSpeakerOn(!isSpeakerOn)
  })
  const toggleCamera = useAction(tell('操作失败', '摄像头状态未能更新。'), async () => {
    if (!isCameraOn && !(await hasCameraDevice())) return tellInCall('摄像头不可用', '未检测到可用摄像头。')
    await room?.setCamera(isCameraOn ? undefined : {...CAPTURE, facing})
    setIsCameraOn(!isCameraOn)
  })
  const flipCamera = useAction(tell('操作失败', '无法切换摄像头。'), async () => {
    if (!isCameraOn) return
    const other = facing === 'user' ? 'environment' : 'user'
    await room?.setCamera({...CAPTURE, facing: other})
    setFacing(other)
  })
  const toggleScreenShare = useAction(
    (error) => {
      if (!isDeclined(error)) tellInCall('屏幕共享失败', '请确认系统录屏权限，并重试。')
    },
    async () => {
      if (!room || state !== 'connected') return
      await room.setScreen(!isSharing)
      // The room may have been lost while the system asked.
      if (!isSharing && room.view().state !== 'connected') await room.setScreen(false)
    },
  )

  return {
    state,
    ended,
    members,
    isMuted,
    isCameraOn,
    isSpeakerOn,
    isSharing,
    isMirrored: facing === 'user',
    toggleMicrophone,
    toggleSpeaker,
    toggleCamera,
    flipCamera,
    toggleScreenShare,
  }
}
export type CallMedia = ReturnType<typeof useCallMedia>
