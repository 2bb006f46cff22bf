/*
 * Follows the tasks of one room through three people: a sponsor pays for fifty, the host releases
 * ten, and a neighbour claims and finishes one for a reward. Every stage needs the one before it,
 * since nothing can be released before the payment or claimed before the release. The other pages
 * have to show each change without being loaded again.
 */
import {expect, test} from './app'
import {endLives, findLive, startLive, tap, tapCalmly} from './page'

// Three browsers with a moving picture are much for a small machine.
test.slow()

test.afterEach(({server}) => endLives(server))

test('a neighbour buys tasks for a room, its host releases them before everybody, and another one earns a reward', async ({
  open,
  relay,
  server,
}) => {
  const host = await open('/live/create', 'demo1', {baseURL: relay.origin})
  await startLive(host, '秋梨膏，一锅熬一天')
  const release = host.getByRole('button', {name: '发放助力任务'})
  await release.tap()
  // The panel stays open from here on; the release further down is tapped in it without using
  // `release` again.
  await expect(host.getByRole('button', {name: '暂无可发任务'})).toBeDisabled()
  const id = await findLive(server, '秋梨膏，一锅熬一天')

  const sponsor = await open(`/live/${id}`, 'demo2')
  await tap(sponsor, '认领一批任务')
  await sponsor.getByRole('radio', {name: '自定义区域'}).tap()
  // An area of one's own choice can't be paid for until at least one place is ticked.
  await expect(sponsor.getByRole('button', {name: '微信支付 ¥192.50'})).toBeDisabled()
  await sponsor.getByRole('checkbox', {name: '全部'}).tap()
  await tap(sponsor, '微信支付 ¥192.50')
  await expect(sponsor.getByText(/50 条任务已进入任务池\s+投放范围：乐平镇/)).toBeVisible()
  await tapCalmly(sponsor, '好')

  // The repeated request must not release another ten, or the label below would not say that 10
  // are left.
  relay.loseAnswer(/^POST .*assist-tasks\/release /)
  await tap(host, '发放 10 条任务')
  for (const page of [host, sponsor]) await expect(page.getByText('正在投放推广任务')).toBeVisible()
  const entry = {name: '查看全部助力任务，剩余 10 条待领取'}
  for (const page of [host, sponsor]) await expect(page.getByRole('button', entry)).toBeVisible()

  const neighbour = await open(`/live/tasks/${id}?mode=claim`, 'demo3')
  await tap(neighbour, '立即抢任务')
  await tapCalmly(neighbour, '立即完成')
  await neighbour.getByLabel('完成情况').fill('问了怎么存放，主播说开封后放冰箱。')
  const balance = async () => Number((await (await server.as('demo3')).get('/wallet')).balanceAmount)
  const before = await balance()
  await tap(neighbour, '提交审核')
  await expect.poll(balance).toBeGreaterThan(before)

  // Ten released less the one claimed leaves 9, and the list must add up again: one finished and
  // nine waiting.
  await sponsor.getByRole('button', {name: /剩余 9 条待领取/}).tap()
  await expect(sponsor.getByText('已完成 · 乐平镇')).toHaveCount(1)
  await expect(sponsor.getByText('待领取 · 乐平镇')).toHaveCount(9)
})
