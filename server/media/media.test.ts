import {uploadMedia} from '@/api/media'
import {UPLOAD_PART_BYTES} from '@/api/schema/media'
import {cacheFile, writeFile} from '@/platform/files'
import {actAs, useLocalServer} from '@/server/test-device/app'

useLocalServer()

const fetchRange = async (url: string, range: string) => {
  const answer = await fetch(url, {headers: {range, origin: 'http://elsewhere.test'}})
  return {answer, text: await answer.text()}
}

test('an uploaded file is played back from its middle, on any page', async () => {
  await actAs('demo1')
  const film = cacheFile('film.mp4')
  writeFile(film, '电影: one two\r\n--three')
  const progress: number[] = []
  const {url, mediaType} = await uploadMedia(film, 'video', (fraction) => progress.push(fraction))
  expect(mediaType).toBe('video')
  expect(progress.at(-1)).toBe(1)

  const {answer, text} = await fetchRange(url, 'bytes=8-')
  expect(text).toBe('one two\r\n--three')
  expect(answer.status).toBe(206)
  expect(answer.headers.get('content-type')).toBe('video/mp4')
  expect(answer.headers.get('access-control-allow-origin')).toBe('*')
})

test('a page that somebody uploads is never run as one of ours', async () => {
  await actAs('demo1')
  const page = cacheFile('page.html')
  writeFile(page, '<script>alert(1)</script>')
  for (const mimeType of ['text/html', 'image/svg+xml', 'application/xhtml+xml']) {
    const {url} = await uploadMedia(page, 'image', undefined, {fileName: 'page.html', mimeType})
    const {headers} = await fetch(url)
    expect(headers.get('content-type')).toBe('application/octet-stream')
    expect(headers.get('x-content-type-options')).toBe('nosniff')
  }
})

test('a large file goes on where an earlier upload stopped', async () => {
  await actAs('demo1')
  const film = cacheFile('large.mp4')
  const bytes = Buffer.alloc(UPLOAD_PART_BYTES + 3, 'a')
  bytes.write('end', UPLOAD_PART_BYTES)
  writeFile(film, bytes)

  const stop = new AbortController()
  const stopped = uploadMedia(film, 'video', () => stop.abort(), {}, stop.signal)
  await expect(stopped).rejects.toMatchObject({code: 'ERR_CANCELED'})

  const progress: number[] = []
  const {url} = await uploadMedia(film, 'video', (fraction) => progress.push(fraction))
  expect(progress).toEqual([0.5, 1])
  expect((await fetchRange(url, `bytes=${UPLOAD_PART_BYTES - 2}-`)).text).toBe('aaend')
}, 60000)

test.each([
  ['image', '图片上传超时，请检查网络后重试。'],
  ['audio', '视频上传超时，请检查网络后重试。'],
] as const)('an upload of kind %s ends at its deadline', async (kind, message) => {
  await actAs('demo1')
  const file = cacheFile('slow')
  writeFile(file, 'slow')
  jest.spyOn(globalThis, 'setTimeout').mockImplementationOnce((passDeadline) => {
    passDeadline()
    return 0 as never
  })
  await expect(uploadMedia(file, kind)).rejects.toThrow(message)
})
