/*
 * Takes films and photos on the capture page of a phone, or chooses them from the album, changes
 * them with a filter or a face shape, and follows them into a post, a draft or back out. What a
 * picture looks like is judged from single pixels, read through a canvas inside the page. The
 * tests share just the phone setting and that pixel reader; each opens a page of its own as demo1.
 * Where something must not happen, such as asking for the microphone or losing a photo, the steps
 * before the check are there to provoke it.
 */
import type {Locator} from '@playwright/test'
import {expect, test} from './app'
import {agree, atRest, hold, tap, tapCalmly, visible} from './page'

const phone = {isMobile: true}

/** Red, green and blue at some places of a picture or film, each from 0 to 1 across it and down. */
const colorsAt = (shown: Locator, ...places: [x: number, y: number][]) =>
  shown.evaluate((element: HTMLImageElement | HTMLVideoElement, places) => {
    // The canvas gets the natural size, not the size on the screen, so a fraction hits the same
    // detail in whatever layout. In a picture of 800 by 600, [0.5, 0.2] reads the pixel at 400,
    // 120.
    const canvas = document.createElement('canvas')
    const [width, height] =
      element instanceof HTMLVideoElement
        ? [element.videoWidth, element.videoHeight]
        : [element.naturalWidth, element.naturalHeight]
    Object.assign(canvas, {width, height})
    const brush = canvas.getContext('2d')!
    brush.drawImage(element, 0, 0)
    // A pixel comes as four bytes from 0 to 255, and the slice drops its opacity. A place at
    // exactly 1 lies just outside the canvas and would read as 0, 0, 0.
    return places.map(([x, y]) => [...brush.getImageData(x * width, y * height, 1, 1).data.slice(0, 3)])
  }, places)

test('a film is published with its filter, and with its music as its only sound', async ({open, server}) => {
  // Triples the time limit: the waits below for the filter and for the post may take three minutes
  // between them.
  test.slow()
  const page = await open('/activity-capture?type=video', 'demo1', phone)
  const shutter = page.getByRole('button', {name: '相机快门'})
  await expect(shutter).toBeEnabled()
  await hold(shutter, () => page.waitForTimeout(1500))

  await tap(page, '滤镜')
  await page.getByRole('radio', {name: '选择黑白滤镜'}).tap()
  await expect(page.getByText('正在生成滤镜预览…')).toBeVisible()
  await expect(page.getByText('正在生成滤镜预览…')).toBeHidden({timeout: 120000})
  // The camera of the test is green.
  await expect(async () => {
    // A missing pixel counts as 0, 0, 0. The check for green above 20 refuses that, so a frame
    // that is still black can't pass for grey.
    const [[red = 0, green = 0, blue = 0] = []] = await colorsAt(visible(page.locator('video')), [0.5, 0.2])
    expect(green).toBeGreaterThan(20)
    // Grey has three nearly equal channels: 90, 94, 88 lie 6 apart and pass, while 40, 160, 60 lie
    // 120 apart and don't.
    expect(Math.max(red, green, blue) - Math.min(red, green, blue)).toBeLessThan(12)
  }).toPass()

  await tap(page, '添加配乐', '灵感，试听', '灵感，暂停试听')
  await page.getByRole('radio', {name: /^灵感/}).tap()
  await expect(page.getByRole('button', {name: '切换配乐'})).toHaveText('灵感')
  await tapCalmly(page, '下一步')
  await page.getByPlaceholder('分享你的想法...').fill('院里的灯亮了')
  await tapCalmly(page, '发布')

  type Post = {body: string; music: object; mediaItems: {mediaUrl: string}[]}
  // The post is looked up by another account, which proves that it is out and not just shown to
  // its writer.
  const neighbour = await server.as('demo2')
  let post: Post | undefined
  await expect(async () => {
    const posts: Post[] = await neighbour.get('/activities')
    post = posts.find(({body}) => body === '院里的灯亮了')
    expect(post).toBeDefined()
  }).toPass({timeout: 60000})
  expect(post).toMatchObject({music: {title: '灵感'}, mediaItems: [{mediaType: 'video'}]})
  // Codec names stand as plain ASCII in the film's headers, so a search through the bytes does
  // without a parser.
  const film = Buffer.from(await (await fetch(post!.mediaItems[0]!.mediaUrl)).arrayBuffer())
  // The music is written as AAC, the browser's own recording as Opus.
  expect([film.includes('mp4a'), film.includes('Opus')]).toEqual([true, false])
})

test('a page for films asks for the microphone before anybody holds the shutter, one for photos never', async ({
  open,
}) => {
  const page = await open('/activity', 'demo1', phone)
  let asked: boolean[] = []
  await page.exposeFunction('noteAsked', (forSound: boolean) => void asked.push(forSound))
  // An init script runs before the page's own scripts at each navigation, so the wrapper is in
  // place before the page can ask for a device.
  await page.addInitScript(() => {
    const devices = navigator.mediaDevices
    // Called without its object, getUserMedia would throw, hence the bind.
    const ask = devices.getUserMedia.bind(devices)
    devices.getUserMedia = (wanted) => {
      void (window as any).noteAsked(!!wanted?.audio)
      return ask(wanted)
    }
  })
  for (const [kind, isAsked] of [
    ['image', false],
    ['video', true],
  ] as const) {
    asked = []
    await page.goto(`/activity-capture?type=${kind}`)
    await expect(page.getByRole('button', {name: '相机快门'})).toBeEnabled()
    // For photos, asking for the camera alone is fine: [false] passes there, but would fail for a
    // film.
    expect(asked.includes(true)).toBe(isAsked)
  }
})

test('a face is shaped in a chosen photo, and shows its own form while that is asked for', async ({open}) => {
  const page = await open('/activity-capture', 'demo1', phone)
  // Listening starts before the tap, or the chooser could open unnoticed.
  const chooser = page.waitForEvent('filechooser')
  await tap(page, '从相册选择照片')
  await (await chooser).setFiles('server/demo/pictures/portrait-01.jpg')

  await tap(page, '美颜')
  await page.getByRole('radio', {name: '塑形'}).tap()
  await page.getByRole('radio', {name: '大眼'}).tap()
  const slider = page.getByRole('slider', {name: '大眼'})
  const {width, height} = await atRest(slider)
  // Two pixels inside the right end, because a touch at the full width would miss the slider.
  await slider.tap({position: {x: width - 2, y: height / 2}})
  await tapCalmly(page, '完成')
  await expect(page.getByRole('button', {name: '美颜 已调'})).toBeVisible({timeout: 60000})

  const photo = visible(page.locator('img[draggable=false]'))
  /** The white of an eye, which a larger one covers, and the wall behind. */
  const look = () => colorsAt(photo, [0.575, 0.425], [0.05, 0.9])
  const shaped = await look()
  await tap(page, '美颜 已调')
  await hold(page.getByRole('button', {name: '按住查看原图'}), async () => {
    // Runs while the finger is still down. The eye has to change and the wall to stay: an eye
    // going from 210 to 150 and a wall from 120 to 123 pass, while a picture that got brighter as
    // a whole fails on the wall.
    await expect(async () => {
      const [[eye = 0] = [], [wall = 0] = []] = await look()
      expect(Math.abs(eye - shaped[0]![0]!)).toBeGreaterThan(30)
      expect(Math.abs(wall - shaped[1]![0]!)).toBeLessThan(6)
    }).toPass()
  })
})

test('going back asks first, while a photo is nowhere but in the camera or an unfinished post', async ({
  open,
}) => {
  const page = await open('/activity', 'demo1', phone)
  await tapCalmly(page, '发布动态', '图片动态，分享生活中的美好瞬间')
  const shutter = page.getByRole('button', {name: '相机快门'})
  await expect(shutter).toBeEnabled()
  await shutter.tap()
  const next = page.getByRole('button', {name: '下一步'})
  await expect(next).toBeVisible()
  await page.goBack()
  await expect(page.getByText('放弃刚拍的内容？')).toBeVisible()
  await tapCalmly(page, '继续编辑')
  await expect(next).toBeVisible()

  await tapCalmly(page, '下一步')
  await expect(page.getByRole('button', {name: '封面，图片预览'})).toBeVisible()
  await page.goBack()
  await tapCalmly(page, '不保存')
  // The end of the pattern matters, as /activity-capture also contains /activity.
  await expect(page).toHaveURL(/\/activity$/)
})

test('a film that waits in a draft gives way to another only when that is wanted', async ({open}) => {
  const page = await open('/activity-capture?type=video', 'demo1', phone)
  const film = async () => {
    const shutter = page.getByRole('button', {name: '相机快门'})
    await expect(shutter).toBeEnabled()
    await hold(shutter, () => page.waitForTimeout(1500))
    await tapCalmly(page, '下一步')
  }
  await film()
  await page.getByPlaceholder('分享你的想法...').fill('院里的灯亮了')
  await tapCalmly(page, '存草稿', '完成')
  await page.goto('/activity-capture?type=video')
  await film()
  // The first answer turns back, so the same question has to come again at the next press.
  await agree(page, '返回')
  await tapCalmly(page, '下一步')
  await agree(page, '替换')
  await expect(page.getByPlaceholder('分享你的想法...')).toHaveValue('院里的灯亮了')
  // The words are those of the draft, and a single preview shows that the new film replaced the
  // old one instead of joining it.
  await expect(page.getByRole('button', {name: /视频预览$/})).toHaveCount(1)
})
