/*
 * Opens, joins and ends live sessions, and carries their playback, comments, metrics and reports.
 * Creating, joining, resuming and reconnecting all answer a parsed connection, while reading a
 * session answers its state. `endLiveSession` relies on that reading to find out whether a failed
 * call took effect after all.
 */
import {z} from 'zod'
import {api} from '@/api/wire/client'
import {onceFor} from '@/api/wire/once-for'
import {path} from '@/api/wire/path'
import {
  type LiveComment,
  liveCommentSchema,
  liveConnectionSchema,
  liveMetricsSchema,
  liveSessionSchema,
  type PlaybackChange,
} from './schema/live'

/**
 * The ways into an existing session differ in their address alone, so a change here affects join,
 * resume and reconnect alike.
 */
const connect = async (address: string) => liveConnectionSchema.parse(await api.ask(address))

export const createLiveSession = async (title: string) =>
  liveConnectionSchema.parse(await api.post('/live/sessions', {title}))
export const joinLiveSession = (id: string) => connect(path`/live/sessions/${id}/join`)
export const resumeLiveSession = (id: string) => connect(path`/live/sessions/${id}/resume`)
/** A new room access after the connection was lost. */
export const reconnectLiveSession = (id: string) => connect(path`/live/sessions/${id}/reconnect`)

export const fetchLiveSession = async (id: string) =>
  liveSessionSchema.parse(await api.get(path`/live/sessions/${id}`))
export const fetchLiveSessions = async () => z.array(liveSessionSchema).parse(await api.get('/live/sessions'))

export const leaveLiveSession = async (id: string) => api.ask<void>(path`/live/sessions/${id}/leave`)
export const markLiveHostAway = async (id: string) => api.ask<void>(path`/live/sessions/${id}/away`)
export async function endLiveSession(id: string) {
  try {
    await api.post<void>(path`/live/sessions/${id}/end`, {}, {countsOnce: true})
  } catch (error) {
    // Only the answer may have got lost, and some servers refuse to end it twice.
    const now = await fetchLiveSession(id).catch(() => undefined)
    // A session that reads back as ended counts as success. In any other case the first error is
    // thrown, also when the lookup failed and `now` is undefined, so the caller never sees the
    // lookup's own error.
    if (now?.status !== 'ended') throw error
  }
}
export const updateLivePlayback = async (id: string, playback: PlaybackChange) =>
  api.post<void>(path`/live/sessions/${id}/playback`, playback)

/**
 * The stored comment comes back typed but unparsed, unlike the list below.
 */
export const sendLiveComment = async (id: string, content: string, key?: string) =>
  api.post<LiveComment>(path`/live/sessions/${id}/comments`, {content}, onceFor(key))
/** Newest first. */
export const fetchLiveComments = async (id: string) =>
  z.array(liveCommentSchema).parse(await api.get(path`/live/sessions/${id}/comments`))

export const fetchLiveMetrics = async (id: string) =>
  liveMetricsSchema.parse(await api.get(path`/live/sessions/${id}/metrics`))

export const reportLiveSession = async (id: string, reason: string, description = '') =>
  api.post<void>(path`/live/sessions/${id}/report`, {reason, description})
