import {api} from './client'
import {subscribeToMessages} from './realtime'

jest.mock('./client', () => ({api: {post: jest.fn()}, setAuthExpiredHandler: jest.fn()}))
jest.mock('./environment', () => ({
  environment: {hasRemoteApi: true, websocketUrl: 'wss://example.test/ws/messages?v=1'},
}))
const post = jest.mocked(api.post)

class Socket {
  static opened: Socket[] = []
  onopen?: () => void
  onmessage?: (event: {data: unknown}) => void
  onclose?: (event: object) => void
  constructor(readonly url: string) {
    Socket.opened.push(this)
  }
  close = () => this.onclose?.({code: 1000, reason: ''})
}

const original = globalThis.WebSocket
beforeEach(() => {
  jest.useFakeTimers()
  jest.spyOn(console, 'warn').mockImplementation()
  Object.assign(globalThis, {WebSocket: Socket})
  Socket.opened = []
  post.mockReset().mockResolvedValue({ticket: 'a b'})
})
afterEach(() => {
  jest.useRealTimers()
  globalThis.WebSocket = original
})
const pass = (milliseconds: number) => jest.advanceTimersByTimeAsync(milliseconds)

test('waits longer after each failure, and short again after an opening', async () => {
  post.mockRejectedValue(new Error('no signal'))
  const stop = subscribeToMessages(jest.fn())
  for (const [wait, tickets] of [
    [0, 1],
    [999, 1],
    [1, 2],
    [1999, 2],
    [1, 3],
  ] as const) {
    await pass(wait)
    expect(post).toHaveBeenCalledTimes(tickets)
  }
  post.mockResolvedValue({ticket: 'a b'})
  await pass(4000)
  expect(Socket.opened[0]?.url).toBe('wss://example.test/ws/messages?v=1&ticket=a%20b')
  Socket.opened[0]?.onopen?.()
  Socket.opened[0]?.close()
  await pass(1000)
  expect(Socket.opened).toHaveLength(2)
  stop()
  await pass(60000)
  expect(Socket.opened).toHaveLength(2)
})

test('a subscription that ends while its ticket is on the way opens nothing', async () => {
  subscribeToMessages(jest.fn())()
  await pass(60000)
  expect(Socket.opened).toEqual([])
  expect(post).toHaveBeenCalledTimes(1)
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
