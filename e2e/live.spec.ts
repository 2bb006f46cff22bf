/*
 * Runs broadcasts between a host and viewers in browsers of their own, and checks that picture,
 * sound and comments survive a hidden tab, a stopped server and a call, and that a live is over
 * once its host has ended or left it. `beginLive` and `endLive` frame most of these journeys.
 * Sound is measured inside the page: `voices` calls a function that exists only after `listen` has
 * prepared that page. What the list of lives says is asked of the server itself.
 */
import type {Page} from '@playwright/test'
import {type Account, expect, test} from './app'
import {agree, endLives, expectMoving, findLive, startLive, tap, tapCalmly, visible} from './page'

// Three browsers with moving pictures are much for a small machine.
test.slow()

test.afterEach(({server}) => endLives(server))

type Open = Parameters<Parameters<typeof test>[2]>[0]['open']

/**
 * Returns only once the button for ending is there, so callers can look for the live or end it
 * right away.
 */
async function beginLive(open: Open, account: Account, title: string) {
  const host = await open('/live/create', account)
  await startLive(host, title)
  await expect(host.getByRole('button', {name: '结束直播'})).toBeVisible()
  return host
}

async function endLive(host: Page) {
  await host.getByRole('button', {name: '结束直播'}).tap()
  await agree(host, '结束直播', '结束直播？')
}

/** Opens the page anew, so that it can tell how many others are heard. */
async function listen(page: Page) {
  // Such a script runs before the page's own on every load, so the app finds the class that notes
  // its connections. It doesn't touch a page that is already loaded, hence the reload at the end.
  // Each later `goto` starts again with an empty list.
  await page.addInitScript(() => {
    const connections: RTCPeerConnection[] = []
    window.RTCPeerConnection = class extends RTCPeerConnection {
      constructor(configuration?: RTCConfiguration) {
        super(configuration)
        connections.push(this)
      }
    }
    const energyOf = async (connection: RTCPeerConnection) => {
      // A track that the app has disabled is silent for the person even while its connection lives
      // on, so that connection counts as 0.
      const isOn = connection.getReceivers().some(({track}) => track.kind === 'audio' && track.enabled)
      const reports = isOn ? [...(await connection.getStats()).values()] : []
      return reports.find(({type, kind}) => type === 'inbound-rtp' && kind === 'audio')?.totalAudioEnergy ?? 0
    }
    const energies = () => Promise.all(connections.map(energyOf))
    async function countVoices() {
      const before = await energies()
      await new Promise((resolve) => setTimeout(resolve, 1500))
      // The energy of a connection only adds up, so whoever made a sound has a higher value after
      // the 1.5 seconds: from 0.2 and 0.5 to 0.3 and 0.5 is one voice. A connection that came up
      // in between has no earlier value and is compared with 0.
      return (await energies()).filter((energy, index) => energy > (before[index] ?? 0)).length
    }
    Object.assign(window, {countVoices})
  })
  await page.reload()
}
const voices = (page: Page) =>
  page.evaluate(() => (window as unknown as {countVoices: () => Promise<number>}).countVoices())

/** The tab is hidden, which is for a browser what the background is for a phone. */
const leaveApp = (page: Page, isHidden: boolean) =>
  page.evaluate(
    (state) => {
      // The value is set before the event, because a listener reads it while the event is being
      // sent. Without `configurable` the second call, which brings the page back, would throw.
      Object.defineProperty(document, 'visibilityState', {value: state, configurable: true})
      document.dispatchEvent(new Event('visibilitychange'))
    },
    isHidden ? 'hidden' : 'visible',
  )

test('a host shows the field to neighbours, who see, hear and read each other, through every break', async ({
  open,
  server,
}) => {
  const host = await beginLive(open, 'demo1', '今天摘橘子')
  const one = await open('/activity', 'demo2')
  await one.getByText('今天摘橘子').first().click()
  const id = await findLive(server, '今天摘橘子')
  const other = await open('/', 'demo3')
  await listen(other)
  await other.goto(`/live/${id}`)
  for (const viewer of [one, other]) await expectMoving(viewer, 1)
  await expect.poll(() => voices(other)).toBe(1)
  // The host isn't counted among those who watch.
  await expect(host.getByLabel('2人在看')).toBeVisible()

  await one.getByRole('textbox', {name: '说点什么'}).fill('橘子甜不甜？')
  await one.getByRole('button', {name: '发送评论'}).click()
  for (const page of [host, other]) await expect(page.getByText('橘子甜不甜？')).toBeVisible()

  await leaveApp(host, true)
  for (const viewer of [one, other]) await expect(viewer.getByText('主播暂时离开，稍后回来')).toBeVisible()
  await leaveApp(host, false)
  for (const viewer of [one, other]) await expectMoving(viewer, 1)

  await server.stop()
  // Waiting for this message makes sure that the host has noticed the break before the server is
  // back; a quick restart might pass without any reconnecting.
  await expect(host.getByText('网络不稳定，正在重新连接…')).toBeVisible()
  await server.start()
  for (const viewer of [one, other]) await expectMoving(viewer, 1)

  // Beside an open keyboard the way out stays in reach.
  await host.getByRole('textbox', {name: '说点什么'}).tap()
  await host.setViewportSize({width: 390, height: 330})
  await endLive(host)
  await expect(visible(host.getByText('直播完成报告'))).toBeVisible()
  for (const viewer of [one, other]) await expect(viewer.getByRole('button', {name: '退出直播'})).toBeHidden()
})

test('a viewer goes on using the app beside the room, takes a call, and comes back', async ({
  open,
  server,
}) => {
  const host = await beginLive(open, 'demo1', '今天摘橘子')
  const id = await findLive(server, '今天摘橘子')
  const viewer = await open('/', 'demo2')
  await listen(viewer)
  await viewer.goto(`/live/${id}`)
  await expectMoving(viewer, 1)
  await viewer.goBack()
  const room = viewer.getByRole('group', {name: '直播小窗'})
  await expect(room).toBeInViewport()
  await viewer.getByRole('tab', {name: '消息'}).click()
  await expect(viewer).toHaveURL(/messages/)
  await expectMoving(viewer, 1)

  const caller = await server.as('demo3')
  const callTo = async (userId: string) => {
    const {id} = await caller.post('/conversations/direct', {userId})
    return open(`/messages/${id}`, 'demo3')
  }
  const neighbour = await callTo('demo2')
  await neighbour.getByRole('button', {name: '视频通话'}).first().click()
  await viewer.getByRole('button', {name: '接听来电'}).click()
  await viewer.getByRole('button', {name: '最小化通话'}).click()
  // Only the neighbour is heard, and neither window hides the other.
  await expect.poll(() => voices(viewer)).toBe(1)
  const call = await viewer.getByRole('button', {name: '还原通话'}).boundingBox()
  const small = await room.boundingBox()
  // The right edge of the room's window lies left of the call's left edge, so the two can't
  // overlap at any height.
  expect(small!.x + small!.width).toBeLessThan(call!.x)
  await neighbour.getByRole('button', {name: '取消', exact: true}).click()
  // The number is 1 as before, but with the call over it has to be the voice of the room again.
  await expect.poll(() => voices(viewer)).toBe(1)
  await viewer.getByRole('button', {name: '恢复直播间'}).click()
  await expect(viewer.getByRole('button', {name: '退出直播'})).toBeVisible()
  await expectMoving(viewer, 1)

  // Nothing rings into a broadcast.
  const other = await callTo('demo1')
  await other.getByRole('button', {name: '视频通话'}).first().click()
  await expect(other.getByText('等待对方接听…')).toBeVisible()
  await endLive(host)
  // The call placed during the broadcast is still waiting, so it shows up once the live is over.
  const ringing = host.getByRole('button', {name: '接听来电'})
  await expect(ringing).toBeVisible()
  // Else it would go on in the next journey.
  await other.getByRole('button', {name: '取消', exact: true}).click()
  await expect(ringing).toBeHidden()
})

test('a stream is over when its host has left it, and goes on when it could not be ended', async ({
  open,
  server,
}) => {
  const me = await server.as('demo1')
  const streams = async () => {
    const sessions: {title: string}[] = await me.get('/live/sessions')
    return sessions.map(({title}) => title)
  }
  const host = await open('/live/create', 'demo1')
  let answer = () => {}
  // The function given to a promise runs at once, so `answer` already holds the real resolver when
  // the route below is set up.
  const isLeft = new Promise<void>((resolve) => (answer = resolve))
  await host.route('**/api/live/sessions', async (route) => {
    // The request reaches the server before the wait, so the live exists there while the page
    // still knows nothing of it.
    const response = await route.fetch()
    // It may ask for a new sign-in first.
    if (response.ok() && route.request().method() === 'POST') await isLeft
    await route.fulfill({response})
  })
  await startLive(host, '又不播了')
  await expect.poll(streams).toContain('又不播了')
  // The host leaves first and the answer comes afterwards. The page thus learns of its live when
  // nobody wants it any more, and still has to see to it that it disappears from the server's
  // list.
  await host.getByRole('button', {name: '关闭'}).click()
  answer()
  await expect.poll(streams).not.toContain('又不播了')
  await host.close()

  const again = await beginLive(open, 'demo1', '今天摘橘子')
  await tap(again, '最小化直播间')
  await again.getByRole('tab', {name: '动态'}).tap()
  await tapCalmly(again, '发布动态', '发起直播，和附近的人实时分享现场')
  // Who goes back from the question wants neither.
  const question = again.getByRole('dialog', {name: '您的直播还在进行'})
  await question.waitFor()
  await again.goBack()
  await expect(question).toHaveCount(0)
  await startLive(again, '今天摘柿子')
  await agree(again, '回到直播')
  // An aborted request never gets to the server, so the live really goes on. The host needs the
  // button once more, and the second `endLive` works only after the route is removed.
  await again.route('**/end', (route) => route.abort())
  await endLive(again)
  await again.getByRole('dialog', {name: '还没有收到答复'}).getByRole('button', {name: '好'}).click()
  await again.unroute('**/end')
  await endLive(again)
  await expect(visible(again.getByText('直播完成报告'))).toBeVisible()
  // The report on the screen isn't proof enough; the server must have dropped the live from its
  // list too.
  expect(await streams()).not.toContain('今天摘橘子')
})
