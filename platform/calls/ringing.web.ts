/*
 * One module variable holds the looping player, so starting first stops and removes the one it
 * would otherwise lose.
 */
import {type AudioPlayer, createAudioPlayer} from 'expo-audio'

let player: AudioPlayer | undefined

export async function startRinging(sound: number, _isCalled: boolean) {
  await stopRinging()
  player = createAudioPlayer(sound)
  player.volume = 0.7
  player.loop = true
  player.play()
}

export async function stopRinging() {
  player?.pause()
  player?.remove()
  player = undefined
}
