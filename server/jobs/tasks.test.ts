/*
 * Drives tasks through the app's API functions, with demo1 as publisher, demo2 as taker and demo3
 * mostly as a stranger. The first tests follow a task through its statuses, including objections
 * and repeated sends; the later ones look at what the lists show: refused drafts, searchable
 * titles, file addresses and distances. actAs stays in force until the next call of it, so each
 * request belongs to the account named last.
 */
import {chatAssist} from '@/api/assistant'
import {updateMyProfile} from '@/api/account'
import {createWorkCheckin, fetchWorkCheckins} from '@/api/checkins'
import {fetchPublicContracts} from '@/api/contracts'
import {sendLandChange} from '@/api/land'
import {fetchConversations} from '@/api/messages'
import {fetchNotifications} from '@/api/notifications'
import {
  acceptTask,
  checkinTask,
  completeTask,
  createTask,
  fetchHome,
  fetchMyTasks,
  fetchTask,
} from '@/api/tasks'
import {countyVillages} from '@/api/schema/land/land-villages'
import {DAY_MS} from '@/api/schema/values/times'
import {actAs, currentServer, useLocalServer} from '@/server/test-device/app'

useLocalServer()

const draft = {
  title: '',
  content: '帮忙把一箱苹果送到河边邻居家',
  location: '乐平镇·河湾小区',
  phone: '',
  amount: '30',
  schedule: '',
  people: '',
  template: 'transport' as const,
}

test('a task goes from its publisher to its taker and back', async () => {
  await actAs('demo1')
  const {id} = await createTask(draft)
  await expect(acceptTask(id)).rejects.toMatchObject({status: 403, message: '不能接自己发布的任务。'})

  await actAs('demo2')
  const {normalTasks} = await fetchHome('昔阳县')
  expect(normalTasks[0]).toMatchObject({id, title: draft.content, price: '30.00', statusText: '待接单'})
  expect(await acceptTask(id)).toMatchObject({status: 'accepted', runnerId: 'demo2'})
  // takeStep looks at the side before the status, so the taker gets 403 here, while the publisher
  // gets 409 below for being too early.
  await expect(completeTask(id)).rejects.toMatchObject({status: 403})

  await actAs('demo3')
  await expect(acceptTask(id)).rejects.toMatchObject({status: 409, message: '这个任务已经被别人接走了。'})
  await expect(checkinTask(id)).rejects.toMatchObject({status: 403})
  expect(await fetchTask(id)).not.toHaveProperty('runnerId', 'demo2')

  await actAs('demo1')
  await expect(completeTask(id)).rejects.toMatchObject({status: 409})
  await actAs('demo2')
  // checkinTask leads from `accepted` straight to `checked_in`, without a start. The repeat finds
  // the task already there and gets the same record, so one check-in is stored.
  expect(await checkinTask(id)).toMatchObject({statusText: '已打卡'})
  expect(await checkinTask(id)).toMatchObject({statusText: '已打卡'})
  expect(await fetchWorkCheckins('task', id)).toHaveLength(1)

  await actAs('demo1')
  expect(await completeTask(id)).toMatchObject({statusText: '已完成'})
  expect((await fetchMyTasks()).published[0]).toMatchObject({id, runnerId: 'demo2'})
})

test('a draft whose answer got lost stays one task, also when it is published again days later', async () => {
  await actAs('demo1')
  const {id} = await createTask(draft, 'publish-first')
  // From here the clock stands still at a moment three days ahead. The inner Date.now() still
  // reads the real time, because the fixed value is set only once it has been computed.
  const later = jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 3 * DAY_MS)
  // A new answer is the moment to forget old ones.
  await createTask(draft, 'publish-other')
  // The same second argument has to lead back to the first task, although another one was
  // published in between.
  const again = await createTask(draft, 'publish-first')
  later.mockRestore()
  expect(again.id).toBe(id)
})
test('check-ins from the chat move a task, and an objection stops it', async () => {
  await actAs('demo1')
  const {id} = await createTask(draft)
  await actAs('demo2')
  await acceptTask(id)
  await createWorkCheckin({kind: 'task', id, type: 'pickup', description: '取到了'})
  expect(await fetchTask(id)).toMatchObject({statusText: '进行中'})
  await createWorkCheckin({kind: 'task', id, type: 'exception', description: '箱子破了'})
  expect(await fetchTask(id)).toMatchObject({statusText: '异议中'})
  await expect(checkinTask(id)).rejects.toMatchObject({status: 409})
  // The pickup and the objection; the refused check-in left no record.
  expect(await fetchWorkCheckins('task', id)).toHaveLength(2)
})

test('an objection ends a task that nobody has begun, if whoever objects was told so', async () => {
  // Ends signed in as demo2, so the objections below come from the taker.
  const taken = async () => {
    await actAs('demo1')
    const {id} = await createTask(draft)
    await actAs('demo2')
    await acceptTask(id)
    return id
  }
  const objection = {kind: 'task', type: 'exception', description: '来不了了', endsJob: true} as const
  const given = await taken()
  await createWorkCheckin({...objection, id: given})
  // No step leads on from `canceled`, so the taker can't finish the job after all.
  await expect(checkinTask(given)).rejects.toMatchObject({status: 409})
  await actAs('demo1')
  expect((await fetchMyTasks()).published[0]).toMatchObject({id: given, statusText: '已取消'})
  expect((await fetchNotifications()).map(({title}) => title)).toContain('任务已取消')
  expect((await fetchConversations()).find(({id}) => id.endsWith(given))).toMatchObject({
    status: '已取消',
    completed: true,
  })

  const begun = await taken()
  // The start moves the task to `picked`. It counts as begun now, so the same objection with
  // endsJob only puts it into dispute.
  await createWorkCheckin({kind: 'task', id: begun, type: 'start', description: '到了'})
  await createWorkCheckin({...objection, id: begun})
  expect(await fetchTask(begun)).toMatchObject({statusText: '异议中'})
  // Without endsJob the default of false applies: the task is just as unbegun as the first one,
  // yet it goes into dispute instead of being canceled.
  const unwarned = await taken()
  await createWorkCheckin({...objection, id: unwarned, endsJob: undefined})
  expect(await fetchTask(unwarned)).toMatchObject({statusText: '异议中'})
})

test('a card that would break the list for everybody is refused', async () => {
  await actAs('demo1')
  const before = await fetchHome()
  await expect(createTask({...draft, amount: '-5'})).rejects.toMatchObject({status: 400})
  await expect(createTask({...draft, eyebrow: '字'.repeat(17)})).rejects.toThrow()
  // Equal lists mean that neither refused draft left a task behind.
  expect(await fetchHome()).toEqual(before)
})

test.each(['收割', '农机', '果园', '搬运'])('the village has work for who searches for %s', async (word) => {
  await actAs('demo1')
  const {urgentTasks, normalTasks} = await fetchHome()
  // This test publishes nothing itself, so each word has to stand in a title that is already
  // listed.
  const titles = [...urgentTasks, ...normalTasks, ...(await fetchPublicContracts())].map(({title}) => title)
  expect(titles.filter((title) => title.includes(word))).not.toEqual([])
})

test('only files get a whole address: what somebody writes stays as it is', async () => {
  await actAs('demo1')
  const {origin} = currentServer()
  // The name of a field decides, not its value: title, eyebrow and content don't end in url, uri
  // or assetId, so text that looks like a file is neither completed nor cut. mediaUrl does, so its
  // origin is removed on the way in and added again in the answer.
  const words = {title: '/media/x', eyebrow: '/media/x', content: `${origin}/media/x`}
  const photo = {mediaType: 'image' as const, mediaUrl: `${origin}/media/demo/scene-kites.jpg`}
  const {id} = await createTask({...draft, ...words, coverMode: 'photo', mediaItems: [photo]})
  const task = (await fetchHome()).normalTasks.find((listed) => listed.id === id)
  expect(task).toMatchObject({title: words.title, desc: words.content, mediaItems: [photo]})
  expect(task?.publication).toMatchObject({eyebrow: words.eyebrow, imageUrl: photo.mediaUrl})
})

test('whoever chose a village only on the map of their land reads how far away a task is', async () => {
  await actAs('demo3')
  const distances = async () => {
    const {urgentTasks, normalTasks} = await fetchHome('昔阳县')
    return [...urgentTasks, ...normalTasks].map(({distance}) => distance)
  }
  const fromProfile = await distances()
  await updateMyProfile({homeLocation: ''})
  // A set with undefined alone proves that no task shows a distance, and also that the list wasn't
  // empty. homeOf finds neither a profile text nor a village at this point.
  expect(new Set(await distances())).toEqual(new Set([undefined]))
  const village = countyVillages.find((known) => known.village === '金石坡村') ?? null
  // Version 0 fits settings that were never saved; another number would be refused as a conflict.
  await sendLandChange({kind: 'settings', homeVillage: village, mutationId: 'home', expectedVersion: 0})
  // With the profile text empty, homeOf falls back on the village from the map, which has to give
  // the same distances as before.
  expect(await distances()).toEqual(fromProfile)
  expect((await chatAssist([{role: 'user', text: '附近有什么小活'}])).reply).toContain('离你家近')
})
