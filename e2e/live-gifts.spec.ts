/*
 * Checks that comments and gifts reach the others in a room and count once when answers are lost,
 * and that a gift beyond the balance leads to the purchase of beans while the room stays. The
 * giver's page talks through `relay`, which is told by a pattern whose answer to lose; the
 * neighbour's page is opened without it and shows what has arrived. What was paid is decided by
 * the balance that `me` reads from the server.
 */
import {expect, test} from './app'
import {agree, tap, tapCalmly, visible} from './page'

const ROOM = '/live/demo-live-4'

test('everybody in a room sees what a neighbour writes and gives, each once though answers get lost', async ({
  open,
  relay,
  server,
}) => {
  const me = await server.as('demo1')
  // Bought before `before` is read, so this purchase stays out of the differences checked below.
  await me.post('/korvi-beans/purchases', {packageId: 'beans-1980'})
  const balance = async (): Promise<number> => (await me.get('/korvi-beans')).balance
  const before = await balance()
  const other = await open(ROOM, 'demo2')
  const page = await open(ROOM, 'demo1', {baseURL: relay.origin})

  // The blank at the end of the pattern keeps it to requests whose address ends in `comments`.
  relay.loseAnswer(/^POST .*comments /)
  await page.getByPlaceholder('说点什么').fill('带壳的还有吗')
  await tap(page, '发送评论')
  // A comment stored again by a repeated request would be counted twice here.
  for (const viewer of [page, other]) await expect(viewer.getByText('带壳的还有吗')).toHaveCount(1)
  await expect(page.getByPlaceholder('说点什么')).toHaveValue('')

  const gifts: {name: string; beanPrice: number}[] = await me.get('/live/gifts')
  expect(gifts).toHaveLength(8)
  for (const {name} of gifts) {
    relay.loseAnswer(/^POST .*gifts\/orders /)
    await tap(page, '送礼物')
    await page.getByRole('radio', {name}).click()
    await tap(page, '送出礼物')
    await expect(other.getByText(`赵建国 送出 1 个${name}`)).toBeVisible()
    await expect(page.getByRole('heading', {name: '选择礼物'})).toBeHidden()
  }
  const price = gifts.reduce((sum, {beanPrice}) => sum + beanPrice, 0)
  // With one answer lost for each gift, a repetition that was charged again would make the
  // difference larger than the sum of the prices.
  expect(await balance()).toBe(before - price)

  // Without any answer nobody reads of a failure, and the next press pays nothing.
  for (let times = 0; times < 2; times++) relay.loseAnswer(/^POST .*gifts\/orders /)
  await tap(page, '送礼物')
  await page.getByRole('radio', {name: '甜玉米'}).click()
  await tap(page, '送出礼物')
  await page.getByRole('dialog', {name: '还没有收到答复'}).getByRole('button', {name: '好'}).tap()
  await tapCalmly(page, '送出礼物')
  await page.getByRole('dialog', {name: '礼物已经送到'}).getByRole('button', {name: '好'}).tap()
  // The corn was ordered by two presses but costs its 5 beans once; a second charge would leave 5
  // less.
  expect(await balance()).toBe(before - price - 5)
  await tap(other, '直播贡献榜')
  await expect(other.getByText(/赵建国\s*20\d\d Korvi豆/)).toBeVisible()
})

test('a gift that is too dear leads to more beans, and the room goes on meanwhile', async ({open}) => {
  const page = await open(ROOM, 'demo3')
  const gift = page.getByRole('button', {name: '送礼物'})
  await gift.press('Enter')
  // Who can't see the panel hears of it, and nothing of the room beneath, and finds back.
  await expect(page.getByRole('heading', {name: '选择礼物'})).toBeFocused()
  // Enter on what comes before the heading has to close the panel and hand the focus back to the
  // button that opened it.
  await page.keyboard.press('Shift+Tab')
  await page.keyboard.press('Enter')
  await expect(gift).toBeFocused()
  await gift.press('Enter')
  await page.getByRole('radio', {name: '丰收粮仓'}).click()
  await tap(page, '送出礼物')
  await expect(page.getByText('Korvi豆不够了，请先充值。')).toBeVisible()
  await agree(page, '购买Korvi豆')
  await expect(visible(page.getByText('Korvi豆中心'))).toBeVisible()
  await tap(page, '恢复直播间')
  await expect(page.getByRole('button', {name: '送礼物'})).toBeVisible()
})
