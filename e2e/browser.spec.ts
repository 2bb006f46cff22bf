/*
 * Checks what the app owes to the browser around it: bearing a lost signal, keeping tabs in step,
 * and moving the keyboard's focus and its ring properly. The tests work on the page alone, by
 * fingers, keys and the context's offline switch, and use the server just for what the app loads.
 * Each opens a fresh context, so signing out in one leaves the others signed in.
 */
import {expect, test} from './app'
import {openSection} from './page'

test('without a signal an unknown page fails alone, and comes with the signal', async ({open}) => {
  const page = await open('/', 'demo1')
  const card = page.getByRole('button', {name: /，金额/}).first()
  const search = page.getByRole('button', {name: '搜索任务、合约和活动'})
  const again = page.getByRole('button', {name: '重试'})
  await expect(card).toBeVisible()
  await page.context().setOffline(true)
  await search.click()
  // Pressed while still offline, so it fails again; going back must nevertheless find the list
  // intact.
  await again.click()
  await page.goBack()
  await expect(card).toBeVisible()
  await search.click()
  await page.context().setOffline(false)
  await again.click()
  await expect(page.getByPlaceholder('搜索任务、合约、活动、内容')).toBeVisible()
})

test('whoever signs out in one tab is signed out in all of them', async ({open}) => {
  const page = await open('/settings', 'demo1')
  // A second page in the same context shares its storage, and with it the sign-in, as two tabs of
  // one browser do.
  const other = await page.context().newPage()
  await other.goto('/tasks')
  await expect(other.getByText('我发布的')).toBeVisible()
  await page.getByRole('button', {name: '退出登录'}).click()
  await page.getByRole('dialog').getByRole('button', {name: '退出登录'}).click()
  await expect(other).toHaveURL(/\/login$/)
})

test('the keyboard stays in the page that a card grew into, and returns to the card', async ({open}) => {
  const page = await open('/', 'demo2')
  await openSection(page, '合约')
  const card = page.getByRole('button', {name: /^八十亩玉米/})
  await card.press('Enter')
  await expect(page.getByText('合约详情')).toBeVisible()
  await expect(card).not.toBeFocused()
  await page.keyboard.press('Tab')
  await page.keyboard.press('Tab')
  await expect(page.getByRole('button', {name: '返回探索'})).toBeFocused()
  await page.keyboard.press('Escape')
  await expect(card).toBeFocused()
})

test('after typing, what a finger opens has no ring, and the keyboard brings it', async ({open}) => {
  const page = await open('/activity-compose', 'demo1')
  await page.getByPlaceholder('填写标题（选填）').fill('扭秧歌')
  await page.getByRole('button', {name: '添加话题'}).tap()
  const focused = page.getByRole('dialog').locator(':focus')
  // The ring is a shadow on the focused element's ::after, so an ordinary style lookup would miss
  // it. It is polled because focus and style may settle a little after the tap or key.
  const ring = () => focused.evaluate((element) => getComputedStyle(element, '::after').boxShadow)
  await expect.poll(ring).toBe('none')
  await page.keyboard.press('Tab')
  await expect.poll(ring).not.toBe('none')
})
