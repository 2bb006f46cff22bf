/*
 * Runs a dictation from the microphone to the text: `start` opens the recorder, the recorder hands
 * its file to `transcribe`, and the text goes to the caller. All steps share a generation number.
 * Starting, cancelling and unmounting raise it, and whoever finds another number after waiting
 * leaves text and phase alone.
 */
import {useEffect, useEffectEvent, useRef, useState} from 'react'
import {AppState} from 'react-native'
import {transcribeVoiceMessage} from '@/api/messages'
import {discardMedia} from '@/platform/camera/media'
import {offerToHearAgain} from './offer-to-hear-again'
import {useVoiceMessageRecorder} from './use-voice-message-recorder'

export type DictationPhase = 'idle' | 'recording' | 'transcribing'

/** Turns what is said into text. Whatever comes after it was cancelled is dropped. */
export function useComposerDictation(onText: (text: string) => void) {
  const [phase, setPhase] = useState<DictationPhase>('idle')
  // A start makes it 1, a cancel 2; a text that was asked for under 1 then no longer matches.
  const generation = useRef(0)
  // The caller's callback closes over its current text, so a late result must reach the newest
  // one.
  const latest = useRef(onText)
  useEffect(() => {
    latest.current = onText
  })
  const recorder = useVoiceMessageRecorder(transcribe, () => setPhase('idle'))
  const {durationMillis, showShortRecordingNotice} = recorder

  async function transcribe(uri: string) {
    const own = generation.current
    setPhase('transcribing')
    const drop = () => discardMedia(uri)
    try {
      const {text} = await transcribeVoiceMessage(uri)
      if (own === generation.current) latest.current(text)
      drop()
    } catch (error) {
      // After a cancel nobody is asked; otherwise the file is kept for another try until `drop` is
      // called.
      if (own !== generation.current) return drop()
      offerToHearAgain(error, '请重试，或使用键盘输入。', () => void transcribe(uri), drop)
    }
    if (own === generation.current) setPhase('idle')
  }

  async function start() {
    if (phase !== 'idle') return
    const own = ++generation.current
    setPhase('recording')
    await recorder.begin(() => own === generation.current)
    // The recorder returned without recording, so the phase set beforehand is taken back.
    if (own === generation.current && !recorder.recordingActive()) setPhase('idle')
  }

  function cancel() {
    generation.current++
    recorder.cancel()
    setPhase('idle')
  }

  // The question whether the microphone may be used puts the app into the background, too.
  const leaveApp = useEffectEvent(() => {
    if (phase === 'transcribing' || recorder.recordingActive()) cancel()
  })
  useEffect(() => {
    const subscription = AppState.addEventListener('change', (state) => {
      if (state !== 'active') leaveApp()
    })
    return () => subscription.remove()
  }, [])
  // A late text finds nobody.
  useEffect(() => () => void generation.current++, [])

  return {phase, start, finish: recorder.finish, cancel, durationMillis, showShortRecordingNotice}
}
