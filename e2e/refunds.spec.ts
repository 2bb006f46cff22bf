/*
 * Asks for money back on a paid booking and answers as the provider, with demo2 as customer and
 * demo1 as provider. Bookings are made through the API, so the pages start where the refund
 * begins. The first test goes through a part and then the rest, reloading each side before it
 * looks at what the other did. The second hands in a photo whose answer gets lost and counts on
 * the server what arrived.
 */
import type {Page} from '@playwright/test'
import {DAY_MS, shanghaiDay} from '@/api/schema/values/times'
import {expect, type Server, test} from './app'
import {agree, loseAnswers, tapCalmly} from './page'

const PHOTO = 'server/demo/pictures/portrait-01.jpg'
const PROBLEM = '外机没有拆下来清洗，响声还在，希望退一部分。'

/** Asks from the booking's page, with a photo of what went wrong. */
async function ask(page: Page, amount?: string) {
  await page.getByRole('button', {name: '申请退款', exact: true}).click()
  await page.getByRole('radio', {name: '服务质量问题'}).click()
  await page.getByLabel('申请退款说明').fill(PROBLEM)
  const chooser = page.waitForEvent('filechooser')
  await page.getByRole('button', {name: '从相册选择'}).click()
  await (await chooser).setFiles(PHOTO)
  // The photo must be on the server before the request that refers to it is sent.
  await expect(page.getByText('已上传')).toBeVisible()
  // Without an amount the field keeps what the page proposes. After 30 of 100 have gone back, that
  // has to be the remaining 70.
  if (amount) {
    await page.getByLabel('退款金额').fill(amount)
    // The amount is given in whole yuan, since the decimals are added here: "30" is shown as
    // ¥30.00.
    await expect(page.getByText(`申请退回 ¥${amount}.00`)).toBeInViewport()
  }
  await page.getByRole('button', {name: '提交申请'}).click()
  await expect(page.getByText('申请已发送给服务方，等待对方处理。').last()).toBeVisible()
  await page.getByRole('button', {name: '关闭', exact: true}).click()
}

/**
 * Here the amount needs its two decimals, as the dialog's name has them: "30.00", not "30".
 */
async function giveBack(page: Page, amount: string) {
  await page.getByRole('button', {name: '同意退款'}).click()
  await expect(page.getByRole('dialog', {name: `同意退款 ¥${amount}`})).toBeVisible()
  await agree(page, '同意退款')
  await expect(page.getByText('退款已完成').last()).toBeVisible()
}

/** A booking of ¥100 that demo2 has paid and demo1 has accepted. */
async function paidBooking(server: Server) {
  const provider = await server.as('demo1')
  const customer = await server.as('demo2')
  const offer = await provider.post('/abilities', {
    title: '清洗空调外机',
    content: '拆下滤网清洗，顺便加氟',
    location: '',
    phone: '',
    amount: '100',
    publication: {amountUnit: 'total', serviceRadiusMeters: 5000},
  })
  // The key contains the id of the new offer, so bookings made by different tests do not share
  // one.
  const booking = await customer.post(`/abilities/${offer.id}/bookings`, {
    requestKey: `booking of ${offer.id}`,
    quantity: '1',
    days: '1',
    schedule: `${shanghaiDay(Date.now() + DAY_MS)} 晚上`,
    note: '',
  })
  // The order takes its amount from the booking, so both agree however the server reckons the
  // price.
  const order = await customer.post('/payment-orders', {
    bizType: 'ability_booking',
    bizId: booking.id,
    amount: booking.amount,
  })
  await customer.post(`/payment-orders/${order.id}/mock-result`, {result: 'success'})
  // Accepted after the payment has succeeded. The order of these calls brings the booking to the
  // state that the tests start from.
  await provider.post(`/ability-bookings/${booking.id}/confirm`)
  return {id: booking.id as string, customer}
}

test('a customer gets a part of the money back, and the rest later', async ({open, server}) => {
  const booking = await paidBooking(server)
  const asking = await open(`/ability-bookings/${booking.id}`, 'demo2')
  await ask(asking, '30')

  const answering = await open(`/ability-bookings/${booking.id}`, 'demo1')
  await answering.getByRole('button', {name: '图片凭证 1'}).click()
  const photo = answering.getByRole('dialog').locator('img')
  // The width is 0 until the picture has loaded and stays 0 if it is broken, so it is asked for
  // repeatedly.
  await expect.poll(() => photo.evaluate((image: HTMLImageElement) => image.naturalWidth)).toBeGreaterThan(0)
  await answering.getByRole('button', {name: '关闭', exact: true}).click()
  await giveBack(answering, '30.00')

  await asking.reload()
  await expect(asking.getByText('已部分退款').first()).toBeVisible()
  await expect(asking.getByLabel('退款进度：退款已完成')).toBeVisible()
  await ask(asking)
  await answering.reload()
  await giveBack(answering, '70.00')
  await asking.reload()
  await expect(asking.getByText('已退款').first()).toBeVisible()
  // 30 and 70 make up the whole 100, so nothing is left to ask for.
  await expect(asking.getByRole('button', {name: '申请退款', exact: true})).toBeHidden()
})

test('a photo for a refund is handed in once, however often the answer gets lost', async ({open, server}) => {
  const {id, customer} = await paidBooking(server)
  const address = `/ability-bookings/${id}/refund`
  const request = {
    amount: '100',
    reason: PROBLEM,
    reasonType: 'other',
    noEvidenceNote: '',
    platformHelp: false,
  }
  // This first request has no photo, so evidence found later can come from the page alone.
  await customer.post(address, {...request, requestKey: 'refund', assetIds: [], messageIds: []})

  const page = await open(`/ability-bookings/${id}`, 'demo2')
  await page.getByRole('button', {name: '补充凭证'}).click()
  await page.getByLabel(/说明$/).fill(PROBLEM)
  const chooser = page.waitForEvent('filechooser')
  await page.getByRole('button', {name: '从相册选择'}).click()
  await (await chooser).setFiles(PHOTO)
  await expect(page.getByText('已上传')).toBeVisible()
  // Leaves the half-filled form and comes back to it, and the words must still be there.
  await tapCalmly(page, '关闭', '返回探索', '继续编辑', '补充凭证')
  await expect(page.getByLabel(/说明$/)).toHaveValue(PROBLEM)
  await loseAnswers(page, '**/supplements')
  const submit = page.getByRole('button', {name: /^提交/})
  await submit.click()
  await page.getByRole('button', {name: '好', exact: true}).click()
  // From here on answers arrive again, so the second submit can end and close the form.
  await page.unroute('**/supplements')
  await submit.click()
  await expect(submit).toBeHidden()
  const {evidence, events} = await customer.get(address)
  // Submitted twice, yet there is one photo and one supplement: the repeated request must be
  // recognised as the same.
  expect(evidence).toHaveLength(1)
  expect(events.map(({action}: {action: string}) => action)).toEqual(['request', 'supplement'])
})
