/**
 * Writes the nine tracks that posts can have, a minute each, and plays them into the files beside it. Needs `fluidsynth`,
 * `ffmpeg` and a sound font with the usual instruments: `node compose.mjs FONT.sf3`.
 */
import {Buffer} from 'node:buffer'
import {execFileSync} from 'node:child_process'
import {mkdtempSync, rmSync, writeFileSync} from 'node:fs'
import {tmpdir} from 'node:os'
import path from 'node:path'
import {fileURLToPath} from 'node:url'

const [PIANO, E_PIANO, MUSIC_BOX, VIBRAPHONE, MARIMBA] = [0, 4, 10, 11, 12]
const [NYLON, STEEL, BASS, PIZZICATO, HARP, STRINGS] = [24, 25, 32, 45, 46, 48]
const [CLARINET, FLUTE, WHISTLE, PAD] = [71, 73, 78, 89]
const DRUMS = 9

/**
 * A tempo that 4 divides makes a minute of whole bars, so that a track can begin again without a seam. `chords` are
 * steps of the major scale; `style` is how they are played, and `drums` how much there is of them.
 */
const tracks = {
  advertime: {tempo: 112, key: 67, chords: [0, 4, 5, 3], lead: MARIMBA, comp: NYLON, pad: STRINGS, drums: 2, seed: 3},
  'and-just-like-that': {tempo: 120, key: 65, chords: [0, 5, 3, 4], lead: CLARINET, comp: PIZZICATO, drums: 1, seed: 8},
  'be-chillin': {tempo: 80, key: 63, chords: [3, 2, 5, 0], lead: VIBRAPHONE, comp: E_PIANO, pad: PAD, drums: 2, seed: 5},
  'city-sunshine': {tempo: 104, key: 62, chords: [0, 2, 3, 4], lead: FLUTE, comp: STEEL, pad: STRINGS, drums: 2, seed: 12},
  'from-page-to-practice': {tempo: 96, key: 60, chords: [0, 3, 5, 4], lead: MUSIC_BOX, comp: PIANO, pad: STRINGS, drums: 1, seed: 21},
  'happy-whistling-ukulele': {tempo: 116, key: 67, chords: [0, 3, 4, 0], lead: WHISTLE, comp: NYLON, drums: 1, seed: 2},
  inspiration: {tempo: 88, key: 64, chords: [5, 3, 0, 4], lead: PIANO, comp: HARP, pad: STRINGS, drums: 0, seed: 17},
  'inventing-flight': {tempo: 100, key: 57, chords: [0, 4, 3, 3], lead: FLUTE, comp: HARP, pad: STRINGS, drums: 1, seed: 33},
  'lovely-piano-song': {tempo: 72, key: 65, chords: [0, 4, 5, 2, 3, 0, 3, 4], lead: PIANO, comp: PIANO, drums: 0, seed: 6},
}

const SCALE = [0, 2, 4, 5, 7, 9, 11]
/** The pitch of a step of the scale, above the key. */
const pitch = (step) => SCALE[((step % 7) + 7) % 7] + 12 * Math.floor(step / 7)
const triad = (root) => [root, root + 2, root + 4]

/** The same numbers for the same track each time. */
function dice(seed) {
  let state = seed * 7919
  return (sides) => (state = (state * 48271) % 2147483647) % sides
}

/** When the notes of a bar begin, in beats. */
const RHYTHMS = [
  [0, 1, 1.5, 2, 3],
  [0, 0.5, 1, 2, 3],
  [0, 1.5, 2, 3],
  [0, 1, 2, 2.5, 3],
  [0, 2, 3],
]

/** Two bars that a tune comes back to: a rhythm, and how far each note moves from the one before. */
const motif = (roll) =>
  [0, 1].map(() => RHYTHMS[roll(RHYTHMS.length)].map((at) => ({at, move: [-2, -1, -1, 1, 1, 2, 3][roll(7)]})))

/** Whether a step sounds well over a chord: part of it, or in passing no half tone beside it. */
function fits(step, root, isStrong) {
  const gaps = triad(root).map((note) => (((pitch(step) - pitch(note)) % 12) + 12) % 12)
  return isStrong ? gaps.includes(0) : !gaps.some((gap) => gap === 1 || gap === 11)
}

/** The nearest step to a wanted one that fits, within the reach of a voice. */
function nearest(wanted, root, isStrong) {
  const inReach = Math.max(0, Math.min(11, wanted))
  for (let away = 0; ; away++)
    for (const step of [inReach + away, inReach - away]) if (fits(step, root, isStrong)) return step
}

function compose({tempo, key, chords, lead, comp, pad, drums, seed}) {
  const roll = dice(seed)
  const bars = tempo / 4
  const notes = []
  /** People never play quite evenly. */
  const play = (channel, at, length, note, loudness) =>
    notes.push({channel, at: at + (roll(7) - 3) * 0.004, length, note, loudness: loudness + roll(9) - 4})
  const [first, second] = [motif(roll), motif(roll)]
  const isBroken = [PIANO, HARP, E_PIANO].includes(comp)
  let voice = 4

  for (let bar = 0; bar < bars; bar++) {
    const root = chords[bar % chords.length]
    const beat = bar * 4
    const chord = triad(root).map((step) => key - 12 + pitch(step > 6 && !isBroken ? step - 7 : step))

    const low = key - 24 + pitch(root > 3 ? root - 7 : root)
    play(1, beat, 1.8, low, 74)
    if (drums) play(1, beat + 2, 1.8, bar % 2 ? low + 7 : low, 66)

    if (isBroken) [0, 1, 2, 1, 0, 1, 2, 1].forEach((one, eighth) => play(0, beat + eighth / 2, 0.9, chord[one], 48))
    else
      for (const [strum, at] of [0, 1, 1.5, 2.5, 3, 3.5].entries())
        for (const [string, note] of (strum % 2 ? chord.toReversed() : chord).entries())
          play(0, beat + at + string * 0.015, 0.45, note, strum % 2 ? 44 : 54)
    if (pad !== undefined) for (const note of chord) play(3, beat, 4, note, 34)

    // The tune rests at both ends, so that the track can breathe before it begins again.
    if (bar >= 2 && bar < bars - 1) {
      const phrase = (Math.floor(bar / 4) % 4 === 2 ? second : first)[bar % 2]
      for (const [index, {at, move}] of phrase.entries()) {
        const isStrong = at % 2 === 0 || index === phrase.length - 1
        voice = nearest(voice + move, root, isStrong)
        const end = phrase[index + 1]?.at ?? 4
        play(2, beat + at, (end - at) * 0.9, key + pitch(voice), at === 0 ? 82 : 74)
      }
    }

    if (drums) for (let eighth = 0; eighth < 8; eighth++) play(DRUMS, beat + eighth / 2, 0.1, eighth % 2 ? 42 : 70, eighth % 2 ? 30 : 40)
    if (drums === 2)
      for (const half of [0, 2]) {
        play(DRUMS, beat + half, 0.1, 36, 62)
        play(DRUMS, beat + half + 1, 0.1, 37, 44)
      }
  }
  return {notes, instruments: [comp, BASS, lead, pad ?? PAD]}
}

const TICKS = 480
const bytesOf = (number, length) => Array.from({length}, (_, at) => (number >>> (8 * (length - 1 - at))) & 255)

/** A number as music files write the time between two events. */
function delta(time) {
  const bytes = [time & 127]
  for (let rest = time >> 7; rest; rest >>= 7) bytes.unshift((rest & 127) | 128)
  return bytes
}

function midi({notes, instruments}, tempo) {
  const pans = [50, 64, 72, 64]
  const events = instruments.flatMap((instrument, channel) => [
    {at: 0, bytes: [0xc0 | channel, instrument]},
    {at: 0, bytes: [0xb0 | channel, 10, pans[channel]]},
    {at: 0, bytes: [0xb0 | channel, 91, 50]},
  ])
  for (const {channel, at, length, note, loudness} of notes) {
    const start = Math.max(0, Math.round(at * TICKS))
    events.push({at: start, isNote: true, bytes: [0x90 | channel, note, loudness]})
    events.push({at: start + Math.round(length * TICKS), bytes: [0x80 | channel, note, 0]})
  }
  // At the same moment a note ends before it begins again.
  events.sort((one, other) => one.at - other.at || Number(one.isNote ?? false) - Number(other.isNote ?? false))
  const track = [0, 255, 81, 3, ...bytesOf(Math.round(6e7 / tempo), 3)]
  let before = 0
  for (const {at, bytes} of events) {
    track.push(...delta(at - before), ...bytes)
    before = at
  }
  track.push(0, 255, 47, 0)
  const head = [...Buffer.from('MThd'), ...bytesOf(6, 4), 0, 0, 0, 1, ...bytesOf(TICKS, 2)]
  return Buffer.from([...head, ...Buffer.from('MTrk'), ...bytesOf(track.length, 4), ...track])
}

const [font] = process.argv.slice(2)
const target = path.dirname(fileURLToPath(import.meta.url))
const work = mkdtempSync(path.join(tmpdir(), 'music-'))
for (const [name, track] of Object.entries(tracks)) {
  const score = path.join(work, `${name}.mid`)
  const played = path.join(work, `${name}.wav`)
  writeFileSync(score, midi(compose(track), track.tempo))
  execFileSync('fluidsynth', ['-ni', '-q', '-g', '0.7', '-r', '44100', '-F', played, font, score], {stdio: 'ignore'})
  // What still rings after the last bar sounds on under the first one.
  const loop =
    '[0:a]atrim=0:60,asetpts=PTS-STARTPTS[minute];[0:a]atrim=60:64,asetpts=PTS-STARTPTS,apad=whole_dur=60[rest];' +
    '[minute][rest]amix=2:normalize=0,loudnorm=I=-18:TP=-2,aresample=44100,aformat=channel_layouts=stereo'
  const file = path.join(target, `${name}.m4a`)
  execFileSync('ffmpeg', ['-y', '-v', 'error', '-i', played, '-filter_complex', loop, '-t', '60', '-c:a', 'aac', '-b:a', '64k', file])
}
rmSync(work, {recursive: true})
