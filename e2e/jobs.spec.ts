/*
 * Plays a task and a contract from offer to end, with a page for each side. The offer is posted
 * through the API; one side takes it, and the steps that follow are pressed on one page and, where
 * the other side has to know, looked for on the other. The order is that of the job itself, since
 * each step offers the button for the next.
 */
import type {Page} from '@playwright/test'
import {expect, test} from './app'
import {farmContract} from './farm-contract'
import {agree, openSection, tapCalmly, visible} from './page'

/**
 * Climbs three levels from the title to the element that also holds the status and the button.
 * Another level of nesting in the row would make this point at the wrong one.
 */
const rowOf = (page: Page, title: string) => visible(page.getByText(title)).locator('xpath=../../..')

/**
 * The button asks first, so the question is agreed to before the result is looked for. The new
 * label names the person on this page as the taker.
 */
async function take(page: Page, name: string) {
  await page.getByRole('button', {name}).click()
  await agree(page, '确认接单')
  await expect(page.getByRole('button', {name: '已由我接单'})).toBeVisible()
}

/** A job on the tasks or contracts tab, whose next step stands under its row. */
async function step(page: Page, title: string, label: string, next: string) {
  const row = rowOf(page, title)
  const button = row.getByRole('button', {name: label})
  // Some people tap everything twice. That must not take the next step too, whose button comes up here.
  await button.click({clickCount: 2, delay: 100})
  // Checked after both clicks: had the second one taken the next step, the row would have moved
  // past this status.
  await expect(row).toContainText(next)
}
const state = async (page: Page, title: string, status: string) => {
  // Loads the page anew, so that the status comes from the server and not from what this page
  // remembers.
  await page.reload()
  await expect(rowOf(page, title)).toContainText(status)
}

test('a neighbour finds a task, takes it on and is told that it is done', async ({open, server}) => {
  const title = '帮忙把一箱苹果送到河边邻居家'
  const place = '乐平镇·河湾小区'
  const publisher = await server.as('demo3')
  const task = await publisher.post('/tasks', {
    type: 'help',
    title,
    description: '十二斤苹果，在小区门口取，路上轻拿轻放。',
    pickupLocation: place,
    dropoffLocation: place,
    expectedTime: '今天 16:30 前',
    priceAmount: 30,
    priority: false,
  })

  const runner = await open('/', 'demo2')
  await runner.getByRole('button', {name: '搜索任务、合约和活动'}).click()
  await runner.getByPlaceholder('搜索任务、合约、活动、内容').fill('一箱苹果送到河边')
  await runner.keyboard.press('Enter')
  await visible(runner.getByText(title)).click()
  // The id shows that the search led to the task posted above and not to another one about apples.
  await expect(runner).toHaveURL(new RegExp(`/explore/task/${task.id}`))
  await take(runner, '确认接单')
  await runner.getByText('查看我的任务').click()
  await expect(runner).toHaveURL(/\/tasks$/)
  const owner = await open('/tasks', 'demo3')
  await state(owner, title, '已接单')

  await step(runner, title, '确认已完成服务', '已打卡')
  await state(owner, title, '已打卡')
  // This button carries the title in its name, so no row is needed to tell it from those of other
  // jobs.
  await tapCalmly(owner, `确认线下完成：${title}`, '已完成')
  await expect(rowOf(owner, title)).toContainText('已完成')
  await state(runner, title, '已完成')
})

test('a contract goes from its card to the last payment', async ({open, server}) => {
  const title = '三亩谷子地收割脱粒'
  const publisher = await server.as('demo3')
  await publisher.post(
    '/contracts',
    farmContract({
      title,
      workContent: '三亩谷子地，割倒、脱粒、装袋，送到场院。',
      expectedStartTime: '后天早上',
      peopleNeeded: '3 人',
      amount: 900,
    }),
  )

  const contractor = await open('/', 'demo1')
  await openSection(contractor, '合约')
  // A card's name begins with its title and a comma. The anchor and the comma keep out cards that
  // merely mention the title.
  await contractor.getByRole('button', {name: new RegExp(`^${title}，`)}).click()
  // The details have to cover the tabs before the contract is taken; once it is, the tabs are back
  // with the list of contracts.
  await expect(contractor.getByRole('tab', {name: '动态'})).toHaveCount(0)
  await take(contractor, '确认承接合约')
  await contractor.getByText('查看我的合约').click()
  await expect(contractor.getByRole('tab', {name: '动态'})).toBeVisible()

  const owner = await open('/contracts', 'demo3')
  await step(contractor, title, '确认开工', '开工中')
  await step(contractor, title, '提交完工', '待验收')
  await state(owner, title, '待验收')
  await step(owner, title, '确认线下验收', '尾款等待')
  // The terms name a wait of 7 days for the rest of the money, yet the owner may settle sooner:
  // the status goes from 尾款等待 to 已结清 with no time passing.
  await tapCalmly(owner, `确认已线下结算：${title}`, '已结清')
  await expect(rowOf(owner, title)).toContainText('已结清')
  await state(contractor, title, '已结清')
})
