/*
 * Walks sponsored tasks through the client API against a local server, from purchase, payment and
 * release to claim, review and wallet. Who is acting is shared state: a call goes out as the
 * person whom `actAs` named last, so moving a call across such a line changes its result. `demo1`
 * hosts, and `demo2` buys through `sponsor`. One test makes no API call and checks the arithmetic
 * of `rewardsOf` directly.
 */
import {updateMyProfile} from '@/api/account'
import {createLiveSession, endLiveSession, fetchLiveSessions} from '@/api/live'
import {
  claimLiveTask,
  fetchLiveAssistCampaign,
  fetchLiveAssistCampaigns,
  fetchLiveRoomTasks,
  fetchLiveTaskPackages,
  fetchLiveTaskSummary,
  fetchMyLiveTasks,
  payLiveTaskSponsorship,
  releaseLiveTasks,
  sponsorLiveTasks,
  submitLiveTask,
} from '@/api/live-tasks'
import {fetchLiveTargetRegions} from '@/api/locations'
import {fetchWallet, fetchWalletRecords} from '@/api/wallet'
import {actAs, useLocalServer} from '@/server/test-device/app'
import {passTime} from '@/server/test-device/pass-time'
import {until} from '@/server/test-device/until'
import {rewardsOf, taskPackages} from './live-task-packages'

useLocalServer()
afterEach(() => jest.restoreAllMocks())

const sum = (amounts: number[]) => amounts.reduce((total, amount) => total + amount, 0)

const statusOf = async (room: string, id: string) =>
  (await fetchLiveRoomTasks(room)).find((task) => task.id === id)?.status

/**
 * Leaves the sponsorship unpaid and `demo2` acting, because `sponsor` switches from the host to
 * the buyer.
 */
async function roomWithTasks() {
  await actAs('demo1')
  const {id} = (await createLiveSession('秋梨膏，一锅熬一天')).session
  return {id, ...(await sponsor(id, 1))}
}

/** Buys tasks for one town. */
async function sponsor(id: string, town: number) {
  await actAs('demo2')
  const [offer] = (await fetchLiveTaskPackages()).filter(({rewardTier}) => rewardTier === '2-5')
  const {towns} = await fetchLiveTargetRegions()
  if (!offer || !towns[town]) throw new Error('Nothing to buy')
  // For `mixed`, `targetOf` uses the given codes, and a single town yields its bare name as the
  // summary.
  const sponsorship = await sponsorLiveTasks(id, offer, true, 'mixed', [towns[town].code])
  return {offer, sponsorship}
}

test('a task is bought, released, claimed by one person, reviewed and paid', async () => {
  const {id, offer, sponsorship} = await roomWithTasks()
  await expect(payLiveTaskSponsorship(sponsorship.id, 1)).rejects.toMatchObject({status: 409})
  expect(await fetchLiveTaskSummary(id)).toMatchObject({total: 0, sponsors: []})
  await payLiveTaskSponsorship(sponsorship.id, sponsorship.amount)
  // `demo2` has paid but doesn't host, so releasing is forbidden, and before the release there is
  // nothing to claim.
  await expect(releaseLiveTasks(id)).rejects.toMatchObject({status: 403})
  await expect(claimLiveTask(id)).rejects.toMatchObject({status: 409})

  await actAs('demo1')
  const first = await releaseLiveTasks(id, 3)
  // Asking for more than is left gives the rest: after 3, a request for 5000 releases `taskCount -
  // 3`. Asking once more gives zero, not an error.
  const rest = await releaseLiveTasks(id, 5000)
  expect([first.released, rest.released]).toEqual([3, offer.taskCount - 3])
  expect((first.totalAmount ?? 0) + (rest.totalAmount ?? 0)).toBeCloseTo(offer.rewardBudget)
  expect(await releaseLiveTasks(id)).toEqual({released: 0, taskAmounts: [], totalAmount: 0})
  await expect(claimLiveTask(id)).rejects.toMatchObject({
    status: 403,
    message: '不能领取自己直播间的助农任务。',
  })
  expect(await fetchLiveTaskSummary(id)).toMatchObject({
    available: offer.taskCount,
    sponsors: [{sponsorName: '匿名乡亲', fundingSource: 'user', targetSummary: '大寨镇'}],
  })

  await actAs('demo2')
  const other = await claimLiveTask(id)
  await actAs('demo3')
  const task = await claimLiveTask(id)
  expect(task.id).not.toBe(other.id)
  expect((await claimLiveTask(id)).id).toBe(task.id)
  await expect(submitLiveTask(other.id, '替别人交')).rejects.toMatchObject({status: 409})

  // Read before the answer goes in, because the review runs by itself and could pay before a later
  // reading. The answer is submitted twice, and the balance may still grow by one reward only.
  const before = Number((await fetchWallet()).balanceAmount)
  expect(await submitLiveTask(task.id, '问了怎么存放，主播说开封后放冰箱。')).toEqual({status: 'submitted'})
  await submitLiveTask(task.id, '问了怎么存放，主播说开封后放冰箱。')
  await until(async () => (await statusOf(id, task.id)) === 'completed')
  expect(Number((await fetchWallet()).balanceAmount)).toBeCloseTo(before + task.rewardAmount)
  expect((await fetchWalletRecords())[0]).toMatchObject({
    title: `测试直播助农奖励：${task.title}，未发生真实转账`,
  })
  expect((await fetchMyLiveTasks())[0]).toMatchObject({id: task.id, status: '已完成'})
})

test('an undone task is free again, also outside of the room and after its end', async () => {
  const {id, offer, sponsorship} = await roomWithTasks()
  await payLiveTaskSponsorship(sponsorship.id, sponsorship.amount)
  await actAs('demo1')
  // One task is released by hand, yet `taskCount` are available below: ending the session has to
  // open the rest.
  await releaseLiveTasks(id, 1)
  await endLiveSession(id)

  await actAs('demo3')
  expect((await fetchLiveAssistCampaigns())[0]).toMatchObject({id, available: offer.taskCount})
  const emptyAnswer = await claimLiveTask(id)
  await submitLiveTask(emptyAnswer.id, '……')
  await until(async () => (await statusOf(id, emptyAnswer.id)) === 'available')

  const forgotten = await claimLiveTask(id)
  // The jump has to outlast the claim. The task is then free for others, and its former holder is
  // refused like a stranger.
  passTime(31 * 60)
  await until(async () => (await statusOf(id, forgotten.id)) === 'available')
  await expect(submitLiveTask(forgotten.id, '晚了一步')).rejects.toMatchObject({status: 409})
  expect(await fetchLiveAssistCampaign(id)).toMatchObject({available: offer.taskCount})
})

test('a campaign promises everybody the task that they get', async () => {
  // Who came by SMS has only chosen a village on the map.
  await actAs('demo2')
  await updateMyProfile({homeLocation: ''})
  const {id, sponsorship} = await roomWithTasks()
  // The first purchase was for town 1 and this one is for town 0, so the room holds tasks for two
  // towns, and who is asking decides which one is promised.
  const next = await sponsor(id, 0)
  for (const paid of [sponsorship, next.sponsorship]) await payLiveTaskSponsorship(paid.id, paid.amount)
  await actAs('demo1')
  await endLiveSession(id)

  for (const [person, town] of [
    ['demo2', '乐平镇'],
    ['demo3', '大寨镇'],
  ] as const) {
    await actAs(person)
    const promised = await fetchLiveAssistCampaign(id)
    const {rewardPerTask, instruction, targetSummary} = promised
    expect(targetSummary).toBe(town)
    expect(await claimLiveTask(id)).toMatchObject({rewardAmount: rewardPerTask, instruction, targetSummary})
    // Also once they hold it.
    const {available} = promised
    // `available` was read before the claim: for its holder, the claimed task still counts.
    expect(await fetchLiveAssistCampaign(id)).toMatchObject({rewardPerTask, instruction, available})
  }
})

test.each(taskPackages)('$taskCount tasks of $rewardTier spend their budget exactly', (offer) => {
  // Rewards and `rewardBudget` are in hundredths here, `rewardMin` and `rewardMax` are not: a
  // `rewardMin` of 2 asks for a smallest reward of 200. Both ends of the range must really occur.
  const rewards = rewardsOf(offer)
  expect(rewards).toHaveLength(offer.taskCount)
  expect(sum(rewards)).toBe(offer.rewardBudget)
  expect(Math.min(...rewards)).toBe(offer.rewardMin * 100)
  expect(Math.max(...rewards)).toBe(offer.rewardMax * 100)
})

test('nobody buys tasks for a room that has ended', async () => {
  const {id, offer, sponsorship} = await roomWithTasks()
  await actAs('demo1')
  await endLiveSession(id)
  expect((await fetchLiveSessions()).map((session) => session.id)).not.toContain(id)
  await actAs('demo2')
  // The scope `county` needs no region codes, so it is the ended room that is refused, not the
  // empty list.
  await expect(sponsorLiveTasks(id, offer, false, 'county', [])).rejects.toMatchObject({status: 409})
  await expect(payLiveTaskSponsorship(sponsorship.id, sponsorship.amount)).rejects.toMatchObject({
    status: 409,
  })
})
