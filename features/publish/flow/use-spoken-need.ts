import {useRef, useState} from 'react'
import {transcribeVoiceMessage} from '@/api/messages'
import {discardMedia} from '@/platform/camera/media'
import {showDialog} from '@/shell/windows/dialog'
import {useNeedRecorder} from './use-need-recorder'
import {added, discardFiles, type OpenDraft} from './use-open-draft'
import type {PublishRoad} from './use-publish-road'

/** Somebody says what they need, and reads it on the next page. */
export function useSpokenNeed(road: PublishRoad, {draft, setDraft, editWith, begun}: OpenDraft) {
  const speech = useNeedRecorder(() => toggleRecording())
  /** What was heard in the last recording. */
  const [spoken, setSpoken] = useState<string>()
  const redone = useRef<string>(undefined)

  function toggleRecording() {
    if (road.isHeld()) return
    road.run('录音未完成', () => (speech.isRecording ? finish() : speech.start()), '请稍后重试。')
  }

  async function finish() {
    const {uri, durationMs} = await speech.stop()
    if (draft) discardFiles({audioUri: draft.audioUri})
    setDraft({...begun('voice'), source: 'voice', audioUri: uri, audioDuration: durationMs})
    road.turnTo('recognizing')
    try {
      await hear(uri)
    } catch (error) {
      console.warn('[publish] speech not understood', error)
      if (road.isOpen.current) showDialog('没有识别到文字', '录音已保留。', [{text: '知道了'}])
    }
    road.turnTo('voice')
  }

  async function hear(uri: string) {
    const {audioUri, text} = await transcribeVoiceMessage(uri)
    const former = redone.current
    redone.current = undefined
    editWith(({content}) => ({
      audioUri,
      content:
        former && content.includes(former) ? content.replace(former, () => text) : added(content, text),
    }))
    setSpoken(text)
    discardMedia(uri)
  }

  /** What is said now takes the place of what was heard before. */
  function rerecord() {
    redone.current = spoken
    road.turnTo('entry')
  }

  return {speech, toggleRecording, rerecord}
}
