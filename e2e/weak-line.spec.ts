/*
 * Puts the app on a bad line and checks that nothing gets lost, doubled or stuck. The pages are
 * opened through `relay`, which drops single answers, goes silent or slows down, while `server.as`
 * acts and reads as an account outside the page. Page clocks are installed where a minute of
 * silence must pass without waiting for it. Another group of tests holds back finished answers
 * with `holdAnswers`, so that they arrive when the person has already moved on.
 */
import type {Locator, Page} from '@playwright/test'
import {type Account, expect, test} from './app'
import {say, tap, tapCalmly, visible} from './page'

const CHAT = 'chat-demo1_demo2'

test('after a silent minute an open chat shows what was missed, and a call rings', async ({
  open,
  relay,
  server,
}) => {
  const page = await open('/', 'demo1', {isMobile: true, baseURL: relay.origin})
  // The clock must be in place before the chat is loaded, so that the timers of the new page run
  // on it and `runFor` can move them.
  await page.clock.install()
  await page.goto(`/messages/${CHAT}`)
  await expect(visible(page.getByRole('group', {name: /^(我|李秀兰)：/}))).toBeVisible()
  const other = await server.as('demo2')
  // The text also serves as the message's id, so each text is used only once in this test.
  const say = (text: string) => other.post(`/conversations/${CHAT}/messages`, {clientMessageId: text, text})
  await say('路上滑不滑')
  await expect(page.getByText('路上滑不滑')).toBeVisible()

  relay.goSilent()
  await say('拖拉机修好了')
  relay.recover()
  // Moves the page's timers on by 61 seconds, just over the silent minute, without waiting that
  // long.
  await page.clock.runFor(61 * 1000)
  // The browser may try its old connections first, and gives up on each only after a while.
  await expect(page.getByText('拖拉机修好了')).toBeVisible({timeout: 50000})
  const caller = await server.as('demo2')
  const {id} = await caller.post('/calls', {conversationId: CHAT, calleeId: 'demo1', type: 'voice'})
  await expect(page.getByRole('button', {name: '接听来电'})).toBeVisible()
  await caller.post(`/calls/${id}/hangup`)
})

test('whoever has looked around for a moment opens the tabs without a signal, too', async ({open, relay}) => {
  const page = await open('/', 'demo1', {isMobile: true, baseURL: relay.origin})
  await expect(visible(page.getByRole('button', {name: /，金额/}))).toBeVisible()
  // Their code comes ahead, one file after the other.
  let lastAsked = Date.now()
  page.on('request', (request) => {
    if (request.resourceType() === 'script') lastAsked = Date.now()
  })
  // The listener above notes the time of each script request. Five seconds without a new one are
  // taken to mean that the code of the tabs has arrived, and only then may the line fall silent.
  await expect.poll(() => Date.now() - lastAsked).toBeGreaterThan(5000)
  relay.goSilent()
  for (const name of ['动态', '消息']) {
    await page.getByRole('tab', {name, exact: true}).tap()
    await expect(visible(page.getByRole('heading', {name, exact: true}))).toBeVisible({timeout: 5000})
  }
})

/** From top to bottom: a long list uses its rows again, so their order in the document says nothing. */
async function inOrder(texts: Locator) {
  // Text and position are read in one go inside the page. Asked one by one, the rows could move in
  // between and the order would be mixed from two states.
  const rows = await texts.evaluateAll((elements) =>
    elements.map((element) => ({text: element.textContent, top: element.getBoundingClientRect().top})),
  )
  return rows.sort((a, b) => a.top - b.top).map(({text}) => text)
}

test('a call that gets no answer holds back neither the chats nor the jobs', async ({open}) => {
  const page = await open('/help-feedback', 'demo1', {isMobile: true})
  const quickly = {timeout: 10000}
  // The handler does nothing at all, so these calls neither succeed nor fail but stay open. It is
  // set up on a page other than the ones under test, before those are loaded.
  await page.route(/api\/(notifications|abilities)\b/, () => {})
  await page.goto('/messages')
  await expect(visible(page.getByRole('button', {name: /打开李秀兰.*的消息/}))).toBeVisible(quickly)
  await page.getByRole('tab', {name: '探索'}).tap()
  await expect(visible(page.getByRole('button', {name: /，金额/}))).toBeVisible(quickly)
})

test('two neighbours write, book and call over a line that loses answers, goes silent and is slow', async ({
  open,
  relay,
  server,
}) => {
  // Triples the time allowed, since the waits below may take up to 50 seconds each.
  test.slow()
  async function enter(account: Account) {
    const page = await open('/', account, {isMobile: true, baseURL: relay.origin})
    await page.clock.install()
    await page.goto(`/messages/${CHAT}`)
    await expect(visible(page.getByRole('group', {name: /^(我|李秀兰)：/}))).toBeVisible()
    return page
  }
  const [one, other] = [await enter('demo1'), await enter('demo2')]
  // Set only after both chats are open, so that loading the app does not use up the time.
  relay.limitTo(400_000)

  // The space at the end closes the address, so that a longer one that merely begins like this
  // does not use up the loss.
  const posted = /^POST \/api\/conversations\/[^/]+\/messages /
  relay.loseAnswer(posted)
  // The answer to this message gets lost while the next one is written right after it. The order
  // checked further down shows that the second did not overtake the first.
  await say(one, '甲：苞米熟了')
  await say(one, '甲：明天来掰')
  await expect(other.getByText('甲：明天来掰')).toBeVisible({timeout: 40000})
  relay.loseAnswer(posted)
  await say(other, '乙：几点')
  await expect(one.getByText('乙：几点')).toBeVisible({timeout: 40000})

  relay.goSilent()
  await say(one, '甲：六点')
  await say(other, '乙：带几个筐')
  // Both messages must be seen waiting before the line recovers, or the silence would have tested
  // nothing.
  for (const page of [one, other])
    await expect(visible(page.getByText('发送中', {exact: true}))).toBeVisible()
  relay.recover()
  for (const page of [one, other]) await page.clock.runFor(61 * 1000)
  await expect(one.getByText('乙：带几个筐')).toBeVisible({timeout: 50000})
  await expect(other.getByText('甲：六点')).toBeVisible({timeout: 50000})
  for (const page of [one, other]) await expect(page.getByText('发送中', {exact: true})).toHaveCount(0)
  // The server's list is the measure for both phones. The chat also holds older messages, so only
  // those beginning with 甲： or 乙： are kept.
  const {messages}: {messages: {text: string}[]} = await (
    await server.as('demo1')
  ).get(`/conversations/${CHAT}/messages`)
  const said = messages.map(({text}) => text).filter((text) => /^[甲乙]：/.test(text))
  expect(said.slice(0, 3)).toEqual(['甲：苞米熟了', '甲：明天来掰', '乙：几点'])
  // These two were sent during the silence from different phones, so either may arrive first.
  // `slice` makes a copy, so sorting leaves `said` in the server's order, which both phones must
  // show on the next line. 乙 sorts before 甲 by character code.
  expect(said.slice(3).sort()).toEqual(['乙：带几个筐', '甲：六点'])
  for (const page of [one, other]) await expect.poll(() => inOrder(page.getByText(/^[甲乙]：/))).toEqual(said)

  await visible(one.getByRole('button', {name: '发起视频通话'})).tap()
  await tap(other, '接听来电')
  await expect(one.getByRole('button', {name: '麦克风已开'})).toBeVisible({timeout: 40000})
  await tap(one, '取消')
  await expect(other.getByRole('button', {name: '最小化通话'})).toBeHidden()

  const offers: {id: string; title: string}[] = await (await server.as('demo2')).get('/abilities')
  await other.goto(`/abilities/${offers.find(({title}) => title === '掰玉米扛粮食')?.id}`)
  await tap(other, '立即预订', '下个月')
  // The 16th of the next month lies ahead whatever today is. The label plus the half day gives the
  // text by which the booking is found again at the end, such as '2026-03-16 上午'.
  const day = other.getByRole('button', {name: /-16$/})
  const schedule = `${await day.getAttribute('aria-label')} 上午`
  await day.tap()
  await other.getByRole('radio', {name: '上午'}).tap()
  relay.loseAnswer(/^POST [^ ]+\/bookings /)
  await tap(other, '确认预约')
  await expect(other).toHaveURL(/\/ability-bookings\//, {timeout: 40000})
  relay.loseAnswer(/^POST [^ ]+\/mock-result /)
  await tapCalmly(other, '模拟支付（测试）', '继续测试')
  await expect(other.getByLabel('预约状态：待确认')).toBeVisible()
  // The other phone has been led to the new booking, so its address tells this one which booking
  // to open.
  await one.goto(new URL(other.url()).pathname)
  relay.loseAnswer(/^POST [^ ]+\/confirm /)
  await tap(one, '接受预约')
  await expect(one.getByLabel('预约状态：预约已确认')).toBeVisible()
  // It was done, so nobody is told of a failure.
  for (const page of [one, other]) await expect(page.getByRole('dialog')).toHaveCount(0)
  const made: {schedule: string}[] = await (await server.as('demo2')).get('/ability-bookings?role=mine')
  // The answer to the booking was lost once. If the repeated attempt had been taken as a new
  // booking, two would carry this schedule. Comparing the schedule leaves out bookings made for
  // other times.
  expect(made.filter((booking) => booking.schedule === schedule)).toHaveLength(1)
})

/** Keeps back the answers to such a change, which has long been made, until they are let go. */
async function holdAnswers(page: Page, address: RegExp) {
  let letGo = () => {}
  // A promise runs its function at once, so `letGo` is the real release before the route is set
  // up. Once released it stays so, and later answers pass without waiting.
  const held = new Promise<void>((resolve) => (letGo = resolve))
  await page.route(address, async (route) => {
    const response = await route.fetch()
    // It may ask for a new sign-in first.
    if (route.request().method() !== 'GET' && response.status() !== 401) await held
    // The request was passed on before any waiting, so the server has made the change while the
    // page still hears nothing. Answers to GET and those with status 401 are not held, so the page
    // can load and renew its sign-in meanwhile.
    await route.fulfill({response})
  })
  // The wait for the answer starts before the release, as it could otherwise slip by. Then the
  // whole body is awaited and the route removed, so that later calls run freely.
  return async () => {
    const arrived = page.waitForResponse(address)
    letGo()
    await (await arrived).finished()
    await page.unroute(address)
    // What an answer brings about takes a moment.
    await page.waitForTimeout(1000)
  }
}

test('a late answer leaves alone whoever writes elsewhere by now, and leads on whoever waits', async ({
  open,
}) => {
  const other = await open('/messages', 'demo2', {isMobile: true})
  const page = await open('/profile/demo2', 'demo1', {isMobile: true})
  async function writeElsewhere() {
    await page.getByRole('tab', {name: '我的'}).tap()
    await tapCalmly(page, '编辑资料')
    await page.getByLabel('个人简介').fill('会修水泵，还会')
  }
  const isLeftInPeace = () => expect(page.getByLabel('个人简介')).toHaveValue('会修水泵，还会')

  let letGo = await holdAnswers(page, /conversations\/direct/)
  // Goes back while the answer is still held. When it arrives it must not lead to the chat, as
  // that would take away the text being written.
  await tapCalmly(page, '给李秀兰发私信', '返回')
  await writeElsewhere()
  await letGo()
  await isLeftInPeace()
  await page.goto('/profile/demo2')
  letGo = await holdAnswers(page, /conversations\/direct/)
  await tapCalmly(page, '给李秀兰发私信')
  await letGo()

  // Nobody goes on ringing for a caller who has left.
  letGo = await holdAnswers(page, /api\/calls$/)
  // The pattern for the held call ends at `calls`, so an address that goes on after it, like that
  // of a hangup, is not held back.
  await tapCalmly(page, '发起视频通话')
  // The ringing proves that the call exists on the server, although the caller's page has had no
  // answer yet.
  await other.getByRole('button', {name: '接听来电'}).waitFor()
  await tapCalmly(page, '返回消息')
  await writeElsewhere()
  await letGo()
  await isLeftInPeace()
  await expect(page.getByRole('button', {name: '最小化通话'})).toHaveCount(0)
  await expect(other.getByRole('button', {name: '接听来电'})).toBeHidden()
})

test('a form that was closed too early is empty after the answer, and one that is waited for closes', async ({
  open,
}) => {
  const page = await open('/profile', 'demo3', {isMobile: true})
  await page.getByRole('tab', {name: '团队'}).tap()
  let letGo = await holdAnswers(page, /api\/teams$/)
  await tapCalmly(page, '组建团队')
  await page.getByLabel('团队名称').fill('打井队')
  // The first form is closed before its answer and another is opened in its place. The late answer
  // may then neither close the second nor empty it.
  await tapCalmly(page, '创建团队', '关闭', '加入团队')
  await page.getByLabel('团队号').fill('12345')
  await letGo()
  await expect(page.getByLabel('团队号')).toHaveValue('12345')
  await tapCalmly(page, '关闭', '组建团队')
  await expect(page.getByLabel('团队名称')).toHaveValue('')
  await tapCalmly(page, '关闭')

  // The team is in the list, so closing the form early did not undo its creation.
  await page.getByRole('button', {name: /^查看打井队/}).tap()
  await tapCalmly(page, '邀请成员')
  const account = page.getByLabel('成员账号')
  letGo = await holdAnswers(page, /invitations$/)
  await account.fill('demo1')
  await tapCalmly(page, '发送邀请')
  // The field already holds the next account when the answer for demo1 arrives. The notice must
  // name demo1, the one that was sent, and the new text must stay. The second sending is left
  // unchanged, so there the form closes.
  await account.fill('demo2')
  await letGo()
  await expect(page.getByText(/^demo1 接受后/)).toBeVisible()
  await tapCalmly(page, '好')
  await expect(account).toHaveValue('demo2')
  await tapCalmly(page, '发送邀请', '好')
  await expect(account).toBeHidden()
})
