/*
 * Drives one request for help from its text through the cover editor to publishing, then opens the
 * published address as a second account to check that the chosen wording is on it. Within the
 * editor, the sticker's middle, measured before it is moved, is the reference for both position
 * checks.
 */
import {expect, test} from './app'
import {carry, drag, middleOf, tap, tapCalmly, visible} from './page'

test('a cover is decorated by hand, and others see it so', async ({open}) => {
  const page = await open('/publish-flow', 'demo1')
  await tap(page, '文字填写')
  await page.getByRole('textbox', {name: '需求内容'}).fill('后天收玉米，要两个人帮忙，一共给160元')
  await tap(page, '选择地点', '乐平镇')
  await page.getByRole('button', {name: /村$/}).first().tap()
  await page.getByRole('radio', {name: '任务'}).tap()
  await tap(page, '整理并选封面', '采用整理结果')

  await tap(page, '编辑封面')
  await page.getByRole('tab', {name: '文字'}).tap()
  await tap(page, '一起忙秋收')
  await page.getByRole('tab', {name: '贴纸'}).tap()
  await page.getByRole('radio', {name: '苹果'}).tap()
  const sticker = visible(page.getByRole('button', {name: '贴纸，点按切换，长按移动'}))
  const [x, y] = await middleOf(sticker)
  await carry(page, [x, y], [x - 140, y + 90])
  // Measured again until it settles; closeness to 0 digits allows less than half a pixel either
  // way.
  await expect(async () => expect((await middleOf(sticker))[0]).toBeCloseTo(x - 140, 0)).toPass()
  // Two fingers, level at first, end with the right one 140 px lower over 150 px of width, a turn
  // of about 43 degrees.
  await drag(
    page,
    [
      [100, 300],
      [100, 240],
    ],
    [
      [250, 300],
      [250, 380],
    ],
  )

  // The turn, then the way of the finger as one step.
  await tap(page, '撤销', '撤销')
  await expect(async () => expect((await middleOf(sticker))[0]).toBeCloseTo(x, 0)).toPass()
  await tap(page, '重做', '完成编辑')

  await tap(page, '预览并确认')
  await tapCalmly(page, '确认发布任务', '查看发布')
  await page.waitForURL(/explore\/task/)

  const neighbour = await open(new URL(page.url()).pathname, 'demo2')
  await expect(visible(neighbour.getByText('一起忙秋收'))).toBeVisible()
})
