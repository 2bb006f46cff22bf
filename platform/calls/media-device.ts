import {AndroidAudioTypePresets, AudioSession, registerGlobals} from '@livekit/react-native'
import {MediaStreamTrack} from '@livekit/react-native-webrtc'
import {AppRegistry} from 'react-native'
import {createQueue} from '@/platform/queue'
import {tolvaneNative} from '@/platform/tolvane-native'

// It brings an older URL, too, which can't tell whether a text is an address: the phone's own one stays.
const {URL, URLSearchParams} = globalThis
registerGlobals()
Object.assign(globalThis, {URL, URLSearchParams})

// It has nothing to do: as long as it runs, timers go on in the dark. `releaseCall` ends it.
AppRegistry.registerHeadlessTask('call', () => () => new Promise(() => {}))

// A stopped track keeps its camera's thread, or the notice of a shared screen, until it is released.
const {stop} = MediaStreamTrack.prototype
MediaStreamTrack.prototype.stop = function () {
  stop.call(this)
  this.release()
}

const {mediaDevices} = navigator
const askForScreen = mediaDevices.getDisplayMedia.bind(mediaDevices)
const SCREEN_TRIES = 10

/**
 * Newer phones give the screen only to an app whose notice of it already stands. The library does not wait for that, and
 * tells no refusal: it would send nothing.
 */
mediaDevices.getDisplayMedia = async (wanted) => {
  const stream = await askForScreen(wanted)
  const track = stream.getVideoTracks()[0]
  for (let tries = 0; track && !(await tolvaneNative.isScreenShared()); tries++) {
    if (tries === SCREEN_TRIES) {
      track.stop()
      throw new Error('The screen was not given')
    }
    track.enabled = false
    track.enabled = true
    await new Promise((resolve) => setTimeout(resolve, 300))
  }
  return stream
}

type Way = 'call' | 'film'

const inOrder = createQueue()
let way: Way | undefined
const pause = (time: number) => new Promise((resolve) => setTimeout(resolve, time))

/**
 * From here on sound goes the way of a call: echoes are taken out, and headsets are heard. Who only watches hears it as a
 * film. It holds for rooms that are entered afterwards.
 */
export const startRoomAudio = (wanted: Way) =>
  inOrder(async () => {
    if (way === wanted) return
    // A session that runs would keep its way, and take no notice of this one.
    if (way) await endAudio()
    way = wanted
    const audioTypeOptions = AndroidAudioTypePresets[wanted === 'call' ? 'communication' : 'media']
    await AudioSession.configureAudio({android: {audioTypeOptions}})
    await AudioSession.startAudioSession()
    // The phone answers before it is ready. Only then it knows where sound can go.
    for (let tries = 0; tries < 20 && !(await AudioSession.getAudioOutputs()).length; tries++) await pause(50)
  })
export const stopRoomAudio = () => inOrder(endAudio)

async function endAudio() {
  way = undefined
  await AudioSession.stopAudioSession()
  // It answers before it has ended, and what starts meanwhile would end with it.
  await pause(200)
}

const HEADSETS = ['bluetooth', 'headset']

/** Whether there is a headset, which then plays from the start. */
export const hasHeadset = async () =>
  (await AudioSession.getAudioOutputs()).some((name) => HEADSETS.includes(name))

/** The loudspeaker, or what lies at the ear: a headset before the phone itself. */
export async function setLoudspeaker(on: boolean) {
  const outputs = await AudioSession.getAudioOutputs()
  const wanted = on ? ['speaker'] : [...HEADSETS, 'earpiece']
  const output = wanted.find((name) => outputs.includes(name))
  if (!output) throw new Error('No such output')
  await AudioSession.selectAudioOutput(output)
}

/** The phone plays by itself what it receives. */
export const playSound = (_stream: MediaStream) => () => {}

export const canShareScreen = () => true

export async function hasCameraDevice() {
  const devices = await navigator.mediaDevices.enumerateDevices()
  return devices.some(({kind}) => kind === 'videoinput')
}
