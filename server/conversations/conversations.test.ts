/*
 * Plays several demo users against a local server and checks what each of them reads and hears
 * about conversations. A test signs in with actAs, calls the client functions, then signs in as
 * somebody else to look at the same conversation from the other side. Sockets opened through
 * listen go on reporting for the user who opened them, whoever acts later. Their events collect in
 * an array that arrives empties with each check, so an event nobody took makes the next check on
 * that socket fail.
 */
import {createAbility} from '@/api/abilities'
import {actOnAbilityBooking, reserveAbility} from '@/api/bookings'
import {fetchConversationBubbleStyles, updateMyBubbleStyle} from '@/api/bubble-styles'
import {createWorkCheckin} from '@/api/checkins'
import {
  clearConversation,
  deleteConversation,
  deleteMessage,
  fetchConversations,
  fetchMessagePage,
  postMessage,
  postReadReceipt,
  startBookingConversation,
  startDirectConversation,
  transcribeVoiceMessage,
} from '@/api/messages'
import {subscribeToMessages} from '@/api/realtime'
import type {RealtimeEvent} from '@/api/schema/realtime'
import {shanghaiDay} from '@/api/schema/values/times'
import {acceptTask, completeTask, createTask} from '@/api/tasks'
import {getAccessToken} from '@/api/wire/tokens'
import {writeFile} from '@/platform/storage/files'
import {actAs, currentServer, useLocalServer} from '@/server/test-device/app'

/**
 * Sockets stay open from one test to the next and are closed together at the end, so each new
 * subscription has to be pushed here.
 */
const stops: (() => void)[] = []
afterAll(() => stops.forEach((stop) => stop()))
useLocalServer()

/**
 * The id is the client's own and comes back as clientMessageId; the stored message has an id from
 * the server.
 */
const outgoing = (id: string, text: string) => ({id, sender: 'self' as const, text, time: '刚刚'})
/**
 * Gives undefined when the signed-in user's list lacks the conversation, which several tests check
 * for.
 */
const conversation = async (id: string) => (await fetchConversations()).find((known) => known.id === id)
const texts = async (id: string) => (await fetchMessagePage(id)).messages.map(({text}) => text)

/** What the signed-in user's socket hears, from its opening on. */
async function listen() {
  // The caller gets this very array, and the subscription goes on filling it after the return.
  const events: RealtimeEvent[] = []
  // Resolves when the subscription reports that it is open. Without the wait, an event sent right
  // after listen could be missed.
  await new Promise<void>((resolve) =>
    stops.push(subscribeToMessages((event) => events.push(event), resolve)),
  )
  return events
}

/**
 * Expects exactly one waiting event: matching against a one-element array also compares the
 * length.
 */
async function arrives(events: RealtimeEvent[], event: object) {
  // Waits about one second at most, 100 rounds of 10 ms, and goes on as soon as something is
  // there.
  for (let tries = 0; tries < 100 && !events.length; tries++)
    await new Promise((resolve) => setTimeout(resolve, 10))
  // Splicing empties the array in place, so the next call starts with nothing left over while the
  // subscription keeps its reference.
  expect(events.splice(0)).toMatchObject([event])
}

test('two users see messages, receipts and bubble colours of each other at once', async () => {
  await actAs('demo1')
  const first = await listen()
  const {id} = await startDirectConversation('demo3')
  await actAs('demo3')
  const second = await listen()

  await actAs('demo1')
  // The same client id is posted twice, as after a retry. The second call has to return the first
  // message, and each socket below hears of one creation.
  const sent = await postMessage(id, outgoing('m1', '下午有空吗？'))
  expect(sent).toMatchObject({sender: 'self', clientMessageId: 'm1', status: 'sent'})
  expect(await postMessage(id, outgoing('m1', '下午有空吗？'))).toEqual(sent)
  const created = {type: 'message.created', conversationId: id}
  await arrives(second, {
    ...created,
    message: {id: sent.id, sender: 'other', senderName: '赵建国', text: '下午有空吗？'},
  })
  // The sender may have another device.
  await arrives(first, {...created, message: {id: sent.id, clientMessageId: 'm1', sender: 'self'}})

  await actAs('demo3')
  expect(await conversation(id)).toMatchObject({title: '赵建国', personId: 'demo1', unread: 1})
  // A receipt goes to both sides: the writer learns that the message was read, and the reader's
  // own socket hears it too.
  await postReadReceipt(id, [sent.id])
  const read = {type: 'message.read', conversationId: id, messageIds: [sent.id]}
  await arrives(first, read)
  await arrives(second, read)
  expect(await conversation(id)).toMatchObject({unread: 0})

  // A colour change concerns people who share a conversation with the user, so demo1 hears it
  // without asking.
  const style = await updateMyBubbleStyle({bubbleColor: 'pine', bubbleTextColor: 'white'})
  await arrives(first, {type: 'user.bubble-style.updated', style})
  await arrives(second, {type: 'user.bubble-style.updated', style})

  await actAs('demo1')
  // A page runs from old to new, so the last entry is the newest. It counts as read because
  // demo3's bookmark has passed its place.
  expect((await fetchMessagePage(id)).messages.at(-1)).toMatchObject({id: sent.id, status: 'read'})
  expect(await fetchConversationBubbleStyles(id)).toContainEqual(style)
  // demo2 has an account but is no member of this chat, which is refused with 403.
  await actAs('demo2')
  await expect(fetchMessagePage(id)).rejects.toMatchObject({status: 403})
})

test('pages lead to the first message while new ones arrive', async () => {
  await actAs('demo1')
  const {id} = await startDirectConversation('neighbour-cao-hongxia')
  const written = Array.from({length: 90}, (_, index) => `第 ${index} 箱蜂`)
  for (const text of written) await postMessage(id, outgoing(text, text))

  const newest = await fetchMessagePage(id)
  // Arrives between the first page and the second. If cursors counted back from the newest
  // message, this one would shift the pages and a message would come twice.
  await postMessage(id, outgoing('later', '还有一箱'))
  const pages = [newest.messages]
  // Walks back in time until a page brings no further cursor; older pages go to the front so that
  // the flat list reads in writing order.
  for (let cursor = newest.nextCursor; cursor;) {
    const page = await fetchMessagePage(id, cursor)
    pages.unshift(page.messages)
    cursor = page.nextCursor
  }
  // 90 messages in pages of 40: the newest page holds 50 to 89, the next 10 to 49, the last 0 to
  // 9.
  expect(pages.map(({length}) => length)).toEqual([10, 40, 40])
  expect(pages.flat().map(({text}) => text)).toEqual(written)
})

test('clearing and deleting concern the user’s own devices, and nobody else', async () => {
  await actAs('demo2')
  const {id} = await startDirectConversation('demo3')
  const {id: wrong} = await postMessage(id, outgoing('a', '发错了'))
  await postMessage(id, outgoing('b', '晚上来吃饭'))
  // Opened after both posts; otherwise their creation events would wait in the array and spoil the
  // first check.
  const otherDevice = await listen()
  await deleteMessage(id, wrong)
  await arrives(otherDevice, {type: 'message.deleted', conversationId: id, messageId: wrong})
  expect(await texts(id)).not.toContain('发错了')
  // Clearing empties the conversation but leaves it in the list; deleting, below, also takes it
  // off the list.
  await clearConversation(id)
  await arrives(otherDevice, {type: 'conversation.cleared', conversationId: id})
  expect(await conversation(id)).toMatchObject({messages: []})
  await deleteConversation(id)
  expect(await conversation(id)).toBeUndefined()

  await actAs('demo3')
  // demo3 still has both messages, the deleted one included. The slice allows for earlier talk
  // between the two.
  expect((await texts(id)).slice(-2)).toEqual(['发错了', '晚上来吃饭'])
  await postMessage(id, outgoing('c', '好，六点到'))
  await actAs('demo2')
  // A new message brings the conversation back for demo2, without what was cleared before.
  expect(await conversation(id)).toMatchObject({unread: 1, messages: [{text: '好，六点到'}]})
})

test('the list carries what is new to its reader, and does not travel again while it is the same', async () => {
  await actAs('demo3')
  const {id} = await startDirectConversation('demo1')
  for (const text of ['水泵修好了', '来拿吧']) await postMessage(id, outgoing(text, text))
  await actAs('demo1')
  for (const text of ['好', '这就来']) await postMessage(id, outgoing(text, text))
  // Four messages were written here, but the first, 水泵修好了, does not travel with the list.
  expect((await conversation(id))?.messages.map(({text}) => text)).toEqual(['来拿吧', '好', '这就来'])

  const authorization = `Bearer ${await getAccessToken()}`
  // Asks with plain fetch, because the test needs the status and the etag of the answer.
  const ask = async (tag: string) => {
    const headers = {authorization, 'if-none-match': tag}
    const {status, headers: told} = await fetch(`${currentServer().origin}/api/conversations`, {headers})
    return {status, tag: told.get('etag') ?? ''}
  }
  const {tag} = await ask('')
  // The tag of the first answer, sent back unchanged, yields 304 with that same tag. One more
  // message then makes it outdated.
  expect(await ask(tag)).toEqual({status: 304, tag})
  await postMessage(id, outgoing('wait', '等我十分钟'))
  expect(await ask(tag)).toMatchObject({status: 200})
})

test('a merged forward takes along only what its sender may read', async () => {
  await actAs('demo2')
  const source = await startDirectConversation('neighbour-chen-jing')
  const {id: messageId} = await postMessage(source.id, outgoing('lesson', '周六上午九点上课'))
  const target = await startDirectConversation('demo1')
  // Names the source conversation and its message ids; the text of the forwarded messages is
  // filled in by the server.
  const forward = (id: string) => ({
    ...outgoing(id, '[聊天记录] 1 条消息'),
    mergedForward: {conversationId: source.id, messageIds: [messageId]},
  })
  // Within the forward the line is marked as other even for demo2, who wrote it, and carries the
  // writer's name.
  expect(await postMessage(target.id, forward('f1'))).toMatchObject({
    mergedMessages: [{text: '周六上午九点上课', senderName: '李秀兰', sender: 'other'}],
  })
  await actAs('demo1')
  // demo1 belongs to the target chat but not to the source, so knowing the ids is not enough.
  await expect(postMessage(target.id, forward('f2'))).rejects.toMatchObject({status: 403})
})

test('files of a message are stored before it is sent', async () => {
  await actAs('demo1')
  const {id} = await startDirectConversation('demo2')
  // Puts a file into the test device's storage. After sending, the attachment's address can be
  // fetched and gives the same bytes.
  writeFile('file:///cache/field.jpg', 'a picture')
  const picture = {id: 'p', type: 'image' as const, uri: 'file:///cache/field.jpg', name: 'field.jpg'}
  const sent = await postMessage(id, {...outgoing('pictures', ''), attachments: [picture]})
  const uri = sent.attachments?.[0]?.uri ?? ''
  expect(await (await fetch(uri)).text()).toBe('a picture')
  // The address is a stored file, but a picture instead of a voice recording, hence 400.
  await expect(transcribeVoiceMessage(uri)).rejects.toMatchObject({status: 400})
})

test('the conversation about a task follows it to its end', async () => {
  await actAs('demo1')
  const task = await createTask({
    title: '搬两袋化肥',
    content: '从供销社搬到地头',
    location: '乐平镇·河湾村',
    phone: '',
    amount: '40',
    schedule: '今天下午',
    people: '',
    template: 'transport',
  })
  const id = `work-task-${task.id}`
  // A task has no conversation until somebody takes it on, since there is no second member yet.
  expect(await conversation(id)).toBeUndefined()

  // Check-ins are made by whoever is signed in, here demo2 as the one who took the task.
  const step = (type: 'start' | 'finish' | 'exception') =>
    createWorkCheckin({kind: 'task', id: task.id, type, description: ''})
  await actAs('demo2')
  await acceptTask(task.id)
  expect(await conversation(id)).toMatchObject({
    id,
    kind: 'task',
    role: '我接的',
    status: '已接单',
    currentStep: 0,
    amount: '¥40.00',
    location: '乐平镇·河湾村',
    scheduleText: '今天下午',
  })
  await step('start')
  expect(await conversation(id)).toMatchObject({status: '进行中', currentStep: 1})
  await step('finish')
  await actAs('demo1')
  // The same record reads differently for the publisher: the role changes with the reader, the
  // status and the step do not.
  expect(await conversation(id)).toMatchObject({role: '我发布的', status: '待发布方确认', currentStep: 2})
  await completeTask(task.id)
  expect(await conversation(id)).toMatchObject({status: '已完成', currentStep: 3, completed: true})
})

test('the two sides of a booking share a conversation once one of them opens it', async () => {
  await actAs('demo1')
  const offer = {title: '磨豆腐', content: '上门磨豆腐', location: '乐平镇·河湾村', phone: '', amount: '50'}
  const {id: abilityId} = await createAbility({
    ...offer,
    schedule: '',
    people: '',
    template: 'farm',
    serviceRadiusKm: '5',
  })
  await actAs('demo2')
  const schedule = `${shanghaiDay()} 上午`
  const request = {requestKey: 'tofu', quantity: '1', days: '1', schedule, note: ''}
  const booking = await reserveAbility(abilityId, request)
  const id = `booking-${booking.id}`
  // Unlike a task, a booking stays out of the list until one side opens its conversation.
  expect(await conversation(id)).toBeUndefined()
  expect(await startBookingConversation(booking.id)).toMatchObject({
    id,
    kind: 'booking',
    role: '预约方',
    person: '赵建国',
    title: `${booking.title} · ${schedule}`,
    scheduleText: schedule,
  })
  await postMessage(id, outgoing('tofu', '豆子我泡好了'))
  await actAs('demo1')
  expect(await conversation(id)).toMatchObject({
    role: '服务方',
    person: '李秀兰',
    unread: 1,
    completed: false,
  })
  // Cancelling ends the booking, and completed is derived from its status, so the conversation
  // follows without a call of its own.
  await actOnAbilityBooking(booking.id, 'cancel')
  expect(await conversation(id)).toMatchObject({completed: true})
  await actAs('demo3')
  await expect(startBookingConversation(booking.id)).rejects.toMatchObject({status: 403})
})

test('a lost socket opens again with a new ticket', async () => {
  const opened: WebSocket[] = []
  const Original = WebSocket
  // Records each socket that is opened, so the test can cut the first and compare addresses. It
  // has to be in place before subscribing.
  globalThis.WebSocket = class extends Original {
    constructor(url: string) {
      super(url)
      opened.push(this)
    }
  } as typeof WebSocket
  await actAs('demo1')
  const {id} = await startDirectConversation('demo2')
  const opens = jest.fn()
  const events: RealtimeEvent[] = []
  stops.push(subscribeToMessages((event) => events.push(event), opens))
  // Has no limit of its own; if the socket never reopens, the test runner's timeout ends the wait.
  const openings = async (count: number) => {
    while (opens.mock.calls.length < count) await new Promise((resolve) => setTimeout(resolve, 20))
  }
  await openings(1)
  opened[0]?.close()
  await openings(2)
  globalThis.WebSocket = Original
  // The ticket is part of the address, so a different address shows that the old one was not used
  // again.
  expect(opened[1]?.url).not.toBe(opened[0]?.url)

  await actAs('demo2')
  await postMessage(id, outgoing('again', '听得到吗？'))
  // The events array belongs to the one subscription, which goes on delivering through the second
  // socket.
  await arrives(events, {type: 'message.created', message: {text: '听得到吗？'}})
})
