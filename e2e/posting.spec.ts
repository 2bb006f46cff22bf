/*
 * Plays posting from the first tap to what the server holds: drafts, lost answers, two tabs, edits
 * of published posts and an app closed halfway. The tests work the page by its labels and, where
 * the outcome lies on the server, read it back through the API as a demo user. Tabs opened from
 * one browser context share its stored draft, which several tests depend on. Trouble on the way
 * comes from the relay or from routes that hold requests or keep back their answers, and it has to
 * be in place before the tap that publishes.
 */
import type {Page} from '@playwright/test'
import path from 'node:path'
import {expect, test} from './app'
import {hold, tapCalmly, visible} from './page'

type Post = {id: string; title: string; body: string; location: string; mediaItems: {mediaUrl: string}[]}

const pictures = ['scene-sewing', 'scene-square-dance'].map((name) =>
  path.join('server/demo/pictures', `${name}.jpg`),
)

/**
 * The wait for the file chooser starts before the tap, because the event comes with the tap and a
 * wait begun later could miss it. The paths are relative, so the tests must run from the folder
 * that holds server/demo.
 */
async function fromAlbum(page: Page, button: string, files: string[]) {
  const chooser = page.waitForEvent('filechooser')
  await tapCalmly(page, button)
  await (await chooser).setFiles(files)
}

/** How far a picture is from grey, as everybody gets it. */
const colour = (page: Page, {mediaUrl}: {mediaUrl: string}) =>
  page.evaluate(async (address) => {
    // The address is a bare path, so the page fetches it from its own origin, whatever host the
    // media URL names.
    const picture = await createImageBitmap(await (await fetch(address)).blob())
    const context = new OffscreenCanvas(64, 64).getContext('2d')!
    context.drawImage(picture, 0, 0, 64, 64)
    const {data} = context.getImageData(0, 0, 64, 64)
    let sum = 0
    // Four bytes make a pixel: red, green, blue, alpha. Grey has equal red and blue, so (120, 120,
    // 120) adds 0, while (200, 150, 90) adds 110. The result is the mean over 64 × 64 pixels, from
    // 0 to 255.
    for (let at = 0; at < data.length; at += 4) sum += Math.abs(data[at]! - data[at + 2]!)
    return sum / 64 / 64
  }, new URL(mediaUrl).pathname)

test('photos wait in a draft, arrive as they were shown, and make one post although every answer gets lost', async ({
  open,
  relay,
  server,
}) => {
  // The page comes in through the relay, or the losses ordered below would never touch its
  // requests.
  const page = await open('/activity', 'demo1', {isMobile: true, baseURL: relay.origin})
  await tapCalmly(page, '发布动态', '图片动态，分享生活中的美好瞬间')
  await fromAlbum(page, '从相册选择照片', pictures.slice(0, 1))
  await tapCalmly(page, '滤镜')
  await page.getByRole('radio', {name: '选择黑白滤镜'}).tap()
  await tapCalmly(page, '下一步')
  await page.getByPlaceholder('填写标题（选填）').fill('做棉袄')
  await fromAlbum(page, '继续添加，已添加 1 个', pictures.slice(1))
  await tapCalmly(page, '下一步')
  await expect(page.getByPlaceholder('填写标题（选填）')).toHaveValue('做棉袄')
  await tapCalmly(page, '存草稿', '完成')
  await expect(page.getByRole('button', {name: '发布动态'})).toBeVisible()

  // The reload drops what the page had in memory, so both pictures must come back from the saved
  // draft.
  await page.reload()
  await tapCalmly(page, '发布动态', '图片动态，分享生活中的美好瞬间')
  await expect(page.getByRole('button', {name: /图片预览$/})).toHaveCount(2)
  // The relay tests this against the raw request text, which starts with its first line. The space
  // at the end keeps out longer paths such as /api/activities/7/visibility.
  const posted = /^POST \/api\/activities /
  // Each call costs one matching request its answer, so two calls spoil two requests. One that is
  // answered with 401 does not count, and the relay waits for the next.
  relay.loseAnswer(posted)
  relay.loseAnswer(posted)
  await tapCalmly(page, '发布')
  await expect(page.getByText('内容已保存到草稿。')).toBeVisible()
  await tapCalmly(page, '进入草稿')
  // The words change after the server may already have the post. The post that is found below must
  // still carry the new ones.
  await page.getByPlaceholder('分享你的想法...').fill('冬天不冷了')
  await tapCalmly(page, '发布')
  // A field has its own words as text too.
  await expect(page.getByPlaceholder('分享你的想法...')).toHaveCount(0)
  await expect(page.getByText('冬天不冷了')).toBeVisible()

  const posts: Post[] = await (await server.as('demo1')).get('/activities')
  const made = posts.filter(({title}) => title === '做棉袄')
  // An array in toMatchObject must match in length too, so this allows one post with two pictures
  // and no duplicate.
  expect(made).toMatchObject([{body: '冬天不冷了', mediaItems: [{}, {}]}])
  const [grey, coloured] = made[0]!.mediaItems
  // The first picture went through the black and white filter. JPEG can leave a trace of colour in
  // grey, hence a limit of 2 instead of 0. The second had no filter and must stay well above that.
  expect(await colour(page, grey!)).toBeLessThan(2)
  expect(await colour(page, coloured!)).toBeGreaterThan(10)
})

const wordsOn = (page: Page) => page.getByPlaceholder('分享你的想法...')

/** Opens the page for a post of words alone. */
async function write(page: Page) {
  // As slowly as a person: the page that was just left may still lie over the button.
  await expect(wordsOn(page)).toHaveCount(0)
  await page.waitForTimeout(700)
  // A tap on this button leads to a choice of kinds, as in the tests with pictures. Holding it
  // goes straight to the field for words.
  await hold(page.getByRole('button', {name: '发布动态'}), () => wordsOn(page).waitFor())
}

test('whoever goes back from half a post is asked, at every visit', async ({open}) => {
  const page = await open('/activity', 'demo1', {isMobile: true})
  // Three rounds, since the question must not come just the first time. In each, going on keeps
  // the words, and the second step back throws them away.
  for (const words of ['明天赶集', '后天赶集', '不赶集了']) {
    await write(page)
    await wordsOn(page).fill(words)
    await page.goBack()
    await tapCalmly(page, '继续编辑')
    await expect(wordsOn(page)).toHaveValue(words)
    await page.goBack()
    await tapCalmly(page, '不保存')
  }
})

test('what one tab saves the other finds, and what one publishes is nothing to the other', async ({
  open,
  server,
}) => {
  const one = await open('/activity', 'demo3', {isMobile: true})
  // A page of the same context shares cookies and storage with the first, as two tabs of one
  // browser do.
  const other = await one.context().newPage()
  await other.goto('/activity')
  await write(one)
  await wordsOn(one).fill('两头小猪找人家')
  await tapCalmly(one, '存草稿', '完成')
  await write(other)
  await expect(wordsOn(other)).toHaveValue('两头小猪找人家')
  await write(one)
  await wordsOn(one).fill('一头小猪找人家')
  // The other tab is not reloaded here: its open field has to follow by itself.
  await expect(wordsOn(other)).toHaveValue('一头小猪找人家')

  // The Promise runs its callback at once, so arrive already holds the real resolve when the route
  // is set up.
  let arrive = () => {}
  const isStuck = new Promise<void>((resolve) => (arrive = resolve))
  await one.route('**/api/activities', async (route) => {
    // Reading goes on as usual. Just the POST waits, which keeps the post on its way until arrive
    // is called.
    if (route.request().method() === 'POST') await isStuck
    await route.continue()
  })
  await tapCalmly(one, '发布')
  await expect(wordsOn(other)).toHaveValue('')
  await other.goto('/activity')
  await write(other)
  await expect(wordsOn(other)).toHaveValue('')
  // The first tab is still sending, so the second must not report the post as unfinished.
  await expect(other.getByText('没有发布完')).toHaveCount(0)
  arrive()
  await expect(one.getByText('一头小猪找人家')).toBeVisible()
  const posts: Post[] = await (await server.as('demo3')).get('/activities')
  // Both wordings end like this, so a second post with the older words would be counted as well.
  expect(posts.filter(({body}) => body.endsWith('小猪找人家'))).toHaveLength(1)
})

test('a published post gets a place while a new one waits unfinished', async ({open, server}) => {
  const me = await server.as('demo2')
  const walnuts = {title: '', body: '核桃打下来了', location: '昔阳', visibility: 'public'}
  const {id} = await me.post('/activities', walnuts)
  const page = await open('/activity', 'demo2', {isMobile: true})
  const field = wordsOn(page)
  await write(page)
  await field.fill('明天赶集')
  await tapCalmly(page, '存草稿', '完成')
  await expect(page.getByText('核桃打下来了')).toBeVisible()

  await page.goto('/activity-immersive?mine=1')
  await tapCalmly(page, '管理动态', '编辑')
  // The editor must show the published post and not the draft that was saved a moment ago.
  await expect(field).toHaveValue('核桃打下来了')
  await tapCalmly(page, '添加地点 昔阳')
  await page.getByPlaceholder('搜索地点').fill('河湾村')
  await visible(page.getByRole('button', {name: /河湾村/})).tap()
  // Meanwhile somebody has thought better of it on another phone.
  await me.patch(`/activities/${id}/visibility`, {visibility: 'followers'})
  await tapCalmly(page, '发布')

  // Asked again and again, because the change may reach the server some time after the tap.
  // Visibility must still be the one set from outside while the editor was open.
  const posts = async (): Promise<Post[]> => me.get('/activities')
  await expect
    .poll(async () => (await posts()).filter(({body}) => body === '核桃打下来了'))
    .toMatchObject([{location: '河湾村', visibility: 'followers'}])
  expect((await posts()).filter(({body}) => body === '明天赶集')).toEqual([])
  await write(page)
  await expect(field).toHaveValue('明天赶集')
})

test('after the app was closed on the way, each post and each change that did not arrive is told of', async ({
  open,
  server,
}) => {
  const me = await server.as('demo2')
  const mediaItems = [{mediaType: 'image', mediaUrl: '/media/demo/portrait-01.jpg'}]
  await me.post('/activities', {title: '', body: '新打的井', location: '昔阳', mediaItems})
  const page = await open('/activity-immersive?mine=1', 'demo2', {isMobile: true})
  await (await page.context().newPage()).goto('/activity')
  // The handler neither answers nor passes the request on, so uploads from this page hang without
  // failing.
  await page.route('**/api/media/uploads', () => {})
  await page.getByLabel('动态信息').filter({hasText: '新打的井'}).waitFor()
  await tapCalmly(page, '管理动态', '编辑')
  await fromAlbum(page, '继续添加，已添加 1 个', pictures.slice(0, 1))
  await tapCalmly(page, '下一步', '发布', '发布动态', '图片动态，分享生活中的美好瞬间')
  await fromAlbum(page, '从相册选择照片', pictures.slice(1))
  await tapCalmly(page, '下一步')
  await page.getByPlaceholder('填写标题（选填）').fill('扭秧歌')
  await tapCalmly(page, '发布')
  // Then it is safe on the phone.
  await expect(page.getByPlaceholder('填写标题（选填）')).toHaveCount(0)

  // Another tab has never ended.
  await page.goto('/')
  // Either of the two may be told of first, so the pattern takes both titles. A locator that
  // matched two elements would fail here, so they have to come one at a time.
  await expect(page.getByText(/“(新打的井|扭秧歌)”没有发布完/)).toBeVisible()
  await tapCalmly(page, '稍后处理')
  await expect(page.getByText(/“(新打的井|扭秧歌)”没有发布完/)).toBeVisible()
  await tapCalmly(page, '进入草稿')
  await expect(page.getByRole('button', {name: '封面，图片预览'})).toBeVisible()
})

test('what arrived while the app was closed is not called lost, and stays when somebody writes anew', async ({
  open,
  server,
}) => {
  const me = await server.as('demo3')
  await me.post('/activities', {title: '', body: '井快打好了', location: '昔阳', visibility: 'public'})
  const bodies = async () => (await me.get('/activities')).map(({body}: Post) => body)
  const page = await open('/activity-immersive?mine=1', 'demo3', {isMobile: true})
  await page.getByLabel('动态信息').filter({hasText: '井快打好了'}).waitFor()
  await tapCalmly(page, '管理动态', '编辑')
  // The first round changes a published post, the second writes a new one.
  for (const words of ['井打好了', '来挑水吧']) {
    if (words === '来挑水吧') await write(page)
    await wordsOn(page).fill(words)
    await page.route(/api\/activities/, async (route) => {
      if (route.request().method() === 'GET') return route.continue()
      // The server does the work, but the page is not given the answer and keeps waiting.
      const response = await route.fetch()
      // It may ask for a new sign-in first.
      if (response.status() === 401) await route.fulfill({response})
    })
    await tapCalmly(page, '发布')
    // The server must have the words before the page is left, or this would test a request that
    // never arrived.
    await expect.poll(bodies).toContain(words)
    await page.goto('/activity')
    await page.unrouteAll()
    await expect(page.getByText(`“${words}”可能已经发布`)).toBeVisible()
    await tapCalmly(page, '稍后处理')
  }

  await write(page)
  await expect(wordsOn(page)).toHaveValue('来挑水吧')
  // Emptying the field first marks a new beginning: the next words must become a post of their own
  // and not replace the one that may have arrived.
  await wordsOn(page).fill('')
  await wordsOn(page).fill('明天浇地')
  await tapCalmly(page, '发布')
  await expect.poll(bodies).toContain('明天浇地')
  expect(await bodies()).toEqual(expect.arrayContaining(['井打好了', '来挑水吧']))
})
