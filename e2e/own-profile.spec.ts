/*
 * Changes to one's own profile, followed onto other screens. In both tests demo2 has two pages
 * open, and the second has loaded the old state before the first changes it, so it must catch up
 * or merge instead of overwriting. A neighbour, demo3, then shows what others get to see. The
 * gestures depend on measured positions, so things are scrolled into place before they are
 * measured.
 */
import {expect, test} from './app'
import {agree, carry, drag, middleOf, swipe, tap, tapCalmly, visible} from './page'

test('machines are registered with a photo, sorted, changed and deleted, and a neighbour sees that list', async ({
  open,
}) => {
  const page = await open('/profile', 'demo2')
  const row = (name: string) => visible(page.getByRole('button', {name: `查看${name}`, exact: true}))
  // Knows the seed drill by its old and its new name, so the same locator serves before and after
  // the renaming. Compared with an array, it checks number and order at once.
  const rows = page.getByRole('button', {name: /^查看(东方红|两行播种机|播种机|拖车)$/})
  await page.getByRole('tab', {name: '农机档案'}).tap()
  for (const name of ['东方红', '播种机', '拖车']) {
    await tapCalmly(page, '添加农机')
    await page.getByLabel('设备名称/型号 *').fill(name)
    if (name === '东方红') {
      const chooser = page.waitForEvent('filechooser')
      await tap(page, '从相册选')
      await (await chooser).setFiles('server/demo/pictures/scene-tractor-service.jpg')
      await expect(page.getByRole('img', {name: '设备照片'})).toBeVisible()
    }
    await tap(page, '添加到农机档案', '好')
    await expect(row(name)).toBeVisible()
  }

  // Another phone of the same person, which stays as it is until they take it up.
  const other = await open('/profile', 'demo2')
  await other.getByRole('tab', {name: '农机档案'}).tap()
  await expect(other.getByRole('button', {name: '查看拖车'})).toBeVisible()

  // Scrolling comes first, because it would shift any position measured before it.
  await row('拖车').scrollIntoViewIfNeeded()
  const [x, y] = await middleOf(row('东方红'))
  // The drop lies 20 pixels above the middle of 东方红, in its upper half, so 拖车 lands before it and
  // not behind.
  await carry(page, await middleOf(row('拖车')), [x, y - 20])
  await expect(rows).toHaveText([/^拖车/, /^东方红/, /^播种机/])

  // This phone has not taken up the new order yet. Pinning here must move 播种机 alone: 拖车 still
  // stands before 东方红 afterwards, so the order carried over from the first phone was not undone.
  await swipe(other.getByRole('button', {name: '查看播种机', exact: true}))
  await tap(other, '置顶播种机')
  await expect(other.getByRole('button', {name: /^查看(东方红|播种机|拖车)$/})).toHaveText([
    /^播种机/,
    /^拖车/,
    /^东方红/,
  ])

  await row('播种机').tap()
  await page.getByLabel('设备名称/型号 *').fill('两行播种机')
  await tapCalmly(page, '保存修改', '好')
  // Now the first phone is the one behind. Saving a new name keeps the pinned place that the other
  // phone gave the machine.
  await expect(rows).toHaveText([/^两行播种机/, /^拖车/, /^东方红/])
  await swipe(row('拖车'))
  await tap(page, '删除拖车')
  await agree(page, '删除')
  await expect(rows).toHaveText([/^两行播种机/, /^东方红/])

  const neighbour = await open('/profile/demo2', 'demo3')
  await neighbour.getByRole('tab', {name: '农机档案'}).tap()
  // The pattern also matches the deleted trailer and the old name, so a leftover of either would
  // make the list too long and fail.
  const machines = neighbour.getByText(/^(东方红|两行播种机|播种机|拖车)$/)
  await expect(machines).toHaveText(['两行播种机', '东方红'])
})

test('a new portrait and name show on another phone, in the feed and the chat', async ({open, server}) => {
  const other = await open('/profile', 'demo2')
  // Makes sure the second phone has loaded the old name, or finding the new one later would prove
  // nothing.
  await expect(visible(other.getByText('李秀兰', {exact: true}))).toBeVisible()
  const page = await open('/edit-profile', 'demo2')
  // Three stripes tell which part of it was taken.
  const stripes = await page.evaluate(() => {
    // Each stripe is 400 wide. A square cut from the middle would run from 200 to 1000 and hold
    // parts of all three colours, while one at the left edge runs from 0 to 800 and holds red and
    // green in equal halves.
    const canvas = Object.assign(document.createElement('canvas'), {width: 1200, height: 800})
    const pen = canvas.getContext('2d')!
    for (const [at, color] of ['#f00', '#0f0', '#00f'].entries()) {
      pen.fillStyle = color
      pen.fillRect(at * 400, 0, 400, 800)
    }
    return canvas.toDataURL('image/jpeg').split(',')[1]!
  })
  const chooser = page.waitForEvent('filechooser')
  await tap(page, '更换或调整头像')
  await (
    await chooser
  ).setFiles({
    name: 'stripes.jpg',
    mimeType: 'image/jpeg',
    buffer: Buffer.from(stripes, 'base64'),
  })
  const [x, y] = await middleOf(page.getByLabel('头像显示区域'))
  await drag(page, [
    [x - 100, y],
    [x + 100, y],
  ])
  await tapCalmly(page, '使用此头像')
  // Nobody can write in a page beneath a window.
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await page.getByLabel('昵称').fill('李秀兰（掌勺）')
  // Typed, and not added by its button.
  await page.getByLabel('输入其他可接活类型').fill('垒灶')
  await tapCalmly(page, '保存资料')
  // Leaving the page is the sign that the profile has been saved.
  await expect(page).not.toHaveURL(/edit-profile/)
  // One's own second phone has been running all the while.
  await other.getByRole('tab', {name: '消息', exact: true}).tap()
  await other.getByRole('tab', {name: '我的', exact: true}).tap()
  await expect(visible(other.getByText('李秀兰（掌勺）'))).toBeVisible()

  const me = await server.as('demo2')
  const {avatarUrl} = await me.get('/me')
  expect((await me.get('/me/machinery-profile')).serviceItems).toContain('垒灶')
  // Gives the feed an entry of hers, which brings her portrait with it.
  await me.post('/activities', {title: '腊八蒜泡好了', body: '谁要来拿', location: ''})
  const neighbour = await open('/activity', 'demo3')
  const portrait = neighbour.locator(`img[src="${avatarUrl}"]`)
  await expect(visible(portrait)).toBeVisible()
  const colors = await neighbour.evaluate(async (address) => {
    const picture = await createImageBitmap(await (await fetch(address)).blob())
    const pen = new OffscreenCanvas(picture.width, picture.height).getContext('2d')!
    pen.drawImage(picture, 0, 0)
    // Just inside both edges and on either side of the middle. In a cut 800 wide these are 40,
    // 360, 440 and 760: two in red, two in green. Without the drag they would be 240, 560, 640 and
    // 960, which gives red, green, green, blue.
    return [0.05, 0.45, 0.55, 0.95].map((share) => {
      const [red = 0, green = 0] = pen.getImageData(share * picture.width, picture.height / 2, 1, 1).data
      // JPEG does not keep colours exactly, so a channel counts as lit above 200.
      return red > 200 ? 'red' : green > 200 ? 'green' : 'blue'
    })
  }, avatarUrl)
  expect(colors).toEqual(['red', 'red', 'green', 'green'])

  await neighbour.goto('/messages')
  await expect(visible(portrait)).toBeVisible()
  await expect(visible(neighbour.getByText('李秀兰（掌勺）'))).toBeVisible()
  // Other journeys on this server look for her by name.
  await me.put('/me/profile', {nickname: '李秀兰'})
})
