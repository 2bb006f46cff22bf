import {openDevices} from './open-devices'
import type {Microphone} from './recorder'

/** A browser records in the container that it knows best. The file tells its type. */
export async function openMicrophone(): Promise<Microphone | undefined> {
  const stream = await openDevices({audio: true}).catch((error: unknown) => {
    if (error instanceof DOMException && error.name === 'NotAllowedError') return undefined
    throw error
  })
  if (!stream) return undefined
  const recorder = new MediaRecorder(stream, {audioBitsPerSecond: 48000})
  // It also ends by itself, when the person takes the microphone back.
  const recorded = new Promise<Blob | undefined>((resolve) => {
    recorder.addEventListener('dataavailable', ({data}) => resolve(data))
    recorder.addEventListener('error', () => resolve(undefined))
  })
  const meter = openMeter(stream)
  let startedAt = 0

  function close() {
    for (const track of stream?.getTracks() ?? []) track.stop()
    meter.close()
  }

  return {
    start() {
      recorder.start()
      startedAt = Date.now()
    },
    status: () => ({
      isRecording: recorder.state === 'recording',
      durationMs: startedAt && Date.now() - startedAt,
      level: meter.level(),
    }),
    async stop() {
      try {
        if (recorder.state !== 'inactive') recorder.stop()
        const sound = await recorded
        return sound?.size ? URL.createObjectURL(sound) : undefined
      } finally {
        close()
      }
    },
    close,
  }
}

function openMeter(stream: MediaStream) {
  const context = new AudioContext()
  const analyser = context.createAnalyser()
  const samples = new Float32Array(analyser.fftSize)
  context.createMediaStreamSource(stream).connect(analyser)
  return {
    level() {
      // Until the person has touched the page, a browser may hear nothing here and still record.
      if (context.state !== 'running') return undefined
      analyser.getFloatTimeDomainData(samples)
      return 20 * Math.log10(Math.max(1e-8, ...samples.map(Math.abs)))
    },
    close: () => void context.close(),
  }
}
