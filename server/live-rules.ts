/*
 * Holds the rules of a live session from its creation to its end: who may enter, who may steer it,
 * which video plays and how many watch. Sessions and visits are two collections of records; a
 * change stores a whole new copy of the session. Methods first fetch the session through a check
 * (`running`, `own` or `hosted`), then store, and answer viewers and hosts through `connect`,
 * which adds a pass for the media room. `end` closes the visits, revokes the passes and asks for a
 * later review of the room's tasks.
 */
import {randomUUID} from 'node:crypto'
import {z} from 'zod'
import {
  type LiveConnection,
  type LiveMetrics,
  liveRoomName,
  type LiveSession,
  liveSessionSchema,
  type PlaybackChange,
} from '@/api/schema/live'
import type {Records} from './records'
import {found, refuse} from './refusal'
import {createRoomPasses} from './room-passes'
import type {Server} from './server'
import {DAY_MS, shanghaiTime} from './shanghai-time'
import type {Account} from './sign-in'
import {MEDIA_ROOMS} from './stored-files'

/** The host's name and the number of viewers are drawn fresh for every answer. */
const storedSessionSchema = liveSessionSchema
  .omit({hostName: true, hostAvatarUrl: true, viewerCount: true, currentOnlineCount: true})
  .extend({
    /** How long inserted videos have played, and since when the present one does. */
    playedMs: z.number().default(0),
    playingSince: z.number().optional(),
  })
export type StoredSession = z.infer<typeof storedSessionSchema>

/** Somebody who has watched a session, or does so now. */
const visitSchema = z.object({
  id: z.string(),
  sessionId: z.string(),
  userId: z.string(),
  watching: z.boolean(),
})

export const openLiveSessions = (records: Records) => records.collection('live-sessions', storedSessionSchema)
export const openLiveVisits = (records: Records) => records.collection('live-visits', visitSchema)

/**
 * With 30,000 ms stored and a video running for 5 seconds this gives 35,000. Nothing is stored
 * here, so whoever changes `playingSince` must store this sum along with it, or the running
 * stretch is lost.
 */
const playedMsOf = ({playedMs, playingSince}: StoredSession) =>
  playedMs + (playingSince ? Date.now() - playingSince : 0)

/**
 * Used for a stop and for the end of a session. The time played so far is added up before the
 * clock is cleared; volume and the number of inserted videos stay.
 */
const withoutVideo = (session: StoredSession): StoredSession => ({
  ...session,
  playedMs: playedMsOf(session),
  playingSince: undefined,
  playbackUrl: undefined,
  playbackTitle: undefined,
  playbackPlaying: false,
  playbackStartedAt: undefined,
  playbackPositionSeconds: 0,
})

function withPlayback(session: StoredSession, change: PlaybackChange): StoredSession {
  if (change.action === 'stop') return withoutVideo(session)
  // A start with a URL inserts a new video and raises the count. A start without one goes on with
  // the video that is there.
  const inserted = change.action === 'start' && change.url
  const video = inserted
    ? {
        playbackUrl: change.url,
        playbackTitle: change.title || '直播素材',
        playbackInsertCount: session.playbackInsertCount + 1,
      }
    : {}
  // Whatever is no insertion needs a present video. A pause that arrives after a stop is refused
  // instead of bringing back an empty player.
  if (!inserted && !session.playbackUrl) refuse(409, '素材已经移除，请重新选择视频。')
  // A pause wins, even if the change says `playing`.
  const playing = change.action !== 'pause' && change.playing
  const now = Date.now()
  // The stretch played until now goes into `playedMs`, and the clock starts anew or rests. The
  // start is dated back by the position: at 12:00:00 and position 90 it is 11:58:30, so the time
  // since then is the place in the video.
  return {
    ...session,
    ...video,
    playedMs: playedMsOf(session),
    playingSince: playing ? now : undefined,
    playbackPlaying: playing,
    playbackStartedAt: playing ? shanghaiTime(now - change.position * 1000) : undefined,
    playbackPositionSeconds: change.position,
    playbackVolume: change.volume,
  }
}

/**
 * `end` passes this to `reviews` with the time from `tasksEndOf`, which is Infinity as long as a
 * session has no end.
 */
export const ROOM_TASKS_END = 'live-room-tasks-end'
/** Neighbours can still take a room's tasks for a day after its end. */
export const tasksEndOf = ({endedAt}: StoredSession) => (endedAt ? Date.parse(endedAt) + DAY_MS : Infinity)

export type LiveRules = ReturnType<typeof createLiveRules>

/** live → ended. The host can be away in between, and come back. */
export function createLiveRules({records, signIn, reviews}: Pick<Server, 'records' | 'signIn' | 'reviews'>) {
  const sessions = openLiveSessions(records)
  const visits = openLiveVisits(records)
  const passes = createRoomPasses(records)

  const sessionOf = (id: string | undefined) => found(sessions.get(id ?? ''), '没有找到这场直播。')
  // One record for each person and session, because `enter` builds the id from both. Its length
  // therefore counts people, not entries.
  const visitsOf = (session: StoredSession) => visits.newest(({sessionId}) => sessionId === session.id)
  const onlineCount = (session: StoredSession) => visitsOf(session).filter(({watching}) => watching).length

  function running(id: string | undefined) {
    const session = sessionOf(id)
    if (session.status === 'ended') refuse(409, '这场直播已经结束了。')
    return session
  }
  /** Of the user who hosts it, also after its end. */
  function own(user: Account, id: string | undefined) {
    const session = sessionOf(id)
    if (session.hostUserId !== user.id) refuse(403, '只有主播可以这样做。')
    return session
  }
  // Ownership is checked first: a stranger gets 403 even when the session is over, and its host
  // 409.
  function hosted(user: Account, id: string | undefined) {
    own(user, id)
    return running(id)
  }

  // Fields are named one by one, so the stored `playedMs` and `playingSince` stay on the server. A
  // new field for the app has to be added here too.
  function sessionFor(session: StoredSession): LiveSession {
    const online = onlineCount(session)
    return {
      id: session.id,
      hostUserId: session.hostUserId,
      hostName: signIn.nameOf(session.hostUserId),
      hostAvatarUrl: signIn.accounts.get(session.hostUserId)?.avatarUrl,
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
    token: passes.issue(liveRoomName(session.id), user.id),
  })

  // Coming back clears the time of absence. Strangers and ended sessions are refused by `hosted`
  // before anything is stored.
  const resume = (user: Account, id: string | undefined) =>
    connect(user, sessions.put({...hosted(user, id), hostAwayAt: undefined}))

  // Works on a session that is still live; callers check that.
  function end(session: StoredSession) {
    for (const visit of visitsOf(session)) if (visit.watching) visits.put({...visit, watching: false})
    passes.revoke(liveRoomName(session.id))
    // The video is taken out as well, which stops the count of played time. The review below needs
    // this stored copy: the old one has no `endedAt` and would give Infinity.
    const ended = sessions.put({
      ...withoutVideo(session),
      status: 'ended',
      endedAt: shanghaiTime(),
      hostAwayAt: undefined,
    })
    reviews.ask(ROOM_TASKS_END, ended.id, tasksEndOf(ended))
    return ended
  }

  return {
    sessions,
    sessionOf,
    running,
    own,
    sessionFor,

    runningSessions: () => sessions.newest(({status}) => status === 'live'),

    create(user: Account, title: string) {
      // A host whose phone gave up in the last session would leave it running for ever.
      for (const left of sessions.newest(
        ({status, hostUserId}) => status === 'live' && hostUserId === user.id,
      ))
        end(left)
      // No visit is stored for the host, here or in `enter`, so the numbers of viewers start at 0
      // and never include them.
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
    enter(user: Account, id: string | undefined) {
      const session = running(id)
      if (session.hostUserId === user.id) return resume(user, id)
      // Stored before the count, so the newcomer is part of the peak: with four watching and a
      // peak of 4, a fifth makes it 5. Somebody who reconnects overwrites their own visit and is
      // not counted twice.
      visits.put({id: `${session.id} ${user.id}`, sessionId: session.id, userId: user.id, watching: true})
      const peakOnlineCount = Math.max(session.peakOnlineCount, onlineCount(session))
      return connect(user, sessions.put({...session, peakOnlineCount}))
    },
    leave(user: Account, id: string | undefined) {
      // The record stays, only no longer watching, so the person still counts among all viewers.
      // Whoever never entered is passed over silently.
      const visit = visits.get(`${id} ${user.id}`)
      if (visit) visits.put({...visit, watching: false})
    },

    resume,
    away(user: Account, id: string | undefined) {
      const session = hosted(user, id)
      // Repeated reports keep the first time, so the absence is measured from its beginning.
      if (!session.hostAwayAt) sessions.put({...session, hostAwayAt: shanghaiTime()})
    },
    play: (user: Account, id: string | undefined, change: PlaybackChange) =>
      void sessions.put(withPlayback(hosted(user, id), change)),
    /** Ends it once; the phone may ask again when it missed the answer. */
    end(user: Account, id: string | undefined) {
      // `own` instead of `hosted`, which would refuse a repeated request with 409. An ended
      // session comes back as it is, with its first `endedAt` and no second review.
      const session = own(user, id)
      return session.status === 'live' ? end(session) : session
    },

    // Also works after the end: nobody is online then, while total and peak remain. During a video
    // the duration grows with every call; 90,400 ms are told as 90 seconds.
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
