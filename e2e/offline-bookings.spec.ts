/*
 * Bookings on a server where money changes hands outside the app. Both tests create bookings by
 * request and then work as customer and provider in the browser. The first lets the two sides act
 * on one booking at the same moment, so that a question already on the screen is overtaken. The
 * second gives the provider over a hundred bookings and looks for the one that comes soonest.
 */
import {DAY_MS, shanghaiDay} from '@/api/schema/values/times'
import {expect, test} from './app'
import {agree, tap, tapCalmly, visible} from './page'

test.use({paymentMode: 'offline'})

test('neighbours settle a booking between themselves, and call another one off', async ({open, server}) => {
  const customerCalls = await server.as('demo2')
  const offers: {id: string; title: string}[] = await customerCalls.get('/abilities')
  const offer = offers.find(({title}) => title === '掰玉米扛粮食')
  // Counted from now, so the day lies ahead whenever the test runs.
  const day = shanghaiDay(Date.now() + 10 * DAY_MS)
  const request = {quantity: '2', days: '1', schedule: `${day} 上午`, note: ''}
  // The two bookings are alike except for `requestKey`.
  const book = (requestKey: string) =>
    customerCalls.post(`/abilities/${offer?.id}/bookings`, {...request, requestKey})
  const [settled, canceled] = [await book('settled'), await book('canceled')]
  const state = (word: string) => `预约状态：${word}`

  const customer = await open(`/ability-bookings/${settled.id}`, 'demo2')
  await expect(customer.getByLabel(state('待确认'))).toBeVisible()
  // This only brings up the question. It stays unanswered while the provider accepts and confirms
  // the payment, and by the time the customer says yes, canceling is no longer possible.
  await tap(customer, '取消订单')
  const provider = await open(`/ability-bookings/${settled.id}`, 'demo1')
  await tap(provider, '接受预约')
  await tapCalmly(provider, '确认线下收款', '已收到')
  await expect(provider.getByText('已确认线下收款')).toBeVisible()

  // What the customer was still asked about is over. The refusal is told, and the page catches up.
  await agree(customer, '取消订单')
  await expect(customer.getByRole('dialog', {name: '操作未完成'})).toBeVisible()
  await tap(customer, '好')
  await tapCalmly(customer, '确认服务完成', '确认完成')
  await expect(customer.getByLabel(state('已完成'))).toBeVisible()

  await provider.goto(`/ability-bookings/${canceled.id}`)
  await tap(provider, '取消订单')
  await agree(provider, '取消订单')
  await expect(provider.getByLabel(state('已取消'))).toBeVisible()
  await expect(provider.getByRole('button', {name: '接受预约'})).toHaveCount(0)
  await customer.goto('/abilities')
  await customer.getByRole('tab', {name: '我的预约'}).click()
  await customer.getByRole('radio', {name: '已取消'}).click()
  // Both bookings carry the same schedule, and the assertion tolerates just one match. It
  // therefore also shows that the filter has left out the completed one.
  await expect(customer.getByRole('button', {name: request.schedule})).toContainText('已取消')
})

test('a provider with many bookings finds the next one and writes to its customer', async ({
  open,
  server,
}) => {
  const [customer, provider] = [await server.as('demo2'), await server.as('demo1')]
  const offers: {id: string; title: string}[] = await customer.get('/abilities')
  const id = offers.find(({title}) => title === '掰玉米扛粮食')?.id
  const dayIn = (days: number) => shanghaiDay(Date.now() + days * DAY_MS)
  const book = (days: number, note: string) =>
    customer.post(`/abilities/${id}/bookings`, {
      requestKey: `many-${days}`,
      quantity: '1',
      days: '1',
      schedule: `${dayIn(days)} 上午`,
      note,
    })
  await book(2, '先掰东头那块')
  // Days 30 to 134 make 105 bookings, all later than the one in two days. `days` is also part of
  // the request key, so no two keys are alike.
  for (let days = 30; days < 135; days++) await book(days, '')

  const page = await open('/abilities', 'demo1')
  // It was made first, so it stands behind all the others.
  const next = page.getByRole('button', {name: '李秀兰 · 先掰东头那块'})
  // The list grows as it is scrolled, so one turn of the wheel may not reach the end. Each round
  // scrolls again and looks for 300 milliseconds.
  await expect(async () => {
    await page.mouse.move(200, 500)
    await page.mouse.wheel(0, 20000)
    await expect(next).toBeVisible({timeout: 300})
  }).toPass()
  await expect(next).toContainText(`${dayIn(2)} 上午`)

  // Who booked stays known when the offer has gone.
  await provider.delete(`/abilities/${id}`)
  await visible(page.getByRole('button', {name: '查看完整报名名单与沟通'})).click()
  // `visible` takes the first match, and every booking here is by 李秀兰. The note shows that the
  // soonest one leads this list, although it was made before the others.
  const first = visible(page.getByRole('button', {name: /^李秀兰/}))
  await expect(first).toContainText('先掰东头那块')
  await visible(page.getByRole('button', {name: '联系李秀兰'})).click()
  await expect(page).toHaveURL(/\/messages\//)
})
