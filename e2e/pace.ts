import type {Locator, Page} from '@playwright/test'
import {DOUBLE_TAP_MS} from '@/shell/controls/last-touch'

const lastTouches = new WeakMap<Page, number>()

/** Lets a finger take as long as people do from one thing to the next: what comes sooner counts as a double tap. */
export async function atEase(page: Page, touch: () => Promise<void>) {
  const early = (lastTouches.get(page) ?? 0) + DOUBLE_TAP_MS - Date.now()
  if (early > 0) await page.waitForTimeout(early)
  await touch()
  lastTouches.set(page, Date.now())
}

export function tapAtEase(page: Page) {
  const locators = Object.getPrototypeOf(page.locator('html')) as Locator & {isCalm?: true}
  if (locators.isCalm) return
  locators.isCalm = true
  const {tap} = locators
  locators.tap = function (this: Locator, options) {
    return atEase(this.page(), () => tap.call(this, options))
  }
}
