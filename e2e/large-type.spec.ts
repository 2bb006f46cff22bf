/*
 * Goes through the main journeys at double type size on a narrow phone and looks for text that no
 * longer fits. expectReadable does most of this: it waits for the given texts, then searches the
 * page for names, days and amounts that are cut off, and passes once there are none. Buttons and
 * fields are checked one by one for being wholly in view. Other accounts act through the API where
 * a journey needs them.
 */
import type {Page} from '@playwright/test'
import {expect, test} from './app'
import {agree, openSection, say, tap, tapCalmly, visible} from './page'

const large = {fontScale: 2, viewport: {width: 360, height: 640}, isMobile: true}

/** What nobody should have to guess: the people of these journeys, days and amounts. */
const TOLD = /赵建国|李秀兰|王德厚|[¥￥] ?\d|\d(元|月|日|:\d\d)|\d{4}[-/]\d|今天|明天|[上下]午/

/** None of that ends in dots or runs off the page, once the given texts have come. */
async function expectReadable(page: Page, ...awaited: (string | RegExp)[]) {
  // Without this wait a page still empty would pass at once, having nothing on it to be cut.
  for (const text of awaited) await visible(page.getByText(text)).waitFor()
  const cutTexts = () =>
    page.evaluate((pattern) => {
      // The function runs in the page, where TOLD doesn't exist, so its source is handed over and
      // made into a pattern again. It has no flags that could get lost on the way.
      const told = new RegExp(pattern)
      const isShown = (element: Element) =>
        element.checkVisibility({visibilityProperty: true, opacityProperty: true}) &&
        !element.closest('[aria-hidden=true], [inert]')
      // What can be swiped into sight is not lost.
      const canBeSwiped = (element: Element | null): boolean =>
        !!element &&
        (/auto|scroll/.test(getComputedStyle(element).overflowX) || canBeSwiped(element.parentElement))
      const isCut = (element: Element) => {
        // The client sizes are what the element shows, the scroll sizes what its content would
        // need.
        const {clientWidth, clientHeight, scrollWidth, scrollHeight} = element
        const {left, right} = element.getBoundingClientRect()
        // A line height of "normal" can't be read as a number; the height of the element then
        // stands in for it.
        const lineHeight = parseFloat(getComputedStyle(element).lineHeight) || clientHeight
        // Less than half a line over is let pass. With lines of 40 px, a content of 120 px in a
        // box of 80 px hides 40, more than 20, and counts as cut.
        const isLineHidden = scrollHeight - clientHeight > lineHeight / 2
        const isOutside = left < 0 || right > innerWidth
        // One pixel is allowed for rounding. Being able to swipe excuses only a text beyond the
        // edge of the screen, not one shortened within its own box.
        return scrollWidth > clientWidth + 1 || isLineHidden || (isOutside && !canBeSwiped(element))
      }
      return [...document.querySelectorAll('[dir=auto]')]
        .filter((element) => told.test(element.textContent) && isShown(element) && isCut(element))
        .map(({textContent}) => textContent)
    }, TOLD.source)
  // Compared with an empty list, so that a failure names the texts that were cut. Polling gives
  // the layout time to settle.
  await expect.poll(cutTexts, {timeout: 5000}).toEqual([])
}

test('who needs large type signs in', async ({open}) => {
  const page = await open('/login', undefined, large)
  // Comes first, as the measurements below would say little if the larger type hadn't reached the
  // page.
  await expect(page.getByText('帮助与反馈')).toHaveCSS('font-size', '30px')
  for (const [name, digits] of [
    ['请输入手机号', '13912345678'],
    ['请输入验证码', '888888'],
  ] as const) {
    const field = page.getByPlaceholder(name)
    await field.fill(digits)
    // Zero means that all the digits are seen at once, without moving the text within the field.
    expect(await field.evaluate(({scrollWidth, clientWidth}) => scrollWidth - clientWidth)).toBe(0)
  }
})

test('who needs large type finds a job, takes it and talks about it', async ({open, server}) => {
  const title = '把两袋白面送到村口小卖部'
  await (
    await server.as('demo3')
  ).post('/tasks', {
    type: 'help',
    title,
    description: '五十斤一袋，门口有推车。',
    pickupLocation: '大寨镇·金石坡村',
    dropoffLocation: '大寨镇·金石坡村',
    expectedTime: '明天下午 16:30 前',
    priceAmount: 1280.5,
    priority: false,
  })
  const page = await open('/', 'demo2', large)
  await tap(page, '搜索任务、合约和活动')
  await page.getByPlaceholder('搜索任务、合约、活动、内容').fill('两袋白面')
  await page.keyboard.press('Enter')
  await expectReadable(page, title)
  await visible(page.getByText(title)).tap()
  // The amount was posted as 1280.5 and is awaited as 1280.50, so both decimals must have room.
  await expectReadable(page, /1280\.50/, '王德厚')
  await tap(page, '确认接单')
  await agree(page, '确认接单')
  await expect(page.getByRole('button', {name: '已由我接单'})).toBeVisible()

  await page.goto('/messages')
  await expectReadable(page, title)
  await tap(page, `打开${title}的消息`)
  const answer = '明天下午 15:30 我过去，到了给您打电话。'
  await say(page, answer)
  await expectReadable(page, answer)
})

test('who needs large type books, pays and asks for the money back', async ({open, server}) => {
  const page = await open('/', 'demo2', large)
  await openSection(page, '能力')
  // No text is named here, so whatever has been drawn so far is checked.
  await expectReadable(page)
  // The picture says it in smaller letters.
  await visible(page.getByText('掰玉米扛粮食').and(page.locator(':not([role=button] *)'))).tap()
  await expectReadable(page, '河湾村, 乐平镇, 昔阳县')
  await tap(page, '立即预订', '下个月')
  await page.getByRole('button', {name: /-15$/}).tap()
  await page.getByRole('radio', {name: '下午'}).tap()
  await expectReadable(page, /^¥\d+\.00$/)
  await tap(page, '确认预约')
  await expect(page).toHaveURL(/\/ability-bookings\//)
  await tapCalmly(page, '模拟支付（测试）', '继续测试')
  await expectReadable(page, '测试支付成功 · 未真实扣款')

  const id = new URL(page.url()).pathname.split('/').at(-1)
  // The provider has to confirm before the refund is asked for. This page learns of it only by the
  // reload that follows.
  await (await server.as('demo1')).post(`/ability-bookings/${id}/confirm`)
  await page.reload()
  await tap(page, '申请退款')
  await page.getByRole('radio', {name: '服务质量问题'}).tap()
  const reason = page.getByLabel('申请退款说明')
  await reason.fill('下午没有人来，也没有接电话。')
  await expectReadable(page)
  // As above a keyboard.
  await page.setViewportSize({width: 360, height: 360})
  // Brings the field into the smaller view. Nine tenths of it must then be seen, which a field too
  // tall for the space above a keyboard wouldn't manage.
  await reason.scrollIntoViewIfNeeded()
  await expect(reason).toBeInViewport({ratio: 0.9})
  await page.setViewportSize(large.viewport)
  await tap(page, '提交申请')
  await expectReadable(page, '申请已发送给服务方，等待对方处理。')
})

test('who needs large type reports a post, comments on it and writes one', async ({open}) => {
  const page = await open('/activity', 'demo2', large)
  // Every named button must be in view with its whole area, as one half off the edge is hard to
  // hit.
  const expectWhole = (...names: string[]) =>
    Promise.all(
      names.map((name) => expect(visible(page.getByRole('button', {name}))).toBeInViewport({ratio: 1})),
    )
  await visible(page.getByRole('button', {name: /^查看动态/})).tap()
  await tapCalmly(page, '更多操作', '举报', '内容不实', '好', '评论')
  await page.getByRole('textbox', {name: '输入评论'}).fill('写得不对，集市改到周六了')
  await expectWhole('发送评论')
  await tap(page, '发送评论')
  await expectReadable(page, '写得不对，集市改到周六了')

  await page.goto('/activity-compose?type=text')
  await page.getByPlaceholder('填写标题（选填）').fill('集市改到周六了')
  await page.getByPlaceholder('分享你的想法...').fill('早上六点开始')
  // The title typed above has 7 characters; its counter must be wholly in view next to it.
  await expect(page.getByText('7/30')).toBeInViewport({ratio: 1})
  await expectWhole('取消', '发布')
})

test('who needs large type sees what the tabs of their own page bring', async ({open}) => {
  const page = await open('/profile', 'demo2', large)
  // The second entry is only looked up after the tap, when the tab has brought it.
  for (const [tab, brought] of [
    ['履约记录', page.getByRole('tab', {name: '合约', exact: true})],
    ['协作团队', page.getByText('个协作团队')],
  ] as const) {
    await page.getByRole('tab', {name: tab}).tap()
    // The tap must also bring it into view: content that merely exists further down wouldn't tell
    // anybody that the tab did something.
    await expect(visible(brought)).toBeInViewport({ratio: 1})
  }
})
