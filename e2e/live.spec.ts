import type {Page} from '@playwright/test'
import {type Account, expect, test} from './app'
import {expectMoving, visible} from './page'

// Three browsers with moving pictures are much for a small machine.
test.slow()

type Open = Parameters<Parameters<typeof test>[2]>[0]['open']

async function beginLive(open: Open, account: Account, title: string) {
  const host = await open('/live/create', account)
  await host.getByRole('textbox', {name: '直播标题'}).fill(title)
  await host.getByRole('button', {name: '开始直播'}).click()
  await expect(host.getByRole('button', {name: '结束直播'})).toBeVisible()
  return host
}

/** Opens the page anew, so that it can tell what arrives of others' sound. */
async function listen(page: Page) {
  await page.addInitScript(() => {
    const connections: RTCPeerConnection[] = []
    window.RTCPeerConnection = class extends RTCPeerConnection {
      constructor(configuration?: RTCConfiguration) {
        super(configuration)
        connections.push(this)
      }
    }
    const energyOf = async (connection: RTCPeerConnection) => {
      const isHeard = connection.getReceivers().some(({track}) => track.kind === 'audio' && track.enabled)
      let energy = 0
      for (const report of (await connection.getStats()).values())
        if (report.type === 'inbound-rtp' && report.kind === 'audio') energy += report.totalAudioEnergy
      return isHeard ? energy : 0
    }
    const heard = async () => (await Promise.all(connections.map(energyOf))).reduce((a, b) => a + b, 0)
    Object.assign(window, {heard})
  })
  await page.reload()
}
async function hears(page: Page) {
  const heard = () => page.evaluate(() => (window as unknown as {heard: () => Promise<number>}).heard())
  const before = await heard()
  await page.waitForTimeout(1500)
  return (await heard()) > before
}

/** The tab is hidden, which is for a browser what the background is for a phone. */
const leaveApp = (page: Page, isHidden: boolean) =>
  page.evaluate(
    (state) => {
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
  const [{id}] = await (await server.as('demo3')).get('/live/sessions')
  const other = await open('/', 'demo3')
  await listen(other)
  await other.goto(`/live/${id}`)
  for (const viewer of [one, other]) await expectMoving(viewer, 1)
  await expect.poll(() => hears(other)).toBe(true)
  await expect(host.getByLabel('2人在看')).toBeVisible()

  await one.getByRole('textbox', {name: '说点什么'}).fill('橘子甜不甜？')
  await one.getByRole('button', {name: '发送评论'}).click()
  for (const page of [host, other]) await expect(page.getByText('橘子甜不甜？')).toBeVisible()

  await leaveApp(host, true)
  for (const viewer of [one, other]) await expect(viewer.getByText('主播暂时离开，稍后回来')).toBeVisible()
  await leaveApp(host, false)
  for (const viewer of [one, other]) await expectMoving(viewer, 1)

  await server.stop()
  await expect(host.getByText('网络不稳定，正在重新连接…')).toBeVisible()
  await server.start()
  for (const viewer of [one, other]) await expectMoving(viewer, 1)

  await host.getByRole('button', {name: '结束直播'}).click()
  await host.getByRole('dialog').getByRole('button', {name: '结束直播'}).last().click()
  await expect(visible(host.getByText('今天摘橘子'))).toBeVisible()
  for (const viewer of [one, other]) await expect(viewer.getByRole('button', {name: '退出直播'})).toBeHidden()
})
