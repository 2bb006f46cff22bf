/*
 * Follows bookings between neighbours, from the calendar through payment and acceptance to the
 * end, and one for an offer that disappears. Customer and provider are separate browser contexts
 * on one server, and `server.as` changes prices or offers behind a page's back. The steps build on
 * each other: the price, the chosen day and the booking made early on are what the later checks
 * look for. The server outlives a single test, so a changed price stays changed for the tests
 * after it.
 */
import {expect, test} from './app'
import {loseAnswers, openSection, tap, tapCalmly, visible} from './page'

test('two neighbours take a booking from the calendar to its end', async ({open, server}) => {
  const customer = await open('/', 'demo2')
  await openSection(customer, '能力')
  const offer = visible(customer.getByRole('button', {name: /^掰玉米扛粮食，/}))
  await offer.click()
  await tap(customer, '立即预订')
  await tap(customer, '增加预约人数')
  await customer.getByLabel('预约天数', {exact: true}).fill('1.5')
  await tap(customer, '下个月')
  // Going on to the next month keeps the 15th in the future on whatever day the test runs. Its
  // label and the half of the day together pick this booking out of the lists later on.
  const day = customer.getByRole('button', {name: /-15$/})
  const schedule = `${await day.getAttribute('aria-label')} 下午`
  await day.click()
  await customer.getByRole('radio', {name: '下午'}).click()
  // Two people for 1.5 days make three days of work, at ¥150 each.
  await expect(customer.getByText('¥450.00')).toBeVisible()
  // What is pasted may be longer than a note.
  await tap(customer, '添加备注（选填）')
  const note = customer.getByLabel('预约备注')
  // Eight characters eighty times are 640, so the field has to cut them to 500.
  await note.fill('自带手套和麻袋。'.repeat(80))
  await expect(customer.getByText('500/500')).toBeVisible()
  await note.fill('自带手套和麻袋。')

  // Meanwhile it has become dearer. Nobody is booked for more than they have read.
  const id = new URL(customer.url()).pathname.split('/').at(-1)
  // The open page still shows the old price. Three days at ¥160 are the ¥480 that the customer is
  // asked to read before booking again.
  await (await server.as('demo1')).patch(`/abilities/${id}`, {amount: '160'})
  await tap(customer, '确认预约')
  await expect(customer.getByText('现在一共 ¥480.00，请核对后再预约')).toBeVisible()
  await tap(customer, '好')
  await expect(customer.getByText('¥480.00', {exact: true})).toBeVisible()

  // The booking arrives, but its answer doesn't: the same one goes out again and is counted once.
  await loseAnswers(customer, '**/bookings')
  await tap(customer, '确认预约')
  await expect(customer.getByRole('alert')).toContainText('重试将继续提交原预约信息')
  // While a booking's fate is unknown the form is locked, since a retry must repeat the same
  // booking and not a changed one.
  await expect(customer.getByRole('button', {name: '增加预约人数'})).toBeDisabled()
  await customer.unroute('**/bookings')
  // It waits for who leaves the page and comes back.
  await expect(customer.getByRole('button', {name: '重试预约'})).toBeEnabled()
  await tap(customer, '关闭', '返回')
  await offer.click()
  await tap(customer, '有一次预约还没发出去，点这里重试')
  await expect(customer.getByLabel('预约天数', {exact: true})).toHaveValue('1.5')
  await tap(customer, '重试预约')
  await expect(customer).toHaveURL(/\/ability-bookings\//)
  const made: {schedule: string}[] = await (await server.as('demo2')).get('/ability-bookings?role=mine')
  // Only this day and half-day are counted, as the account may have other bookings. Two here would
  // mean that the retry was taken for a new one.
  expect(made.filter((booking) => booking.schedule === schedule)).toHaveLength(1)

  const state = (word: string) => `预约状态：${word}`
  await tapCalmly(customer, '模拟支付（测试）', '继续测试')
  await expect(customer.getByLabel(state('待确认'))).toBeVisible()
  await expect(customer.getByText('测试支付成功 · 未真实扣款')).toBeVisible()

  const provider = await open('/abilities', 'demo1')
  const row = visible(provider.getByRole('button', {name: schedule}))
  await expect(row).toContainText('待确认')
  await row.click()
  await tap(provider, '接受预约')
  await expect(provider.getByLabel(state('预约已确认'))).toBeVisible()
  await provider.goBack()
  await expect(row).toContainText('预约已确认')

  await customer.reload()
  await tapCalmly(customer, '确认服务完成', '确认完成')
  await expect(customer.getByLabel(state('已完成'))).toBeVisible()
  await row.click()
  await expect(provider.getByLabel(state('已完成'))).toBeVisible()

  // What was agreed on stays, whatever the offer costs by now.
  await (await server.as('demo1')).patch(`/abilities/${id}`, {amount: '170'})
  // The offer has cost 150, 160 and 170 by now; the card in the conversation must show the 160
  // that was booked.
  await tap(customer, '联系服务方')
  await expect(customer.getByRole('button', {name: /^预约订单，/})).toContainText('¥160')
})

test('an offer that is withdrawn while somebody reads it says so', async ({open, server}) => {
  const provider = await server.as('demo3')
  // An offer made for this test alone can be withdrawn without taking one away from the others.
  const {id} = await provider.post('/abilities', {
    title: '磨刀磨剪子',
    content: '菜刀、剪子、镰刀都磨。',
    location: '',
    phone: '',
    amount: '10',
    publication: {serviceRadiusMeters: 5000},
  })
  const page = await open(`/abilities/${id}`, 'demo2')
  await tap(page, '立即预订', '下个月')
  await page.getByRole('button', {name: /-15$/}).tap()
  await page.getByRole('radio', {name: '上午'}).tap()
  // Withdrawn after the form is filled in and before it is sent, so the page learns of it from the
  // refusal.
  await provider.post(`/abilities/${id}/visibility`, {published: false})
  await tap(page, '确认预约')
  await expect(page.getByText('这项服务已下架，暂时不能预约。')).toBeVisible()
  await tap(page, '关闭')
  await expect(page.getByRole('button', {name: '已下架'})).toBeDisabled()
})
