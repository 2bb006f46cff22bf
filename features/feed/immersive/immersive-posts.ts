import type {ActivityPost} from '@/api/activity-post'
import {DAY_MS, readTime, shanghaiDay} from '@/api/schema/values/times'
import {uniquePosts} from '@/features/feed/tab/feed-rules'

const MINUTE_MS = 60 * 1000
const unitMs: Record<string, number> = {分钟: MINUTE_MS, 小时: 60 * MINUTE_MS, 天: DAY_MS}
const two = (text = '') => text.padStart(2, '0')

/** When a post was written. Notices tell it in the words of a calendar; what can't be read is the oldest. */
export function writtenAt(
  {createdAt = '', time = ''}: Pick<ActivityPost, 'createdAt' | 'time'>,
  now: number,
) {
  const written = readTime(createdAt)
  if (!Number.isNaN(written)) return written
  if (time === '刚刚') return now

  const [, count, unit = ''] = /^(\d+)\s*(分钟|小时|天)前$/.exec(time) ?? []
  if (count) return now - Number(count) * (unitMs[unit] ?? 0)

  const [, day, hour, minute] = /^(今天|昨天)\s+(\d{1,2}):(\d\d)$/.exec(time) ?? []
  if (day) {
    const date = shanghaiDay(day === '昨天' ? now - DAY_MS : now)
    return readTime(`${date}T${two(hour)}:${minute}`) || 0
  }
  const [, year = shanghaiDay(now).slice(0, 4), month, date] =
    /^(?:(\d{4})年)?(\d{1,2})月(\d{1,2})日$/.exec(time) ?? []
  return (month && readTime(`${year}-${two(month)}-${two(date)}T00:00`)) || 0
}

type Sources = {
  /** What the feed was opened on. */
  openedId?: string
  /** Those that were asked for first win over older copies. */
  lists: (readonly ActivityPost[])[]
  /** Only what this person wrote, the private things too. */
  onlyOf?: string
  now: number
}

/**
 * One post after the other, the newest first. The opened one stands ahead of those that were written in the same second,
 * whichever list it comes from. Nobody but their author is led to private ones.
 */
export function immersivePosts({openedId, lists, onlyOf, now}: Sources): ActivityPost[] {
  const all = lists.flat()
  const opened = all.filter(({id}) => id === openedId).slice(0, 1)
  return uniquePosts([...opened, ...all])
    .filter((post) =>
      onlyOf === undefined ? opened.includes(post) || post.visibility !== 'private' : post.userId === onlyOf,
    )
    .map((post) => ({post, at: writtenAt(post, now)}))
    .sort((a, b) => b.at - a.at)
    .map(({post}) => post)
}
