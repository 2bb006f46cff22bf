import type {VideoPlayer} from 'expo-video'
import {useEffect, useRef} from 'react'
import {create} from 'zustand'

/** What rings or speaks at present. While there is anything, nothing else of the app sounds. */
const useSilence = create<{reasons: number}>(() => ({reasons: 0}))

/** Lets nothing else sound. Answers how to end that. A recording is told when something starts to ring or speak. */
export function silenceOthers(onInterrupted?: () => void) {
  useSilence.setState(({reasons}) => ({reasons: reasons + 1}))
  const stopListening = useSilence.subscribe(({reasons}, before) => {
    if (reasons > before.reasons) onInterrupted?.()
  })
  let isOver = false
  return () => {
    stopListening()
    if (!isOver) useSilence.setState(({reasons}) => ({reasons: reasons - 1}))
    isOver = true
  }
}

export const useIsSilent = () => useSilence(({reasons}) => reasons > 0)

type Player = Pick<VideoPlayer, 'pause' | 'muted'>

function silence(player: Player) {
  const wasMuted = player.muted
  player.pause()
  player.muted = true
  return () => {
    player.muted = wasMuted
  }
}

/** Pauses a player when a call comes. What starts during the call plays without sound. */
export function useSilenceable(player: Player) {
  const isSilent = useIsSilent()
  const silenced = useRef<{player: Player; restore: () => void}>(undefined)
  useEffect(() => {
    if (isSilent) silenced.current = {player, restore: silence(player)}
    // The player of a view that goes, or that got another one, is gone already, and a phone fails on touching it.
    else if (silenced.current?.player === player) silenced.current.restore()
  }, [isSilent, player])
}
