/*
 * Turns the figures of a live into the shares and texts of its report. Durations are rounded
 * before they are split into units, so 59.6 seconds become 1分0秒 and never 60秒.
 */
import type {LiveMetrics} from '@/api/schema/live'
import type {LiveTaskSummary} from '@/api/schema/live-task'
import {readTime} from '@/api/schema/values/times'

/**
 * An empty whole gives 0, as NaN or Infinity would otherwise reach the texts and bar widths.
 */
export const shareOf = (part: number, whole: number) => (whole > 0 ? part / whole : 0)
export const percentText = (share: number) => `${Math.round(share * 100)}%`

export function durationText(startedAt: string, endedAt: string | null) {
  if (!endedAt) return '直播中'
  // 20 seconds round to 0 and are raised to one minute.
  const minutes = Math.max(1, Math.round((readTime(endedAt) - readTime(startedAt)) / 60000))
  return minutes >= 60 ? `${Math.floor(minutes / 60)}小时${minutes % 60}分钟` : `${minutes}分钟`
}

export function secondsText(exact: number) {
  const seconds = Math.round(exact)
  return seconds >= 60 ? `${Math.floor(seconds / 60)}分${seconds % 60}秒` : `${seconds}秒`
}

/** From here on the viewers of a live have talked a lot. */
const LIVELY = 0.3

/** What a host can take from a live. */
export function conclusionOf(
  {totalViewers, commentCount}: Pick<LiveMetrics, 'totalViewers' | 'commentCount'>,
  {completed, total}: Pick<LiveTaskSummary, 'completed' | 'total'>,
) {
  // Without viewers the share would be 0 and bring the advice meant for a quiet audience.
  if (!totalViewers) return '本场暂无观众进入记录，任务会继续在探索页投放。'
  return shareOf(commentCount, totalViewers) >= LIVELY
    ? `观众互动较活跃，共产生 ${commentCount} 条评论；${completed}/${total} 条助力任务已完成。`
    : `本场累计触达 ${totalViewers} 人次，后续可增加提问和任务口播，提升评论与任务转化。`
}
