/*
 * Checks that a trailing messages path is replaced together with its query, that another address
 * keeps its own, and that ticket and room are escaped.
 */
import {liveNewsAddress} from './live-news'

test.each([
  ['wss://a.test/ws/messages', 'wss://a.test/ws/live-comments?ticket=a%20b&room=tolvane-s%261'],
  ['wss://a.test/ws/messages?v=1', 'wss://a.test/ws/live-comments?ticket=a%20b&room=tolvane-s%261'],
  ['wss://a.test/other?v=1', 'wss://a.test/other?v=1&ticket=a%20b&room=tolvane-s%261'],
])('the socket of a room beside %s', (messages, address) =>
  expect(liveNewsAddress(messages, 's&1', 'a b')).toBe(address),
)
