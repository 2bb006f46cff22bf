/*
 * Covers what keeps a stored conversation usable: ids that differ, readable dates, and a merge
 * with the server's list that neither loses nor doubles a question. Times are fixed, so guessed
 * dates and the order after merging can be compared exactly.
 */
import {nextAssistMessageId, parseHistory, repairAssistMessageIds, withUnsent} from './chat-history'

const withIds = (ids: string[]) => ids.map((id) => ({id}))

// New numbers start at the length plus one, here 4. In the second case a later message already has
// m-4, so the repeated 'a' becomes m-5.
test.each([
  [
    ['m-2', 'm-2', 'm-3'],
    ['m-2', 'm-4', 'm-3'],
  ],
  [
    ['a', 'a', 'm-4'],
    ['a', 'm-5', 'm-4'],
  ],
  [
    ['a', 'a', 'a'],
    ['a', 'm-4', 'm-5'],
  ],
])('of %j each message gets an id of its own', (ids, repaired) => {
  expect(repairAssistMessageIds(withIds(ids))).toEqual(withIds(repaired))
})

// Two messages would give m-3, but that is taken, so m-4 follows.
test.each([
  [[], 'm-1'],
  [['greet'], 'm-2'],
  [['m-3', 'x'], 'm-4'],
])('after %j comes %s', (ids, next) => {
  expect(nextAssistMessageId(withIds(ids))).toBe(next)
})

test('a damaged history loses only what cannot be read', () => {
  const now = Date.parse('2026-05-03T09:00:00Z')
  const stored = [
    {id: 'a', role: 'user', text: '附近有什么小活'},
    null,
    {id: 'b', role: 'ai', text: '有三个', createdAt: 'yesterday'},
    {id: 'c', role: 'user', text: '谢谢', createdAt: '2026-05-01T08:00:00Z'},
  ]
  // Missing dates count back from now by place among all four entries: 'a' gets four minutes and
  // 'b' two. The null takes up a place, though it is dropped.
  expect(parseHistory(stored, now)?.map(({id, createdAt}) => [id, createdAt])).toEqual([
    ['a', '2026-05-03T08:56:00.000Z'],
    ['b', '2026-05-03T08:58:00.000Z'],
    ['c', '2026-05-01T08:00:00Z'],
  ])
  expect(parseHistory({messages: []})).toBeUndefined()
})

test('a question that never arrived stays, and one whose answer got lost stands there once', () => {
  const said = (id: string, role: 'user' | 'ai', text: string, minute: number) => ({
    id,
    role,
    text,
    attachments: [],
    createdAt: new Date(Date.UTC(2026, 4, 3, 9, minute)).toISOString(),
  })
  const known = [said('x', 'user', '附近有什么小活', 20), said('y', 'ai', '有三个', 20)]
  const local = [
    said('greet', 'ai', '你好', 0),
    said('m-2', 'user', '怎么提现', 1),
    said('m-3', 'ai', '没连上', 1),
    said('m-4', 'user', '附近有什么小活', 19),
    said('m-5', 'ai', '没连上', 20),
  ]
  // m-4 matches x in role and text and lies one minute from it, so it is left out along with its
  // excuse m-5. The greeting is never merged in.
  expect(withUnsent(known, local).map(({id}) => id)).toEqual(['m-2', 'm-3', 'x', 'y'])
  // An empty server list gives back the very same local array, greeting included.
  expect(withUnsent([], local)).toBe(local)
})
