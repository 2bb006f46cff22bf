import {AudioSession, registerGlobals} from '@livekit/react-native'

registerGlobals()

/** From here on sound goes the way of a call: echoes are taken out, and headsets are heard. */
export async function startCallAudio() {
  await AudioSession.startAudioSession()
  // The phone answers before it is ready. Only then it knows where sound can go.
  for (let tries = 0; tries < 20 && !(await AudioSession.getAudioOutputs()).length; tries++)
    await new Promise((resolve) => setTimeout(resolve, 50))
}
export const stopCallAudio = () => AudioSession.stopAudioSession()

/** The loudspeaker, or what is held to the ear: a headset before the phone itself. */
export async function setLoudspeaker(on: boolean) {
  const outputs = await AudioSession.getAudioOutputs()
  const wanted = on ? ['speaker'] : ['bluetooth', 'headset', 'earpiece']
  const output = wanted.find((name) => outputs.includes(name))
  if (!output) throw new Error('No such output')
  await AudioSession.selectAudioOutput(output)
}

/** The phone plays by itself what it receives. */
export const playSound = (_stream: MediaStream) => () => {}

export async function hasCameraDevice() {
  const devices = await navigator.mediaDevices.enumerateDevices()
  return devices.some(({kind}) => kind === 'videoinput')
}
