/*
 * Describes the queries behind a live room: its session, tasks, metrics and gift leaderboard, each
 * kept by session id, beside packages and gifts that are the same for all rooms. A change of kind
 * `liveSession` refreshes the session, its metrics and its tasks by the first word of their keys.
 */
import {queryOptions} from '@tanstack/react-query'
import {fetchGiftLeaderboard, fetchGifts} from '@/api/gifts'
import {fetchLiveMetrics, fetchLiveSession} from '@/api/live'
import {
  fetchLiveAssistCampaign,
  fetchLiveRoomTasks,
  fetchLiveTaskPackages,
  fetchLiveTaskSummary,
} from '@/api/live-tasks'

/** Forgotten with its room: who enters again brings the session along. */
export const liveSessionQuery = (sessionId: string) =>
  queryOptions({
    queryKey: ['live-session', sessionId],
    queryFn: () => fetchLiveSession(sessionId),
    gcTime: 0,
  })
export const liveTaskSummaryQuery = (sessionId: string) =>
  queryOptions({queryKey: ['live-assist-tasks', sessionId], queryFn: () => fetchLiveTaskSummary(sessionId)})
export const liveRoomTasksQuery = (sessionId: string) =>
  queryOptions({queryKey: ['live-room-tasks', sessionId], queryFn: () => fetchLiveRoomTasks(sessionId)})
export const liveMetricsQuery = (sessionId: string) =>
  queryOptions({queryKey: ['live-metrics', sessionId], queryFn: () => fetchLiveMetrics(sessionId)})
export const liveAssistCampaignQuery = (id: string) =>
  queryOptions({queryKey: ['live-assist-campaign', id], queryFn: () => fetchLiveAssistCampaign(id)})

/**
 * Counted as `Lasting`, like the gifts below: no kind of change refreshes it.
 */
export const liveTaskPackagesQuery = queryOptions({
  queryKey: ['live-task-packages'],
  queryFn: fetchLiveTaskPackages,
})
export const giftsQuery = queryOptions({queryKey: ['live-gifts'], queryFn: fetchGifts})
/**
 * Refreshed by a change of kind `gift`, not by one of the session.
 */
export const giftLeaderboardQuery = (sessionId: string) =>
  queryOptions({queryKey: ['gift-leaderboard', sessionId], queryFn: () => fetchGiftLeaderboard(sessionId)})
