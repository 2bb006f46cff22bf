import type {Page} from '@playwright/test'
import {type Account, expect, test} from './app'

type Fixtures = Parameters<Parameters<typeof test>[2]>[0]

/** Two people, each with the conversation that they have with each other. */
async function meet({open, server}: Pick<Fixtures, 'open' | 'server'>, caller: Account, callee: Account) {
  const {id} = await (await server.as(caller)).post('/conversations/direct', {userId: callee})
  const pages = await Promise.all([open(`/messages/${id}`, caller), open('/', callee)])
  await expect(pages[1].getByRole('tab', {name: '探索'})).toBeVisible()
  const record = async () => {
    const {messages} = await (await server.as(callee)).get(`/conversations/${id}/messages`)
    return messages.at(-1)?.text
  }
  return {from: pages[0], to: pages[1], record}
}

const call = (page: Page, type: '语音' | '视频') => page.getByRole('button', {name: `${type}通话`}).click()
const answer = (page: Page, how: '接听' | '拒绝') => page.getByRole('button', {name: `${how}来电`}).click()
const hangUp = (page: Page) => page.getByRole('button', {name: '取消', exact: true}).click()

/** How many pictures of a call move. */
const movingPictures = (page: Page) =>
  page.evaluate(async () => {
    const videos = [...document.querySelectorAll('video')].filter(({srcObject}) => srcObject)
    const frames = () => videos.map((video) => video.getVideoPlaybackQuality().totalVideoFrames)
    const before = frames()
    await new Promise((resolve) => setTimeout(resolve, 500))
    return frames().filter((count, index) => count > (before[index] ?? 0)).length
  })

test('two neighbours see each other, go on using the app, and find the call in their conversation', async ({
  open,
  server,
}) => {
  const {from, to, record} = await meet({open, server}, 'demo1', 'demo2')
  await call(from, '视频')
  await expect(from.getByText('等待对方接听…')).toBeVisible()
  await from.waitForTimeout(800)
  await from.screenshot({path: '/tmp/w-calls/ring-from.png'})
  await expect(to.getByText('赵建国 邀请你视频通话。')).toBeVisible()
  await to.waitForTimeout(400)
  await to.screenshot({path: '/tmp/w-calls/ring-to.png'})
  await answer(to, '接听')
  for (const page of [from, to]) await expect.poll(() => movingPictures(page)).toBe(2)
  await from.screenshot({path: '/tmp/w-calls/call-from.png'})
  await to.screenshot({path: '/tmp/w-calls/call-to.png'})

  await to.getByRole('button', {name: '麦克风已开'}).click()
  await expect(from.getByText('对方已关闭麦克风')).toBeVisible()

  await to.getByRole('button', {name: '最小化通话'}).click()
  await to.getByRole('tab', {name: '消息'}).click()
  await expect(to).toHaveURL(/messages/)
  await expect.poll(() => movingPictures(to)).toBe(1)
  await to.screenshot({path: '/tmp/w-calls/mini-to.png'})
  await to.getByRole('button', {name: '还原通话'}).click()
  await to.waitForTimeout(500)

  await hangUp(to)
  for (const page of [from, to]) await expect(page.getByRole('button', {name: '最小化通话'})).toBeHidden()
  expect(await record()).toMatch(/^视频通话 00:\d\d$/)
})
