/*
 * Follows posts through the full-screen feed, the comments and the notices, mostly by touch on a
 * phone-sized page. What the page shows is compared with two other sources: the video elements in
 * the document, read by playing, and the server, asked directly through the API. The API also
 * plays the other person or the other phone, so that changes reach the page which it didn't make
 * itself.
 */
import type {Page} from '@playwright/test'
import {expect, test} from './app'
import {drag, tap, tapCalmly, visible} from './page'

/** Further than half the page, so that a slow machine turns it too. */
const turnPage = (page: Page) =>
  drag(page, [
    [190, 740],
    [190, 160],
  ])
/**
 * Counts the video elements in the document and names the files of those not paused. A source
 * ending in /film-kites.mp4 is reported as film-kites.mp4, so the host and folder don't matter to
 * the tests.
 */
const playing = (page: Page) =>
  page.evaluate(() => {
    const films = [...document.querySelectorAll('video')]
    return {
      films: films.length,
      running: films.filter(({paused}) => !paused).map(({src}) => src.split('/').pop()),
    }
  })

test('somebody leafs through the feed, likes, follows and comments, and finds it again elsewhere', async ({
  open,
}) => {
  const page = await open('/activity', 'demo3')
  await tap(page, '查看动态：正在棚里直播')
  const shown = (title: string) =>
    expect(page.getByLabel('动态信息').filter({hasText: title})).toBeInViewport()
  await shown('正在棚里直播')
  for (const title of ['今晚要下霜', '拍了一段放风筝的孩子']) {
    // One turn for each title, in the order of the feed: a drag that turned two pages, or none,
    // would leave the wrong post in view.
    await turnPage(page)
    await shown(title)
  }
  // An array has to match in full here, so this also fails when the film of another post is still
  // running.
  await expect.poll(() => playing(page)).toMatchObject({running: ['film-kites.mp4']})
  // Its still has given way to it.
  await expect(page.getByRole('button', {name: '暂停视频'}).locator('img')).toHaveCount(0)
  // Paused films count too. However far somebody leafs, the feed may hold no more than three video
  // elements at once.
  expect((await playing(page)).films).toBeLessThanOrEqual(3)

  await tapCalmly(page, '点赞', '关注李浩然', '评论')
  await page.getByRole('textbox', {name: '输入评论'}).fill('线轴借我用用')
  await tap(page, '发送评论')
  await expect(page.getByText('线轴借我用用')).toBeVisible()
  await visible(page.getByRole('button', {name: '关闭评论'}).last()).tap()

  await tapCalmly(page, '查看李浩然的主页')
  await expect(visible(page.getByRole('button', {name: '取消关注李浩然'}))).toBeVisible()
  // What lies over the feed is not disturbed by it.
  await expect.poll(() => playing(page)).toMatchObject({running: []})
  await page.goBack()
  await tapCalmly(page, '返回动态模式')

  // The button that opens the post is only one part of the card. Its parent also holds the like
  // and comment buttons that are read below.
  const card = page.getByRole('button', {name: '查看动态：拍了一段放风筝的孩子'}).locator('..')
  // The card may lie far down, so each try scrolls 400 px further. The short wait inside keeps a
  // miss from using up the time for the next try.
  await expect(async () => {
    await page.mouse.wheel(0, 400)
    await expect(card).toBeInViewport({timeout: 300})
  }).toPass()
  // The like was given in the feed, and the list must know of it: its button now offers to take
  // the like back.
  await expect(card.getByRole('button', {name: '取消点赞'})).toHaveText('10')
  await expect(card.getByRole('button', {name: '评论，当前 3 条'})).toBeVisible()
})

test('a link stays on its post with a comment half written, while newer ones come in above it and the keyboard takes half of the page', async ({
  open,
  server,
}) => {
  const me = await server.as('demo1')
  const posts: {id: string; title: string}[] = await me.get('/activities')
  const film = posts.find(({title}) => title.startsWith('去年腊月初八'))
  const page = await open('/activity', 'demo1', {isMobile: true, viewport: {width: 360, height: 640}})
  // Both lists are held back for a second and a half, so that the linked post is open, and the
  // comment begun, before the others arrive. The routes must be set before the page is loaded
  // again, or the lists would come at once.
  for (const list of ['**/api/activities?*', '**/api/community/notices*'])
    await page.route(list, async (route) => {
      await page.waitForTimeout(1500)
      await route.continue()
    })
  await page.goto(`/activity/${film?.id}?focusComment=1`)
  const field = page.getByRole('textbox', {name: '输入评论'})
  await field.fill('瑞雪兆')
  const shown = page.getByLabel('动态信息').filter({hasText: '去年腊月初八'})
  await expect(shown).toBeInViewport()
  // More than one post means the list has arrived. Only from here on do the checks show that the
  // linked post kept its place and the field its words.
  await expect.poll(() => page.getByLabel('动态信息').count()).toBeGreaterThan(1)
  await expect.poll(() => playing(page)).toMatchObject({running: ['film-snow.mp4']})
  await expect(shown).toBeInViewport()
  await expect(field).toHaveValue('瑞雪兆')

  // The height drops from 640 to 380, as when a keyboard opens. The send button must still be
  // within reach of a tap.
  await page.setViewportSize({width: 360, height: 380})
  await field.fill('瑞雪兆丰年')
  await tap(page, '发送评论')
  await expect(page.getByText('瑞雪兆丰年')).toBeVisible()
  // Until it has arrived, its words may be those in the field.
  const newest = async () => (await me.get(`/activities/${film?.id}`)).commentsList.at(-1)
  await expect.poll(newest).toMatchObject({content: '瑞雪兆丰年'})
})

test('a comment with picture emoji arrives once, also when its answer gets lost', async ({
  open,
  relay,
  server,
}) => {
  const me = await server.as('demo2')
  const posts: {id: string; title: string}[] = await me.get('/activities')
  const id = posts.find(({title}) => title === '老槐树底下')?.id
  const small = {isMobile: true, viewport: {width: 360, height: 640}}
  // The page talks to the server through the relay, which can drop an answer on the way back. The
  // API session goes to the server itself and sees what really arrived.
  const page = await open(`/activity-comments?id=${id}`, 'demo2', {baseURL: relay.origin, ...small})
  const field = page.getByRole('textbox', {name: '评论内容'})
  await field.fill('明天见')
  // Moves the caret between 明天 and 见, so the emoji has to go in where the caret is and not at the
  // end.
  await field.press('ArrowLeft')
  await tap(page, '打开表情面板')
  await visible(
    page
      .getByRole('button', {name: '插入Red heart表情'})
      .or(page.getByRole('button', {name: /^插入爱心表情/})),
  ).tap()
  // The heart may come with or without its variation selector, and an invisible joiner may follow
  // it. The text shown after sending must no longer have that joiner.
  await expect(field).toHaveValue(/^明天❤️?\u034F?见$/)
  // Set only now, so that it is the sending of the comment that loses its answer. The server has
  // it by then, while the page can't know.
  relay.loseAnswer(/POST .*\/comments/)
  await tap(page, '发送评论')
  // It is emptied when the comment has arrived.
  await expect(field).toHaveValue('')
  await expect(page.getByText(/^明天❤️?见$/)).toBeVisible()
  await expect(page.getByRole('button', {name: '关闭评论'})).toBeInViewport({ratio: 1})
  const {commentsList} = await me.get(`/activities/${id}`)
  // Asked of the server, since a comment stored twice might look like one on the page.
  expect(commentsList.filter(({content}: {content: string}) => content.startsWith('明天❤'))).toHaveLength(1)
})

test('behind a notice its comment is there, and a post that the other phone has deleted is nowhere', async ({
  open,
  server,
}) => {
  const [author, neighbour] = [await server.as('demo1'), await server.as('demo2')]
  const {id} = await author.post('/activities', {title: '新磨的玉米面', body: '谁要来拿', location: ''})
  const page = await open('/activity', 'demo1', {isMobile: true})
  await visible(page.getByText('新磨的玉米面')).tap()
  await visible(page.getByRole('button', {name: /评论/})).tap()
  await expect(page.getByText('还没有评论，来说点什么吧')).toBeVisible()
  await tapCalmly(page, '关闭评论')
  await page.goBack()

  await neighbour.post(`/activities/${id}/comments`, {content: '给我留五斤'})
  await page.getByRole('tab', {name: '消息', exact: true}).tap()
  await visible(page.getByRole('button', {name: /互动消息/})).tap()
  await visible(page.getByRole('button', {name: '查看李秀兰回复了你的相关内容'})).tap()
  await expect(page.getByText('评论 1')).toBeVisible()
  // Two steps, one out of the post and one out of the list of notices, before the tabs can be used
  // again.
  await page.goBack()
  await page.goBack()

  await page.getByRole('tab', {name: '我的', exact: true}).tap()
  const own = visible(page.getByRole('button', {name: /新磨的玉米面/}))
  await expect(own).toBeVisible()
  // Deleted through the API, so this page isn't told by its own action. Going to another tab and
  // back gives it the occasion to find out.
  await author.delete(`/activities/${id}`)
  await page.getByRole('tab', {name: '消息', exact: true}).tap()
  await page.getByRole('tab', {name: '我的', exact: true}).tap()
  await expect(own).toHaveCount(0)
})
