/**
 * Films for the demo: things that move over a still picture, drawn and encoded by Chromium into ../films.
 * `node server/demo/drawings/films.mjs` makes all of them, `… films.mjs sheep` those whose name has one of the words.
 */
import {Buffer} from 'node:buffer'
import {execFileSync} from 'node:child_process'
import {mkdir, readFile, writeFile} from 'node:fs/promises'
import {chromium} from '@playwright/test'
import {at, circle, path, radial, random, svg} from '../../../assets/drawings/kit.mjs'
import {liveHosts} from './live-hosts.mjs'
import {times} from './scenery.mjs'
import {sheep} from './things.mjs'

const folder = new URL('../films/', import.meta.url)
const RATE = 24
const upright = {width: 540, height: 960}

/** Where something is that comes in again at the other side, a little later. */
const around = (position, length) => ((position % length) + length) % length

/**
 * Each row holds x, y, size and seed. Sheep further down are larger and, as size also scales their
 * speed, faster, which makes them look nearer.
 */
const flock = [
  [40, 640, 0.62, 3],
  [180, 700, 0.8, 5],
  [330, 660, 0.7, 9],
  [90, 800, 1.05, 12],
  [300, 840, 1.15, 20],
]
const walkingSheep = (time, {width}) =>
  flock
    .map(([x, y, size, seed]) => {
      // The seed shifts the phase, so the sheep do not hop in step. The absolute value of the sine
      // lifts a sheep twice in a full turn and never pushes it below its ground line.
      const step = time * 10 + seed
      // The way is 160 wider than the picture and begins 80 left of it. In a film 540 wide a sheep
      // therefore jumps back from 620 to -80, beyond both edges.
      return at(
        around(x + time * 26 * size, width + 160) - 80,
        y - Math.abs(Math.sin(step)) * 4 * size,
        size,
        sheep({seed, grazing: seed % 2 === 0}),
        {rotate: Math.sin(step) * 1.6},
      )
    })
    .join('')

/** Petals, flakes or lights, each with a way of its own. */
const drifting =
  (count, draw, {speed, sway = 18, up = false}) =>
  (time, {width, height}) => {
    // The generator starts anew with the same seed for each frame, so a piece gets the same place,
    // size and phase every time and only the time moves it. One generator kept across frames would
    // scatter the pieces anew in each.
    const next = random(7)
    return times(count, () => {
      const [x, y, size, phase] = [next() * width, next() * height, 0.6 + next() * 0.9, next() * 6.28]
      // Larger pieces move faster. Going up makes the position negative, and around brings it back
      // into range: at height 960 the length is 1000, so -30 becomes 970 and the piece is drawn at
      // 950. The margin of 20 at both ends hides most of the jump for small pieces.
      const way = around(y + (up ? -1 : 1) * speed * size * time, height + 40) - 20
      return at(x + Math.sin(time * 1.4 + phase) * sway, way, size, draw, {
        rotate: (time * 50 + phase * 57) % 360,
      })
    })
  }
const petal = path('M0,-7Q8,-2 0,8Q-8,-2 0,-7Z', '#FBE4EA')
const flake = circle(0, 0, 4, '#FFFFFF', 'opacity=".85"')
const spark = circle(0, 0, 3.4, '#FFE59A', 'opacity=".9"')
const steam = circle(
  0,
  0,
  70,
  radial([
    ['#FFFFFF', 0.34],
    ['#FFFFFF', 0],
  ]),
)

/** Steps of a scale of five notes, a half beat each; a dash rests. */
const dance = '5-5632-1 2235653- 5-5632-1 2321612- 6-6532-1 2235653- 5653235- 2321611-'

/**
 * The keys become file names. ground is the name of a picture, an SVG text or a list shown in
 * turn; over gives the moving layer for a time in seconds. A tune is synthesised and goes before a
 * track, still stops the panning and leaves out the JPEG, and streamed yields a silent WebM alone.
 */
const films = {
  'film-sheep': {...upright, seconds: 8, ground: 'scene-millet-terraces', over: walkingSheep},
  'film-dance': {
    ...upright,
    seconds: 8,
    ground: 'scene-square-dance',
    over: drifting(26, spark, {speed: 34, up: true}),
    tune: dance,
  },
  'film-kites': {
    ...upright,
    seconds: 8,
    ground: 'scene-kites',
    over: drifting(14, petal, {speed: 46, sway: 40}),
    track: 'happy-whistling-ukulele',
  },
  'film-snow': {
    ...upright,
    seconds: 8,
    ground: 'scene-snow-terraces',
    over: drifting(70, flake, {speed: 70}),
  },
  // The moving halves of live photos, as large as their stills.
  'live-blossoms': {
    width: 540,
    height: 540,
    seconds: 2.5,
    ground: 'scene-spring-blossoms',
    still: true,
    over: drifting(24, petal, {speed: 70, sway: 26}),
  },
  'live-noodles': {
    width: 540,
    height: 540,
    seconds: 2.5,
    ground: 'scene-noodle-bowl',
    still: true,
    over: drifting(9, steam, {speed: 60, up: true}),
  },
  'live-lanterns': {
    width: 540,
    height: 720,
    seconds: 2.5,
    ground: 'scene-lantern-festival',
    still: true,
    over: drifting(30, spark, {speed: 60, up: true}),
  },
  // Shown in a live room, beside its host.
  'film-to-market': {
    width: 480,
    height: 320,
    seconds: 36,
    ground: ['scene-sunrise-hills', 'scene-millet-terraces', 'scene-tricycle-sacks', 'scene-market-day'],
    over: drifting(10, petal, {speed: 30, sway: 40}),
    track: 'city-sunshine',
    bitrate: 120e3,
  },
  ...liveHosts,
}

const words = process.argv.slice(2)
await mkdir(folder, {recursive: true})
const browser = await chromium.launch({
  executablePath: execFileSync('which', ['chromium'], {encoding: 'utf8'}).trim(),
})
const page = await browser.newPage()
// Browsers encode only in pages that they trust, such as those of localhost.
await page.route('http://localhost/**', (route) =>
  route.request().url().endsWith('.mjs')
    ? route.fulfill({
        path: 'node_modules/mediabunny/dist/bundles/mediabunny.min.mjs',
        contentType: 'text/javascript',
      })
    : route.fulfill({body: '', contentType: 'text/html'}),
)
// The route has to be set before this, since it answers in place of a server: an empty page here,
// and the library when encode imports an address ending in .mjs. The path of the library is
// relative, so the script must be started from the folder that holds node_modules.
await page.goto('http://localhost/')

for (const [name, film] of Object.entries(films)) {
  if (words.length && !words.some((word) => name.includes(word))) continue
  const {width, height, seconds, ground, over, track} = film
  const read = (file) => readFile(new URL(file, import.meta.url), 'base64')
  // These strings lack the leading "data:image/", which encode puts before them. An SVG text is
  // escaped into the address itself, while a named picture is read from disk as base64.
  const pictures = await Promise.all(
    [ground]
      .flat()
      .map(async (each) =>
        each.startsWith('<svg')
          ? `svg+xml,${encodeURIComponent(each)}`
          : `jpeg;base64,${await read(`../pictures/${each}.jpg`)}`,
      ),
  )
  const music = track && (await read(`../../../assets/audio/activity-music/${track}.m4a`))
  // All frames are drawn here as SVG text, because the drawing functions live in Node and not in
  // the page. At 24 frames a second, 2.5 seconds make 60 frames and 36 seconds make 864.
  const frames = Array.from({length: Math.round(RATE * seconds)}, (_, frame) =>
    svg(width, height, over(frame / RATE, film)),
  )
  // Playwright sends encode to the page as source text, so it can use nothing of this module
  // except what is in its argument. That argument has to be serialisable, which is why the
  // function over is taken out.
  const files = await page.evaluate(encode, {
    ...film,
    library: '/mediabunny.mjs',
    over: undefined,
    pictures,
    music,
    frames,
    rate: RATE,
  })
  for (const [ending, content] of Object.entries(files)) {
    await writeFile(new URL(`${name}.${ending}`, folder), Buffer.from(content, 'base64'))
    // Four characters of base64 hold three bytes, so 4096 characters are reported as 3 KB.
    console.log(`${Math.round((content.length * 3) / 4 / 1024)} KB  ${name}.${ending}`)
  }
}
await browser.close()

/** Runs in the page. */
async function encode({
  bitrate = 450e3,
  library,
  width,
  height,
  rate,
  seconds,
  pictures,
  music,
  still,
  streamed,
  frames,
  tune,
}) {
  const {AudioBufferSource, BufferTarget, CanvasSource, Mp4OutputFormat, Output, WebMOutputFormat} =
    await import(library)

  async function load(address) {
    const image = new Image()
    image.src = address
    await image.decode()
    return image
  }

  /** A soft flute over a drum. */
  async function play() {
    const context = new OfflineAudioContext(1, 48000 * seconds, 48000)
    const scale = {1: 523, 2: 587, 3: 659, 5: 784, 6: 880}
    // The volume rises within 0.02 seconds to avoid a click, then fades to 0.001, as an
    // exponential ramp cannot reach zero. A sine serves as the drum: its pitch falls to 40 Hz
    // while it sounds.
    const sound = (frequency, from, length, loudness, type) => {
      const [tone, volume] = [context.createOscillator(), context.createGain()]
      tone.type = type
      tone.frequency.setValueAtTime(frequency, from)
      if (type === 'sine') tone.frequency.exponentialRampToValueAtTime(40, from + length)
      volume.gain.setValueAtTime(0, from)
      volume.gain.linearRampToValueAtTime(loudness, from + 0.02)
      volume.gain.exponentialRampToValueAtTime(0.001, from + length)
      tone.connect(volume).connect(context.destination)
      tone.start(from)
      tone.stop(from + length)
    }
    const step = 0.25
    // Without its spaces the tune has 64 steps of a quarter second, 16 seconds in all. A film of 8
    // seconds stops after the first 32.
    for (const [index, note] of [...tune.replaceAll(' ', '')].entries()) {
      if (index * step >= seconds) break
      // A dash has no entry in the scale and adds no note. A note lasts 0.45 seconds, longer than
      // a step, so neighbours flow into each other.
      if (scale[note]) sound(scale[note], index * step, 0.45, 0.16, 'triangle')
      // The drum falls on even steps, also during rests: low at 0, 4 and 8, higher at 2, 6 and 10.
      if (index % 2 === 0) sound(index % 4 ? 120 : 90, index * step, 0.16, 0.4, 'sine')
    }
    return context.startRendering()
  }

  /** How a track begins. */
  async function excerpt() {
    // The length of the context cuts the track where the film ends; a shorter track would be
    // followed by silence.
    const context = new OfflineAudioContext(2, 48000 * seconds, 48000)
    const track = context.createBufferSource()
    track.buffer = await context.decodeAudioData(
      await (await fetch(`data:audio/mp4;base64,${music}`)).arrayBuffer(),
    )
    track.connect(context.destination)
    track.start()
    return context.startRendering()
  }

  const asText = (bytes) => {
    let text = ''
    // The bytes are turned into text in pieces, because spreading a whole film into one call could
    // exceed the number of arguments an engine accepts.
    for (let from = 0; from < bytes.length; from += 32768)
      text += String.fromCharCode(...bytes.subarray(from, from + 32768))
    return btoa(text)
  }
  async function write(format, tracks) {
    const output = new Output({format, target: new BufferTarget()})
    // Each track first registers itself with the output and returns a function that fills it. All
    // have to be registered before start, and finalize has to wait until all are filled, since the
    // buffer is read right after it.
    const fillers = tracks.map((track) => track(output))
    await output.start()
    await Promise.all(fillers.map((fill) => fill()))
    await output.finalize()
    return asText(new Uint8Array(output.target.buffer))
  }

  // Set by seen while it draws frame 0, so the MP4 must have been written before the JPEG is taken
  // from it.
  let first
  const sound = tune ? await play() : music && (await excerpt())
  const heard = (output) => {
    const source = new AudioBufferSource({codec: 'opus', bitrate: 40e3})
    output.addAudioTrack(source)
    return async () => {
      await source.add(sound)
      source.close()
    }
  }
  const seen = (output) => {
    const canvas = new OffscreenCanvas(width, height)
    const brush = canvas.getContext('2d')
    // Whoever comes into a live room in the middle waits for the next whole picture.
    const source = new CanvasSource(
      canvas,
      streamed
        ? {codec: 'vp8', bitrate: 380e3, keyFrameInterval: 1}
        : {codec: 'avc', bitrate, keyFrameInterval: 4},
    )
    output.addVideoTrack(source, {frameRate: rate})
    return async () => {
      const backs = await Promise.all(pictures.map((each) => load(`data:image/${each}`)))
      for (const [index, frame] of frames.entries()) {
        // The whole part chooses the picture and the fraction drives the panning. With four
        // pictures and 864 frames each picture stays for 216 frames, or 9 seconds.
        const at = (index / frames.length) * backs.length
        const back = backs[Math.floor(at)]
        const shape = back.naturalWidth / back.naturalHeight
        // Covers the canvas whatever the shape of the picture, with a tenth to spare for panning
        // unless it is still. A square picture becomes 1056 high in a film of 540 by 960, and 528
        // in one of 480 by 320, where the width decides.
        const high = height * Math.max(1, width / height / shape) * (still ? 1 : 1.1)
        const wide = high * shape
        const pan = still ? 0.5 : 0.3 + (at % 1) * 0.3
        brush.drawImage(back, -(wide - width) * pan, -(high - height) / 2, wide, high)
        brush.drawImage(await load(`data:image/svg+xml,${encodeURIComponent(frame)}`), 0, 0)
        await source.add(index / rate, 1 / rate)
        if (index === 0) first = await canvas.convertToBlob({type: 'image/jpeg', quality: 0.7})
      }
      source.close()
    }
  }
  if (streamed) return {webm: await write(new WebMOutputFormat(), [seen])}
  const mp4 = await write(new Mp4OutputFormat({fastStart: 'in-memory'}), sound ? [seen, heard] : [seen])
  return {
    mp4,
    // A live photo has its still.
    ...(!still && {jpg: asText(new Uint8Array(await first.arrayBuffer()))}),
    // Others can film to it.
    ...(tune && {weba: await write(new WebMOutputFormat(), [heard])}),
  }
}
