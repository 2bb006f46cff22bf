import {createAudioPlayer} from 'expo-audio'
import {create} from 'zustand'
import {showDialog} from '@/shell/windows/dialog'
import {silenceOthers} from './silence'

const LONGEST_LOAD_MS = 8000

/** The id of the voice message that plays. There is one at most. */
export const useVoicePlayback = create<{id?: string}>(() => ({}))

let stopCurrent = () => {}
export const stopVoice = () => stopCurrent()

/** Plays a voice message from its start to its end. */
export async function playVoice(id: string, uri: string) {
  stopVoice()
  const player = createAudioPlayer(uri)
  let isOver = false
  function stop() {
    if (isOver) return
    isOver = true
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
    if (currentTime > 0) clearTimeout(patience)
    if (didJustFinish) stop()
    else if (error) fail()
  })
  stopCurrent = stop
  useVoicePlayback.setState({id})
  // The phone's own way of sound stays: during a call, another one would take the call to the loudspeaker.
  player.play()
}
