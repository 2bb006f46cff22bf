/*
 * Checks which phones hear of what, from the app's own API calls through a local server to the
 * request that would go to the push service. A replaced fetch catches that request and collects it
 * in an array, which is emptied before each test. The app talks to the server over a line that can
 * be cut, so that a phone can lose its signal while it signs out. Tests switch between people with
 * actAs, and the phone's registration follows whoever is acting at that moment.
 */
import {createCall, hangupCall} from '@/api/calls'
import {forgetDevice, registerDevice} from '@/api/devices'
import {postMessage, startDirectConversation} from '@/api/messages'
import {fetchTicket} from '@/api/realtime'
import type {PushChoices} from '@/api/schema/device'
import {useAuth} from '@/api/session'
import {acceptTask, createTask} from '@/api/tasks'
import {createTeam, inviteTeamMember} from '@/api/teams'
import {authStore} from '@/api/wire/tokens'
import {actAs, currentServer, useLocalServer} from '@/server/test-device/app'
import {openBadLine, troubles} from '@/server/test-device/bad-line'
import {setPageOrigin} from '@/server/test-device/page-origin'
import {listen} from '@/server/test-device/sockets'
import {until} from '@/server/test-device/until'
import {wakeDevice} from '@/server/test-device/wake'

const SERVICE = 'http://push.test/send'
useLocalServer({pushService: SERVICE})

let line: Awaited<ReturnType<typeof openBadLine>>
beforeAll(async () => {
  line = await openBadLine(currentServer().origin)
  setPageOrigin(line.origin)
})
afterAll(() => line.close())

const pushed: any[] = []
/**
 * Taken before the spy is set; calling globalThis.fetch inside the mock would call the mock again
 * without end.
 */
const otherwise = globalThis.fetch
beforeAll(() =>
  jest.spyOn(globalThis, 'fetch').mockImplementation(async (address, request) => {
    if (address !== SERVICE) return otherwise(address, request)
    pushed.push(JSON.parse(String(request?.body)))
    // An empty answer with status 200 passes as a delivery in tellPhones, which looks for a failed
    // status or an error in the text.
    return new Response()
  }),
)
// Emptied in place, because the mock keeps pushing into this same array.
beforeEach(() => void (pushed.length = 0))

const token = (name: string) => `ExponentPushToken[${name}]`
const register = (name: string, choices?: PushChoices) =>
  registerDevice({platform: 'android', token: token(name), voipToken: null, ...choices})

/**
 * Never reset, so message ids stay distinct across the tests.
 */
let written = 0
async function write(to: string, text: string) {
  const {id} = await startDirectConversation(to)
  const message = {id: `message-${++written}`, sender: 'self', text, time: ''} as const
  return {
    conversationId: id,
    messageId: (await postMessage(id, message)).id,
    // Sends the same message with the same id, as a repeated request would.
    again: () => postMessage(id, message),
  }
}

test('each message reaches all phones of its reader once, whatever listens at present', async () => {
  await actAs('demo3')
  await register('old phone')
  await register('new phone')
  // The reader listens on a socket as well, which must not keep the push from the phones.
  await listen(`${currentServer().origin.replace('http', 'ws')}/ws/messages?ticket=${await fetchTicket()}`)

  await actAs('demo1')
  const {conversationId, messageId, again} = await write('demo3', '水管又漏了')
  await again()
  expect(pushed).toEqual([
    {
      to: [token('new phone'), token('old phone')],
      tag: `message.created-${messageId}`,
      title: '赵建国',
      body: '水管又漏了',
      data: {type: 'message.created', conversationId, messageId},
      channelId: 'service-notifications',
      priority: 'high',
      sound: 'default',
    },
  ])
})

// Without choices all five arrive. Calls come through in each row, but the notice of a cancelled
// call goes with the messages.
test.each([
  [undefined, ['水管又漏了', '有人接单了', '团队邀请', '赵建国 来电', '语音通话 已取消']],
  [{messages: false, tasks: true}, ['有人接单了', '赵建国 来电']],
  [{messages: true, tasks: false}, ['水管又漏了', '团队邀请', '赵建国 来电', '语音通话 已取消']],
])('a phone with the choices %j hears of that, and always of calls', async (choices, expected) => {
  await actAs('demo2')
  await register('phone', choices)
  const task = {
    title: '',
    content: '送苹果',
    location: '乐平镇',
    phone: '',
    amount: '30',
    schedule: '',
    people: '',
  }
  const {id} = await createTask({...task, template: 'transport'})

  await actAs('demo1')
  const {conversationId} = await write('demo2', '水管又漏了')
  await acceptTask(id)
  const team = await createTeam({name: '河滩打谷队', description: '', serviceArea: '', isPublic: false})
  await inviteTeamMember(team.id, 'demo2')
  await hangupCall((await createCall(conversationId, 'demo2', 'voice')).id)
  // A message has its sender as the title, so its text is compared instead; the others are told
  // apart by their titles.
  expect(pushed.map(({title, body}) => (title === '赵建国' ? body : title))).toEqual(expected)
})

test('a phone that was left without a signal is forgotten later, unless somebody has signed in there', async () => {
  const forgetting = `/api/devices?token=${encodeURIComponent(token('phone'))}`
  async function leaveWithoutSignal() {
    await actAs('demo2')
    await register('phone')
    line.trouble[forgetting] = troubles.cut
    line.requests.length = 0
    // The session is gone before the phone is forgotten, so the request can only rely on the
    // device's token.
    await authStore.clear()
    const forgotten = forgetDevice()
    await until(() => line.requests.includes(forgetting))
    // Wrapped in an object, since an async function that returned the bare promise would wait for
    // it, and it can't settle while the line is cut.
    return {forgotten}
  }
  function bringSignalBack() {
    delete line.trouble[forgetting]
    wakeDevice()
  }
  async function isReached(reader: string) {
    pushed.length = 0
    await actAs('demo1')
    await write(reader, '在家吗')
    return pushed.some(({to}) => to.includes(token('phone')))
  }

  const {forgotten} = await leaveWithoutSignal()
  bringSignalBack()
  await forgotten
  expect(await isReached('demo2')).toBe(false)

  await leaveWithoutSignal()
  await actAs('demo3')
  await register('phone')
  // The delayed request gets its chance only after demo3 has registered the same token, and it
  // must not remove that registration.
  bringSignalBack()
  expect(await isReached('demo3')).toBe(true)
  expect(await isReached('demo2')).toBe(false)
})

test('a phone is forgotten while its owner can still be heard, as some servers want it', async () => {
  const {login, logout} = useAuth.getState()
  await login('demo2', 'ruvelo123')
  await register('phone')
  // No call to forgetDevice here: logging out has to see to it by itself.
  await logout()
  pushed.length = 0
  await actAs('demo1')
  await write('demo2', '到家了吗')
  expect(pushed).toEqual([])
})
