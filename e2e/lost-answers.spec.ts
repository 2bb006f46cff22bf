/*
 * Loses the answers to a gift, two bookings, a like and the start of a live, and checks that the
 * person isn't told of a failure and pays once. The page goes through `relay`, while `me` prepares
 * the data and reads the outcome from the server. The second test blocks the interface of the
 * server altogether and checks what the screens say until it can be reached again.
 */
import type {Page} from '@playwright/test'
import {expect, test} from './app'
import {agree, endLives, startLive, tap, tapCalmly, visible} from './page'

/** Without a word of a failure. */
async function leaveOpen(page: Page) {
  const told = page.getByRole('dialog', {name: '还没有收到答复'})
  await expect(told).not.toContainText(/失败|未完成/)
  await agree(page, '好')
}

test('nobody reads of a failure when only the answers got lost, and pressing again costs nothing more', async ({
  open,
  relay,
  server,
}) => {
  const me = await server.as('demo1')
  // Two entries of the same pattern cover a request and one repetition of it. `loseAnswer` is
  // handed over by itself, so it has to work without `relay` as its `this`, and it also receives
  // the index and the array.
  const loseBoth = (request: RegExp) => [request, request].forEach(relay.loseAnswer)
  const page = await open('/live/demo-live-4', 'demo1', {isMobile: true, baseURL: relay.origin})

  const balance = async (): Promise<number> => (await me.get('/korvi-beans')).balance
  await me.post('/korvi-beans/purchases', {packageId: 'beans-60'})
  const before = await balance()
  loseBoth(/^POST .*gifts\/orders /)
  await tap(page, '送礼物')
  await page.getByRole('radio', {name: '苹果篮'}).tap()
  await tap(page, '送出礼物')
  await leaveOpen(page)
  await tapCalmly(page, '送出礼物')
  await expect(page.getByText('礼物已经送到')).toBeVisible()
  // Two presses and their repetitions cost 10 beans together; a second order would bring the
  // difference to 20.
  expect(await balance()).toBe(before - 10)

  const offer = (await me.get('/abilities')).find(
    ({publisherId}: {publisherId: string}) => publisherId !== 'demo1',
  )
  // What is read after the payment is no part of it.
  for (const [day, lost] of [/^POST [^ ]+\/mock-result /, /^GET [^ ]+\/ability-bookings\//].entries()) {
    // The index gives each round its own key and its own day, 40 and 41 days ahead, so the second
    // booking can't be taken for a repetition of the first.
    const {id} = await me.post(`/abilities/${offer.id}/bookings`, {
      requestKey: `lost answers ${day}`,
      quantity: '1',
      days: '1',
      schedule: `${new Date(Date.now() + (40 + day) * 24 * 3600 * 1000).toISOString().slice(0, 10)} 上午`,
      note: '',
    })
    await page.goto(`/ability-bookings/${id}`)
    await tapCalmly(page, '模拟支付（测试）')
    // Set only now, because the second pattern matches reading a booking and could otherwise be
    // used up while the page loads.
    loseBoth(lost)
    await tapCalmly(page, '继续测试')
    await expect(page.getByLabel('预约状态：待确认')).toBeVisible()
    await expect(page.getByRole('dialog')).toHaveCount(0)
  }

  // Takes a post that isn't liked yet, as the button of a liked one carries the other label.
  const [post] = (await me.get('/activities')).filter(({liked}: {liked: boolean}) => !liked)
  await page.goto(`/activity/${post.id}`)
  loseBoth(/^POST [^ ]+\/like /)
  await visible(page.getByRole('button', {name: /^点赞/})).tap()
  // The server is asked as well, since a button may change before the like has arrived. A
  // repetition must not take the like back either.
  await expect.poll(async () => (await me.get(`/activities/${post.id}`)).liked).toBe(true)
  await expect(visible(page.getByRole('button', {name: /^取消点赞/}))).toBeVisible()
  await expect(page.getByRole('dialog')).toHaveCount(0)

  await page.goto('/live/create')
  loseBoth(/^POST [^ ]+\/live\/sessions /)
  await startLive(page, '雨后的菜园')
  await expect(page.getByRole('button', {name: '结束直播'})).toBeVisible()
  await endLives(server)
})

test('a phone that has read nothing yet says so, and fills by itself when the signal comes', async ({
  open,
}) => {
  const page = await open('/help-feedback', 'demo1', {isMobile: true})
  await expect(visible(page.getByText('帮助与反馈'))).toBeVisible()
  // Only addresses below `/api/` fail. The pages themselves still load, so `goto` keeps working.
  await page.route('**/api/**', (route) => route.abort())

  await page.goto('/profile')
  await expect(visible(page.getByText('赵建国'))).toBeVisible()
  // A dash stands for a sum that was never read; a zero would claim something about the money that
  // nobody knows.
  await expect(visible(page.getByText(/—/))).toBeVisible()
  await expect(page.getByText(/¥\s*0\.00|^0 Korvi豆/)).toHaveCount(0)
  await page.goto('/edit-profile')
  await page.getByLabel('个人简介').fill('会修水泵')
  await tap(page, '保存资料')
  // An earlier start has learned it of this server.
  await expect(page.getByText(/再按一次也只算一次/)).toBeVisible()
  await page.goto('/land-map')
  await expect(page.getByText('土地信息暂时无法读取')).toBeVisible()
  await expect(page.getByRole('button', {name: '山西省'})).toHaveCount(0)
  await page.unroute('**/api/**')
  // Nothing is pressed or loaded between the return of the connection and this line, so the page
  // has to ask again by itself.
  await expect(page.getByText('南坡梯田')).toBeVisible()

  await page.route('**/api/**', (route) => route.abort())
  await page.goto('/')
  await expect(visible(page.getByRole('button', {name: '重新加载'}))).toBeVisible()
  await page.unroute('**/api/**')
  await expect(visible(page.getByRole('button', {name: /，金额/}))).toBeVisible()
})
