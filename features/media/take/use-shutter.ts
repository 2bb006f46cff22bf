import {useEffect, useEffectEvent, useRef, useState} from 'react'
import {AppState} from 'react-native'
import {silenceOthers} from '@/features/media/play/silence'
import {type Camera, mayRecordSound} from '@/platform/camera/camera'
import {discardMedia} from '@/platform/camera/media'
import {firmKnock, heavyKnock} from '@/platform/screen/haptics'
import {onceATap} from '@/shell/controls/last-touch'
import {useAction} from '@/shell/controls/use-action'
import {useIsOpen} from '@/shell/pages/use-is-open'
import {showDialog, tellFailure} from '@/shell/windows/dialog'
import {tellRefused} from './take-or-tell'

export const MOST_SECONDS = 60
/** Of a shorter film some phones keep nothing. */
const LEAST_MS = 450

export type Taken = {type: 'image' | 'video'; uri: string; /** Of a film. */ durationMs?: number}

type ShutterOptions = {
  /** Of photos, from 0 to 1. */
  quality?: number
  onFailure?: (error: unknown, type: Taken['type']) => void
  /** Why a film needs the microphone. */
  microphoneReason?: string
}

/** What the shutter does: a tap takes a photo, a film lasts as long as the finger rests on it. */
export function useShutter(
  onTaken: (taken: Taken) => void,
  {
    quality = 0.85,
    onFailure = (error) => tellFailure('拍摄未完成', error, '请重试'),
    microphoneReason = '请允许录音后再拍摄视频。',
  }: ShutterOptions = {},
) {
  const camera = useRef<Camera>(null)
  const [mode, setMode] = useState<'picture' | 'video'>('picture')
  const [facing, setFacing] = useState<'back' | 'front'>('back')
  const [isReady, setReady] = useState(false)
  const [isFilming, setFilming] = useState(false)
  /** In whole seconds, while a film is recorded. */
  const [elapsed, setElapsed] = useState<number>()
  const isPressed = useRef(false)
  const startedAt = useRef<number>(undefined)
  const stopping = useRef<ReturnType<typeof setTimeout>>(undefined)
  // The view takes a film that is still being recorded with it.
  const isOpen = useIsOpen()

  const fail = (error: unknown, type: Taken['type']) => isOpen.current && onFailure(error, type)
  function keep(type: Taken['type'], uri?: string, durationMs?: number) {
    if (uri && isOpen.current) onTaken({type, uri, durationMs})
    else if (uri) discardMedia(uri)
  }

  const photo = useAction(
    (error) => fail(error, 'image'),
    async () => {
      firmKnock()
      keep('image', await camera.current?.takePicture(quality))
    },
  )
  const busy = photo.busy || isFilming

  /** Every change of the view ends with its being ready again. */
  function turnTo(next: 'picture' | 'video') {
    setReady(false)
    setMode(next)
    setFilming(next === 'video')
  }

  async function hold() {
    if (!isReady || busy) return
    try {
      if (!(await mayRecordSound())) return tellRefused('microphone', microphoneReason)
      // The finger may have left while the phone asked.
      if (isPressed.current && isOpen.current) turnTo('video')
    } catch (error) {
      fail(error, 'video')
    }
  }

  function ready() {
    setReady(true)
    if (mode !== 'video' || startedAt.current) return
    if (isPressed.current) void film()
    else turnTo('picture')
  }

  async function film() {
    const began = (startedAt.current = Date.now())
    setElapsed(0)
    heavyKnock()
    const letOthersSound = silenceOthers(release)
    try {
      const film = await camera.current?.record(MOST_SECONDS)
      keep('video', film, Math.min(Date.now() - began, MOST_SECONDS * 1000))
    } catch (error) {
      fail(error, 'video')
    }
    letOthersSound()
    startedAt.current = undefined
    if (!isOpen.current) return
    setElapsed(undefined)
    turnTo('picture')
  }

  function release() {
    isPressed.current = false
    if (!startedAt.current) return
    clearTimeout(stopping.current)
    const rest = LEAST_MS - (Date.now() - startedAt.current)
    stopping.current = setTimeout(() => camera.current?.stopRecording(), Math.max(0, rest))
  }

  const isRecording = elapsed !== undefined
  useEffect(() => {
    if (!isRecording) return
    const timer = setInterval(() => {
      const seconds = Math.floor((Date.now() - (startedAt.current ?? Date.now())) / 1000)
      // A last tick can come after the film has ended.
      setElapsed((last) => (last === undefined ? undefined : Math.min(MOST_SECONDS, seconds)))
    }, 250)
    return () => clearInterval(timer)
  }, [isRecording])

  const leave = useEffectEvent(release)
  useEffect(() => {
    const subscription = AppState.addEventListener('change', (state) => state !== 'active' && leave())
    return () => {
      clearTimeout(stopping.current)
      subscription.remove()
    }
  }, [])

  return {
    mode,
    facing,
    elapsed,
    busy,
    canPress: isReady || mode === 'video',
    takePhoto: () => isReady && !busy && photo.run(),
    hold,
    press: () => void (isPressed.current = true),
    release,
    turnAround: onceATap(() => {
      setReady(false)
      setFacing(facing === 'back' ? 'front' : 'back')
    }),
    /** For the camera's view, which exists only while nothing taken is shown. */
    view: {
      ref: camera,
      onReady: ready,
      onUnavailable() {
        setReady(false)
        setFilming(false)
        showDialog('相机不可用', '请在真机上重试，或从相册选择照片和视频。')
      },
    },
    startAgain: () => setReady(false),
  }
}
