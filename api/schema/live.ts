import {z} from 'zod'
import {numberFromText} from '@/api/schema/values/number-from-text'

export const liveStatusSchema = z.enum(['live', 'ended'])

/** A live stream, with the state of the video that its host may have inserted. */
export const liveSessionSchema = z.object({
  id: z.string(),
  hostUserId: z.string(),
  hostName: z.string(),
  hostAvatarUrl: z.string().nullish(),
  title: z.string(),
  status: liveStatusSchema,
  viewerCount: z.number().default(0),
  startedAt: z.string(),
  /** Since when the host has been away. */
  hostAwayAt: z.string().nullish(),
  currentOnlineCount: z.number().default(0),
  peakOnlineCount: z.number().default(0),
  playbackInsertCount: z.number().default(0),
  endedAt: z.string().nullish(),
  playbackUrl: z.string().nullish(),
  playbackTitle: z.string().nullish(),
  playbackPlaying: z.boolean().default(false),
  /** While the video plays: when it would have begun to be where it is now. */
  playbackStartedAt: z.string().nullish(),
  playbackPositionSeconds: z.number().default(0),
  playbackVolume: z.number().default(1),
})
export type LiveSession = z.infer<typeof liveSessionSchema>

export const liveConnectionSchema = z.object({
  session: liveSessionSchema,
  serverUrl: z.string().min(1),
  token: z.string().min(1),
})
export type LiveConnection = z.infer<typeof liveConnectionSchema>

export const liveMetricsSchema = z.object({
  sessionId: z.string(),
  title: z.string(),
  status: liveStatusSchema,
  startedAt: z.string(),
  endedAt: z.string().nullable(),
  totalViewers: numberFromText,
  currentOnline: numberFromText,
  peakOnline: numberFromText,
  commentCount: numberFromText,
  playbackInsertCount: numberFromText,
  playbackDurationSeconds: numberFromText,
})
export type LiveMetrics = z.infer<typeof liveMetricsSchema>

export const liveCommentSchema = z.object({
  id: z.string(),
  userId: z.string(),
  name: z.string(),
  content: z.string(),
  createdAt: z.string(),
})
export type LiveComment = z.infer<typeof liveCommentSchema>

const DAY_SECONDS = 24 * 60 * 60

const playback = {
  /** Seconds from the start of the video. */
  position: z.number().min(0).max(DAY_SECONDS),
  playing: z.boolean(),
  volume: z.number().min(0).max(1),
}
/** What the host does with the inserted video. "sync" reports a seek, another volume or just the position. */
export const playbackChangeSchema = z.discriminatedUnion('action', [
  z.object({
    action: z.literal('start'),
    ...playback,
    /** Of a newly inserted video only. */
    url: z.string().min(1).optional(),
    title: z.string().optional(),
  }),
  z.object({action: z.enum(['pause', 'sync']), ...playback}),
  z.object({action: z.literal('stop')}),
])
export type PlaybackChange = z.infer<typeof playbackChangeSchema>

/** The name of a session's room, for its media and for its comments. */
export const liveRoomName = (sessionId: string) => `tolvane-${sessionId}`
