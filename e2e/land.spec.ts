import {expect, test} from './app'
import {atRest, middleOf, tap, tapHiding, visible} from './page'

test('the first field is led to, lies where its place was waiting, and is on every phone', async ({open}) => {
  const page = await open('/my-land', 'demo3')
  await tap(page, '山西省', '晋中市', '昔阳县', '乐平镇', '河西村', '保存村庄')
  const waiting = page.getByLabel('添加第一块土地')
  const [x, y] = await middleOf(waiting)

  await page.context().route('**/api/**', (call) => call.abort())
  await page.touchscreen.tap(x, y)
  await page.getByLabel('区域名称').fill('上河')
  await page.getByLabel('地块面积（亩）').fill('3.5')
  await page.getByLabel('种植作物').fill('玉')
  await tap(page, '填入甜玉米', '保存新地块')
  await expect(page.getByLabel('地块总面积：3.5 亩')).toBeVisible()
  await tap(page, '返回全部地块')
  const name = visible(page.getByText('上河'))
  const field = await atRest(name)
  expect(Math.hypot(field.x + field.width / 2 - x, field.y + field.height / 2 - y)).toBeLessThan(40)
  await expect(waiting).toBeHidden()

  await page.reload()
  await expect(page.getByText('1 项待同步')).toBeVisible()
  expect(await atRest(name)).toEqual(field)

  await page.context().unroute('**/api/**')
  await page.getByText('1 项待同步').tap()
  await expect(page.getByText('1 项待同步')).toBeHidden()
  const other = await open('/my-land', 'demo3')
  expect(await atRest(visible(other.getByText('上河')))).toEqual(field)
  await tapHiding(visible(other.getByLabel('土地清单')), () => other.touchscreen.tap(40, 420))
  await expect(other.getByText('河西村 · 甜玉米', {exact: true})).toBeVisible()
})
