import type {ActivityPost} from '@/api/activity-post'
import {DAY_MS, readTime} from '@/api/schema/values/times'

export const activityTabs = ['推荐', '最新', '关注', '话题'] as const
export type ActivityTab = (typeof activityTabs)[number]

const MINUTE_MS = 60 * 1000
const unitMs: Record<string, number> = {
  秒: 1000,
  分钟: MINUTE_MS,
  小时: 60 * MINUTE_MS,
  天: DAY_MS,
  周: 7 * DAY_MS,
  月: 30 * DAY_MS,
}
const age = /刚刚|(\d+)\s*(秒|分钟|小时|天|周|月)前/

/** When a post was written, for sorting. A notice knows it only as a text; what can't be read is the oldest. */
export function activityTimestamp({uploadStatus, createdAt = '', time}: ActivityPost): number {
  if (uploadStatus === 'uploading') return Number.MAX_SAFE_INTEGER
  const written = readTime(createdAt)
  if (!Number.isNaN(written)) return written
  const found = age.exec(time)
  if (!found) return 0
  const [, count = '0', unit = ''] = found
  return Date.now() - Number(count) * (unitMs[unit] ?? 0)
}

export function sortActivityPostsNewestFirst(posts: readonly ActivityPost[]): ActivityPost[] {
  return posts
    .map((post) => ({post, at: activityTimestamp(post)}))
    .sort((a, b) => b.at - a.at)
    .map(({post}) => post)
}

/** What the activity tab lists. The search is matched here too, while the server's answer is on its way. */
export function filterActivityPosts(
  posts: readonly ActivityPost[],
  tab: string,
  search: string,
): ActivityPost[] {
  const wanted = search.trim().toLowerCase()
  const isWanted = ({name, title, body, location, tags = []}: ActivityPost) =>
    [name, title, body, location, ...tags].some((text) => text.toLowerCase().includes(wanted))
  const isInTab = ({followed, tags = []}: ActivityPost) =>
    tab === '关注' ? followed : tab !== '话题' || tags.length > 0
  return sortActivityPostsNewestFirst(
    posts.filter((post) => post.visibility !== 'private' && isInTab(post) && isWanted(post)),
  )
}

/** The first one of each id: a post that was just published can come from the server as well. */
export function uniquePosts(posts: readonly ActivityPost[]) {
  const seen = new Set<string>()
  return posts.filter(({id}) => !seen.has(id) && seen.add(id))
}
