/*
 * Checks what a visitor can do from the explore page: open a job and get back, keep a favourite,
 * ask for a review, save a cover, and look around a region. Each test opens its own page and
 * builds on the state it has just made, so the steps within a test can't be reordered. Those that
 * need a contract open that section first.
 */
import {expect, test} from './app'
import {agree, openSection, visible} from './page'

test('a card grows into its page, and every way back leads to the card', async ({open}) => {
  const page = await open('/', 'demo2')
  await openSection(page, '合约')
  const card = page.getByRole('button', {name: /^八十亩玉米/})
  const tabBar = page.getByRole('tab', {name: '动态'})
  const title = page.getByText('合约详情')
  // These are functions, so that nothing goes back before the card is open. The card is opened
  // anew in each round, which also shows that the way back before left it usable.
  for (const back of [
    () => page.goBack(),
    () => page.keyboard.press('Escape'),
    () => visible(page.getByRole('button', {name: '返回探索'})).click(),
  ]) {
    await card.click()
    await expect(title).toBeVisible()
    // Gone, not merely covered: the tab bar must leave the page while the details are open, and
    // return with the card.
    await expect(tabBar).toHaveCount(0)
    await back()
    await expect(title).toHaveCount(0)
    await expect(tabBar).toBeVisible()
    await expect(page).toHaveURL(/\/$/)
  }
})

test('back closes what lies on top, one after the other', async ({open}) => {
  const page = await open('/', 'demo2')
  await openSection(page, '合约')
  await page.getByRole('button', {name: /^八十亩玉米/}).click()
  const title = page.getByText('合约详情')
  const preview = page.getByRole('button', {name: '关闭图片预览'})
  // At the edge, where the links to the page's sections are not yet seen.
  await page.getByRole('button', {name: '放大查看封面'}).click({position: {x: 345, y: 230}})
  await expect(preview).toBeVisible()
  // The first step back may only take the preview away. Were it to close the details as well, the
  // title would be missing two lines on.
  await page.goBack()
  await expect(preview).toHaveCount(0)
  await expect(title).toBeVisible()
  await page.goBack()
  await expect(title).toHaveCount(0)
  await expect(page).toHaveURL(/\/$/)
})

test('a heart is kept, and can be taken back among the favourites', async ({open}) => {
  const page = await open('/', 'demo3')
  await openSection(page, '合约')
  // The name holds the count, so this finds a card nobody has liked yet. After the click the same
  // card goes by another name, which is why it is looked up afresh.
  await page.getByRole('button', {name: '点赞，当前 0 个赞'}).first().click()
  await expect(page.getByRole('button', {name: '取消点赞，当前 1 个赞'}).first()).toBeVisible()
  await page.goto('/favorites')
  const remove = page.getByRole('button', {name: '取消收藏'})
  await expect(remove.first()).toBeVisible()
  // A count doesn't wait for anything, so the first entry has to be visible before it is taken.
  const kept = await remove.count()
  await remove.first().click()
  await expect(remove).toHaveCount(kept - 1)
})

test('the assistant reviews a job, and its cover can be saved', async ({open}) => {
  const page = await open('/', 'demo1')
  await openSection(page, '合约')
  await page.getByRole('button', {name: /^八十亩玉米/}).click()
  await page.getByRole('button', {name: /AI 帮我看/}).click()
  await expect(page.getByText('AI 看到几点')).toBeVisible()
  await page.getByRole('button', {name: '知道了'}).click()
  await page.getByRole('button', {name: '更多操作'}).click()
  await agree(page, '生成分享封面')
  // Listening starts before the click, as the download could otherwise begin unheard. It is
  // awaited only afterwards.
  const download = page.waitForEvent('download')
  await page.getByRole('button', {name: '保存图片'}).click()
  expect((await download).suggestedFilename()).toMatch(/\.png$/)
})

test('a region lists its work, and the walkthrough leads around once', async ({open}) => {
  const page = await open('/explore-region', 'demo1')
  await page.getByRole('tab', {name: /^合约/}).click()
  await expect(visible(page.getByRole('button', {name: /，金额¥/}))).toBeVisible()

  await page.goto('/design-preview')
  // Five clicks lead from step 1 to step 6. The exact name keeps a longer label that contains the
  // same word from matching.
  for (const label of ['继续', '继续', '查看任务详情', '确认接单', '继续'])
    await page.getByRole('button', {name: label, exact: true}).click()
  await expect(page.getByText('6 / 6')).toBeVisible()
  await page.getByRole('button', {name: '重新查看流程'}).click()
  await expect(page.getByText('1 / 6')).toBeVisible()
})

test('whoever keeps their place to themselves still sees the village', async ({open}) => {
  // With no permission given, the place can't be found; the tab must say so, and the list must
  // fill all the same.
  const page = await open('/', 'demo1', {permissions: []})
  await expect(page.getByRole('tab', {name: '定位失败'})).toBeVisible()
  await expect(page.getByRole('button', {name: /，金额/}).first()).toBeVisible()
})
