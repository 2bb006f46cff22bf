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

/** Taps buttons one after the other, as the page brings them up. */
export async function tap(page: Page, ...names: string[]) {
  for (const name of names) await visible(page.getByRole('button', {name, exact: true})).tap()
}
