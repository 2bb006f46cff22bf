/*
 * Covers fields of land on a small phone, without a signal, and on two phones at once. Positions
 * are part of what is tested: a field has to lie where its placeholder was and in the same spot
 * after a reload and on another phone. The first test cuts off the API before the field is drawn
 * and restores it later; the second lets two pages edit one field in turn and checks that both
 * changes last.
 */
import type {Page} from '@playwright/test'
import {expect, test} from './app'
import {agree, atRest, middleOf, tap, tapCalmly, tapHiding, visible} from './page'

const small = {viewport: {width: 360, height: 640}}

test('the first field is led to, lies where its place was waiting, and is on every phone', async ({
  open,
  server,
}) => {
  const page = await open('/my-land', 'demo3', small)
  // A ratio of 1 asks for the whole button, as a part of it showing at the edge wouldn't lead
  // anybody on.
  await expect(page.getByRole('button', {name: '山西省'})).toBeInViewport({ratio: 1})
  await tapCalmly(page, '山西省', '晋中市', '昔阳县', '大寨镇')
  await page.getByLabel('村庄', {exact: true}).fill('井沟')
  // The keyboard comes after the field was touched.
  await page.setViewportSize({width: 360, height: 330})
  await expect(page.getByRole('button', {name: '井沟村', exact: true})).toBeInViewport({ratio: 1})
  await page.setViewportSize(small.viewport)
  await tap(page, '查找村庄')
  const village = page.getByRole('radio', {name: '大寨镇'})
  await expect(village).toBeInViewport({ratio: 1})
  await village.tap()
  await tap(page, '保存村庄')
  const waiting = page.getByLabel('添加第一块土地')
  // Kept for later: the placeholder disappears once there is a field, and its place could no
  // longer be measured.
  const [x, y] = await middleOf(waiting)

  // From here on no API call gets through, for the whole context and also after a reload. What the
  // page shows of the field until then can only come from the phone.
  await page.context().route('**/api/**', (call) => call.abort())
  await page.touchscreen.tap(x, y)
  await page.getByLabel('区域名称').fill('上河')
  await page.getByLabel('地块面积（亩）').fill('3.5')
  await page.getByLabel('种植作物').fill('玉')
  await page.setViewportSize({width: 360, height: 330})
  await expect(page.getByRole('button', {name: '填入甜玉米'})).toBeInViewport({ratio: 1})
  await tap(page, '填入甜玉米', '保存新地块')
  await page.setViewportSize(small.viewport)
  await expect(page.getByLabel('地块总面积：3.5 亩')).toBeVisible()
  await tap(page, '返回全部地块')
  const name = visible(page.getByText('上河'))
  const field = await atRest(name)
  // Compares the middle of the name with the point that was tapped, as a straight line. Being 24
  // px off to the side and 32 px down makes exactly 40, which is already too far.
  expect(Math.hypot(field.x + field.width / 2 - x, field.y + field.height / 2 - y)).toBeLessThan(40)
  await expect(waiting).toBeHidden()

  await page.reload()
  await expect(page.getByText('1 项待同步')).toBeVisible()
  // Exactly the same box as before, so a field that waits to be sent is not laid out anew on
  // loading.
  expect(await atRest(name)).toEqual(field)

  // It goes on its way by itself, wherever the person is when the signal comes.
  await page.goto('/')
  // The calls are let through only after leaving the map, which shows that the sending doesn't
  // depend on that page being open.
  await page.context().unroute('**/api/**')
  const {get} = await server.as('demo3')
  // Asked of the server and given up to 45 seconds, since the phone itself decides when to try
  // again.
  await expect.poll(async () => (await get('/land-parcels')).parcels.length, {timeout: 45000}).toBe(1)
  const other = await open('/my-land', 'demo3', small)
  expect(await atRest(visible(other.getByText('上河')))).toEqual(field)
  await tapHiding(visible(other.getByLabel('土地清单')), () => other.touchscreen.tap(40, 420))
  await expect(other.getByText('井沟村 · 甜玉米', {exact: true})).toBeVisible()
})

test('two phones busy with one field undo nothing of each other', async ({open}) => {
  const [one, other] = [await open('/my-land', 'demo1'), await open('/my-land', 'demo1')]
  const openField = async (page: Page, name: string) =>
    page.touchscreen.tap(...(await middleOf(visible(page.getByText(name)))))
  /** As it does every half minute. */
  const sync = (page: Page) => page.evaluate(() => void document.dispatchEvent(new Event('visibilitychange')))

  await expect(one.getByText('西大街村')).toBeVisible()
  // Both have the form open before either saves, so each starts from the same old values.
  for (const page of [one, other]) {
    await openField(page, '东河滩')
    await tap(page, '编辑地块信息')
  }
  await one.getByLabel('区域名称').fill('老河滩')
  await other.getByLabel('地块面积（亩）').fill('13.5')
  await tap(other, '保存修改')
  await expect(other.getByLabel('地块总面积：13.5 亩')).toBeVisible()
  // Sends the sign to synchronise again on each try, as one may come too early. The new area has
  // to reach a form that is open and has an unsaved name in it.
  await expect(async () => {
    await sync(one)
    await expect(one.getByLabel('地块面积（亩）')).toHaveValue('13.5', {timeout: 1000})
  }).toPass()
  await tap(one, '保存修改', '编辑地块信息')
  await expect(async () => {
    await sync(other)
    await expect(other.getByText('老河滩')).toBeVisible({timeout: 1000})
  }).toPass()
  // The name came from one phone and the area from the other. Had the first saved its whole form
  // as it was opened, the 13.5 would be lost here.
  await expect(other.getByLabel('地块总面积：13.5 亩')).toBeVisible()

  await tap(other, '删除此地块')
  await agree(other, '删除地块')
  // The form is still open on the first phone when its field is deleted on the second, and has to
  // close by itself.
  await expect(async () => {
    await sync(one)
    await expect(one.getByLabel('区域名称')).toBeHidden({timeout: 1000})
  }).toPass()
  // Another field still opens as usual, so the deletion took only the one it was meant for.
  await openField(one, '南坡梯田')
  await expect(one.getByLabel('地块总面积：5.5 亩')).toBeVisible()
})
