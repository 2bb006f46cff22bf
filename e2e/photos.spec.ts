/*
 * Publishes a task with a picture and a film, both made up in the test, and stops the upload
 * halfway. A route holds the film back while `isWeak` is set, and a listener notes in `arrived`
 * what the server has taken in. The second try may send only what is absent from that list. At the
 * end another user reads the task, and the stored files are compared with those that were chosen.
 */
import type {Page, Request} from '@playwright/test'
import {expect, test} from './app'
import {tap, tapCalmly, visible} from './page'

const phone = {isMobile: true}

/** A photo of twelve megapixels, as an upright phone takes it. */
async function photo(page: Page, name: string) {
  const data = await page.evaluate(() => {
    const canvas = Object.assign(document.createElement('canvas'), {width: 3000, height: 4000})
    canvas.getContext('2d')!.fillRect(0, 0, 1500, 4000)
    return canvas.toDataURL('image/jpeg').split(',')[1]!
  })
  return {name, mimeType: 'image/jpeg', buffer: Buffer.from(data, 'base64')}
}

/**
 * Builds one box of an MP4 file: four bytes of length, four of name, then the content. The length
 * counts the eight bytes of the head too, so `ftyp` with `mp42` inside says 12. Boxes nest by
 * being passed as content.
 */
const box = (name: string, ...content: Buffer[]) => {
  const head = Buffer.alloc(8)
  head.writeUInt32BE(8 + Buffer.concat(content).length)
  // In latin1 the © is a single byte, so ©xyz fills the four bytes exactly. In UTF-8 it would take
  // five.
  head.write(name, 4, 'latin1')
  return Buffer.concat([head, ...content])
}
const place = box('©xyz', Buffer.from('+37.6111+113.7083/'))
const film = {
  name: 'gate.mp4',
  mimeType: 'video/mp4',
  buffer: Buffer.concat([box('ftyp', Buffer.from('mp42')), box('moov', box('udta', place))]),
}

async function choose(page: Page, name: string, files: (typeof film)[]) {
  const chooser = page.waitForEvent('filechooser')
  await tapCalmly(page, name)
  await (await chooser).setFiles(files)
}

test('a publication whose upload was stopped goes on where it was, and tells nobody where its film was taken', async ({
  open,
  server,
}) => {
  const page = await open('/publish-flow', 'demo1', phone)
  await tapCalmly(page, '文字填写')
  await visible(page.getByLabel('需求内容')).fill(
    '明天上午找两个人帮我割四亩谷子，在金石坡村，每人每天一百五十块钱，干一天',
  )
  await choose(page, '从相册选择图片或视频', [await photo(page, 'gate.jpg'), film])
  await expect(page.getByAltText('第1张图片')).toBeVisible()
  await visible(page.getByRole('radio', {name: '任务', exact: true})).tap()
  await tapCalmly(page, '整理并选封面', '采用整理结果', '预览并确认')

  // The signal is too weak for the film.
  const isFilm = (request: Request) => request.postDataBuffer()?.includes('video/mp4')
  let isWeak = true
  await page.route('**/api/media/uploads', async (route) => {
    // A film on a weak signal is neither continued nor aborted. Its request just hangs, which
    // keeps the page at 2/2 until the upload is stopped.
    if (!isWeak || !isFilm(route.request())) await route.continue()
  })
  // What comes with an access that has run out is refused, and comes once more.
  const arrived: string[] = []
  page.on('response', async (answer) => {
    // `finished()` answers null when the whole response has come through, hence the negation.
    // `ok()` leaves out the refused ones.
    if (answer.url().endsWith('/api/media/uploads') && answer.ok() && !(await answer.finished()))
      arrived.push(isFilm(answer.request()) ? 'film' : 'picture')
  })
  await tapCalmly(page, '确认发布任务')
  await expect(page.getByText('正在上传 2/2')).toBeVisible()
  // The picture brings a small copy of itself.
  await expect.poll(() => arrived).toEqual(['picture', 'picture'])
  await tap(page, '停止上传')
  await expect(page.getByText('正在上传')).toHaveCount(0)
  isWeak = false
  await tapCalmly(page, '确认发布任务', '查看发布')
  await expect(page).toHaveURL(/explore\/task\//)
  // Neither travelled again.
  expect(arrived.sort()).toEqual(['film', 'picture', 'picture'])

  const task = await (await server.as('demo2')).get(`/tasks/${page.url().split('/').at(-1)}`)
  const [picture, clip] = task.publication.mediaItems
  // Latin1 turns each byte into one character, so comparing the strings compares the files byte
  // for byte.
  const stored = Buffer.from(await (await fetch(clip.mediaUrl)).arrayBuffer()).toString('latin1')
  expect(stored).toBe(film.buffer.toString('latin1').replace('©xyz', 'free'))
  const size = await page.evaluate(async (url) => {
    const {width, height} = await createImageBitmap(await (await fetch(url)).blob())
    return [width, height]
  }, picture.mediaUrl)
  // The longer side comes down from 4000 to 2048, a factor of 0.512, and 3000 times that is 1536.
  expect(size).toEqual([1536, 2048])
})
