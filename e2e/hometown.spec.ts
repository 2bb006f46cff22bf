/*
 * Runs a package of tasks from both sides: a sponsor creates and pays for it, and a neighbour,
 * sent to the address the sponsor ended on, claims a task, hands in proof and is paid. The reward
 * is measured at the wallet through the API, as the difference to a balance read before the proof
 * goes in.
 */
import {expect, test} from './app'
import {tapCalmly, visible} from './page'

test('a package of small tasks is paid for, claimed, proved and rewarded', async ({open, server}) => {
  const sponsor = await open('/hometown/create', 'demo1')
  const pay = sponsor.getByRole('button', {name: /任务包并支付/})
  await pay.click()
  await expect(pay).toContainText('确认任务包并支付')
  // Who taps on has paid nothing unasked, nor answered a question that came up under the finger.
  const tappedOn = sponsor.waitForFunction(() => {
    // Returning false makes the wait look again. The first match is the outermost element with
    // exactly this text, and it is clicked in the same moment it is found.
    const buttons = [...document.querySelectorAll<HTMLElement>('[role="dialog"] *')]
    const answer = buttons.find(({textContent}) => textContent === '确认支付')
    answer?.click()
    return answer !== undefined
  })
  await pay.click()
  await tappedOn
  // The question still stands although its answer was clicked at once, so a tap that comes this
  // early doesn't pay.
  const question = sponsor.getByRole('dialog', {name: '支付 ¥183.00？'})
  await expect(question).toContainText('投放到：西岭村、东风村、石桥镇')
  await tapCalmly(sponsor, '确认支付')
  await expect(sponsor.getByText('任务包已发起')).toBeVisible()
  await sponsor.keyboard.press('Enter')
  const address = new URL(sponsor.url()).pathname
  expect(address).toMatch(/^\/hometown\/.{8}/)

  const neighbour = await open(address, 'demo2')
  async function claim() {
    await neighbour.getByRole('button', {name: '抢助农任务'}).click()
    await expect(neighbour.getByText('抢单成功')).toBeVisible()
    await neighbour.keyboard.press('Enter')
  }
  await claim()
  const submit = neighbour.getByRole('button', {name: /提交审核/})
  await expect(submit).toBeDisabled()
  const proof = neighbour.getByLabel('完成记录')
  await proof.fill('已经转给村里三个群，截图都留着。')
  // Back to read once more what the task is about.
  await neighbour.goBack()
  // Claiming a second time must work for the same person and bring back the proof they had begun.
  await claim()
  await expect(proof).toHaveValue('已经转给村里三个群，截图都留着。')
  // Read before the submission, or the reward might already be in it and the difference would stay
  // zero.
  const before = await (await server.as('demo2')).get('/wallet')
  await submit.click()
  await expect(neighbour.getByText('已提交')).toBeVisible()
  await neighbour.keyboard.press('Enter')
  await expect(visible(neighbour.getByText('我参与的助农任务'))).toBeVisible()

  const reward = async () => {
    const wallet = await (await server.as('demo2')).get('/wallet')
    return Number(wallet.balanceAmount) - Number(before.balanceAmount)
  }
  // Polled, as the money may arrive a little after the page says that the proof was handed in.
  await expect.poll(reward).toBeGreaterThan(0)
})
