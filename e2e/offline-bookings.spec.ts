import {expect, test} from './app'
import {tap, tapCalmly} from './page'

test.use({paymentMode: 'offline'})

test('neighbours settle a booking between themselves, and call another one off', async ({open, server}) => {
  const customerCalls = await server.as('demo2')
  const offers: {id: string; title: string}[] = await customerCalls.get('/abilities')
  const offer = offers.find(({title}) => title === '掰玉米扛粮食')
  const day = new Date(Date.now() + 10 * 24 * 60 * 60 * 1000).toISOString().slice(0, 10)
  const request = {quantity: '2', days: '1', schedule: `${day} 上午`, note: ''}
  const book = (requestKey: string) =>
    customerCalls.post(`/abilities/${offer?.id}/bookings`, {...request, requestKey})
  const [settled, canceled] = [await book('settled'), await book('canceled')]
  const state = (word: string) => `预约状态：${word}`

  const customer = await open(`/ability-bookings/${settled.id}`, 'demo2')
  await expect(customer.getByLabel(state('待确认'))).toBeVisible()
  await tap(customer, '取消订单')
  const provider = await open(`/ability-bookings/${settled.id}`, 'demo1')
  await tap(provider, '接受预约')
  await tapCalmly(provider, '确认线下收款', '已收到')
  await expect(provider.getByText('已确认线下收款')).toBeVisible()

  // What the customer was still asked about is over. The refusal is told, and the page catches up.
  await customer.getByRole('dialog').getByRole('button', {name: '取消订单'}).click()
  await expect(customer.getByRole('dialog', {name: '操作未完成'})).toBeVisible()
  await tap(customer, '好')
  await tapCalmly(customer, '确认服务完成', '确认完成')
  await expect(customer.getByLabel(state('已完成'))).toBeVisible()

  await provider.goto(`/ability-bookings/${canceled.id}`)
  await tap(provider, '取消订单')
  await provider.getByRole('dialog').getByRole('button', {name: '取消订单'}).click()
  await expect(provider.getByLabel(state('已取消'))).toBeVisible()
  await expect(provider.getByRole('button', {name: '接受预约'})).toHaveCount(0)
  await customer.goto('/abilities')
  await customer.getByRole('tab', {name: '我的预约'}).click()
  await customer.getByRole('radio', {name: '已取消'}).click()
  await expect(customer.getByRole('button', {name: request.schedule})).toContainText('已取消')
})
