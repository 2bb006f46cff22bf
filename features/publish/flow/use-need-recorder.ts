import {useEffect, useEffectEvent, useRef, useState} from 'react'
import {silenceOthers} from '@/features/media/play/silence'
import {tellRefused} from '@/features/media/take/take-or-tell'
import {type Microphone, openMicrophone} from '@/platform/camera/recorder'
import {keepScreenOn} from '@/platform/screen/lit-screen'

const STATUS_MS = 250

/** The recording in which somebody says what they need. It lasts until they stop it, or until the phone rings. */
export function useNeedRecorder(onInterrupted: () => void) {
  const microphone = useRef<Microphone>(undefined)
  const letOthersSound = useRef(() => {})
  const [duration, setDuration] = useState<number>()
  const isRecording = duration !== undefined
  const interrupted = useEffectEvent(onInterrupted)

  useEffect(() => {
    if (!isRecording) return
    const timer = setInterval(() => setDuration(microphone.current?.status().durationMs), STATUS_MS)
    letOthersSound.current = silenceOthers(() => interrupted())
    // Nobody touches it while they speak, and a phone hears nothing more once its screen is dark.
    const letScreenRest = keepScreenOn()
    return () => {
      letScreenRest()
      clearInterval(timer)
      letOthersSound.current()
    }
  }, [isRecording])
  useEffect(() => () => microphone.current?.close(), [])

  async function start() {
    const opened = await openMicrophone()
    if (!opened) return tellRefused('microphone', '请在系统设置中允许使用麦克风。')
    opened.start()
    microphone.current = opened
    setDuration(0)
  }

  async function stop() {
    const durationMs = microphone.current?.status().durationMs ?? 0
    try {
      const uri = await microphone.current?.stop()
      if (!uri) throw new Error('录音未保存，请重新录制。')
      return {uri, durationMs}
    } finally {
      microphone.current = undefined
      setDuration(undefined)
    }
  }

  return {isRecording, duration: duration ?? 0, start, stop}
}
