/*
 * Runs the client calls for sponsored packages against a local server, switching between three
 * accounts to see what each may do. The first test takes one campaign from preview to a paid
 * reward, the second lets a claim lapse, and the last sends drafts that are refused. Approval and
 * expiry come through the schedule, so the tests wait for their effect before going on.
 */
import {
  claimHometownTask,
  fetchHometownCampaign,
  fetchHometownCampaigns,
  fetchMyHometownCampaigns,
  fetchMyHometownTasks,
  generateHometownPreview,
  payHometownCampaign,
  submitHometownTask,
} from '@/api/hometown'
import {fetchWallet} from '@/api/wallet'
import {actAs, useLocalServer} from '@/server/test-device/app'
import {passTime} from '@/server/test-device/pass-time'
import {until} from '@/server/test-device/until'

useLocalServer()

/**
 * One entry holds three places with two different separators, so the preview also shows the
 * splitting.
 */
const draft = {
  targetScope: 'town' as const,
  regionCodes: ['西岭村、东风村 石桥镇'],
  taskCount: 10,
  rewardMin: 1.5,
  rewardMax: 1.5,
  theme: '助农推广任务包',
  anonymous: false,
  blessing: '愿每一位辛勤的你，收获满满',
}

const balance = async () => Number((await fetchWallet()).balanceAmount)

test('a campaign is previewed, paid and worked on, and its tasks earn money', async () => {
  await actAs('demo1')
  const {id, totalAmount = 0, ...preview} = await generateHometownPreview(draft)
  expect({...preview, totalAmount}).toMatchObject({
    title: '西岭村等地助农推广任务包',
    targetSummary: '西岭村、东风村、石桥镇',
    rewardBudget: 15,
    serviceFee: 3,
    totalAmount: 18.3,
  })
  expect(await fetchHometownCampaigns()).not.toContainEqual(expect.objectContaining({id}))
  // Rewards of 15 and a service fee of 3 make 18, but the total is 18.3, so this payment is
  // refused.
  await expect(payHometownCampaign(id, 18)).rejects.toMatchObject({status: 409})

  await actAs('demo2')
  await expect(fetchHometownCampaign(id)).rejects.toMatchObject({status: 404})
  // Reading hides the draft with a 404, while claim looks at payment before it looks at the user,
  // hence 409.
  await expect(claimHometownTask(id)).rejects.toMatchObject({status: 409})
  await expect(payHometownCampaign(id, totalAmount)).rejects.toMatchObject({status: 404})

  await actAs('demo1')
  await payHometownCampaign(id, totalAmount)
  await expect(payHometownCampaign(id, totalAmount)).rejects.toMatchObject({status: 409})
  expect((await fetchMyHometownCampaigns())[0]).toMatchObject({id, available: 10, status: '进行中'})
  await expect(claimHometownTask(id)).rejects.toMatchObject({status: 403})

  await actAs('demo2')
  const task = await claimHometownTask(id)
  expect(await claimHometownTask(id)).toEqual(task)
  // Still 10 for the holder, whose own claim counts as available; demo3 sees 9 below.
  expect((await fetchHometownCampaign(id)).available).toBe(10)
  expect((await fetchMyHometownTasks())[0]).toEqual(task)
  await actAs('demo3')
  expect((await fetchHometownCampaign(id)).available).toBe(9)
  await expect(submitHometownTask(task.id, '我来交')).rejects.toMatchObject({status: 409})

  await actAs('demo2')
  const before = await balance()
  await expect(submitHometownTask(task.id, ' \n')).rejects.toMatchObject({status: 400})
  await submitHometownTask(task.id, '拍了西岭村的梨，发在村里的群。')
  // Sent again, as by a phone that missed the answer; the balance may still rise by one reward
  // only.
  await submitHometownTask(task.id, '拍了西岭村的梨，发在村里的群。')
  await until(async () => (await balance()) > before)
  expect(await balance()).toBeCloseTo(before + 1.5, 5)
  const {tasks = [], completed} = await fetchHometownCampaign(id)
  expect([completed, tasks[0]?.status]).toEqual([1, 'settled'])
})

test('the last task goes to one person, and is free again when the claim runs out', async () => {
  // Needs a paid campaign with exactly one available task on the server.
  const last = async () => (await fetchHometownCampaigns()).find(({available}) => available === 1)
  await actAs('demo2')
  const {id = ''} = (await last()) ?? {}
  const task = await claimHometownTask(id)
  await actAs('demo3')
  expect((await fetchHometownCampaign(id)).available).toBe(0)
  await expect(claimHometownTask(id)).rejects.toMatchObject({
    status: 409,
    message: '来晚了一步，本轮任务已经抢完了。',
  })

  passTime(24 * 60 * 60)
  await until(async () => (await fetchHometownCampaign(id)).available > 0)
  jest.restoreAllMocks()
  await claimHometownTask(id)
  await actAs('demo2')
  // demo3 has taken the only free task, so it now carries another user's id and the late proof is
  // refused.
  await expect(submitHometownTask(task.id, '刚做完')).rejects.toMatchObject({status: 409})
})

// Each change replaces fields of an otherwise valid draft, so it alone causes the 400. 1.005 yuan
// is not a whole number of hundredths.
test.each([
  {regionCodes: [' ']},
  {taskCount: 0},
  {rewardMin: 0, rewardMax: 0},
  {rewardMin: 1.005, rewardMax: 1.005},
])('a package like %j is not prepared', async (change) => {
  await actAs('demo1')
  await expect(generateHometownPreview({...draft, ...change})).rejects.toMatchObject({status: 400})
})
