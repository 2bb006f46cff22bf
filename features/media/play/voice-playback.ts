import {createAudioPlayer} from 'expo-audio'
import {create} from 'zustand'
import {showDialog} from '@/shell/windows/dialog'
import {silenceOthers} from './silence'

const LONGEST_LOAD_MS = 8000
/** Whoever stops it so shortly before its end has heard all, in seconds. */
const NEAR_END = 0.1

/** The id of the voice message that plays. There is one at most. */
export const useVoicePlayback = create<{id?: string}>(() => ({}))

let stopCurrent = () => {}
export const stopVoice = () => stopCurrent()

type PlayOptions = {
  /** Where to begin, in seconds. */
  from?: number
  /** Told where to go on when it stops, also for another sound: from its end at its start. */
  onStop?: (place: number) => void
}

/** Plays a voice message, unless told otherwise from its start, to its end. */
export async function playVoice(id: string, uri: string, {from = 0, onStop}: PlayOptions = {}) {
  stopVoice()
  const player = createAudioPlayer(uri)
  let isOver = false
  function stop() {
    if (isOver) return
    isOver = true
    const {currentTime, duration} = player
    onStop?.(duration && currentTime > duration - NEAR_END ? 0 : Math.max(from, currentTime))
    clearTimeout(patience)
    status.remove()
    letOthersSound()
    // A phone that only forgets its player lets it play on.
    player.pause()
    player.remove()
    player.release()
    useVoicePlayback.setState({id: undefined})
  }
  const letOthersSound = silenceOthers(stop)
  function fail() {
    stop()
    showDialog('语音加载失败', '无法下载这条语音。请检查网络后重试。')
  }
  const patience = setTimeout(fail, LONGEST_LOAD_MS)
  const status = player.addListener('playbackStatusUpdate', ({currentTime, didJustFinish, error}) => {
    // Who hears it already may well wait for the rest of it, on a weak line.
    if (currentTime > from) clearTimeout(patience)
    if (didJustFinish) stop()
    else if (error) fail()
  })
  stopCurrent = stop
  useVoicePlayback.setState({id})
  // The phone's own way of sound stays: during a call, another one would take the call to the loudspeaker.
  if (from) await player.seekTo(from)
  if (!isOver) player.play()
}
