import {expect, type Locator, type Page} from '@playwright/test'
import type {Server} from './app'
import {atEase} from './pace'

/** Pages that lie below the shown one stay in the document. */
export const visible = (found: Locator) => found.filter({visible: true}).first()

/** Opens a section of the explore tab. Their row comes with the return to the top. */
export async function openSection(page: Page, name: string) {
  const section = page.getByRole('tab', {name})
  await page
    .getByRole('button', {name: /，金额/})
    .first()
    .hover()
  await expect(async () => {
    await page.mouse.wheel(0, 900)
    await page.waitForTimeout(200)
    await page.mouse.wheel(0, -5000)
    await section.click({timeout: 1000})
  }).toPass()
}

type Place = [x: number, y: number]
type Way = [from: Place, to: Place]

/** How long something keeps its place before an eye trusts it. */
const REST_MS = 150

/** Waits until something has come to rest, and tells where: a finger misses what still moves. */
export async function atRest(target: Locator) {
  await target.waitFor()
  let box = await target.boundingBox()
  await expect(async () => {
    const before = box
    await target.page().waitForTimeout(REST_MS)
    box = await target.boundingBox()
    expect(box).toEqual(before)
  }).toPass({intervals: [0], timeout: 30000})
  if (!box) throw new Error(`${target} has gone`)
  return box
}

export async function middleOf(target: Locator): Promise<Place> {
  const {x, y, width, height} = await atRest(target)
  return [x + width / 2, y + height / 2]
}

/** Real touches: with a mouse the browser never takes a drag for its own scrolling. */
const touch = (
  page: Page,
  from: Place[],
  /** What happens until the fingers leave. */
  meanwhile: (moveTo: (...places: Place[]) => Promise<void>) => Promise<unknown>,
) =>
  atEase(page, async () => {
    const browser = await page.context().newCDPSession(page)
    const send = (type: 'touchStart' | 'touchMove' | 'touchEnd', places: Place[]) =>
      browser.send('Input.dispatchTouchEvent', {type, touchPoints: places.map(([x, y], id) => ({id, x, y}))})
    await send('touchStart', from)
    await meanwhile(async (...to) => {
      const steps = 8
      for (let step = 1; step <= steps; step++) {
        const along = (start: number, end: number) => start + ((end - start) * step) / steps
        await send(
          'touchMove',
          from.map(([x, y], id) => [along(x, to[id]?.[0] ?? x), along(y, to[id]?.[1] ?? y)]),
        )
        await page.waitForTimeout(16)
      }
    })
    await send('touchEnd', [])
  })

/** Each finger has its way. */
export const drag = (page: Page, ...fingers: Way[]) =>
  touch(
    page,
    fingers.map(([from]) => from),
    (moveTo) => moveTo(...fingers.map(([, to]) => to)),
  )

/** Picks something up by a long press, and drops it elsewhere. */
export const carry = (page: Page, from: Place, to: Place) =>
  touch(page, [from], async (moveTo) => {
    await page.waitForTimeout(450)
    await moveTo(to)
  })

/** Rests a finger on something until what should come of that has come. Meanwhile it can slide up. */
export async function hold(
  target: Locator,
  until: (slideUp: (by: number) => Promise<void>) => Promise<unknown>,
) {
  const [x, y] = await middleOf(target)
  await touch(target.page(), [[x, y]], (moveTo) => until((by) => moveTo([x, y - by])))
}

/** Uncovers the buttons of a row. */
export async function swipe(row: Locator) {
  await row.evaluate((element) => element.scrollIntoView({block: 'center'}))
  const {x, y, width, height} = await atRest(row)
  const [right, middle] = [x + width - 20, y + height / 2]
  await touch(row.page(), [[right, middle]], async (moveTo) => {
    await moveTo([right - 200, middle])
    // A finger that leaves while it moves sets the page rolling, and the next tap would only stop that.
    await row.page().waitForTimeout(100)
  })
}

/** Taps buttons one after the other, as the page brings them up. */
export async function tap(page: Page, ...names: string[]) {
  for (const name of names) await visible(page.getByRole('button', {name, exact: true})).tap()
}

/** Taps what hides by itself after a while: on a busy machine at times before it is reached. */
export async function tapHiding(target: Locator, show: () => Promise<void>) {
  await expect(async () => {
    if (!(await target.isVisible())) await show()
    try {
      await target.tap({timeout: 5000})
    } catch (error) {
      // Some are still there for the keyboard, unseen.
      await show()
      throw error
    }
  }).toPass()
}

/** As slowly as a person. A quicker second tap is taken for one that was meant for the page before. */
export async function tapCalmly(page: Page, ...names: string[]) {
  for (const name of names) {
    await visible(page.getByRole('button', {name, exact: true})).waitFor()
    await page.waitForTimeout(700)
    await tap(page, name)
  }
}

/** Says yes to a question once it can have been read. Over a window with the same button it needs the title, too. */
export async function agree(page: Page, name: string, title?: string) {
  const answer = page.getByRole('dialog', {name: title}).getByRole('button', {name})
  await answer.waitFor()
  await page.waitForTimeout(700)
  await answer.tap()
}

/** Begins a message in the chat that is open. */
export async function writeIn(page: Page, text: string) {
  const field = visible(page.getByLabel('Wenlo输入框'))
  // Between two messages the cursor stays. Otherwise a person touches the bar first.
  const isWriting = await field.evaluate((element) => element === document.activeElement)
  if (!isWriting) await visible(page.getByRole('button', {name: /发消息或按住说话/})).tap()
  await field.fill(text)
  return field
}

export async function say(page: Page, text: string) {
  await writeIn(page, text)
  await visible(page.getByRole('button', {name: '发送', exact: true})).tap()
}

/** Waits until a page shows so many pictures of a room, all of them moving. */
export const expectMoving = (page: Page, count: number) =>
  expect.poll(() => movingPictures(page), {timeout: 40000}).toBe(count)

const movingPictures = (page: Page) =>
  page.evaluate(async () => {
    const videos = [...document.querySelectorAll('video')].filter(({srcObject}) => srcObject)
    const frames = () => videos.map((video) => video.getVideoPlaybackQuality().totalVideoFrames)
    const before = frames()
    await new Promise((resolve) => setTimeout(resolve, 1500))
    return frames().filter((count, index) => count > (before[index] ?? 0)).length
  })

/** A host is asked about a live that still runs, which would stand in the way of the next journey. */
export async function endLives(server: Server) {
  const host = await server.as('demo1')
  const {id: hostUserId} = await host.get('/me')
  const sessions: {id: string; hostUserId: string}[] = await host.get('/live/sessions')
  for (const session of sessions)
    if (session.hostUserId === hostUserId) await host.post(`/live/sessions/${session.id}/end`)
}

/** On the page where a host says what there is to see. */
export async function startLive(host: Page, title: string) {
  const start = host.getByRole('button', {name: '开始直播'})
  // A page that has only just come may miss the first letters.
  await expect(async () => {
    await host.getByRole('textbox', {name: '直播标题'}).fill(title)
    await expect(start).toBeEnabled({timeout: 2000})
  }).toPass()
  await start.tap()
}

/** Waits until neighbours can find a room, and answers its id. */
export async function findLive(server: Server, title: string) {
  const neighbour = await server.as('demo3')
  const look = async () => {
    const sessions: {id: string; title: string}[] = await neighbour.get('/live/sessions')
    return sessions.find((session) => session.title === title)?.id
  }
  await expect.poll(look).toBeTruthy()
  return (await look())!
}

/** What is sent there arrives, but the answer gets lost on its way. */
export async function loseAnswers(page: Page, address: string, times = Infinity) {
  let lost = 0
  await page.route(address, async (route) => {
    if (lost === times || route.request().method() === 'GET') return route.continue()
    const response = await route.fetch()
    // It may ask for a new sign-in first.
    if (response.status() === 401) return route.fulfill({response})
    lost++
    await route.abort()
  })
}
