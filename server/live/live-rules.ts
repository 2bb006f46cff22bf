import {randomUUID} from 'node:crypto'
import {z} from 'zod'
import {
  type LiveConnection,
  type LiveMetrics,
  liveRoomName,
  type LiveSession,
  type PlaybackChange,
} from '@/api/schema/live'
import type {Account} from '@/server/accounts/accounts'
import {MEDIA_ROOMS} from '@/server/json'
import type {Records} from '@/server/records'
import {found, refuse} from '@/server/refusal'
import {createRoomPasses} from '@/server/rooms/room-passes'
import type {Foundation} from '@/server/server'
import {shanghaiTime} from '@/api/schema/times'
import {
  openLiveSessions,
  playedMsOf,
  type StoredSession,
  tasksEndOf,
  withoutVideo,
  withPlayback,
} from './live-sessions'

/** Somebody who has watched a session, or does so now. */
const visitSchema = z.object({
  id: z.string(),
  sessionId: z.string(),
  userId: z.string(),
  watching: z.boolean(),
})
export const openLiveVisits = (records: Records) => records.collection('live-visits', visitSchema)

/** live → ended. The host can be away in between, and come back. */
export function createLiveRules({records, accounts, schedule, rooms}: Foundation) {
  const sessions = openLiveSessions(records)
  const visits = openLiveVisits(records)
  const passes = createRoomPasses(records)

  const sessionOf = (id: string) => found(sessions.get(id), '没有找到这场直播。')
  const runningSessions = () => sessions.newest(({status}) => status === 'live')
  const visitsOf = (session: StoredSession) => visits.newest(({sessionId}) => sessionId === session.id)
  const onlineCount = (session: StoredSession) => visitsOf(session).filter(({watching}) => watching).length

  function running(id: string) {
    const session = sessionOf(id)
    if (session.status === 'ended') refuse(409, '这场直播已经结束了。')
    return session
  }
  /** Of the user who hosts it, also after its end. */
  function own(user: Account, id: string) {
    const session = sessionOf(id)
    if (session.hostUserId !== user.id) refuse(403, '只有主播可以这样做。')
    return session
  }
  const ownRunning = (user: Account, id: string) => running(own(user, id).id)

  function sessionFor(session: StoredSession): LiveSession {
    const online = onlineCount(session)
    const {name, avatarUrl} = accounts.faceOf(session.hostUserId)
    return {
      id: session.id,
      hostUserId: session.hostUserId,
      hostName: name,
      hostAvatarUrl: avatarUrl,
      title: session.title,
      status: session.status,
      viewerCount: online,
      startedAt: session.startedAt,
      hostAwayAt: session.hostAwayAt,
      currentOnlineCount: online,
      peakOnlineCount: session.peakOnlineCount,
      playbackInsertCount: session.playbackInsertCount,
      endedAt: session.endedAt,
      playbackUrl: session.playbackUrl,
      playbackTitle: session.playbackTitle,
      playbackPlaying: session.playbackPlaying,
      playbackStartedAt: session.playbackStartedAt,
      playbackPositionSeconds: session.playbackPositionSeconds,
      playbackVolume: session.playbackVolume,
    }
  }

  const connect = (user: Account, session: StoredSession): LiveConnection => ({
    session: sessionFor(session),
    serverUrl: MEDIA_ROOMS,
    token: passes.issue(liveRoomName(session.id), user.id, session.hostUserId),
  })

  const resume = (user: Account, id: string) =>
    connect(user, sessions.put({...ownRunning(user, id), hostAwayAt: undefined}))

  function close(session: StoredSession) {
    for (const visit of visitsOf(session)) if (visit.watching) visits.put({...visit, watching: false})
    passes.revoke(liveRoomName(session.id))
    rooms.close(liveRoomName(session.id))
    const ended = sessions.put({
      ...withoutVideo(session),
      status: 'ended',
      endedAt: shanghaiTime(),
      hostAwayAt: undefined,
    })
    schedule.add('live-room-tasks-end', ended.id, tasksEndOf(ended))
  }

  return {
    sessions,
    sessionOf,
    running,
    own,
    runningSessions,
    sessionFor,

    create(user: Account, title: string) {
      // A host whose phone gave up in the last session would leave it running for ever.
      for (const left of runningSessions()) if (left.hostUserId === user.id) close(left)
      const session = sessions.put({
        id: randomUUID(),
        hostUserId: user.id,
        title,
        status: 'live',
        startedAt: shanghaiTime(),
        peakOnlineCount: 0,
        playbackInsertCount: 0,
        playbackPlaying: false,
        playbackPositionSeconds: 0,
        playbackVolume: 1,
        playedMs: 0,
      })
      return connect(user, session)
    },

    /** Also lets somebody back in who lost the connection. The host comes back to their own place. */
    enter(user: Account, id: string) {
      const session = running(id)
      if (session.hostUserId === user.id) return resume(user, id)
      visits.put({id: `${session.id} ${user.id}`, sessionId: session.id, userId: user.id, watching: true})
      const peakOnlineCount = Math.max(session.peakOnlineCount, onlineCount(session))
      return connect(user, sessions.put({...session, peakOnlineCount}))
    },
    leave(user: Account, id: string) {
      const visit = visits.get(`${id} ${user.id}`)
      if (visit) visits.put({...visit, watching: false})
    },

    resume,
    away(user: Account, id: string) {
      const session = ownRunning(user, id)
      if (!session.hostAwayAt) sessions.put({...session, hostAwayAt: shanghaiTime()})
    },
    play(user: Account, id: string, change: PlaybackChange) {
      sessions.put(withPlayback(ownRunning(user, id), change))
    },
    /** Ends it once; the phone may ask again when it missed the answer. */
    end(user: Account, id: string) {
      const session = own(user, id)
      if (session.status === 'live') close(session)
    },

    metricsOf: (session: StoredSession, commentCount: number): LiveMetrics => ({
      sessionId: session.id,
      title: session.title,
      status: session.status,
      startedAt: session.startedAt,
      endedAt: session.endedAt ?? null,
      totalViewers: visitsOf(session).length,
      currentOnline: onlineCount(session),
      peakOnline: session.peakOnlineCount,
      commentCount,
      playbackInsertCount: session.playbackInsertCount,
      playbackDurationSeconds: Math.round(playedMsOf(session) / 1000),
    }),
  }
}
