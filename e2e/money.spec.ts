/*
 * Recharges, withdraws and buys beans on a page whose answers get lost, and compares the sums
 * shown with the wallet on the server. `before` and its companions are read first, and every later
 * expectation is worked out from them, so the test doesn't depend on what the account already
 * holds. At the end another person signs in on the same page, which must show nothing of the first
 * one's money.
 */
import {expect, test} from './app'
import {agree, middleOf, tap, tapCalmly, visible} from './page'

test('recharging, withdrawing and buying beans count once, whatever answers get lost', async ({
  open,
  relay,
  server,
}) => {
  const other = await server.as('demo1')
  const before = await other.get('/wallet')
  const linesBefore = (await other.get('/wallet/records')).length
  const beansBefore = await other.get('/korvi-beans')
  // Sums are kept as whole hundredths, because fractions drift: 1.1 * 100 gives
  // 110.00000000000001. `yuan` turns them back into text, 10010 into 100.10.
  const available = Math.round(Number(before.availableAmount) * 100)
  const yuan = (hundredths: number) => (hundredths / 100).toFixed(2)

  const page = await open('/wallet', 'demo1', {isMobile: true, baseURL: relay.origin})
  const amount = () => visible(page.getByRole('textbox'))
  await expect(page.getByText(`¥ ${before.availableAmount}`)).toBeVisible()

  // Both the order and its repetition by itself go unanswered, so the person presses once more.
  const loseTwice = (request: RegExp) => [1, 2].forEach(() => relay.loseAnswer(request))
  loseTwice(/^POST \/api\/wallet\/recharge-orders /)
  await amount().fill('100.1')
  await tap(page, '确认充值')
  await expect(page.getByText('还没有收到答复')).toBeVisible({timeout: 40000})
  await tap(page, '好')
  await expect(page.getByText(`¥ ${yuan(available + 10010)}`)).toBeVisible()
  // The amount stays while the outcome is open, so the next press repeats the same order. The
  // field is emptied only after the order was confirmed.
  await expect(amount()).toHaveValue('100.1')
  await tapCalmly(page, '确认充值')
  await expect(page.getByText('充值申请已创建')).toBeVisible()
  await tap(page, '好')
  await expect(amount()).toHaveValue('')

  await page.getByRole('tab', {name: '提现'}).tap()
  // One hundredth more than the wallet now holds is already too much.
  await amount().fill(yuan(available + 10011))
  await expect(page.getByRole('button', {name: '申请提现'})).toBeDisabled()
  relay.loseAnswer(/^POST \/api\/wallet\/withdraw-orders /)
  // A wide digit and a Chinese full stop, as such a keyboard may give them, have to be read as
  // 40.05, which is the 4005 taken off below.
  await amount().fill('４0。05')
  await tapCalmly(page, '申请提现')
  await expect(page.getByText('提现申请已提交')).toBeVisible({timeout: 40000})
  await tap(page, '好')
  await expect(page.getByText(`¥ ${yuan(available + 10010 - 4005)}`)).toBeVisible()
  // One line for the recharge and one for the withdrawal, however often each was sent.
  expect((await other.get('/wallet/records')).length).toBe(linesBefore + 2)

  await page.goto('/korvi-beans')
  relay.loseAnswer(/^POST \/api\/korvi-beans\/purchases /)
  await visible(page.getByRole('button', {name: /^购买 60 Korvi豆/})).tap()
  await expect(page.getByText('60 Korvi豆已到账')).toBeVisible({timeout: 40000})
  await expect(page.getByText(String(beansBefore.balance + 60), {exact: true})).toBeVisible()
  // Who taps 好 twice buys nothing more, though it lay on another package.
  const place = await middleOf(page.getByRole('button', {name: '好'}))
  await page.touchscreen.tap(...place)
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await page.waitForTimeout(700)
  await page.touchscreen.tap(...place)
  // A purchase that must not happen can't be waited for, so it gets some time to reach the server
  // before the total is read.
  await page.waitForTimeout(700)
  expect((await other.get('/korvi-beans')).totalPurchased).toBe(beansBefore.totalPurchased + 60)

  await page.goto('/settings')
  await tap(page, '退出登录')
  await agree(page, '退出登录')
  await page.getByText('账号密码登录').tap()
  await page.getByPlaceholder('请输入账号').fill('demo3')
  await page.getByPlaceholder('请输入密码').fill('ruvelo123')
  await page.getByRole('checkbox').tap()
  await tap(page, '登录 / 注册')
  // Without a reload, which would forget everything by itself.
  await visible(page.getByRole('tab', {name: '我的'})).tap()
  await visible(page.getByRole('button', {name: /^钱包/})).tap()
  const {availableAmount} = await (await server.as('demo3')).get('/wallet')
  await expect(visible(page.getByText(`¥ ${availableAmount}`))).toBeVisible()
  // A record of the new person shows that the list has loaded, so the missing 100.10 of the first
  // one says something.
  await expect(visible(page.getByText('助农推广奖励：洪水村羊肉'))).toBeVisible()
  await expect(page.getByText('100.10')).toHaveCount(0)
})
