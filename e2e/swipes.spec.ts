import type {Page} from '@playwright/test'
import {expect, test} from './app'
import {openSection} from './page'

async function drag(page: Page, fromX: number, toX: number, y: number) {
  await page.mouse.move(fromX, y)
  await page.mouse.down()
  await page.mouse.move(toX, y, {steps: 8})
  await page.mouse.up()
}

test('a swipe turns to the next section, and drags an open page back into its card', async ({open}) => {
  const page = await open('/', 'demo1')
  await openSection(page, '即时任务')
  await drag(page, 150, 114, 400)
  await expect(page.getByRole('tab', {name: '能力集'})).toHaveAttribute('aria-selected', 'true')
  await drag(page, 150, 50, 400)
  await expect(page.getByRole('tab', {name: '合约'})).toHaveAttribute('aria-selected', 'true')
  // What lay under the mouse was not pressed.
  await expect(page).toHaveURL(/\/$/)

  const title = page.getByText('合约详情')
  await page.getByRole('button', {name: /^八十亩玉米/}).dblclick()
  await expect(title).toBeVisible()
  await expect(page.getByRole('button', {name: '关闭图片预览'})).toHaveCount(0)
  await drag(page, 60, 110, 300)
  await expect(title).toBeVisible()
  await drag(page, 60, 300, 300)
  await expect(title).toHaveCount(0)
})
