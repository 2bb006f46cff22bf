/*
 * Drives contracts through the app's API functions as different accounts: demo1 publishes, demo2
 * takes the work and demo3 is the outsider. actAs decides who sends whatever follows, and a step
 * needs the status that the one before it left, so the calls within a test can't be reordered.
 * Refusals are told apart by their status: 403 for the wrong person, 409 for the wrong moment, 400
 * for unusable input.
 */
import {createWorkCheckin, fetchWorkCheckins} from '@/api/checkins'
import {
  acceptContract,
  approveContract,
  checkinContract,
  createContract,
  disputeContract,
  fetchContract,
  fetchMyContracts,
  fetchPublicContracts,
  settleContract,
  submitContract,
} from '@/api/contracts'
import {fetchNotifications} from '@/api/notifications'
import {actAs, currentServer, useLocalServer} from '@/server/test-device/app'
import {passTime} from '@/server/test-device/pass-time'
import {until} from '@/server/test-device/until'

useLocalServer()

const draft = {
  title: '',
  content: '秋收二十亩玉米，带收割机和拉粮车',
  location: '乐平镇·河湾村',
  phone: '138 0000 0001',
  amount: '3600',
  schedule: '十月初',
  people: '3 人',
  template: 'contract' as const,
}
const isListed = async (id: string) => (await fetchPublicContracts()).some((contract) => contract.id === id)

test('a contract goes from both sides to its settlement', async () => {
  await actAs('demo1')
  const {id} = await createContract(draft)
  await expect(acceptContract(id)).rejects.toMatchObject({status: 403, message: '不能接自己发布的合约。'})

  await actAs('demo2')
  expect(await isListed(id)).toBe(true)
  expect(JSON.stringify(await fetchContract(id))).not.toContain('13800000001')
  expect(await acceptContract(id)).toMatchObject({status: 'accepted', contractorId: 'demo2'})
  // The public list takes waiting jobs and finished examples, so an accepted contract drops out of
  // it.
  expect(await isListed(id)).toBe(false)
  await expect(submitContract(id)).rejects.toMatchObject({status: 409})

  // The chat records the start before it moves the contract; the contracts tab only moves it.
  await createWorkCheckin({kind: 'contract', id, type: 'start', description: '机器到地头了'})
  expect(await fetchContract(id)).toMatchObject({status: 'accepted'})
  expect(await checkinContract(id)).toMatchObject({status: 'working'})
  // toMatchObject also compares the length of an array, so this proves that checkinContract added
  // no second start to the one from the chat.
  expect(await fetchWorkCheckins('contract', id)).toMatchObject([
    {description: '机器到地头了', operatorRole: 'contractor'},
  ])
  await expect(approveContract(id)).rejects.toMatchObject({status: 403})
  expect(await submitContract(id)).toMatchObject({statusText: '待验收'})

  await actAs('demo3')
  expect(await fetchContract(id)).not.toHaveProperty('contractorId', 'demo2')
  await expect(fetchWorkCheckins('contract', id)).rejects.toMatchObject({status: 403})

  await actAs('demo1')
  // demo1 is the right side for this step, so the 409 is about order: the work is submitted but
  // not yet approved.
  await expect(settleContract(id)).rejects.toMatchObject({status: 409})
  expect(await approveContract(id)).toMatchObject({statusText: '尾款等待'})
  expect(await settleContract(id)).toMatchObject({statusText: '已结清'})
  expect((await fetchMyContracts()).published[0]).toMatchObject({id, contractorId: 'demo2'})
})

test('a contract may leave open when it begins and how many people it takes', async () => {
  await actAs('demo1')
  const {schedule, people, ...open} = draft
  expect(await createContract(open as typeof draft)).toMatchObject({status: 'waiting'})
  expect(await createContract({...open, schedule: '', people: ''})).toMatchObject({status: 'waiting'})
})

test('an objection is on record and stops both sides, until the platform lets them go on', async () => {
  await actAs('demo1')
  const {id} = await createContract(draft)
  // Nobody has taken the contract yet, and `waiting` is not among the statuses that an objection
  // may start from.
  await expect(disputeContract(id, '没人来')).rejects.toMatchObject({status: 409})
  await actAs('demo2')
  await acceptContract(id)
  // The contract is `working` from here on. The objection below keeps that as statusBefore, which
  // is where the contract has to return.
  await checkinContract(id)

  await actAs('demo1')
  await expect(disputeContract(id, ' ')).rejects.toMatchObject({status: 400})
  expect(await disputeContract(id, '只收了一半')).toMatchObject({statusText: '异议中'})
  await actAs('demo2')
  await expect(submitContract(id)).rejects.toMatchObject({status: 409})
  expect((await fetchWorkCheckins('contract', id))[0]).toMatchObject({
    checkinType: 'exception',
    description: '只收了一半',
    operatorRole: 'publisher',
  })

  passTime(60 * 60)
  // The scheduled handler puts statusBefore back, here `working`, and notifies both sides. demo2
  // is still signed in, so one notice is expected below, not two.
  await until(async () => (await fetchContract(id)).status === 'working')
  jest.restoreAllMocks()
  const heard = (await fetchNotifications()).filter(({title}) => title === '异议已处理')
  expect(heard).toHaveLength(1)
  expect(await submitContract(id)).toMatchObject({status: 'submitted'})
})

test('what proves a check-in reaches the other side, once, and nobody else', async () => {
  await actAs('demo1')
  const {id} = await createContract(draft)
  await actAs('demo2')
  await acceptContract(id)
  const photo = `${currentServer().origin}/media/uploads/field.jpg`
  const sent = {kind: 'contract', id, type: 'start', description: '到地头了', imageUrls: [photo]} as const
  await createWorkCheckin(sent)
  // The answer got lost, and the phone sends it again.
  await createWorkCheckin(sent)
  await expect(createWorkCheckin({...sent, imageUrls: ['file:///phone/field.jpg']})).rejects.toMatchObject({
    status: 400,
  })
  await actAs('demo1')
  // The array has to match in length, so the repeated send left a single record.
  expect(await fetchWorkCheckins('contract', id)).toMatchObject([{imageUrls: [photo], imageCount: 1}])
  await actAs('demo3')
  await expect(fetchWorkCheckins('contract', id)).rejects.toMatchObject({status: 403})
})
