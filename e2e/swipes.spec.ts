/*
 * Checks touch gestures by sending drags and taps at fixed screen points and looking at which
 * section, page or picture they lead to. Several tests pair a movement that is too short with one
 * that is long enough, so a changed threshold shows on either side. The points depend on the size
 * of the phone's screen and on the layout, so a change in either can break a test while the
 * gesture still works.
 */
import {expect, test} from './app'
import {atRest, drag, middleOf, openSection, visible} from './page'

const phone = {isMobile: true}

test('a swipe turns to the next section, and drags an open page back into its card', async ({open}) => {
  const page = await open('/', 'demo1', phone)
  await openSection(page, '即时任务')
  // 40 points to the left are enough for a turn. The next drag goes 100 to the left and drifts 10
  // down, which must still count as sideways.
  await drag(page, [
    [150, 400],
    [110, 400],
  ])
  await expect(page.getByRole('tab', {name: '能力集'})).toHaveAttribute('aria-selected', 'true')
  await drag(page, [
    [150, 400],
    [50, 410],
  ])
  await expect(page.getByRole('tab', {name: '合约'})).toHaveAttribute('aria-selected', 'true')
  // What lay under the finger was not pressed.
  await expect(page).toHaveURL(/\/$/)

  const title = page.getByText('合约详情')
  // The second click of the pair may land on the page that has just opened. It must not open a
  // picture there, hence the count of zero below.
  await page.getByRole('button', {name: /^八十亩玉米/}).dblclick()
  await expect(title).toBeVisible()
  await expect(page.getByRole('button', {name: '关闭图片预览'})).toHaveCount(0)
  // From 60 to 110 is a pull of only 50 points, after which the page stays. The one from 60 to 300
  // covers 240 and closes it.
  await drag(page, [
    [60, 600],
    [110, 600],
  ])
  await expect(title).toBeVisible()
  await drag(page, [
    [60, 600],
    [300, 600],
  ])
  await expect(title).toHaveCount(0)
})

test('a list is found again where it was left, and out of reach meanwhile', async ({open}) => {
  const page = await open('/', 'demo1', phone)
  const cards = page.getByRole('button', {name: /，金额/})
  await expect(cards.first()).toBeVisible()
  for (let swipe = 0; swipe < 3; swipe++)
    await drag(page, [
      [200, 700],
      [200, 150],
    ])
  const card = cards.nth(4)
  const place = await atRest(card)
  // `nth(4)` counts the cards present at the moment, so it may mean another one later. The label
  // pins down this card for both returns.
  const name = await card.getAttribute('aria-label')
  const sameCard = page.getByRole('button', {name: String(name), exact: true})

  await page.getByRole('button', {name: '搜索任务、合约和活动'}).tap()
  await expect(page.getByPlaceholder('搜索任务、合约、活动、内容')).toBeVisible()
  await expect(cards).toHaveCount(0)
  await page.goBack()
  // Polled because the page may still be moving. In the end the box must equal the old one
  // exactly, in place and in size.
  await expect.poll(() => sameCard.boundingBox()).toEqual(place)

  await page.getByRole('tab', {name: '我的'}).tap()
  await expect(cards).toHaveCount(0)
  await page.getByRole('tab', {name: '探索'}).tap()
  await expect.poll(() => sameCard.boundingBox()).toEqual(place)
})

test('whoever pulls the list down sees what a neighbour has just published', async ({open, server}) => {
  const page = await open('/explore-region', 'demo1', phone)
  const total = visible(page.getByRole('tab', {name: /^任务/}))
  // Waits for a digit other than 0, so that `before` holds a loaded total and not an empty label.
  await expect(total).toHaveText(/[1-9]/)
  const before = await total.innerText()
  const neighbour = await server.as('demo3')
  await neighbour.post('/tasks', {...job, title: '帮忙抬一张炕桌'})
  // A pull of 60 points must not refresh. The half second afterwards gives a mistaken refresh time
  // to show, and the pull of 160 further down must then bring the new total.
  await drag(page, [
    [200, 300],
    [200, 360],
  ])
  await page.waitForTimeout(500)
  await expect(total).toHaveText(before)
  await drag(page, [
    [200, 300],
    [200, 460],
  ])
  await expect(total).not.toHaveText(before)
})

test('quick swipes turn a picture each, and a pinch is followed from its start', async ({open, server}) => {
  const publisher = await server.as('demo3')
  const mediaItems = [1, 2, 3, 4].map((number) => ({
    mediaType: 'image',
    mediaUrl: `/media/demo/portrait-0${number}.jpg`,
  }))
  const {id} = await publisher.post('/tasks', {...job, title: '看看这些老家具', mediaItems})
  const page = await open(`/explore/task/${id}`, 'demo1', phone)
  await page.getByRole('button', {name: '放大查看详情图片 1'}).tap()
  await expect(page.getByRole('button', {name: '关闭图片预览'})).toBeVisible()
  const picture = page.getByRole('img', {name: '放大预览图片'})
  await atRest(picture)
  // Three swipes lead from picture 1 to picture 4. If one of them were swallowed while the last
  // turn still moves, the counter would stop short of 4 / 4.
  for (let swipe = 0; swipe < 3; swipe++)
    await drag(page, [
      [300, 400],
      [120, 400],
    ])
  await expect(page.getByText('4 / 4')).toBeVisible()

  const width = async () => (await picture.boundingBox())?.width ?? 0
  await expect.poll(width).toBe(390)
  // The fingers start 100 points apart and end 110 apart, which is a scale of 1.1: 390 × 1.1 =
  // 429. If the first stretch of the pinch were ignored, the width would come out smaller.
  await drag(
    page,
    [
      [150, 400],
      [145, 400],
    ],
    [
      [250, 400],
      [255, 400],
    ],
  )
  expect(await width()).toBeCloseTo(429)
})

/**
 * The tests above may use this, because their bodies run only after the whole module has been
 * loaded.
 */
const job = {
  type: 'help',
  description: '就在村口，十分钟的事。',
  pickupLocation: '乐平镇·河湾小区',
  dropoffLocation: '乐平镇·河湾小区',
  expectedTime: '今天 16:30 前',
  priceAmount: 30,
  priority: false,
}

test('a second tap leads no further than the first', async ({open}) => {
  const page = await open('/', 'demo1', phone)
  async function tapTwice(name: RegExp) {
    // The point is worked out once, before the first tap. The second tap therefore hits the same
    // spot even if another page lies there by then.
    const [x, y] = await middleOf(visible(page.getByRole('button', {name})))
    await page.touchscreen.tap(x, y)
    await page.touchscreen.tap(x, y)
    await page.waitForTimeout(700)
  }
  // The arrow of the page that comes up lies at the same place, and beneath that page this button again.
  await tapTwice(/^Wenlo AI/)
  await expect(page).toHaveURL(/\/explore-ai$/)
  await tapTwice(/^返回/)
  await expect(page).toHaveURL(/\/$/)
  await openSection(page, '合约')
  await page.getByRole('button', {name: /^八十亩玉米/}).tap()
  await expect(page.getByText('合约详情')).toBeVisible()
  await tapTwice(/^返回/)
  await expect(page.getByText('合约详情')).toHaveCount(0)
  await expect(page).toHaveURL(/\/$/)
})
