/*
 * Checks the search functions against one small set of items, and the search history and trending
 * words with lists of their own. The expected ids also pin the order of the results.
 */
import {withSearch} from './search-history'
import {findItems, searchItems, type SearchSources, suggestItems, trendingWords} from './search-items'

/**
 * The tasks share place and price, so only id and title tell them apart.
 */
const task = (id: string, title: string) => ({id, title, dropoffLocation: '河湾村', price: '50.00'})
/**
 * The cast allows records with just the fields that searchItems reads. liveAssist is left out and
 * adds nothing.
 */
const items = searchItems({
  home: {urgentTasks: [task('a/b', 'ABC 收割')], normalTasks: [task('2', '搬家')]},
  contracts: [{id: '3', title: '秋收割谷', location: null, amount: '900.00'}],
  hometown: [{id: '4', title: '山货推广', targetSummary: '昔阳县', rewardPerTask: 2.5}],
  posts: [{id: '5', title: '', body: '今天收割', location: '村口', name: '李秀兰'}],
} as unknown as SearchSources)

// Covers a match in the title, in the detail and by type, then the fallback from a known name to
// its type.
test.each([
  ['收割', ['task-a/b', 'contract-3', 'activity-5']],
  ['abc', ['task-a/b']],
  ['¥2.5', ['hometown-4']],
  ['地点待确认', ['contract-3']],
  ['助农', ['hometown-4']],
  ['附近小活', ['task-a/b', 'task-2']],
  ['没有', []],
])('%s finds %j', (query, ids) => expect(findItems(items, query).map(({id}) => id)).toEqual(ids))

test('suggestions look at the words, not at the type, and are few', () => {
  expect(suggestItems(items, ' 收割 ')).toHaveLength(3)
  expect(suggestItems(items, '任务')).toEqual([])
  expect(suggestItems([...items, ...items], '村')).toHaveLength(6)
})

// The slash in "a/b" must stay in the params as it is, not become part of the path.
test('an id never changes the address that a result opens', () =>
  expect(items[0]?.href).toEqual({pathname: '/explore/[kind]/[id]', params: {kind: 'task', id: 'a/b'}}))

test('the newest search comes first, once, and the eleventh drops the oldest', () => {
  const ten = Array.from({length: 10}, (_, index) => String(index))
  expect(withSearch(ten, '5')).toEqual(['5', '0', '1', '2', '3', '4', '6', '7', '8', '9'])
  expect(withSearch(ten, 'new')).toEqual(['new', ...ten.slice(0, 9)])
  // Entries that differ in case count as different searches.
  expect(withSearch(['Abc'], 'abc')).toEqual(['abc', 'Abc'])
})

test('themes of campaigns lead the trending words, each once', () => {
  expect(trendingWords(['助农活动', '助农活动', '收割'].map((theme) => ({theme})))).toEqual([
    '助农活动',
    '收割',
    '助农任务',
    '附近小活',
    '农机',
    '果园',
    '搬运',
  ])
})
