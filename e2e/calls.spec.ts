/*
 * Lets two or three browsers call each other and checks both ends: what rings, whose pictures
 * move, and what the conversation records afterwards. A test opens the callee's app first where it
 * has to ring, then `converse` opens the caller's conversation and `call` presses the button
 * there. Whether a call is up is read from its window, and how it ended from the last message on
 * the server. Routes and the offline switch supply the weak signals, and have to be set before the
 * step they disturb.
 */
import type {Page} from '@playwright/test'
import {type Account, expect, test} from './app'
import {expectMoving, loseAnswers} from './page'

/**
 * The test function has several signatures, and TypeScript reads the last: title, details, body.
 * Index 2 is therefore the body, and its first parameter holds the fixtures.
 */
type Fixtures = Parameters<Parameters<typeof test>[2]>[0]
type Stage = Pick<Fixtures, 'open' | 'server'>

// Two browsers with moving pictures are much for a small machine.
test.slow()

/** Opens the conversation with somebody, and tells what its last message says. */
async function converse({open, server}: Stage, caller: Account, calleeId: string) {
  const {id} = await (await server.as(caller)).post('/conversations/direct', {userId: calleeId})
  const page = await open(`/messages/${id}`, caller)
  // Asks the server anew each time and not the page, so it works even after the caller's page is
  // closed. It reads once without waiting, so call it when the call's end has already shown on the
  // screen.
  const record = async () =>
    (await (await server.as(caller)).get(`/conversations/${id}/messages`)).messages.at(-1)?.text
  return {page, record}
}

async function call(page: Page, type: '语音' | '视频') {
  const button = page.getByRole('button', {name: `${type}通话`}).first()
  // The title bar has room for one of the two; the other one lies in the composer's menu.
  await expect(page.getByRole('button', {name: '视频通话'}).first()).toBeVisible()
  // `isVisible` answers at once without waiting. The check above makes sure that the title bar is
  // there, or a button still loading would be looked for in the menu.
  if (!(await button.isVisible())) await page.getByRole('button', {name: '添加图片、视频或文件'}).click()
  await button.click()
}
const answer = (page: Page, how: '接听' | '拒绝') => page.getByRole('button', {name: `${how}来电`}).click()
/** A refusal can be quicker than the caller's own window. */
async function refuse(to: Page, from: Page) {
  // A window that has not opened yet counts as hidden too. Without this wait the check below could
  // pass before the call has begun on this side.
  await expect(callWindow(from)).toBeVisible()
  await answer(to, '拒绝')
  await expect(callWindow(from)).toBeHidden()
  // Nobody calls again within the same blink: that press would count as a part of the first.
  await from.waitForTimeout(700)
}
const hangUp = (page: Page) => page.getByRole('button', {name: '取消', exact: true}).click()
/**
 * The button to make a call small stands for the whole call window: it shows that the window is
 * open, and pressing it shrinks the call.
 */
const callWindow = (page: Page) => page.getByRole('button', {name: '最小化通话'})

/** Waits until one side hears of what the other side does with its microphone. */
async function expectTalking(one: Page, other: Page) {
  // News of the microphone reaches the other side only if the two are connected, which proves more
  // than an open window. The microphone stays off afterwards.
  await one.getByRole('button', {name: '麦克风已开'}).click()
  await expect(other.getByText('对方已关闭麦克风')).toBeVisible()
}

test('two neighbours see each other, go on using the app, and find the call in their conversation', async ({
  open,
  server,
}) => {
  const to = await open('/', 'demo2')
  const {page: from, record} = await converse({open, server}, 'demo1', 'demo2')
  await expect(to.getByRole('tab', {name: '探索'})).toBeVisible()
  await call(from, '视频')
  await expect(from.getByText('等待对方接听…')).toBeVisible()
  // While it rings the caller sees one moving picture, their own; once answered, both sides have
  // two.
  await expectMoving(from, 1)
  await expect(to.getByText('赵建国 邀请你视频通话。')).toBeVisible()
  await answer(to, '接听')
  for (const page of [from, to]) await expectMoving(page, 2)

  await to.getByRole('button', {name: '麦克风已开'}).click()
  await expect(from.getByText('对方已关闭麦克风')).toBeVisible()

  await callWindow(to).click()
  await to.getByRole('tab', {name: '消息'}).click()
  await expect(to).toHaveURL(/messages/)
  await expectMoving(to, 1)
  await to.getByRole('button', {name: '还原通话'}).click()

  await hangUp(to)
  for (const page of [from, to]) await expect(callWindow(page)).toBeHidden()
  // The length varies with the machine, but the call has to end within a minute to match.
  expect(await record()).toMatch(/^视频通话 00:\d\d$/)
})

test('a call can be refused or taken back, and rings out where nobody answers', async ({open, server}) => {
  const to = await open('/settings', 'demo3')
  const {page: from, record} = await converse({open, server}, 'demo1', 'demo3')
  const ringing = to.getByText('赵建国 邀请你语音通话。')
  await call(from, '语音')
  await refuse(to, from)
  await expect(ringing).toBeHidden()
  expect(await record()).toBe('语音通话 已拒接')

  await call(from, '语音')
  await expect(ringing).toBeVisible()
  await hangUp(from)
  await expect(ringing).toBeHidden()
  expect(await record()).toBe('语音通话 已取消')

  // Nobody has this neighbour's app open, so the call can only ring out. It is started first, so
  // that its waiting time passes while the other call is tried.
  const lonely = await converse({open, server}, 'demo2', 'neighbour-ma-fushun')
  await call(lonely.page, '语音')
  await expect(callWindow(lonely.page)).toBeVisible()
  // Meanwhile a caller's app is closed.
  await call(from, '语音')
  await expect(ringing).toBeVisible()
  // The page goes without hanging up, so the server has to notice by itself that the caller is
  // gone.
  await from.close()
  await expect(callWindow(lonely.page)).toBeHidden()
  expect(await lonely.record()).toBe('语音通话 未接通')
  await expect(ringing).toBeHidden()
  expect(await record()).toBe('语音通话 已取消')
})

test('who dial each other at once talk, and so does who calls back after a break', async ({open, server}) => {
  const {page: one} = await converse({open, server}, 'demo1', 'demo2')
  const {page: other} = await converse({open, server}, 'demo2', 'demo1')
  // On a weak signal nobody is rung before they dial themselves.
  await other.route('**/api/calls/*', (route) => route.abort())
  await call(one, '语音')
  await expect(callWindow(one)).toBeVisible()
  // The first call is already under way, but this side could not look it up. Nobody presses accept
  // in what follows: dialling each other has to be enough to connect them.
  await call(other, '语音')
  await expectTalking(one, other)

  await other.unrouteAll()
  // Reloading throws this side out of the call while the other stays in it. Calling back then
  // rings there like a new call and has to be accepted.
  await other.reload()
  await expect(one.getByText('对方网络不稳定，正在重新连接…')).toBeVisible()
  await call(other, '语音')
  await answer(one, '接听')
  await expectTalking(other, one)
  await hangUp(one)
  await expect(callWindow(other)).toBeHidden()
})

test('a weak signal neither keeps a call from ringing nor holds anybody in it', async ({open, server}) => {
  const to = await open('/settings', 'demo2')
  await expect(to.getByText('设置').first()).toBeVisible()
  let lookUps = 0
  // The count is 0 at the first look-up, which is cut off; from 1 on they pass. The ringing thus
  // depends on a second try.
  await to.route('**/api/calls/*', (route) => (lookUps++ ? route.continue() : route.abort()))
  // Wraps the camera's opening to keep hold of each track it hands out, so that the test can ask
  // later whether one is still live. It has to be in place before the call, and a reload would
  // remove it. The original is bound to its object, as browsers refuse it otherwise.
  await to.evaluate(() => {
    const devices = navigator.mediaDevices
    const open = devices.getUserMedia.bind(devices)
    const tracks: MediaStreamTrack[] = []
    devices.getUserMedia = async (wanted) => {
      const stream = await open(wanted)
      tracks.push(...stream.getTracks())
      return stream
    }
    Object.assign(window, {isFilming: () => tracks.some(({readyState}) => readyState === 'live')})
  })
  const isFilming = () => to.evaluate(() => (window as unknown as {isFilming: () => boolean}).isFilming())

  const {page: from} = await converse({open, server}, 'demo1', 'demo2')
  await loseAnswers(from, '**/api/calls', 1)
  await call(from, '视频')
  // The acceptance arrives but its answer is lost once, so the app has to get into the call all
  // the same.
  await loseAnswers(to, '**/accept', 1)
  await answer(to, '接听')
  await expectMoving(to, 2)
  expect(await isFilming()).toBe(true)

  await to.context().setOffline(true)
  await hangUp(to)
  await expect(callWindow(to)).toBeHidden()
  // Hanging up must release the camera at once, without waiting for a server that can't be
  // reached.
  expect(await isFilming()).toBe(false)
  await to.context().setOffline(false)
  await expect(callWindow(from)).toBeHidden()
})

test('a call rings above whatever is open, and what is asked during a call lies above that', async ({
  open,
  server,
}) => {
  const [contract] = await (await server.as('demo2')).get('/contracts')
  const to = await open(`/explore/contract/${contract.id}`, 'demo2')
  const {page: from} = await converse({open, server}, 'demo3', 'demo2')
  const picture = to.getByRole('button', {name: '关闭图片预览'})
  // At the edge, where the links to the page's sections are not yet seen.
  await to.getByRole('button', {name: '放大查看封面'}).click({position: {x: 345, y: 230}})
  await expect(picture).toBeVisible()
  await call(from, '语音')
  await refuse(to, from)
  // The preview can still be pressed, so the refused call lay above it and left it open.
  await picture.click()

  await to.getByRole('button', {name: /AI 帮我看/}).click()
  await expect(to.getByText('AI 看到几点')).toBeVisible()
  await call(from, '语音')
  await answer(to, '接听')
  await to.getByRole('button', {name: '邀请成员'}).click()
  await to.getByRole('dialog').getByRole('button', {name: '好', exact: true}).click()
  // Back makes it small, and leaves the sheet beneath as it was.
  await to.goBack()
  await expect(to.getByRole('button', {name: '还原通话'})).toBeVisible()
  // This button belongs to the sheet beneath. That it can be pressed shows that the small call no
  // longer covers it.
  await to.getByRole('button', {name: '知道了'}).click()
  await to.getByRole('button', {name: '还原通话'}).click()
  await hangUp(to)
  await expect(callWindow(from)).toBeHidden()
})
