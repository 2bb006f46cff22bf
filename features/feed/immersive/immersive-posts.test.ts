/*
 * Checks against a fixed clock how the words of a notice become a time, and how lists of posts
 * become one order without doubles. The cases cover age, private posts, the author filter and
 * posts written at the same moment.
 */
import type {ActivityPost} from '@/api/activity-post'
import {immersivePosts, writtenAt} from './immersive-posts'

const now = Date.parse('2026-12-17T09:00:00+08:00')

// The last two rows fit no pattern, one for the words in front and one for its unknown unit, so
// they fall to the beginning of 1970.
test.each([
  ['刚刚', '2026-12-17T09:00:00+08:00'],
  ['3 小时前', '2026-12-17T06:00:00+08:00'],
  ['今天 7:05', '2026-12-17T07:05:00+08:00'],
  ['昨天 08:05', '2026-12-16T08:05:00+08:00'],
  ['3月5日', '2026-03-05T00:00:00+08:00'],
  ['2025年12月31日', '2025-12-31T00:00:00+08:00'],
  ['发布于 3 小时前', '1970-01-01T00:00:00Z'],
  ['2 周前', '1970-01-01T00:00:00Z'],
])('reads the time of a notice: %s', (time, at) => {
  expect(writtenAt({time}, now)).toBe(Date.parse(at))
})

test('leads from the newest to the oldest, and to private posts only whoever asked for them', () => {
  const post = (id: string, createdAt: string, facts: Partial<ActivityPost> = {}) =>
    ({id, createdAt, userId: 'li', visibility: 'public', title: 'listed', ...facts}) as ActivityPost
  const listed = [
    post('new', '2026-12-16T09:00:00+08:00', {userId: 'wang'}),
    post('chosen', '2026-12-10T09:00:00+08:00'),
    post('secret', '2026-12-09T09:00:00+08:00', {visibility: 'private'}),
  ]
  // The titles tell two copies of one post apart, so the results show which copy was kept.
  const old = post('old', '2026-12-01T09:00:00+08:00', {visibility: 'private', title: 'asked for'})
  const chosen = post('chosen', '2026-12-10T09:00:00+08:00', {title: 'asked for'})
  // By default the same list goes in twice, so each id must come out once.
  const ids = (sources: Partial<Parameters<typeof immersivePosts>[0]>) =>
    immersivePosts({lists: [listed, listed], now, ...sources}).map(({id, title}) => `${id} ${title}`)

  expect(ids({openedId: 'chosen', lists: [[chosen], listed]})).toEqual(['new listed', 'chosen asked for'])
  expect(ids({openedId: 'old', lists: [[old], listed]})).toEqual([
    'new listed',
    'chosen listed',
    'old asked for',
  ])
  expect(ids({onlyOf: 'li'})).toEqual(['chosen listed', 'secret listed'])
})

test('the opened one of several that were written at once keeps its place when it comes by itself', () => {
  const listed = ['1', '2', '3'].map((id) => ({id, createdAt: '2026-12-16T09:00:00+08:00'}) as ActivityPost)
  // Once without a list of its own for the opened post, once with it; the order must not differ.
  const places = [[], [listed[1]!]].map((single) =>
    immersivePosts({openedId: '2', lists: [single, listed], now}).map(({id}) => id),
  )
  expect(places).toEqual([
    ['2', '1', '3'],
    ['2', '1', '3'],
  ])
})
