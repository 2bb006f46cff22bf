/*
 * Drives subscribeToMessages through a fake WebSocket, a mocked ticket request and a fake clock,
 * so that minutes of waiting pass at once. A test subscribes, lets the ticket settle, then plays
 * the server by calling the handlers on the recorded socket. What mostly counts is how many
 * tickets were asked for and how many sockets were opened.
 */
import {api} from '@/api/wire/client'
import {subscribeToMessages} from './realtime'

jest.mock('@/api/wire/client', () => ({api: {ask: jest.fn()}, setAuthExpiredHandler: jest.fn()}))
jest.mock('@/api/wire/environment', () => ({
  environment: {hasRemoteApi: true, websocketUrl: 'wss://example.test/ws/messages?v=1'},
}))
jest.mock('@/platform/network/wake', () => jest.requireActual('@/server/test-device/wake'))
const {wakeDevice} = jest.requireMock<{wakeDevice: () => void}>('@/platform/network/wake')
const ask = jest.mocked(api.ask)

class Socket {
  static opened: Socket[] = []
  static OPEN = 1
  readyState = Socket.OPEN
  send = jest.fn()
  onopen?: () => void
  onmessage?: (event: {data: unknown}) => void
  onclose?: (event: object) => void
  constructor(readonly url: string) {
    Socket.opened.push(this)
  }
  /**
   * Reports the end at once with code 1000. It is a field, so a test can swap it for a close that
   * hangs.
   */
  close = () => this.onclose?.({code: 1000, reason: ''})
}

const original = globalThis.WebSocket
beforeEach(() => {
  jest.useFakeTimers()
  jest.spyOn(console, 'warn').mockImplementation()
  Object.assign(globalThis, {WebSocket: Socket})
  Socket.opened = []
  ask.mockReset().mockResolvedValue({ticket: 'a b'})
})
afterEach(() => {
  jest.useRealTimers()
  globalThis.WebSocket = original
})
/**
 * The async variant lets promises settle between timers. pass(0) is therefore enough for the
 * ticket to arrive and the socket to be made.
 */
const pass = (milliseconds: number) => jest.advanceTimersByTimeAsync(milliseconds)

test('waits longer after each failure, and short again after an opening', async () => {
  ask.mockRejectedValue(new Error('no signal'))
  const stop = subscribeToMessages(jest.fn())
  // Waits double from 1000 ms: the second ticket comes after 1000 and the third 2000 later, each
  // also checked one millisecond early.
  for (const [wait, tickets] of [
    [0, 1],
    [999, 1],
    [1, 2],
    [1999, 2],
    [1, 3],
  ] as const) {
    await pass(wait)
    expect(ask).toHaveBeenCalledTimes(tickets)
  }
  ask.mockResolvedValue({ticket: 'a b'})
  await pass(4000)
  expect(Socket.opened[0]?.url).toBe('wss://example.test/ws/messages?v=1&ticket=a%20b')
  Socket.opened[0]?.onopen?.()
  Socket.opened[0]?.close()
  // The opening set the failures back to 0, so the wait is 1000 ms again and not 8000.
  await pass(1000)
  expect(Socket.opened).toHaveLength(2)
  stop()
  await pass(60000)
  expect(Socket.opened).toHaveLength(2)
})

const ALIVE = '{"type":"alive"}'

test('a socket on a dead line is replaced, though it never closes', async () => {
  const onEvent = jest.fn()
  const stop = subscribeToMessages(onEvent)
  await pass(0)
  const open = () => {
    const socket = Socket.opened.at(-1)!
    // The other end hears nothing, so the system waits for its goodbye.
    socket.close = () => {}
    socket.onopen?.()
    return socket
  }
  const first = open()
  // Silence proves nothing while this socket has never given a sign of life, so ten minutes pass
  // without a replacement.
  await pass(10 * 60 * 1000)
  expect(Socket.opened).toHaveLength(1)
  for (let signs = 0; signs < 4; signs++) {
    first.onmessage?.({data: ALIVE})
    await pass(59 * 1000)
  }
  expect(Socket.opened).toHaveLength(1)
  // This makes 61 seconds since the last sign, including the 1000 ms wait before a new connection.
  await pass(2000)
  expect(Socket.opened).toHaveLength(2)
  first.onmessage?.({data: JSON.stringify({type: 'message.read', conversationId: 'c', messageIds: []})})
  expect(onEvent).not.toHaveBeenCalled()

  const second = open()
  wakeDevice()
  expect(second.send).toHaveBeenCalledWith(ALIVE)
  second.onmessage?.({data: ALIVE})
  await pass(50 * 1000)
  expect(Socket.opened).toHaveLength(2)
  wakeDevice()
  // Only 56 seconds have passed since the last sign, so it is the unanswered message sent on
  // waking that ends this socket.
  await pass(6000)
  expect(Socket.opened).toHaveLength(3)
  stop()
  wakeDevice()
  await pass(60 * 1000)
  expect(Socket.opened).toHaveLength(3)
})

test('a device that finds a network again does not wait for its next try', async () => {
  ask.mockRejectedValue(new Error('no signal'))
  const stop = subscribeToMessages(jest.fn())
  // Tries fall at 0, 1, 3, 7, 15 and 31 seconds. The next would come at 61, since a wait of 32
  // seconds is capped at 30.
  await pass(40 * 1000)
  const tries = ask.mock.calls.length
  ask.mockResolvedValue({ticket: 'a b'})
  wakeDevice()
  await pass(0)
  expect(ask).toHaveBeenCalledTimes(tries + 1)
  expect(Socket.opened).toHaveLength(1)
  stop()
})

test('a server that never gives signs of life keeps its sockets when the device wakes', async () => {
  const stop = subscribeToMessages(jest.fn())
  await pass(0)
  Socket.opened[0]?.onopen?.()
  wakeDevice()
  await pass(60000)
  expect(Socket.opened).toHaveLength(1)
  stop()
})

test('a subscription that ends while its ticket is on the way opens nothing', async () => {
  // The ticket is asked for before subscribeToMessages returns, so one request goes out even
  // though the end follows at once.
  subscribeToMessages(jest.fn())()
  await pass(60000)
  expect(Socket.opened).toEqual([])
  expect(ask).toHaveBeenCalledTimes(1)
})

test('a socket that opens after its end is closed then, which phones can do no earlier', async () => {
  const stop = subscribeToMessages(jest.fn())
  await pass(0)
  const socket = Socket.opened[0]!
  let isOpen = false
  socket.close = () => void (isOpen = false)
  stop()
  // Plays a socket that opens although close was already called; its onopen must lead to a second
  // close.
  isOpen = true
  socket.onopen?.()
  expect(isOpen).toBe(false)
})

test('only whole frames reach the subscriber', async () => {
  const onEvent = jest.fn()
  subscribeToMessages(onEvent)
  await pass(0)
  const read = {type: 'message.read', conversationId: 'c', messageIds: ['m']}
  const call = {
    type: 'call.incoming',
    id: '1',
    conversationId: 'c',
    callerId: 'a',
    calleeId: 'b',
    roomName: 'r',
  }
  for (const data of [
    'no json',
    new ArrayBuffer(2),
    ...[{type: 'other'}, {...call, status: 'ringing', token: null}, read].map((frame) =>
      JSON.stringify(frame),
    ),
  ])
    Socket.opened[0]?.onmessage?.({data})
  expect(onEvent.mock.calls).toEqual([[read]])
})
