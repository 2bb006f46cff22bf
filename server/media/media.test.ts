/*
 * Sends files through the app's own upload calls to a server in the same process, and fetches them
 * back to compare bytes, headers and refusals. Each test signs in as `demo1` before it does
 * anything else. Some of them stand in for a full disk, a failing record store or a clock that
 * runs ahead by spying on shared functions; those spies have to be restored, or later tests would
 * run into them.
 */
import files from 'node:fs/promises'
import {decode, encode} from 'jpeg-js'
import {z} from 'zod'
import {updateMyProfile} from '@/api/account'
import {uploadAll, uploadMedia, uploadOnce} from '@/api/media'
import {fetchMusicTracks} from '@/api/music'
import {smallCopy, UPLOAD_PART_BYTES} from '@/api/schema/media'
import {getAccessToken} from '@/api/wire/tokens'
import {cacheFile, writeFile} from '@/platform/storage/files'
import {actAs, currentServer, useLocalServer} from '@/server/test-device/app'
import {until} from '@/server/test-device/until'

// Small parts: both ends run in this process, and would keep each other waiting over hundreds of megabytes.
jest.mock('@/api/schema/media', () => ({
  ...jest.requireActual('@/api/schema/media'),
  UPLOAD_PART_BYTES: 1024 * 1024,
}))
useLocalServer()

/**
 * Asks as a page from another origin would, so that the answer shows whether such pages may read
 * it.
 */
const fetchRange = async (url: string, range: string) => {
  const answer = await fetch(url, {headers: {range, origin: 'http://elsewhere.test'}})
  return {answer, text: await answer.text()}
}

test('the last room on the disk is kept for what people write', async () => {
  await actAs('demo1')
  const film = cacheFile('last.mp4')
  writeFile(film, 'a film')
  // With no free block left, `bavail * bsize` is 0 and below the room that `receiveFile` keeps
  // spare, whatever the real disk has.
  const full = {...(await files.statfs('/')), bavail: 0}
  const look = jest.spyOn(files, 'statfs').mockResolvedValue(full)
  const warn = jest.spyOn(console, 'warn').mockImplementation()
  await expect(uploadMedia(film, 'video')).rejects.toThrow('存储空间快满了')
  await expect(uploadMedia(film, 'video')).rejects.toThrow('存储空间快满了')
  const told = warn.mock.calls.filter(([line]) => String(line).includes('磁盘快满了'))
  // Both uploads are refused, but the warning for whoever runs the server is held back for an hour
  // after the first.
  expect(told).toHaveLength(1)
  look.mockRestore()
  warn.mockRestore()
})

test('an uploaded file is played back from its middle, on any page', async () => {
  await actAs('demo1')
  const film = cacheFile('film.mp4')
  // The two Chinese characters take 3 bytes each, the colon and the space one each, so byte 8 is
  // the `o` of `one`. The line break with two dashes is how a form's separator begins, and has to
  // come through as content.
  writeFile(film, '电影: one two\r\n--three')
  const progress: number[] = []
  const {url, mediaType} = await uploadMedia(film, 'video', (fraction) => progress.push(fraction))
  expect(mediaType).toBe('video')
  // The last call has to tell that everything is sent, however many came before it.
  expect(progress.at(-1)).toBe(1)

  const {answer, text} = await fetchRange(url, 'bytes=8-')
  expect(text).toBe('one two\r\n--three')
  expect(answer.status).toBe(206)
  expect(answer.headers.get('content-type')).toBe('video/mp4')
  expect(answer.headers.get('access-control-allow-origin')).toBe('*')
  // What somebody can do here is for the app alone.
  const {headers} = (await fetchRange(`${currentServer().origin}/api/me`, '')).answer
  expect(headers.get('access-control-allow-origin')).toBeNull()
})

// The first three are refused for what the address is. The last is refused for its size: 1024 *
// 1024 characters of 3 bytes each make 3 MiB.
test.each([
  ['a picture that lies on a phone', {avatarUrl: 'blob:http://localhost/1'}, 400],
  ['a picture on somebody else’s machine', {avatarUrl: 'https://example.com/a.jpg'}, 400],
  ['a text that everybody would load with each post', {avatarUrl: `/media/${'a'.repeat(10_000)}`}, 400],
  ['a text that would fill the memory', {profileNote: '好'.repeat(1024 * 1024)}, 413],
])('%s is not taken', async (_, changes, status) => {
  await actAs('demo1')
  await expect(updateMyProfile(changes)).rejects.toMatchObject({status})
})

const FILE = 'content-disposition: form-data; name="file"; filename="a.txt"\r\ncontent-type: text/plain'
const FIELD = 'content-disposition: form-data; name="note"'
/**
 * The line break at the end belongs to the separator that follows, not to the content, so `words`
 * is stored without it.
 */
const part = (headers: string, content: string) => `--line\r\n${headers}\r\n\r\n${content}\r\n`
/**
 * Holds a separator that breaks off, a whole one with the wrong bytes after it, and the beginning
 * of one right before the real one. `readForm` has to hand on all three as content.
 */
const lookalike = 'one\r\n--lin\r\n--line.\r\n--'

// The last column is the stored text, or the status where the form is refused. Up to two bytes may
// follow the closing separator, so a form passes with or without its last line break. In `an end
// in the middle` the word `two` comes after it, which makes the rest too long.
test.each([
  ['a field before the file', part(FIELD, 'note') + part(FILE, 'words') + '--line--\r\n', 'words'],
  ['a field after the file', part(FILE, 'words') + part(FIELD, 'note') + '--line--', 'words'],
  ['a file like a form', part(FILE, lookalike) + '--line--\r\n', lookalike],
  ['an empty file', part(FILE, '') + '--line--\r\n', ''],
  ['no file', part(FIELD, 'note') + '--line--\r\n', 400],
  ['two files', part(FILE, 'one') + part(FILE, 'two') + '--line--\r\n', 400],
  ['an end in the middle', part(FILE, 'one\r\n--line--\r\ntwo') + '--line--\r\n', 400],
  ['no end', part(FILE, 'words'), 400],
])('a form with %s is stored exactly or refused', async (_, form, stored) => {
  await actAs('demo1')
  const headers = {
    authorization: `Bearer ${await getAccessToken()}`,
    'content-type': 'multipart/form-data; boundary=line',
  }
  // Byte by byte, so that every piece ends somewhere inside of a separator.
  const body = new ReadableStream({
    async start(stream) {
      for (const byte of Buffer.from(form)) {
        stream.enqueue(Uint8Array.of(byte))
        // Gives the reading side a turn after each byte, so that they do not pile up into one
        // piece.
        await new Promise(setImmediate)
      }
      stream.close()
    },
  })
  // Node's `fetch` demands `duplex` when the body is a stream.
  const request = {method: 'POST', headers, body, duplex: 'half'}
  const answer = await fetch(`${currentServer().origin}/api/media/uploads`, request)
  const {data} = (await answer.json()) as {data: {url: string} | null}
  // A refusal carries no data, so its status is compared instead of a text.
  expect(data ? await (await fetch(data.url)).text() : answer.status).toBe(stored)
})

test('a page that somebody uploads is never run as one of ours', async () => {
  await actAs('demo1')
  const page = cacheFile('page.html')
  writeFile(page, '<script>alert(1)</script>')
  // None of these is among the served types, so each has to come back as something to save, though
  // it was sent as an image.
  for (const mimeType of ['text/html', 'image/svg+xml', 'application/xhtml+xml']) {
    const {url} = await uploadMedia(page, 'image', undefined, {fileName: 'page.html', mimeType})
    const {headers} = await fetch(url)
    expect(headers.get('content-type')).toBe('application/octet-stream')
    expect(headers.get('x-content-type-options')).toBe('nosniff')
    const saved = await fetch(`${url}?name=${encodeURIComponent('账本.html')}`)
    expect(saved.headers.get('content-disposition')).toBe(
      "attachment; filename*=UTF-8''%E8%B4%A6%E6%9C%AC.html",
    )
  }
})

test('lists get a smaller copy of a photo, and what has none as it is', async () => {
  await actAs('demo1')
  const [width, height] = [1500, 1000]
  // The left half is dark, and all of it so restless that it makes a large file.
  const data = Uint8Array.from(
    {length: width * height * 4},
    (_, byte) => (byte % (width * 4) < width * 2 ? 0 : 128) + ((byte * 7919) % 97),
  )
  const photo = cacheFile('photo.jpg')
  writeFile(photo, encode({width, height, data}, 90).data)
  const {url} = await uploadMedia(photo, 'image')
  const read = async (address: string) => Buffer.from(await (await fetch(address)).arrayBuffer())
  // The upload is answered before the small copy is drawn, and until then its address gives the
  // whole photo. Only a much shorter answer shows that the copy is there.
  await until(async () => (await read(smallCopy(url))).length < (await read(url)).length / 3)
  const small = decode(await read(smallCopy(url)))
  // 1500 by 1000 shrinks by 0.48 on both sides.
  expect([small.width, small.height]).toEqual([720, 480])
  // Reads the first of four colour bytes in row 240, the middle one of 480.
  const brightnessAt = (x: number) => small.data[(240 * 720 + x) * 4]
  // The dark half holds values from 0 to 96 and the light one from 128 to 224, about 48 and 176 on
  // average. The bounds leave room for what scaling and JPEG change.
  expect(brightnessAt(100)).toBeLessThan(90)
  expect(brightnessAt(600)).toBeGreaterThan(150)

  const portrait = `${currentServer().origin}/media/demo/portrait-01.jpg`
  expect(await read(smallCopy(portrait))).toEqual(await read(portrait))
})

test('a large file goes on where an earlier upload stopped', async () => {
  await actAs('demo1')
  const film = cacheFile('large.mp4')
  // Three bytes more than one part, so the film goes up in two, and `end` is all that the second
  // one holds.
  const bytes = Buffer.alloc(UPLOAD_PART_BYTES + 3, 'a')
  bytes.write('end', UPLOAD_PART_BYTES)
  writeFile(film, bytes)

  const stop = new AbortController()
  // Stops at the first progress told, so the upload stays unfinished on the server.
  const stopped = uploadMedia(film, 'video', () => stop.abort(), {}, stop.signal)
  await expect(stopped).rejects.toMatchObject({code: 'ERR_CANCELED'})

  const progress: number[] = []
  const {url} = await uploadMedia(film, 'video', (fraction) => progress.push(fraction))
  expect(progress).toEqual([0.5, 1])
  // Starts two bytes before the seam: `aa` closes the first part and `end` is the second, so a
  // part written to the wrong place would show.
  expect((await fetchRange(url, `bytes=${UPLOAD_PART_BYTES - 2}-`)).text).toBe('aaend')
}, 60000)

test('a large file is there after its last step was lost on a full disk', async () => {
  await actAs('demo1')
  const film = cacheFile('lost.mp4')
  writeFile(film, Buffer.alloc(UPLOAD_PART_BYTES + 4, 'a'))
  const uploads = currentServer().records.collection('uploads', z.looseObject({id: z.string()}))
  const {put} = uploads
  // Only the record that names the finished file fails, which is stored after the file was
  // renamed. The second upload finds all parts there, and `finish` has to accept a file that
  // already has its name.
  const full = jest.spyOn(uploads, 'put').mockImplementation((upload) => {
    if (upload.name) throw new Error('disk full')
    return put(upload)
  })
  const log = jest.spyOn(console, 'error').mockImplementation()
  await expect(uploadMedia(film, 'video')).rejects.toThrow()
  full.mockRestore()
  log.mockRestore()
  const {url} = await uploadMedia(film, 'video')
  expect((await fetchRange(url, `bytes=${UPLOAD_PART_BYTES}-`)).text).toBe('aaaa')
}, 60000)

test('after a failure only what has not arrived is sent again', async () => {
  await actAs('demo1')
  const files = ['one', 'two', 'missing', 'three', 'four'].map(cacheFile)
  // `missing` is not written, so sending it fails until the file is there.
  for (const file of files) if (!file.endsWith('missing')) writeFile(file, file)
  const send = jest.fn(async (file: string) => (await uploadMedia(file, 'image')).url)
  const publish = () => uploadAll(files, (file) => uploadOnce(file, () => send(file)))
  await expect(publish()).rejects.toThrow()
  const triedFirst = send.mock.calls.length
  writeFile(files[2]!, files[2]!)
  const urls = await publish()
  expect(await Promise.all(urls.map(async (url) => (await fetch(url)).text()))).toEqual(files)
  // Six calls for five files: each is sent once, and `missing` a second time. What arrived in the
  // first round is remembered by `uploadOnce`.
  expect(send.mock.calls.length).toBe(files.length + 1)
  // The first round stopped before it had tried all five.
  expect(triedFirst).toBeLessThan(files.length)
})

test.each([
  ['image', '图片上传超时，请检查网络后重试。'],
  ['audio', '视频上传超时，请检查网络后重试。'],
] as const)('an upload of kind %s that stands still gets a second try', async (kind, message) => {
  await actAs('demo1')
  const file = cacheFile('slow')
  writeFile(file, 'slow')
  let standstills = 1
  const wait = globalThis.setTimeout
  const clock = jest.spyOn(globalThis, 'setTimeout').mockImplementation((pass, time = 0) => {
    // Short timers run as usual and do not touch the count. A timer of a minute or more goes off
    // at once while `standstills` lasts: with 1 the first try times out and the second gets
    // through, with 2 both time out.
    if (time < 60000 || standstills-- < 1) return wait(pass, time)
    pass()
    return 0 as never
  })
  expect(await uploadMedia(file, kind)).toMatchObject({mediaType: kind})
  standstills = 2
  await expect(uploadMedia(file, kind)).rejects.toThrow(message)
  clock.mockRestore()
})

test('every track of the catalogue is there to be heard', async () => {
  await actAs('demo1')
  const tracks = await fetchMusicTracks()
  // `HEAD` checks that each track is served without loading the sound.
  const answers = await Promise.all(tracks.map(({url}) => fetch(url ?? '', {method: 'HEAD'})))
  expect(answers.map(({status}) => status)).toEqual(Array(9).fill(200))
})
