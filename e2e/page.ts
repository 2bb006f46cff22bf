import {expect, type Locator, type Page} from '@playwright/test'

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

/** Each finger has its way. */
export const drag = (page: Page, ...fingers: Way[]) => touch(page, fingers)
/** Picks something up by a long press, and drops it elsewhere. */
export const carry = (page: Page, ...way: Way) => touch(page, [way], 450)

/** Real touches: with a mouse the browser never takes a drag for its own scrolling. */
async function touch(page: Page, fingers: Way[], held = 16) {
  const browser = await page.context().newCDPSession(page)
  const steps = 8
  for (let step = 0; step <= steps; step++) {
    const along = (from: number, to: number) => from + ((to - from) * step) / steps
    await browser.send('Input.dispatchTouchEvent', {
      type: step ? 'touchMove' : 'touchStart',
      touchPoints: fingers.map(([from, to], id) => ({
        id,
        x: along(from[0], to[0]),
        y: along(from[1], to[1]),
      })),
    })
    await page.waitForTimeout(step ? 16 : held)
  }
  await browser.send('Input.dispatchTouchEvent', {type: 'touchEnd', touchPoints: []})
}

/** Taps buttons one after the other, as the page brings them up. */
export async function tap(page: Page, ...names: string[]) {
  for (const name of names) await visible(page.getByRole('button', {name, exact: true})).tap()
}
