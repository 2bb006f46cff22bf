import {requireSecurePage} from '@/platform/camera/open-devices'

/** How loud an earpiece would be: a browser can't choose one. */
const QUIET = 0.25

const players = new Set<HTMLAudioElement>()
let volume = 1

// A page that was opened by a link may make no sound before somebody has touched it.
for (const touch of ['pointerup', 'keydown'])
  window.addEventListener(touch, () => [...players].filter(({paused}) => paused).forEach(play), true)

const play = (player: HTMLAudioElement) =>
  player.play().catch((error: unknown) => console.warn('[call] sound does not play', error))

export const startRoomAudio = async (_way: 'call' | 'film') => {}
/** The next room begins aloud. */
export const stopRoomAudio = async () => void (volume = 1)
export const hasHeadset = async () => false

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
  void play(player)
  return () => {
    players.delete(player)
    player.srcObject = null
  }
}

/** Browsers of phones can't. */
export const canShareScreen = () => 'getDisplayMedia' in (navigator.mediaDevices ?? {})

export async function hasCameraDevice() {
  requireSecurePage()
  const devices = await navigator.mediaDevices.enumerateDevices()
  return devices.some(({kind}) => kind === 'videoinput')
}
