/*
 * Plays both sides of a task, a booking and a team, and checks which notifications are still
 * unread after each step. What is read depends on who is signed in at that moment, so the actAs
 * calls must keep their order. Notifications are picked by targetId, the id of the task, booking
 * or team they are about.
 */
import {createAbility} from '@/api/abilities'
import {actOnAbilityBooking, payAbilityBookingForTest, reserveAbility} from '@/api/bookings'
import {fetchNotifications} from '@/api/notifications'
import {actOnAbilityRefund, fetchAbilityRefund, requestAbilityRefund} from '@/api/refunds'
import {shanghaiDay} from '@/api/schema/values/times'
import {acceptTask, checkinTask, completeTask, createTask} from '@/api/tasks'
import {
  createTeam,
  fetchMyTeams,
  inviteTeamMember,
  respondToTeamInvitation,
  saveTeamAnnouncement,
} from '@/api/teams'
import {actAs, useLocalServer} from '@/server/test-device/app'

useLocalServer()

const published = {location: '', phone: '', schedule: '', people: '', amount: '100'}

/** What whoever is signed in has not read yet. */
const unread = async (id: string) =>
  (await fetchNotifications()).filter(({targetId, read}) => targetId === id && !read).map(({title}) => title)

/**
 * The list comes newest first, so find returns the latest one. Read ones count too, which lets a
 * test see how a body changed once its request was met.
 */
const newestBody = async (id: string) =>
  (await fetchNotifications()).find(({targetId}) => targetId === id)?.body

test('whoever takes the next step of a job has seen what led there, and is asked for nothing more', async () => {
  await actAs('demo1')
  const {id} = await createTask({...published, title: '', content: '送苹果', template: 'transport'})
  await actAs('demo2')
  await acceptTask(id)
  await checkinTask(id)
  await actAs('demo1')
  // Newest first. Creating the task was the last that demo1 did, so both still wait.
  expect(await unread(id)).toEqual(['任务待确认', '有人接单了'])
  expect(await newestBody(id)).toBe('「送苹果」已经做完，请在聊天的“进度”里确认。')
  await completeTask(id)
  expect(await unread(id)).toEqual([])
  // The wording that asked for a confirmation is gone, though nothing new became unread.
  expect(await newestBody(id)).toBe('「送苹果」已经做完。')
  await actAs('demo2')
  expect(await unread(id)).toEqual(['任务已完成'])
})

test('a refund waits unread for its answer', async () => {
  await actAs('demo1')
  const offer = await createAbility({
    ...published,
    title: '清洗空调',
    content: '拆下滤网',
    serviceRadiusKm: '5',
  })
  await actAs('demo2')
  const booking = await reserveAbility(offer.id, {
    requestKey: 'booking',
    quantity: '1',
    days: '1',
    schedule: `${shanghaiDay()} 上午`,
    note: '',
  })
  await payAbilityBookingForTest(booking)
  await actAs('demo1')
  expect(await newestBody(booking.id)).toBe(`清洗空调 · ${booking.schedule} · 请核对后接受预约。`)
  await actOnAbilityBooking(booking.id, 'confirm')
  // Accepting took the request off the end and left the offer and its time.
  expect(await newestBody(booking.id)).toBe(`清洗空调 · ${booking.schedule}`)
  await actAs('demo2')
  await requestAbilityRefund(booking.id, {
    amount: '30',
    reason: '师傅没有按约定的时间过来，耽误了半天。',
    requestKey: 'refund',
    reasonType: 'quality',
    noEvidenceNote: '',
    assetIds: [],
    messageIds: [],
    platformHelp: false,
  })
  // Asking for the refund is demo2's own step: it leaves demo2 nothing unread about this booking.
  expect(await unread(booking.id)).toEqual([])

  await actAs('demo1')
  // An answer that got lost is asked for again.
  await actOnAbilityBooking(booking.id, 'confirm')
  // Confirming again doesn't answer the refund, so the request for it must stay unread.
  expect(await unread(booking.id)).toEqual(['收到退款申请'])
  const {refund} = await fetchAbilityRefund(booking.id)
  // Narrows the type for the lines below, and names the cause if no refund comes.
  if (!refund) throw new Error('No refund is shown')
  await actOnAbilityRefund(booking.id, 'approve', '', refund.version, refund.id)
  expect(await unread(booking.id)).toEqual([])
})

test('an invitation is read with its answer, and later news of the team waits', async () => {
  await actAs('demo1')
  const {id} = await createTeam({name: '河滩打谷队', description: '', serviceArea: '', isPublic: false})
  await inviteTeamMember(id, 'demo2')
  await actAs('demo2')
  expect(await unread(id)).toEqual(['团队邀请'])
  const {invitations} = await fetchMyTeams()
  await respondToTeamInvitation(invitations.find(({teamId}) => teamId === id)?.id ?? '', true)
  expect(await unread(id)).toEqual([])
  await actAs('demo1')
  await saveTeamAnnouncement(id, '明天六点村口集合')
  await actAs('demo2')
  // The answer covered only what had been told by then; the announcement came afterwards.
  expect(await unread(id)).toEqual(['「河滩打谷队」有新公告'])
})
