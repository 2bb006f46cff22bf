/*
 * Checks the pure helpers behind the explore waterfall: card wording and links, like counts,
 * layout sizes, list merging, section choice and the drag of a page. The tests call these
 * functions directly with literal input, so nothing is rendered. One factory supplies complete
 * cards, and each case overrides just the fields it is about.
 */
import {dragged} from './dragged'
import {
  type ExploreCardItem,
  exploreTaskHref,
  formatExploreLocation,
} from '@/features/cards/waterfall/explore-card-item'
import {mergedById} from '@/features/cards/waterfall/explore-cards'
import {selectExploreTasks} from './explore-sections'
import {likeCountText} from '@/features/cards/waterfall/like-count'
import {cardWidth, collapseThreshold, pictureHeight} from './waterfall-layout'

/**
 * The spread comes last, so a passed field replaces its default. The default id contains a slash,
 * which shows that exploreTaskHref hands it on unescaped in params.
 */
const card = (changes: Partial<ExploreCardItem>): ExploreCardItem => ({
  id: 'a/b',
  title: '',
  place: '昔阳县 · 乐平镇 · 河湾村',
  schedule: '',
  distance: '',
  likes: 0,
  badge: '',
  image: 1,
  route: '/tasks',
  ...changes,
})

// The left column is computed while the table is built, before a test runs, so a helper that
// throws there breaks the whole table. Like counts pick their unit before rounding: 999999 is
// still under a million and gives 1000k, while 1200000 gives 1.2m.
test.each([
  [formatExploreLocation(card({distance: '1.2'})), '1.2公里 · 河湾村, 乐平镇, 昔阳县'],
  [formatExploreLocation(card({distance: '3 KM', place: ' · '})), '3KM · 地点待确认'],
  [formatExploreLocation(card({distance: '> 30', place: '河湾村'})), '>30公里 · 河湾村'],
  [formatExploreLocation(card({distance: '本地优先', place: '河湾村'})), '—公里 · 河湾村'],
  [exploreTaskHref(card({})), '/tasks'],
  [exploreTaskHref(card({entityType: 'hometown'})), {pathname: '/hometown/[id]', params: {id: 'a/b'}}],
  [likeCountText(999), '999'],
  [likeCountText(1000), '1k'],
  [likeCountText(12345), '12k'],
  [likeCountText(999999), '1000k'],
  [likeCountText(1200000), '1.2m'],
  [cardWidth(390), 187],
  [pictureHeight(0, 187, false), 221],
  [pictureHeight(4, 187, true), 290],
  [collapseThreshold(221), 114],
  [collapseThreshold(), 96],
])('%s', (actual, expected) => expect(actual).toEqual(expected))

test('a record that two lists hold keeps its first place and its last fields', () => {
  const own = {id: '1', status: 'waiting'}
  const other = {id: '2', status: 'waiting'}
  expect(mergedById([own, other, {id: '1', status: 'accepted'}])).toEqual([
    {id: '1', status: 'accepted'},
    other,
  ])
})

test('sections choose their cards, and examples only finished cases', () => {
  // The cards differ in category, entityType and badge, the fields the sections are told apart by.
  const cards = [
    card({id: 'task', category: '附近小活'}),
    card({id: 'campaign', category: '助农任务', entityType: 'hometown'}),
    card({id: 'case', category: '大额农活', badge: '已完成案例'}),
    card({id: 'offer', entityType: 'ability'}),
  ]
  const ids = (...choice: [Parameters<typeof selectExploreTasks>[1], boolean]) =>
    selectExploreTasks(cards, ...choice).map(({id}) => id)
  expect(ids('推荐', false)).toEqual(['task', 'campaign', 'case', 'offer'])
  expect(ids('即时任务', false)).toEqual(['task', 'campaign'])
  expect(ids('能力', false)).toEqual(['offer'])
  expect(ids('推荐', true)).toEqual(['case'])
})

test('a dragged page never leaves to the left, and lags more when its card lies there', () => {
  // A pull of -50 is held at the resting place, with no shrinking either.
  expect(dragged(-50, 0, 400, true)).toEqual({x: 0, y: 0, scale: 1})
  expect(dragged(100, 0, 400, true)).toEqual({x: 105, y: 0, scale: 0.77})
  expect(dragged(380, 0, 400, false).x).toBe(160)
})
