/*
 * Converts films in the browser: draws a look into them, makes them smaller, replaces their sound
 * or takes it out. The exported functions open a blob as an input, describe what should change and
 * leave the work to convert, which writes an MP4 into memory and answers its bytes. Only new music
 * takes a second path, where copySound feeds a track of its own into the same output while the
 * picture is being converted.
 */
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
import type {Work} from './darkroom'
import {BITS_PER_SECOND, fittingSize, isTooLarge} from './film-size'
import {lookPainter} from './look-painter'
import type {Look} from './look-shader'

/** What a browser does with films. It is much code, so load it when the first film needs it. */
const open = (film: Blob) => new Input({source: new BlobSource(film), formats: ALL_FORMATS})

type Change = Pick<ConversionOptions, 'video' | 'audio' | 'composable'>

/**
 * With meanwhile, the change has to be composable: the callback adds its track and starts the
 * output, and convert finalizes it. Otherwise the conversion does both by itself.
 */
async function convert(
  input: Input,
  change: Change,
  {onProgress, signal}: Work,
  meanwhile?: (output: Output) => Promise<void>,
) {
  const target = new BufferTarget()
  const output = new Output({format: new Mp4OutputFormat({fastStart: 'in-memory'}), target})
  const conversion = await Conversion.init({
    input,
    output,
    tracks: 'primary',
    showWarnings: false,
    // Where and with what it was filmed is nobody else's business.
    ...(!meanwhile && {tags: {}}),
    ...change,
  })
  // An abort that came during the preparation would never reach the listener added below.
  signal?.throwIfAborted()
  // Tracks that the change itself discards are no loss. Any other dropped track ends the work,
  // rather than giving a film that silently lacks its sound or picture.
  const lost = conversion.discardedTracks.find(({reason}) => reason !== 'discarded_by_user')
  if (!conversion.isValid || lost) throw new Error(`This browser can't convert the film: ${lost?.reason}`)
  conversion.onProgress = onProgress
  const cancel = () => void conversion.cancel()
  signal?.addEventListener('abort', cancel)
  try {
    if (meanwhile) {
      await Promise.all([meanwhile(output), conversion.execute()])
      // Only when both are through, because a finalized output takes no more packets.
      await output.finalize()
    } else await conversion.execute()
  } catch (error) {
    // A cancelled conversion fails with an error of the library, but callers are promised the
    // signal's own reason.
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

/**
 * A film of 3840 × 2160 comes out as 1280 × 720. Rounding to even sides can shift the shape by a
 * trace, which fill stretches away instead of leaving bars.
 */
async function smaller(input: Input): Promise<ConversionVideoOptions> {
  const picture = await pictureOf(input)
  return {
    ...fittingSize(await picture.getDisplayWidth(), await picture.getDisplayHeight()),
    fit: 'fill',
    codec: 'avc',
    quality: new Quality({bitrate: BITS_PER_SECOND}),
    forceTranscode: true,
    allowTransformationMetadata: false,
  }
}

export async function drawFilm(film: Blob, look: Look, work: Work) {
  const input = open(film)
  const painter = lookPainter()
  function process(sample: VideoSample) {
    const frame = sample.toVideoFrame()
    painter.draw(frame, frame.displayWidth, frame.displayHeight, look)
    // Decoders have few frames to lend and stall when these are not given back soon.
    frame.close()
    return painter.canvas
  }
  try {
    return asFilm(await convert(input, {video: {...(await smaller(input)), process}}, work))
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
  // At 1280 × 720 and 60 seconds, 30 MB make 4 Mbit/s, above the bound of 3.5, so the film is
  // converted. 20 MB make 2.7, and it stays as it is.
  if (!isTooLarge(size)) return undefined
  return asFilm(await convert(input, {video: await smaller(input)}, work))
}

export async function filmWithSound(film: Blob, sound: Blob, work: Work) {
  const input = open(film)
  const music = open(sound)
  const heard = await music.getPrimaryAudioTrack()
  if (!heard) throw new Error('The music holds no sound')
  const seconds = await (await pictureOf(input)).computeDuration()
  const change = {video: {}, audio: {discard: true}, composable: true}
  const content = await convert(input, change, work, (output) => copySound(heard, output, seconds))
  return asFilm(content)
}

/** Copies the sound as it is, and begins again until the film is over. */
async function copySound(heard: InputAudioTrack, output: Output, seconds: number) {
  const codec = await heard.getCodec()
  if (!codec) throw new Error('The music is of an unknown kind')
  const copy = new EncodedAudioPacketSource(codec)
  output.addAudioTrack(copy)
  await output.start()
  const decoderConfig = (await heard.getDecoderConfig()) ?? undefined
  const first = await heard.getFirstTimestamp()
  const packets = new EncodedPacketSink(heard)
  // Each round starts where the last packet ended: music of 40 seconds under a film of 100 begins
  // at 0, 40 and 80, and is cut off at 100.
  for (let began = 0, end = 0; began < seconds; began = end) {
    for await (const packet of packets.packets()) {
      // Taking off the first timestamp lets music that doesn't start at zero begin without a gap.
      const timestamp = began + packet.timestamp - first
      if (timestamp >= seconds) break
      end = timestamp + packet.duration
      await copy.add(packet.clone({timestamp}), {decoderConfig})
    }
    // A round that added nothing would otherwise repeat forever.
    if (end <= began) break
  }
  copy.close()
}

/** Nothing for a silent film. */
export async function soundOf(film: Blob, work: Work) {
  const input = open(film)
  // Asked first, since without sound and with the picture discarded nothing would be left to
  // convert.
  if (!(await input.getPrimaryAudioTrack())) return undefined
  const content = await convert(input, {video: {discard: true}}, work)
  return new Blob([content], {type: 'audio/mp4'})
}
