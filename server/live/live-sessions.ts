import {z} from 'zod'
import {liveSessionSchema, type PlaybackChange} from '@/api/schema/live'
import {DAY_MS, shanghaiTime} from '@/api/schema/values/times'
import type {Records} from '@/server/records'
import {refuse} from '@/server/refusal'

/** The host's name and the number of viewers are drawn fresh for every answer. */
const storedSessionSchema = liveSessionSchema
  .omit({hostName: true, hostAvatarUrl: true, viewerCount: true, currentOnlineCount: true})
  .extend({
    /** How long inserted videos have played, and since when the present one does. */
    playedMs: z.number().default(0),
    playingSince: z.number().optional(),
    /** Whether the host is away only because the connection was lost: to be there again is then enough. */
    hostLost: z.boolean().optional(),
    /** Whether the host has been in the room. */
    hostCame: z.boolean().optional(),
    /** What a neighbour of the demo shows who has no device. */
    film: z.string().optional(),
    /** How long the inserted video is, where nobody starts it anew when it is over. */
    repeatsAfterSeconds: z.number().optional(),
  })
export type StoredSession = z.infer<typeof storedSessionSchema>

export const openLiveSessions = (records: Records) => records.collection('live-sessions', storedSessionSchema)

/** Neighbours can still take a room's tasks for a day after its end. */
export const tasksEndOf = ({endedAt}: StoredSession) => (endedAt ? Date.parse(endedAt) + DAY_MS : Infinity)

export const playedMsOf = ({playedMs, playingSince}: StoredSession) =>
  playedMs + (playingSince ? Date.now() - playingSince : 0)

/** When the inserted video began, or began anew. */
export function playbackStartOf({playbackStartedAt, repeatsAfterSeconds}: StoredSession) {
  if (!playbackStartedAt || !repeatsAfterSeconds) return playbackStartedAt
  const [begun, length] = [Date.parse(playbackStartedAt), repeatsAfterSeconds * 1000]
  return shanghaiTime(begun + Math.floor((Date.now() - begun) / length) * length)
}

export const withoutVideo = (session: StoredSession): StoredSession => ({
  ...session,
  playedMs: playedMsOf(session),
  playingSince: undefined,
  playbackUrl: undefined,
  playbackTitle: undefined,
  playbackPlaying: false,
  playbackStartedAt: undefined,
  playbackPositionSeconds: 0,
})

const withNewVideo = (session: StoredSession, playbackUrl: string, title: string | undefined) => ({
  ...session,
  playbackUrl,
  playbackTitle: title || '直播素材',
  playbackInsertCount: session.playbackInsertCount + 1,
})

export function withPlayback(session: StoredSession, change: PlaybackChange): StoredSession {
  if (change.action === 'stop') return withoutVideo(session)
  const shown =
    change.action === 'start' && change.url ? withNewVideo(session, change.url, change.title) : session
  if (!shown.playbackUrl) refuse(409, '素材已经移除，请重新选择视频。')
  const playing = change.action !== 'pause' && change.playing
  const now = Date.now()
  return {
    ...shown,
    playedMs: playedMsOf(session),
    playingSince: playing ? now : undefined,
    playbackPlaying: playing,
    playbackStartedAt: playing ? shanghaiTime(now - change.position * 1000) : undefined,
    playbackPositionSeconds: change.position,
    playbackVolume: change.volume,
  }
}
