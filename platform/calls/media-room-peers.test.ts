import {joinPeerRoom} from './media-room-peers'

const mockWoken = new Set<() => void>()
jest.mock('@/platform/network/wake', () => ({
  onWake: (listener: () => void) => {
    mockWoken.add(listener)
    return () => mockWoken.delete(listener)
  },
}))
jest.mock('./media-device', () => ({}))

type Socket = {
  onclose?: (end: object) => void
  onmessage?: (message: {data: string}) => void
  send: () => void
  close: () => void
}
const sockets: Socket[] = []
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

test('a host whose sound and pictures no longer reach the server learns of it before the socket does', async () => {
  const connection = {
    connectionState: 'connected',
    onconnectionstatechange() {},
    addTransceiver() {},
    getTransceivers: () => [],
    createOffer: async () => ({}),
    setLocalDescription: async () => {},
    close() {},
  }
  Object.assign(globalThis, {RTCPeerConnection: jest.fn(() => connection)})
  const room = joinPeerRoom({address: 'ws://example.test/ws/room', token: 't'}, {})
  const self = {id: 'phone', identity: 'host', publishes: true}
  const members = [{id: 'relay', identity: 'host', publishes: false}]
  sockets.at(-1)?.onmessage?.({data: JSON.stringify({type: 'welcome', self, members})})
  await jest.advanceTimersByTimeAsync(0)
  expect(room.view().members).toMatchObject([{isNew: true}])
  for (const state of ['connected', 'disconnected', 'connected']) {
    connection.connectionState = state
    connection.onconnectionstatechange()
    expect(room.view().members).toMatchObject([
      {isLocal: true, isReachable: state === 'connected', isNew: false},
    ])
  }
  room.leave()
})
