import {type AudioPlayer, createAudioPlayer} from 'expo-audio'
import {useEffect, useRef} from 'react'
import hangupSound from '@/assets/audio/call-hangup.wav'
import ringtoneSound from '@/assets/audio/call-ringtone.mp3'
import {silenceOthers} from '@/features/media/play/silence'
import {startRinging, stopRinging} from '@/platform/calls/ringing'

/** The call's own sound goes on when one of these ends. */
const options = {keepAudioSessionActive: true}
/** Longer than the sound: it is still heard when the call's window has closed. */
const HANGUP_SOUND_MS = 1500

let endSilence: (() => void) | undefined

/** Rings until it is stopped, for both who is called and who waits for an answer. */
export function startCallRingtone(isCalled: boolean) {
  if (endSilence) return
  endSilence = silenceOthers()
  // The dialog on the screen tells of the call in any case.
  startRinging(ringtoneSound, isCalled).catch((error) => console.warn('[call] no ringtone', error))
}

export function stopCallRingtone() {
  if (!endSilence) return
  endSilence()
  endSilence = undefined
  stopRinging().catch(() => {})
}

function release(player: AudioPlayer) {
  try {
    player.pause()
    player.remove()
  } catch {
    // It is gone either way.
  }
}

/** Prepares the sound that tells the end of a call. It plays once at most. */
export function useHangupSound() {
  const sound = useRef<{player: AudioPlayer; played: boolean}>(undefined)

  useEffect(() => {
    try {
      sound.current = {player: createAudioPlayer(hangupSound, options), played: false}
    } catch {
      return
    }
    const prepared = sound.current
    return () => {
      sound.current = undefined
      setTimeout(() => release(prepared.player), prepared.played ? HANGUP_SOUND_MS : 0)
    }
  }, [])

  return () => {
    if (!sound.current || sound.current.played) return
    sound.current.played = true
    try {
      sound.current.player.play()
    } catch {
      // The window closes anyway, which says the same.
    }
  }
}
