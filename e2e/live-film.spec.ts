/*
 * Has a host play an uploaded film into a live room and checks that two viewers, one there from
 * the start and one who joins after a jump, stay in step with it. Each page is judged by its own
 * video element: `film` takes the reading and `expectInStep` compares two of them, while `control`
 * works the player on the host's page. The steps build on each other, so the place reached by the
 * jump is still what the check in the small window relies on.
 */
import path from 'node:path'
import type {FileChooser, Page} from '@playwright/test'
import {expect, test} from './app'
import {endLives, findLive, startLive, tap, tapCalmly, tapHiding} from './page'

const FILM = path.join(__dirname, 'two-minutes.mp4')
const SECONDS = 120

/** The film beside the pictures of the camera, which have no address. */
const film = (page: Page) =>
  page.evaluate(() => {
    const shown = [...document.querySelectorAll('video')].find(({currentSrc}) =>
      currentSrc.includes('/media/'),
    )
    // Gives undefined when no such video is on the page, which is what the last step waits for. A
    // `readyState` above 2 means that there is data beyond the current frame, so a film that has
    // stalled doesn't count as playing.
    return (
      shown && {
        place: shown.currentTime,
        isPlaying: !shown.paused && shown.readyState > 2,
        width: shown.clientWidth,
      }
    )
  })

/** Two films are never asked in the same moment, and a viewer may be some seconds off. */
async function expectInStep(host: Page, viewer: Page) {
  // Each try takes both readings anew. Two pages without a film agree on `isPlaying`, but reading
  // `place` then throws, so that counts as a failed try as well.
  await expect(async () => {
    const [there, here] = await Promise.all([film(host), film(viewer)])
    expect(here?.isPlaying).toBe(there?.isPlaying)
    expect(Math.abs(here!.place - there!.place)).toBeLessThan(5)
  }).toPass()
}

const control = (host: Page, name: string | RegExp) =>
  tapHiding(host.getByLabel(name), () =>
    host.getByRole('button', {name: /轻点显示控制$/}).tap({timeout: 1000}),
  )

// Runs after a failed test too, so that its live isn't left over for the next one.
test.afterEach(({server}) => endLives(server))

test('two viewers see the film that the host inserts, stops and leads elsewhere', async ({open, server}) => {
  const host = await open('/live/create', 'demo1')
  await startLive(host, '看果园')
  const chooseFilm = async (file: Parameters<FileChooser['setFiles']>[0]) => {
    // The waiting starts before the tap and is awaited after it, else the chooser could open
    // before anybody listens.
    const chooser = host.waitForEvent('filechooser')
    await tapCalmly(host, '播放素材')
    await (await chooser).setFiles(file)
  }
  // Nobody's picture disappears behind what no player can open.
  await chooseFilm({name: 'film.mp4', mimeType: 'video/mp4', buffer: Buffer.from('damaged')})
  await host.getByRole('dialog', {name: '素材上传失败'}).getByRole('button', {name: '好'}).tap()
  await chooseFilm(FILM)
  await expect.poll(async () => (await film(host))?.isPlaying).toBe(true)
  expect((await film(host))?.width).toBe(host.viewportSize()?.width)

  const room = `/live/${await findLive(server, '看果园')}`
  const early = await open(room, 'demo2')
  await expectInStep(host, early)

  await control(host, /^播放进度/)
  // The middle of 120 seconds is 60, and with 5 to spare anything above 55 passes. A film that had
  // merely run on from its start would still be far from that.
  await expect.poll(async () => (await film(host))!.place).toBeGreaterThan(SECONDS / 2 - 5)
  const late = await open(room, 'demo3')
  for (const viewer of [early, late]) await expectInStep(host, viewer)

  await control(host, '暂停插播视频')
  for (const viewer of [early, late]) await expectInStep(host, viewer)
  // `expectInStep` only asks for the same state on both sides, so that it is really the paused one
  // needs this line.
  expect((await film(early))?.isPlaying).toBe(false)

  // In the small window it goes on where it is.
  await control(host, '继续播放插播视频')
  await tap(host, '最小化直播间')
  await expect(host.getByRole('button', {name: '恢复直播间'})).toBeVisible()
  for (const viewer of [early, late]) await expectInStep(host, viewer)
  // A film that began again for everybody would be in step too, hence the look at the place
  // itself.
  expect((await film(host))!.place).toBeGreaterThan(SECONDS / 2 - 5)

  await tap(host, '恢复直播间')
  await control(host, '关闭插播视频')
  for (const page of [host, early, late]) await expect.poll(() => film(page)).toBeUndefined()
  await expect(host.getByRole('button', {name: '播放素材'})).toBeVisible()
})
