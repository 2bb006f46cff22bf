import {expect, test} from './app'
import {carry, middleOf, swipe, tap, tapCalmly, visible} from './page'

test('machines are registered with a photo, sorted, changed and deleted, and a neighbour sees that list', async ({
  open,
}) => {
  const page = await open('/profile', 'demo2')
  const row = (name: string) => visible(page.getByRole('button', {name: `查看${name}`, exact: true}))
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

  await row('拖车').scrollIntoViewIfNeeded()
  const [x, y] = await middleOf(row('东方红'))
  await carry(page, await middleOf(row('拖车')), [x, y - 20])
  await expect(rows).toHaveText([/^拖车/, /^东方红/, /^播种机/])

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
  await expect(rows).toHaveText([/^两行播种机/, /^拖车/, /^东方红/])
  await swipe(row('拖车'))
  await tap(page, '删除拖车', '删除')
  await expect(rows).toHaveText([/^两行播种机/, /^东方红/])

  const neighbour = await open('/profile/demo2', 'demo3')
  await neighbour.getByRole('tab', {name: '农机档案'}).tap()
  const machines = neighbour.getByText(/^(东方红|两行播种机|播种机|拖车)$/)
  await expect(machines).toHaveText(['两行播种机', '东方红'])
})
