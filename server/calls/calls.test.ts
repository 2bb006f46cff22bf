/*
 * Rings, answers and ends calls between demo accounts, with real sockets for the media room and
 * for push. `actAs` sets who calls the API, while a socket once opened stays with the person who
 * opened it, so both sides can be watched in one test. What arrives over sockets comes in its own
 * time and is awaited with `until`.
 */
import {acceptCall, createCall, fetchCall, hangupCall, rejectCall} from '@/api/calls'
import {pushChannelUrl, registerDeviceToken, revokeDeviceToken} from '@/api/devices'
import {fetchMessagePage, startDirectConversation} from '@/api/messages'
import {actAs, useLocalServer} from '@/server/test-device/app'
import {enterRoom, listen} from '@/server/test-device/sockets'
import {passTime} from '@/server/test-device/pass-time'
import {until} from '@/server/test-device/until'

useLocalServer()
// Undoes mocks even after a failed test, so that none reaches the next one.
afterEach(() => jest.restoreAllMocks())

/**
 * Each finished call leaves a message whose client id is made from the call's id. Undefined means
 * that it has not been written.
 */
const recordOf = async (conversationId: string, callId: string) =>
  (await fetchMessagePage(conversationId)).messages.find(
    ({clientMessageId}) => clientMessageId === `call-${callId}`,
  )

test('two people get connected in a room that nobody else can enter', async () => {
  await actAs('demo1')
  const {id: conversationId} = await startDirectConversation('demo2')
  const call = await createCall(conversationId, 'demo2', 'video')
  expect(call).toMatchObject({status: 'ringing', callerId: 'demo1', type: 'video'})
  await expect(acceptCall(call.id)).rejects.toThrow('只有被叫的人可以接听。')
  const caller = await enterRoom(call)

  await actAs('demo3')
  await expect(fetchCall(call.id)).rejects.toThrow('你不在这个通话里。')
  // Undefined means that the room did not let the socket in.
  expect(await enterRoom({...call, token: 'guessed'})).toBeUndefined()

  await actAs('demo2')
  // Looking at a call gives no pass to its room; only creating or answering one does.
  expect((await fetchCall(call.id)).token).toBeUndefined()
  const accepted = await acceptCall(call.id)
  expect(accepted.status).toBe('connected')
  const callee = await enterRoom(accepted)
  const {member} = await until(() => caller?.heard.find(({type}) => type === 'joined'))
  expect(member).toMatchObject({identity: 'demo2', publishes: true})
  // Signals are addressed to the id the room gave the member, not to the account, so the caller
  // first has to hear who joined.
  caller?.socket.send(JSON.stringify({to: member.id, signal: {offer: 1}}))
  expect(await until(() => callee?.heard[1])).toMatchObject({type: 'signal', signal: {offer: 1}})
  // demo2 is in the room by now, so a second answer counts as another device, and a new call is
  // refused for the same reason.
  await expect(acceptCall(call.id)).rejects.toThrow('这个通话已在你的另一台设备上接听。')
  await expect(createCall(conversationId, 'demo1', 'voice')).rejects.toThrow('你正在通话中')

  await hangupCall(call.id)
  // Hanging up a call that is over does nothing, so both sides may do it at once.
  await hangupCall(call.id)
  // The caller's socket is closed by the server, as the end of a call closes its room.
  await until(() => caller?.socket.readyState === WebSocket.CLOSED)
  // The pass that worked a moment ago has been revoked with the end of the call.
  expect(await enterRoom(accepted)).toBeUndefined()
  expect(await recordOf(conversationId, call.id)).toMatchObject({
    text: '视频通话 00:00',
    callType: 'video',
    callStatus: 'ended',
  })
})

test('who calls a person that is just calling them answers that call', async () => {
  await actAs('demo1')
  const {id: conversationId} = await startDirectConversation('demo2')
  const theirs = await createCall(conversationId, 'demo2', 'video')
  await actAs('demo2')
  // Asks for a new voice call but gets the id of the waiting video call, already connected and
  // turned into voice.
  const call = await createCall(conversationId, 'demo1', 'voice')
  // Nobody's camera goes on who only wanted to talk.
  expect(call).toMatchObject({id: theirs.id, status: 'connected', type: 'voice'})
  expect(await enterRoom(call)).toBeDefined()
  await hangupCall(call.id)
})

// The callee rejects and the caller cancels; for a missed call nobody acts and 45 seconds go by.
test.each([
  ['rejected', '语音通话 已拒接', 'demo2', rejectCall],
  ['cancelled', '语音通话 已取消', 'demo1', hangupCall],
  ['missed', '语音通话 未接通', 'demo1', async () => passTime(45)],
] as const)('a call that was %s leaves its record', async (status, text, whoEnds, end) => {
  await actAs('demo1')
  const {id: conversationId} = await startDirectConversation('demo2')
  const {id} = await createCall(conversationId, 'demo2', 'voice')
  await actAs(whoEnds)
  await end(id)
  expect(await until(() => recordOf(conversationId, id))).toMatchObject({text, callStatus: status})
  await actAs('demo2')
  // Answering too late is no error: it returns the call with its final status, so the phone can
  // stop ringing.
  expect((await acceptCall(id)).status).toBe(status)
})

test('a call is pushed to the devices of the one who is called, until they sign out', async () => {
  const token = 'a-browser-of-demo2'
  const channel = `${pushChannelUrl()}?device=${token}`
  // A device has to be registered before its channel opens.
  expect(await listen(channel)).toBeUndefined()
  await actAs('demo2')
  await registerDeviceToken({platform: 'android', token, voipToken: null})
  const device = await listen(channel)
  await actAs('demo1')
  const {id: conversationId} = await startDirectConversation('demo2')
  const {id: callId} = await createCall(conversationId, 'demo2', 'voice')
  // The push carries the caller's name, so a phone can show it without asking the server first.
  expect(await until(() => device?.heard[0])).toMatchObject({
    data: {type: 'call.incoming', callId, callerName: '赵建国', video: false},
  })
  await hangupCall(callId)
  await actAs('demo2')
  await revokeDeviceToken(token)
  // With the token revoked, the same address no longer opens.
  expect(await listen(channel)).toBeUndefined()
})
