/*
 * Plays through the assistant's chat in a real browser: asking by voice and by typing, losing the
 * signal, and failing to send an attachment. Each test opens its own page through the `open`
 * fixture, with an account of its own, and bends single requests with page routes to bring about a
 * failure at a chosen moment. The server behind them belongs to the worker and keeps its chats
 * between tests, so counts of messages depend on what an account has asked before.
 */
import type {Page} from '@playwright/test'
import {expect, test} from './app'
import {hold} from './page'

const strip = (page: Page) => page.getByRole('button', {name: '发消息或按住说话'})

/** Speaks until a second has been recorded, and lets go after what else the finger does. */
async function speak(page: Page, andThen?: (slideUp: (by: number) => Promise<void>) => Promise<unknown>) {
  const second = page.getByText('1s', {exact: true})
  await hold(strip(page), async (slideUp) => {
    await expect(second).toBeVisible()
    await andThen?.(slideUp)
  })
  // The counter of this recording has to be gone, or the next call would take its "1s" for its
  // own.
  await expect(second).toBeHidden()
}

test('somebody asks the assistant by voice, and by typing', async ({open}) => {
  const page = await open('/explore-ai', 'demo1')
  await expect(page.getByText('你好，我是Wenlo')).toBeVisible()

  await speak(page, async (slideUp) => {
    await slideUp(100)
    await expect(page.getByText('松手取消')).toBeVisible()
  })
  await speak(page)
  await expect(page.getByText('现在能接的小活有')).toBeVisible()
  // The recording that was cancelled asked nothing.
  await expect(page.getByText('附近有什么小活')).toHaveCount(2)

  await page.getByRole('button', {name: '语音转文字'}).tap()
  await expect(page.getByText('正在听写 · 1秒')).toBeVisible()
  await page.getByRole('button', {name: '完成语音转文字'}).tap()
  const input = page.getByLabel('Wenlo输入框')
  // The test server hears the same sentence in any recording, which is why the exact words can be
  // expected here.
  await expect(input).toHaveValue('附近有什么小活')
  await expect(input).toBeFocused()
  await input.fill('收割一亩大概多少钱？')
  await page.getByRole('button', {name: '发送', exact: true}).tap()
  await expect(page.getByText('照社区里类似的活看')).toBeVisible()

  await page.reload()
  await expect(page.getByText('照社区里类似的活看')).toBeVisible()
})

test('a question outlives a signal that was gone, and none waits for the history', async ({open}) => {
  const page = await open('/explore-ai', 'demo3')
  await page.getByRole('button', {name: '收割一亩大概多少钱'}).tap()
  await expect(page.getByText('照社区里类似的活看')).toBeVisible()
  await page.route('**/assist/chat', (route) => route.abort())
  await page.getByRole('button', {name: '签合约要注意什么'}).tap()
  await expect(page.getByText(/刚才没连上.*\n有人受伤.*120/)).toBeVisible()

  await page.unroute('**/assist/chat')
  // A promise runs its function at once, so `letGo` already holds the real resolver when the route
  // is set. Until it is called the history hangs, and the new question has to be answered without
  // it.
  let letGo = () => {}
  const mayGoOn = new Promise<void>((resolve) => (letGo = resolve))
  await page.route('**/assist/chat/messages*', async (route) => {
    await mayGoOn
    await route.continue()
  })
  await page.reload()
  await page.getByRole('button', {name: '附近有什么小活'}).tap()
  await expect(page.getByText('现在能接的小活有')).toBeVisible()
  letGo()
  await expect(page.getByText('刚才没连上')).toBeVisible()
  // The late history also contains this answer, which must be merged with the one on the screen
  // and not shown twice.
  await expect(page.getByText('现在能接的小活有')).toHaveCount(1)

  // A new phone has kept nothing to show meanwhile.
  const newPhone = await open('/settings', 'demo3')
  const history = '**/assist/chat/messages*'
  const asked = newPhone.waitForRequest(history)
  await newPhone.route(history, (route) => route.abort())
  await newPhone.goto('/explore-ai')
  // The first request has to have gone out before the route is lifted. What appears afterwards can
  // then only come from the page asking again.
  await asked
  await newPhone.unroute(history)
  await expect(newPhone.getByText('现在能接的小活有')).toBeVisible()
})

test('what could not be sent is back in the composer, before what was typed meanwhile', async ({open}) => {
  const page = await open('/explore-ai', 'demo2')
  // Typing inside the handler puts the new words exactly between sending and failing, with no race
  // against the upload.
  await page.route('**/media/uploads', async (route) => {
    await page.getByLabel('Wenlo输入框').fill('还有这个')
    await route.abort()
  })
  await page.getByRole('button', {name: '添加图片、视频或文件'}).tap()
  // The wait starts together with the tap, as the chooser's event could otherwise be over before
  // anybody listens.
  const [chooser] = await Promise.all([
    page.waitForEvent('filechooser'),
    page.getByRole('button', {name: '文件', exact: true}).tap(),
  ])
  await chooser.setFiles({name: '合约.txt', mimeType: 'text/plain', buffer: Buffer.from('六十亩谷子')})
  await strip(page).tap()
  await page.keyboard.type('帮我看看')
  await page.getByRole('button', {name: '发送', exact: true}).tap()

  await expect(page.getByText('附件上传或识别失败')).toBeVisible()
  await expect(page.getByLabel('Wenlo输入框')).toHaveValue('帮我看看\n还有这个')
  await expect(page.getByRole('button', {name: '移除 合约.txt'})).toBeVisible()
})
