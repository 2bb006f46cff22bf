/*
 * Follows jobs through the chat of their two sides, from the start of the work to its confirmed
 * end, a dispute or a cancellation. Jobs are mostly set up through the server's API, and then one
 * page for the taker and one for the publisher show whether a step on one side reaches the other.
 * Requests are cut off or lose their answers on purpose, and the records on the server are counted
 * to see that a repeated press adds nothing and a new statement is kept. The routes that do this
 * have to be lifted before the step that is meant to succeed.
 */
import type {Page} from '@playwright/test'
import {DAY_MS, readTime, shanghaiDay} from '@/api/schema/values/times'
import {expect, test} from './app'
import {farmContract} from './farm-contract'
import {agree, loseAnswers, tap, tapCalmly, visible} from './page'

// Photos are drawn anew and sent, and the other side looks again only every few seconds.
test.slow()

const photo = 'server/demo/pictures/scene-apple-picking.jpg'

/** The chat of a job, as somebody finds it who took it on or gave it away. */
async function openChat(page: Page, title: string) {
  await visible(page.getByRole('button', {name: `打开${title}的消息`})).tap()
  await visible(page.getByRole('button', {name: /进度$/})).tap()
  // Callers go straight on to the buttons of the job, so this returns only once they can be seen.
  await expect(page.getByRole('button', {name: '阶段记录'})).toBeVisible()
}

/** Begins a check-in with a photo. Its sheet is still open. */
async function fillCheckin(page: Page, action: string, note: string) {
  await tap(page, action)
  await page.getByLabel('阶段说明').fill(note)
  const choosing = page.waitForEvent('filechooser')
  await tap(page, '照片')
  await (await choosing).setFiles(photo)
  // The number in the button shows that the photo has been taken in; submitting earlier could
  // leave it out.
  await expect(page.getByRole('button', {name: '照片 (1)'})).toBeVisible()
}

/**
 * Matches the whole text, so 已取消 alone wouldn't find 已取消，不用再做. Hidden copies are sorted out before
 * the first is taken, as a hidden one might come first.
 */
const stands = (page: Page, status: string) =>
  expect(page.getByText(status, {exact: true}).filter({visible: true}).first()).toBeVisible()

test('a task goes to its end in the chat of its two sides, with photos as proof', async ({open, server}) => {
  const publisher = await server.as('demo3')
  const title = '帮忙把一车柴火码齐'
  const place = '大寨镇·金石坡村'
  const task = await publisher.post('/tasks', {
    type: 'help',
    title,
    description: '柴火堆在院门口，码到南墙根。',
    pickupLocation: place,
    dropoffLocation: place,
    expectedTime: '今天下午',
    priceAmount: 40,
    priority: false,
  })
  const taker = await open(`/explore/task/${task.id}`, 'demo2')
  await tap(taker, '确认接单')
  await agree(taker, '确认接单')
  await expect(taker.getByRole('button', {name: '已由我接单'})).toBeVisible()

  await taker.goto('/messages')
  await openChat(taker, title)
  const owner = await open('/messages', 'demo3')
  await openChat(owner, title)
  // Until the work has begun, the next step is the taker's, and the publisher has nothing to
  // press.
  await expect(owner.getByRole('button', {name: '等待对方操作', exact: true})).toBeDisabled()

  await fillCheckin(taker, '开始服务', '到了，先码大的')
  // The task has begun, though the answers get lost. Pressing again must not hand it in.
  await loseAnswers(taker, '**/api/checkins')
  await tap(taker, '确认打卡', '好')
  await stands(taker, '进行中')
  await taker.unroute('**/api/checkins')
  await tap(taker, '确认打卡')
  await expect(taker.getByLabel('阶段说明')).toBeHidden()
  await stands(taker, '进行中')
  // The other side hears of it without doing anything.
  await stands(owner, '进行中')
  await tap(owner, '阶段记录')
  await expect(owner.getByText('到了，先码大的')).toBeVisible()
  await tap(owner, '查看第1张照片')
  // Until the whole one has come, a smaller one lies in its place.
  await expect(visible(owner.getByRole('img', {name: '放大预览图片'}))).toBeVisible()
  await tap(owner, '关闭图片预览', '关闭')

  // The next day is put on record, and the work goes on.
  await tap(taker, '现场打卡')
  await taker.getByLabel('阶段说明').fill('码了一半，明天接着来')
  // Closing the sheet with words in it brings a question, and 继续编辑 must lead back to the sheet, or
  // 确认打卡 could not be pressed.
  await tap(taker, '关闭', '继续编辑', '确认打卡')
  await expect(taker.getByLabel('阶段说明')).toBeHidden()
  await stands(taker, '进行中')

  await tap(taker, '完成服务')
  await taker.getByLabel('阶段说明').fill('码齐了')
  await tap(taker, '确认打卡')
  await tapCalmly(owner, '确认任务完成', '已完成')
  await stands(owner, '双方已完成确认')
  await stands(taker, '双方已完成确认')
  await owner.goto('/tasks')
  // Climbs three elements from the title to the card that also holds the status. One more wrapper
  // in the markup would break this path.
  await expect(visible(owner.getByText(title)).locator('xpath=../../..')).toContainText('已完成')
})

test('a contract survives a weak signal at every step', async ({open, server}) => {
  const publisher = await server.as('demo3')
  const title = '坡地连片清灌木'
  const contract = await publisher.post(
    '/contracts',
    farmContract({
      title,
      workContent: '十亩坡地，灌木清到地头。',
      scale: '10 亩',
      amount: 1200,
    }),
  )
  // Taking the job on is not what is tested here, so it goes through the API.
  await (await server.as('demo2')).post(`/contracts/${contract.id}/accept`)
  const taker = await open('/messages', 'demo2')
  await openChat(taker, title)

  // The photo does not get through: the sheet keeps what was chosen.
  const submitWithout = async (address: string, told: string) => {
    await taker.route(address, (route) => route.abort())
    await tap(taker, '确认打卡')
    await expect(taker.getByText(told)).toBeVisible()
    await taker.unroute(address)
    await tap(taker, '好')
  }
  await fillCheckin(taker, '确认开工', '人和机器都到了')
  await submitWithout('**/media/uploads', '提交失败')
  await expect(taker.getByRole('button', {name: '照片 (1)'})).toBeVisible()
  // The check-in gets through, but not the step after it.
  await submitWithout(`**/contracts/${contract.id}/checkins`, '还没有收到答复')
  await tap(taker, '确认打卡')
  await stands(taker, '进行中')
  // Three presses leave one record: the first failed at the photo, the second wrote the check-in
  // but not its step, and the third caught up on the step without a second check-in.
  expect(
    await (await server.as('demo2')).get(`/checkins?bizType=contract&bizId=${contract.id}`),
  ).toHaveLength(1)

  // What was done today is put on record, and the work goes on.
  await tap(taker, '现场打卡')
  await taker.getByLabel('阶段说明').fill('清了两亩，明天接着来')
  await tap(taker, '确认打卡')
  await expect(taker.getByLabel('阶段说明')).toBeHidden()
  await stands(taker, '进行中')

  await tap(taker, '提交完工')
  await taker.getByLabel('阶段说明').fill('清完了')
  const step = `**/contracts/${contract.id}/submit`
  await taker.route(step, (route) => route.abort())
  await tap(taker, '确认提交完工')
  await expect(taker.getByText('还没有收到答复')).toBeVisible()
  // Nobody has to prove it again after the app was closed.
  await taker.unroute(step)
  await taker.goto('/messages')
  await openChat(taker, title)
  // This time neither a note nor a photo is given; the check-in sent before the app was closed has
  // to be enough.
  await tapCalmly(taker, '提交完工')
  // Nothing is settled yet, and the one who waits reads what for.
  await stands(taker, '确认验收')
  const owner = await open('/messages', 'demo3')
  await openChat(owner, title)
  await tap(owner, '查看任务信息')
  await expect(owner.getByText('由双方线下结算')).toBeVisible()
  await tap(owner, '关闭任务详情', '确认验收')
  await tapCalmly(owner, '确认结算完成', '已结清')
  await stands(owner, '双方已完成确认')
  await stands(taker, '双方已完成确认')
})

test('what somebody says once more is heard, though its first time got no answer', async ({open, server}) => {
  const title = '院墙抹一遍灰'
  const place = '大寨镇·金石坡村'
  const publisher = await server.as('demo3')
  const {id} = await publisher.post('/tasks', {
    type: 'help',
    title,
    description: '三面墙，两三天抹完。',
    pickupLocation: place,
    dropoffLocation: place,
    expectedTime: '今天起',
    priceAmount: 300,
    priority: false,
  })
  const worker = await server.as('demo2')
  await worker.post(`/tasks/${id}/accept`)
  // The first of the records counted below.
  await worker.post(`/tasks/${id}/checkins`, {checkinType: 'start'})
  const taker = await open('/messages', 'demo2')
  await openChat(taker, title)

  const records = () => worker.get(`/checkins?bizType=task&bizId=${id}`)
  // Uses the same words each time, so the text can't be what tells a new arrival from a repeated
  // one.
  const arrive = async () => {
    await tapCalmly(taker, '现场打卡')
    await taker.getByLabel('阶段说明').fill('到了')
    await tap(taker, '确认打卡')
  }
  await loseAnswers(taker, '**/api/checkins')
  await arrive()
  await tapCalmly(taker, '好', '关闭')
  // The sheet is given up although the server has the check-in, so the page has no unfinished
  // entry left to repeat.
  await agree(taker, '放弃')
  await taker.unroute('**/api/checkins')
  // The next morning comes before a day is over.
  await taker.clock.setSystemTime(readTime(`${shanghaiDay(Date.now() + DAY_MS)}T00:00`))
  await arrive()
  await expect(taker.getByLabel('阶段说明')).toBeHidden()
  // The start, the arrival whose answer got lost and the one of the next morning. Had the last
  // been taken for a repeat, there would be two.
  expect(await records()).toHaveLength(3)

  const object = async () => {
    await tapCalmly(taker, '提出异议')
    await taker.getByLabel('异议说明').fill('没有人给我开门')
    await tap(taker, '确认提出异议')
    await expect(taker.getByLabel('异议说明')).toBeHidden()
    // Asked of the server, because the page may not have received the answer to its objection.
    expect((await worker.get(`/tasks/${id}`)).status).toBe('dispute')
  }
  await loseAnswers(taker, '**/api/checkins')
  await object()
  await taker.unroute('**/api/checkins')
  // The task has to be seen at work again first, or the dispute found after the second objection
  // could be left over from the first.
  await stands(taker, '进行中')
  await object()
  // Three from before and one for each objection, though both used the same words.
  expect(await records()).toHaveLength(5)
})

test("who can't come gives the work back, and its publisher can look for somebody else", async ({
  open,
  server,
}) => {
  const title = '河滩地起土豆'
  const publisher = await server.as('demo3')
  const work = {title, workContent: '三亩土豆，起出来装袋。', amount: 600}
  const contract = await publisher.post('/contracts', farmContract(work))
  await (await server.as('demo2')).post(`/contracts/${contract.id}/accept`)
  const owner = await open('/messages', 'demo3')
  await openChat(owner, title)
  const taker = await open('/messages', 'demo2')
  await openChat(taker, title)

  // Before the work has begun, an objection cancels the contract at once instead of opening a
  // dispute, and the sheet says so beforehand.
  await tap(taker, '提出异议')
  await expect(taker.getByText(/提交后就取消/)).toBeVisible()
  await taker.getByLabel('异议说明').fill('腰扭了，来不了')
  await tap(taker, '确认提出异议')
  await stands(taker, '已取消，不用再做')
  await expect(taker.getByRole('button', {name: '现场打卡'})).toBeDisabled()
  await stands(owner, '已取消，可以重新发布')
  await owner.goto('/contracts')
  await expect(visible(owner.getByText(title)).locator('xpath=../../..')).toContainText('已取消')
})

test('two people point at a booking and at an offer in their chat', async ({open}) => {
  const customer = await open('/messages/chat-demo1_demo2', 'demo1')
  await tap(customer, '添加图片、视频或文件', '订单')
  await customer.getByRole('button', {name: /^发送订单卡片：红白喜事掌勺/}).tap()
  await expect(customer.getByRole('link', {name: '查看预约：红白喜事掌勺'})).toContainText('待支付')
  await tap(customer, '添加图片、视频或文件', '能力集')
  await customer.getByRole('tab', {name: '对方的能力'}).tap()
  await tap(customer, '发送能力卡片：红白喜事掌勺')

  const cook = await open('/messages/chat-demo1_demo2', 'demo2')
  // The newest card is meant, as the chat may hold older ones for the same ability.
  const offer = cook.getByRole('link', {name: '查看能力：红白喜事掌勺'}).last()
  await offer.waitFor()
  await expect(offer).toContainText('能力咨询')
  await offer.tap()
  await expect(cook).toHaveURL(/\/abilities\//)
})
