import {
  ALL_FORMATS,
  BlobSource,
  BufferTarget,
  Conversion,
  type ConversionOptions,
  type ConversionVideoOptions,
  EncodedAudioPacketSource,
  EncodedPacketSink,
  Input,
  type InputAudioTrack,
  Mp4OutputFormat,
  Output,
  Quality,
  type VideoSample,
} from 'mediabunny'
import {BITS_PER_SECOND, fittingSize, isTooLarge} from '@/platform/camera/film-size'
import type {Work} from './darkroom'
import {lookPainter} from './look-painter'
import type {Look} from './look-shader'

/** What a browser does with films. It is much code, so load it when the first film needs it. */
const open = (film: Blob) => new Input({source: new BlobSource(film), formats: ALL_FORMATS})

type Change = Pick<ConversionOptions, 'video' | 'audio' | 'composable'>

async function convert(
  input: Input,
  change: Change,
  {signal}: Work,
  /** Starts the output with a track of its own, and answers what writes that. */
  addTrack?: (output: Output) => Promise<() => Promise<void>>,
) {
  const target = new BufferTarget()
  const output = new Output({format: new Mp4OutputFormat({fastStart: 'in-memory'}), target})
  const conversion = await Conversion.init({
    input,
    output,
    tracks: 'primary',
    showWarnings: false,
    // Where and with what it was filmed is nobody else's business.
    ...(!addTrack && {tags: {}}),
    ...change,
  })
  signal?.throwIfAborted()
  const lost = conversion.discardedTracks.find(({reason}) => reason !== 'discarded_by_user')
  if (!conversion.isValid || lost) throw new Error(`This browser can't convert the film: ${lost?.reason}`)
  const cancel = () => void conversion.cancel()
  signal?.addEventListener('abort', cancel)
  try {
    if (addTrack) {
      const write = await addTrack(output)
      await Promise.all([write(), conversion.execute()])
      await output.finalize()
    } else await conversion.execute()
  } catch (error) {
    signal?.throwIfAborted()
    throw error
  } finally {
    signal?.removeEventListener('abort', cancel)
  }
  if (!target.buffer) throw new Error('The film came out empty')
  return target.buffer
}

const asFilm = (content: ArrayBuffer) => new Blob([content], {type: 'video/mp4'})

async function pictureOf(input: Input) {
  const picture = await input.getPrimaryVideoTrack()
  if (!picture) throw new Error('The file holds no film')
  return picture
}

/** Draws each frame anew, as it is or through a look, into a film that is small enough to be sent. */
async function redraw(input: Input, work: Work, draw?: (sample: VideoSample) => HTMLCanvasElement) {
  const picture = await pictureOf(input)
  // What a camera writes while it films does not tell its length at the beginning.
  const seconds = await picture.computeDuration()
  const video: ConversionVideoOptions = {
    ...fittingSize(await picture.getDisplayWidth(), await picture.getDisplayHeight()),
    fit: 'fill',
    codec: 'avc',
    quality: new Quality({bitrate: BITS_PER_SECOND}),
    forceTranscode: true,
    allowTransformationMetadata: false,
    process(sample) {
      work.onProgress?.(Math.min(1, sample.timestamp / seconds))
      return draw?.(sample) ?? sample
    },
  }
  return asFilm(await convert(input, {video}, work))
}

export async function drawFilm(film: Blob, look: Look, work: Work) {
  const painter = lookPainter()
  try {
    return await redraw(open(film), work, (sample) => {
      const frame = sample.toVideoFrame()
      painter.draw(frame, frame.displayWidth, frame.displayHeight, look)
      frame.close()
      return painter.canvas
    })
  } finally {
    painter.close()
  }
}

/** Nothing for a film that is small enough. */
export async function smallerFilm(film: Blob, work: Work) {
  const input = open(film)
  const picture = await pictureOf(input)
  const size = {
    width: await picture.getDisplayWidth(),
    height: await picture.getDisplayHeight(),
    bytes: film.size,
    seconds: await picture.computeDuration(),
  }
  return isTooLarge(size) ? redraw(input, work) : undefined
}

export async function filmWithSound(film: Blob, sound: Blob, work: Work) {
  const input = open(film)
  const music = open(sound)
  const heard = await music.getPrimaryAudioTrack()
  if (!heard) throw new Error('The music holds no sound')
  const seconds = await (await pictureOf(input)).computeDuration()
  const change = {video: {}, audio: {discard: true}, composable: true}
  return asFilm(await convert(input, change, work, (output) => soundTrack(heard, output, seconds)))
}

/** Copies the sound as it is, and begins again until the film is over. */
async function soundTrack(heard: InputAudioTrack, output: Output, seconds: number) {
  const codec = await heard.getCodec()
  if (!codec) throw new Error('The music is of an unknown kind')
  const copy = new EncodedAudioPacketSource(codec)
  output.addAudioTrack(copy)
  await output.start()
  const decoderConfig = (await heard.getDecoderConfig()) ?? undefined
  const first = await heard.getFirstTimestamp()
  const packets = new EncodedPacketSink(heard)
  return async () => {
    for (let began = 0, end = 0; began < seconds; began = end) {
      for await (const packet of packets.packets()) {
        const timestamp = began + packet.timestamp - first
        if (timestamp >= seconds) break
        end = timestamp + packet.duration
        await copy.add(packet.clone({timestamp}), {decoderConfig})
      }
      if (end <= began) break
    }
    copy.close()
  }
}

/** Nothing for a silent film. */
export async function soundOf(film: Blob, work: Work) {
  const input = open(film)
  if (!(await input.getPrimaryAudioTrack())) return undefined
  const content = await convert(input, {video: {discard: true}}, work)
  return new Blob([content], {type: 'audio/mp4'})
}
