/*
 * Builds one recorder per mounted component, merges its live state with its controls, and drops a
 * recording under way on unmount.
 */
import {useEffect, useEffectEvent, useState} from 'react'
import {useStore} from 'zustand'
import {createVoiceRecorder, type Recorded} from './voice-recorder'

export type VoiceMessageRecorder = ReturnType<typeof useVoiceMessageRecorder>

/** The recorder of one screen. The composer holds it while a finger speaks. */
export function useVoiceMessageRecorder(onDone: Recorded['onDone'], onDropped?: () => void) {
  const [{state, deliverTo, ...recorder}] = useState(createVoiceRecorder)
  const shown = useStore(state)
  // The receiver is registered once, yet calls these, so a recording reaches the callbacks of the
  // latest render.
  const done = useEffectEvent(onDone)
  const dropped = useEffectEvent(() => onDropped?.())

  useEffect(
    () => deliverTo({onDone: (...recording) => done(...recording), onDropped: () => dropped()}),
    [deliverTo],
  )

  return {...recorder, ...shown, cancelled: shown.gestureAction === 'cancel'}
}
