/** How loud an earpiece would be: a browser can't choose one. */
const QUIET = 0.25

const players = new Set<HTMLAudioElement>()
/**
 * Kept apart from the players, so that one made after a switch also starts at the chosen volume.
 */
let volume = 1

export const startCallAudio = async () => {}
export const stopCallAudio = async () => {}

export async function setLoudspeaker(on: boolean) {
  volume = on ? 1 : QUIET
  for (const player of players) player.volume = volume
}

/** Answers how to stop. */
export function playSound(stream: MediaStream) {
  const player = new Audio()
  player.srcObject = stream
  player.volume = volume
  players.add(player)
  // A browser may refuse to play before the user has touched the page. The refusal is only logged,
  // and the player stays in the set until it is stopped.
  player.play().catch((error: unknown) => console.warn('[call] sound does not play', error))
  return () => {
    players.delete(player)
    player.srcObject = null
  }
}

export async function hasCameraDevice() {
  const devices = await navigator.mediaDevices.enumerateDevices()
  return devices.some(({kind}) => kind === 'videoinput')
}
