/*
 * Checks how the age of a post is read from its fields, and which posts a tab and a search leave,
 * in what order.
 */
import type {ActivityPost} from '@/api/activity-post'
import {activityTimestamp, filterActivityPosts} from './feed-rules'

const post = (id: string, facts: Partial<ActivityPost> = {}): ActivityPost => ({
  id,
  avatar: '李',
  name: '李秀兰',
  time: '',
  title: '',
  body: '',
  location: '',
  likes: 0,
  comments: 0,
  views: 0,
  tags: [],
  followed: false,
  liked: false,
  ...facts,
})

/**
 * The clock stands still here, so that an age such as "45 秒前" gives an exact time.
 */
const NOW = Date.parse('2026-12-17T09:00:00+08:00')
const DAY = 24 * 60 * 60 * 1000
beforeEach(() => jest.spyOn(Date, 'now').mockReturnValue(NOW))

// A readable createdAt wins over the text; "前天" isn't one, so the text counts. Three hours are DAY
// / 8. "昨天 12:00" fits no pattern and gives 0, the oldest.
test.each<[Partial<ActivityPost>, number]>([
  [{createdAt: '2026-12-16T09:00:00+08:00', time: '刚刚'}, NOW - DAY],
  [{createdAt: '前天', time: '45 秒前'}, NOW - 45000],
  [{time: '发布于 3小时前'}, NOW - DAY / 8],
  [{time: '2 周前'}, NOW - 14 * DAY],
  [{time: '1 月前'}, NOW - 30 * DAY],
  [{time: '刚刚'}, NOW],
  [{time: '昨天 12:00'}, 0],
  [{uploadStatus: 'uploading', createdAt: '2026-12-16T09:00:00+08:00'}, Number.MAX_SAFE_INTEGER],
])('reads when a post was written: %j', (facts, at) => {
  expect(activityTimestamp(post('one', facts))).toBe(at)
})

test.each([
  ['推荐', '', 'notice new topic old'],
  ['最新', '', 'notice new topic old'],
  ['关注', '', 'old'],
  ['话题', '', 'topic'],
  ['推荐', ' ABC ', 'new'],
  ['推荐', '晚霞', 'topic'],
])('lists %s, searched for "%s"', (tab, search, ids) => {
  // Listed out of order, to show the sorting. "secret" is followed, yet private, so no row expects
  // it.
  const posts = [
    post('old', {createdAt: '2026-12-01T09:00:00+08:00', followed: true}),
    post('topic', {createdAt: '2026-12-02T09:00:00+08:00', tags: ['晚霞']}),
    post('secret', {createdAt: '2026-12-03T09:00:00+08:00', visibility: 'private', followed: true}),
    post('new', {createdAt: '2026-12-04T09:00:00+08:00', title: 'Abc'}),
    post('notice', {time: '2 小时前'}),
  ]
  const found = filterActivityPosts(posts, tab, search)
  expect(found.map(({id}) => id).join(' ')).toBe(ids)
})
