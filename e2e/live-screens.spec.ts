/*
 * Walks through the screens around a live room: a task is claimed and rewarded, a package of tasks
 * is paid for, and a live is ended from a page of its own. The steps are taken in the browser, but
 * wallet, number of tasks and state of the live are read from the server, so a screen that merely
 * looks finished isn't enough.
 */
import {expect, test} from './app'
import {openSection, tap, tapCalmly, visible} from './page'

test('a task of a live room is found on the explore tab, taken, done and paid', async ({
  open,
  relay,
  server,
}) => {
  const page = await open('/', 'demo2', {baseURL: relay.origin})
  await openSection(page, '活动')
  await visible(page.getByRole('button', {name: /^助力“站前路山货棚/})).click()
  relay.loseAnswer(/^POST .*assist-tasks\/claim /)
  await tap(page, '立即认领')
  const answer = page.getByLabel('完成情况')
  await answer.fill('问了核桃怎么存，')
  await tap(page, '返回探索')

  // What was written waits for whoever comes back, also after a restart.
  await page.goto('/tasks')
  await visible(page.getByText('去完成')).click()
  await expect(answer).toHaveValue('问了核桃怎么存，')
  // Types into the field as it is, where `fill` would replace the restored words.
  await answer.pressSequentially('浩然说带壳放阴凉处。')
  const balance = async () => Number((await (await server.as('demo2')).get('/wallet')).balanceAmount)
  // Read before the task is handed in, as the reward may come at any time after that.
  const before = await balance()
  await tap(page, '提交审核')
  await tapCalmly(page, '查看任务')
  await expect(visible(page.getByText(/审核中|已完成/))).toBeVisible()
  // The page may still show the task as being checked, so the reward is waited for and not read
  // once.
  await expect.poll(balance).toBeGreaterThan(before)
})

test('a package of tasks is paid once, though the answers get lost', async ({open, relay, server}) => {
  const page = await open('/live/tasks/demo-live-4', 'demo3', {baseURL: relay.origin})
  const me = await server.as('demo3')
  const room = () => me.get('/live/sessions/demo-live-4/assist-tasks')
  const before = await room()
  await page.getByRole('radio', {name: /多个乡镇/}).click()
  await page.getByRole('checkbox', {name: '大寨镇'}).click()
  for (let times = 0; times < 2; times++) relay.loseAnswer(/^POST .*mock-result /)
  await tap(page, '微信支付 ¥192.50')
  await expect(page.getByText('已出资 ¥192.50，将在大寨镇定向投放 50 条助力任务。')).toBeVisible()
  await tapCalmly(page, '完成')
  await expect(page.getByText('直播助农任务')).toBeHidden()
  // The room may hold tasks already, so only the growth counts: 50 for one payment, where a
  // repetition taken as a second one would add 100.
  expect((await room()).total).toBe(before.total + 50)
})

test('a host ends a live from outside of the room and reads its report', async ({open, server}) => {
  const host = await server.as('demo1')
  // Created through the server and not in a browser, so the page opened next has never been in the
  // room.
  const {session} = await host.post('/live/sessions', {title: '秋梨膏装瓶'})
  const page = await open(`/live/host/${session.id}/end`, 'demo1')
  await expect(page.getByRole('heading', {name: '秋梨膏装瓶'})).toBeVisible()
  await expect(page.getByText('本场暂无观众进入记录')).toBeVisible()
  expect((await host.get(`/live/sessions/${session.id}`)).status).toBe('ended')
})
