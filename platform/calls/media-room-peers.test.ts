import {joinPeerRoom} from './media-room-peers'

const mockWoken = new Set<() => void>()
jest.mock('@/platform/network/wake', () => ({
  onWake: (listener: () => void) => {
    mockWoken.add(listener)
    return () => mockWoken.delete(listener)
  },
}))
jest.mock('./media-device', () => ({}))

const sockets: {onclose?: (end: object) => void; send: () => void; close: () => void}[] = []
const original = globalThis.WebSocket
beforeAll(() => {
  jest.useFakeTimers()
  const open = () => sockets[sockets.push({send() {}, close() {}}) - 1]
  Object.assign(globalThis, {WebSocket: jest.fn(open)})
})
afterAll(() => {
  jest.useRealTimers()
  globalThis.WebSocket = original
})

test('a call whose way to the server is lost comes back though no timer runs while the screen is dark', () => {
  const room = joinPeerRoom({address: 'ws://example.test/ws/room', token: 't'}, {})
  const lose = () => sockets.at(-1)?.onclose?.({code: 1006})
  jest.setSystemTime(Date.now() + 5000)
  lose()
  expect(sockets).toHaveLength(2)
  // There is no network yet.
  lose()
  expect(sockets).toHaveLength(2)
  mockWoken.forEach((wake) => wake())
  expect(sockets).toHaveLength(3)
  room.leave()
  expect(mockWoken.size).toBe(0)
})
