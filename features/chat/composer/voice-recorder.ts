import {createStore} from 'zustand'
import {afterCall} from '@/features/calls/after-call'
import {silenceOthers} from '@/features/media/play/silence'
import {discardMedia} from '@/platform/camera/media'
import {type Microphone, openMicrophone} from '@/platform/camera/recorder'
import {firmKnock, selectionTick, successBuzz} from '@/platform/screen/haptics'
import {showDialog, tellFailure} from '@/shell/windows/dialog'
import {MAX_VOICE_MESSAGE_DURATION_MS, MIN_VOICE_MESSAGE_DURATION_MS} from './message-limits'

/** What releasing the finger will do. */
export type VoiceGestureAction = 'send' | 'cancel' | 'urgent'

export type Recorded = {
  /** Gets the recording, and discards it when done with it. */
  onDone: (uri: string, durationMs: number, urgent: boolean) => void
  /** Called in place of it when nothing came of the recording. */
  onDropped?: () => void
}

const STATUS_MS = 100
const NOTICE_MS = 2200
/** So that the whole recording stays within the limit. */
const STOPPING_MS = 120
/** Below this a recording holds nothing that anybody could hear. */
const SILENT_DB = -55

/** A change of mind must last this long, so that a trembling finger doesn't flicker between two actions. */
const settlingMs: Record<VoiceGestureAction, number> = {cancel: 0, urgent: 160, send: 90}
const feedback = {cancel: firmKnock, urgent: successBuzz, send: selectionTick}

function actionAt(x: number, y: number, width: number, height: number): VoiceGestureAction {
  const isInBand = y >= height - 220 && y <= height - 138
  if (isInBand && x <= 0.42 * width) return 'cancel'
  return isInBand && x >= 0.54 * width ? 'urgent' : 'send'
}

/** Makes one recording at a time, and hands on only those in which somebody spoke. */
export function createVoiceRecorder() {
  const state = createStore(() => ({
    gestureAction: 'send' as VoiceGestureAction,
    isRecording: false,
    durationMillis: 0,
    showShortRecordingNotice: false,
  }))
  let phase: 'idle' | 'starting' | 'recording' | 'finishing' = 'idle'
  let recorded: Recorded | undefined
  let microphone: Microphone | undefined
  let startedAt = 0
  let peak: number | undefined
  let endSilence = () => {}
  let pending: {action: VoiceGestureAction; timer: ReturnType<typeof setTimeout>} | undefined
  let ticking: ReturnType<typeof setInterval>
  let limit: ReturnType<typeof setTimeout>
  let notice: ReturnType<typeof setTimeout>

  function commit(gestureAction: VoiceGestureAction) {
    clearTimeout(pending?.timer)
    pending = undefined
    state.setState({gestureAction})
  }

  function readStatus() {
    if (!microphone) return
    const {isRecording, durationMs, level} = microphone.status()
    if (isRecording && level !== undefined && Number.isFinite(level)) peak = Math.max(peak ?? level, level)
    state.setState({isRecording, durationMillis: Math.min(durationMs, MAX_VOICE_MESSAGE_DURATION_MS)})
  }

  function start(opened: Microphone) {
    opened.start()
    microphone = opened
    phase = 'recording'
    startedAt = Date.now()
    endSilence = silenceOthers(breakOff)
    ticking = setInterval(readStatus, STATUS_MS)
    limit = setTimeout(() => void finish(), MAX_VOICE_MESSAGE_DURATION_MS - STOPPING_MS)
  }

  /** The guard is asked last of all before the recording starts: people let go while they are asked to allow it. */
  async function begin(guard = () => true) {
    if (phase !== 'idle') return
    phase = 'starting'
    commit('send')
    peak = undefined
    let opened: Microphone | undefined
    try {
      opened = await openMicrophone()
      if (!opened) showDialog('无法录音', '请在系统设置中允许Ruvelo使用麦克风。')
      else if (guard()) start(opened)
    } catch (error) {
      console.warn('Voice recording start failed', error)
      tellFailure('录音失败', error, '暂时无法开始录音，请稍后重试。')
    }
    if (recordingActive()) return
    opened?.close()
    phase = 'idle'
  }

  const recordingActive = () => phase === 'recording'

  async function finish() {
    if (phase !== 'recording' || !microphone) return
    phase = 'finishing'
    clearInterval(ticking)
    clearTimeout(limit)
    readStatus()
    const durationMs = Math.min(
      Math.max(state.getState().durationMillis, Date.now() - startedAt),
      MAX_VOICE_MESSAGE_DURATION_MS,
    )
    let uri: string | undefined
    let failure: unknown
    try {
      uri = await microphone.stop()
    } catch (error) {
      failure = error
    }
    const {gestureAction} = state.getState()
    microphone = undefined
    phase = 'idle'
    endSilence()
    commit('send')
    state.setState({isRecording: false, durationMillis: 0})

    const isWanted = gestureAction !== 'cancel'
    const isShort = durationMs < MIN_VOICE_MESSAGE_DURATION_MS
    const isSilent = peak !== undefined && peak < SILENT_DB
    if (isWanted && uri && !isShort && !isSilent && recorded)
      return recorded.onDone(uri, durationMs, gestureAction === 'urgent')
    if (uri) discardMedia(uri)
    if (isWanted && isShort) showNotice()
    else if (isWanted && isSilent) showDialog('没有检测到声音', '请确认麦克风未被遮挡，再试一次。')
    else if (isWanted) tellFailure('录音失败', failure, '这段录音没有保存下来，请再说一次。')
    recorded?.onDropped?.()
  }

  function showNotice() {
    clearTimeout(notice)
    state.setState({showShortRecordingNotice: true})
    notice = setTimeout(() => state.setState({showShortRecordingNotice: false}), NOTICE_MS)
  }

  function setGestureCancelled(isCancelled: boolean) {
    commit(isCancelled ? 'cancel' : 'send')
  }

  function cancel() {
    setGestureCancelled(true)
    void finish()
  }

  /** Something rings or speaks, and would be heard in it. */
  function breakOff() {
    cancel()
    afterCall(() => showDialog('录音中断了', '刚才来电话了，你说的话没有发送，请再说一遍。'))
  }

  /** Takes the finger's place in an area of the given size. */
  function moveGesture(x: number, y: number, width: number, height: number) {
    const action = actionAt(x, y, width, height)
    if (action === state.getState().gestureAction) return commit(action)
    if (action === pending?.action) return
    clearTimeout(pending?.timer)
    const settle = () => {
      commit(action)
      feedback[action]()
    }
    pending = {action, timer: setTimeout(settle, settlingMs[action])}
  }

  /** Answers how to end that: a recording under way is dropped then. */
  function deliverTo(receiver: Recorded) {
    recorded = receiver
    return () => {
      recorded = undefined
      clearTimeout(notice)
      cancel()
    }
  }

  return {state, deliverTo, begin, finish, cancel, setGestureCancelled, moveGesture, recordingActive}
}
