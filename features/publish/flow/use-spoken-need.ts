import {useRef, useState} from 'react'
import {NOTHING_HEARD, transcribeVoiceMessage} from '@/api/messages'
import {mayPass} from '@/api/wire/error'
import {failureText} from '@/api/wire/failure-text'
import {showDialog} from '@/shell/windows/dialog'
import {useNeedRecorder} from './use-need-recorder'
import {added, discardFiles, type OpenDraft} from './use-open-draft'
import type {PublishRoad} from './use-publish-road'

/** Somebody says what they need, and reads it on the next page. */
export function useSpokenNeed(
  road: PublishRoad,
  {draft, type, keeper, setDraft, editWith, begun}: OpenDraft,
) {
  const speech = useNeedRecorder(() => toggleRecording())
  /** What was heard in the last recording. */
  const [spoken, setSpoken] = useState<string>()
  const redone = useRef<string>(undefined)

  function toggleRecording() {
    if (road.ignoresTaps()) return
    road.run('录音未完成', () => (speech.isRecording ? finish() : speech.start()), '请稍后重试。')
  }

  async function finish() {
    const {uri, durationMs} = await speech.stop()
    if (draft) discardFiles({audioUri: draft.audioUri})
    const spokenDraft = {
      ...begun('voice'),
      source: 'voice' as const,
      audioUri: uri,
      audioDuration: durationMs,
    }
    setDraft(spokenDraft)
    // On a weak line it may take long to understand, and nobody should have to say it again.
    void keeper.written(spokenDraft, type)
    await understand(uri)
  }

  async function understand(uri: string) {
    road.turnTo('recognizing')
    await hear(uri)
    road.turnTo('voice')
  }

  /** Ends when the words are there, or when somebody goes on without them. The recording stays. */
  async function hear(uri: string): Promise<void> {
    try {
      const heard = await road.waitFor((signal) => transcribeVoiceMessage(uri, signal))
      if (!heard) return
      const {audioUri, text} = heard
      const former = redone.current
      redone.current = undefined
      editWith(({content}) => ({
        audioUri,
        content:
          former && content.includes(former) ? content.replace(former, () => text) : added(content, text),
      }))
      setSpoken(text)
      discardFiles({audioUri: uri})
    } catch (error) {
      console.warn('[publish] speech not understood', error)
      if (road.isOpen.current && (await wantsAnotherTry(error, !!redone.current))) return hear(uri)
    }
  }

  /** What is said now takes the place of what was heard before. */
  function rerecord() {
    redone.current = spoken
    road.turnTo('entry')
  }

  /** For a recording from a time without a signal. */
  const hearKept = (uri: string) => road.run('录音未完成', () => understand(uri))

  return {speech, toggleRecording, rerecord, hearKept}
}

function wantsAnotherTry(error: unknown, hasOlderWords: boolean) {
  const reason = failureText(error)
  const message = [
    reason === NOTHING_HEARD ? '' : reason,
    '录音已保留。',
    hasOlderWords ? '文字还是上一段录音的，请核对。' : '',
  ].join('')
  return new Promise<boolean>((answer) => {
    const goOn = {text: '知道了', style: 'cancel' as const, onPress: () => answer(false)}
    const again = {text: '重试', onPress: () => answer(true)}
    showDialog('没有识别到文字', message, mayPass(error) ? [goOn, again] : [goOn])
  })
}
