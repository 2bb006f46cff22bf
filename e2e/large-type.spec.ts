import type {Locator} from '@playwright/test'
import {expect, test} from './app'
import {openSection, tap, visible} from './page'

test.skip(!process.env.EXPO_PUBLIC_FONT_SCALE, 'is for a build with large type')

/** Nothing of it ends in dots or runs off the screen. */
async function expectWhole(found: Locator) {
  const text = visible(found)
  await text.scrollIntoViewIfNeeded()
  const cut = await text.evaluate((element) => {
    const {clientWidth, clientHeight, scrollWidth, scrollHeight} = element
    const {left, right} = element.getBoundingClientRect()
    const lineHeight = parseFloat(getComputedStyle(element).lineHeight) || clientHeight
    const isLineHidden = scrollHeight - clientHeight > lineHeight / 2
    return scrollWidth > clientWidth + 1 || isLineHidden || left < 0 || right > innerWidth
  })
  expect(cut, `${text} is cut`).toBe(false)
}

test('who needs large type signs in, books, and reads names, days and amounts whole', async ({
  open,
  server,
}) => {
  const small = {viewport: {width: 360, height: 640}, isMobile: true}
  const newcomer = await open('/login', undefined, small)
  const phone = newcomer.getByPlaceholder('请输入手机号')
  await phone.fill('13912345678')
  const code = newcomer.getByPlaceholder('请输入验证码')
  await code.fill('888888')
  await expectWhole(phone)
  await expectWhole(code)

  const page = await open('/', 'demo2', small)
  await openSection(page, '能力')
  await visible(page.getByRole('button', {name: /^掰玉米扛粮食，/})).click()
  await expectWhole(page.getByText('河湾村, 乐平镇, 昔阳县'))
  await tap(page, '立即预订', '下个月')
  await page.getByRole('button', {name: /-15$/}).click()
  await page.getByRole('radio', {name: '下午'}).click()
  await expectWhole(page.getByText(/^¥\d+\.00$/))
  await tap(page, '确认预约')
  await expect(page).toHaveURL(/\/ability-bookings\//)
  await expectWhole(page.getByText(/-15 下午/))

  const jobs: {title: string; kind: string}[] = await (await server.as('demo2')).get('/conversations')
  await page.goto('/messages')
  for (const {title} of jobs.filter(({kind}) => kind === 'task').slice(0, 3))
    await expectWhole(page.getByRole('button', {name: `打开${title}的消息`}).getByText(title, {exact: true}))
})
