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

/** Real touches: with a mouse the browser never takes a drag for its own scrolling. Each finger has its way. */
export async function drag(page: Page, ...fingers: [from: Place, to: Place][]) {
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
    await page.waitForTimeout(16)
  }
  await browser.send('Input.dispatchTouchEvent', {type: 'touchEnd', touchPoints: []})
}

/** Taps buttons one after the other, as the page brings them up. */
export async function tap(page: Page, ...names: string[]) {
  for (const name of names) await visible(page.getByRole('button', {name, exact: true})).tap()
}
