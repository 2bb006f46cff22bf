/*
 * Holds the life of a live session: creating it, letting people in, noticing when the host is
 * gone, and closing it. Requests come in through the returned methods, while the media rooms
 * report entering and leaving through onEnter and onLeave; both sides write to the same stored
 * sessions. A host who leaves starts a timer, and its handler closes the session if the host is
 * still missing. Whatever the cause, closing goes through close, which also tells the listeners
 * registered with onEnd.
 */
import {randomUUID} from 'node:crypto'
import {z} from 'zod'
import {
  type LiveConnection,
  type LiveMetrics,
  liveRoomName,
  type LiveSession,
  type PlaybackChange,
} from '@/api/schema/live'
import {shanghaiTime} from '@/api/schema/values/times'
import {type Account, canSignIn} from '@/server/accounts/accounts'
import type {Foundation} from '@/server/foundation'
import {MEDIA_ROOMS} from '@/server/json'
import type {Records} from '@/server/records'
import {found, refuse} from '@/server/refusal'
import {createRoomPasses} from '@/server/rooms/room-passes'
import {
  openLiveSessions,
  playbackStartOf,
  playedMsOf,
  type StoredSession,
  withoutVideo,
  withPlayback,
} from './live-sessions'

/** Somebody who has watched a session. */
const visitSchema = z.object({
  id: z.string(),
  sessionId: z.string(),
  userId: z.string(),
  /** Of neighbours who have no device that could be in the room. */
  watching: z.boolean().default(false),
})
export const openLiveVisits = (records: Records) => records.collection('live-visits', visitSchema)

/** How long a room waits for a host who has left it. */
const PATIENCE_MS = 10 * 60 * 1000

/** live → ended. The host can be away in between, and come back. */
export function createLiveRules({records, accounts, schedule, rooms}: Foundation) {
  const sessions = openLiveSessions(records)
  const visits = openLiveVisits(records)
  const passes = createRoomPasses(records)
  // Called one after another inside close. They live in memory only, so they must be registered
  // anew at each start of the server.
  const endListeners: ((session: StoredSession) => void)[] = []

  const sessionOf = (id: string) => found(sessions.get(id), '没有找到这场直播。')
  const runningSessions = () => sessions.newest(({status}) => status === 'live')
  /**
   * Neighbours find a room once its host has been in it: where its answer got lost, they would wait for nobody. The host
   * finds it at once.
   */
  const runningFor = (user: Account) =>
    runningSessions().filter(
      ({hostCame, hostUserId}) => hostCame || hostUserId === user.id || !hasDevice(hostUserId),
    )
  // One record per viewer, not per entry, because the id joins session and user. The host gets
  // none from onEnter below, and so is not counted there as a viewer.
  const visitsOf = (session: StoredSession) => visits.newest(({sessionId}) => sessionId === session.id)
  const hasDevice = (userId: string) => {
    const account = accounts.get(userId)
    return Boolean(account && canSignIn(account))
  }
  // Asks the media room about people who can sign in, and trusts the stored watching mark only for
  // the others. A visit alone doesn't mean that somebody is still there.
  const onlineCount = (session: StoredSession) =>
    visitsOf(session).filter(({userId, watching}) =>
      hasDevice(userId) ? rooms.has(liveRoomName(session.id), userId) : watching,
    ).length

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
  // Ownership is checked first, so a stranger gets the 403 even when the session has ended, and
  // the host gets the 409.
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
      playbackStartedAt: playbackStartOf(session),
      playbackPositionSeconds: session.playbackPositionSeconds,
      playbackVolume: session.playbackVolume,
    }
  }

  const connect = (user: Account, session: StoredSession): LiveConnection => ({
    session: sessionFor(session),
    serverUrl: MEDIA_ROOMS,
    token: passes.issue(liveRoomName(session.id), user.id, session.hostUserId),
  })

  // Clears both marks together. What is stored is returned, so callers must go on with that and
  // not with the session they passed in.
  const hostIsBack = (session: StoredSession) =>
    sessions.put({...session, hostAwayAt: undefined, hostLost: false})
  const resume = (user: Account, id: string) => connect(user, hostIsBack(ownRunning(user, id)))

  function close(session: StoredSession) {
    // Without this, neighbours who have no device would count as online after the end, since no
    // room reports that they left.
    for (const visit of visitsOf(session)) if (visit.watching) visits.put({...visit, watching: false})
    passes.revoke(liveRoomName(session.id))
    rooms.close(liveRoomName(session.id))
    // withoutVideo adds the stretch now playing to playedMs and clears playingSince. Otherwise the
    // playing time in the metrics would keep growing after the end.
    const ended = sessions.put({
      ...withoutVideo(session),
      status: 'ended',
      endedAt: shanghaiTime(),
      hostAwayAt: undefined,
    })
    // Listeners get the stored session with its endedAt. Without that, tasksEndOf would give
    // Infinity as the end of its tasks.
    for (const listener of endListeners) listener(ended)
  }

  const waitForHost = ({id}: StoredSession) => schedule.add('live-host-gone', id, Date.now() + PATIENCE_MS)
  // An absence that has already begun keeps its time and its kind: a host who chose to be away
  // isn't marked as lost when the connection goes too. The timer starts in both cases.
  function loseHost(session: StoredSession) {
    if (!session.hostAwayAt) sessions.put({...session, hostAwayAt: shanghaiTime(), hostLost: true})
    waitForHost(session)
  }
  // Decides by what is true when the timer fires. A host who leaves at 12:00 and is in the room
  // again at 12:10 keeps the session, and one that has ended meanwhile isn't closed twice.
  schedule.handle('live-host-gone', (id) => {
    const session = sessions.get(id)
    if (session?.status === 'live' && !rooms.has(liveRoomName(id), session.hostUserId)) close(session)
  })

  // Searches running sessions only, so the handlers below ignore rooms of ended sessions and rooms
  // that belong to something else.
  const sessionIn = (room: string) => runningSessions().find(({id}) => liveRoomName(id) === room)
  rooms.onEnter((room, userId) => {
    const session = sessionIn(room)
    if (!session) return
    if (session.hostUserId === userId) {
      // Being in the room ends an absence only if the connection was lost. A host who chose to be
      // away stays so until resume.
      const shown = session.hostLost ? hostIsBack(session) : session
      // Builds on shown, since spreading the older session would bring the cleared absence back.
      // Once hostCame is set, nothing more is written.
      return void (shown.hostCame || sessions.put({...shown, hostCame: true}))
    }
    if (session.film) rooms.play(room, session.film)
    // Must be stored before counting, because onlineCount looks only at people who have a visit.
    visits.put({id: `${session.id} ${userId}`, sessionId: session.id, userId, watching: false})
    const online = onlineCount(session)
    // The peak only rises: with a peak of 12, a count of 13 is stored, and a later 9 changes
    // nothing.
    if (online > session.peakOnlineCount) sessions.put({...session, peakOnlineCount: online})
  })
  rooms.onLeave((room, userId) => {
    const session = sessionIn(room)
    // Viewers need no step here, as their number is asked from the room each time.
    if (session?.hostUserId === userId) loseHost(session)
  })
  // Nobody is in a room of a server that has just started.
  for (const session of runningSessions()) if (hasDevice(session.hostUserId)) loseHost(session)

  return {
    sessions,
    sessionOf,
    running,
    own,
    runningFor,
    sessionFor,
    onEnd: (listener: (session: StoredSession) => void) => void endListeners.push(listener),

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
      // The wait starts at once, so a session whose host never reaches the room is closed after
      // ten minutes as well.
      waitForHost(session)
      return connect(user, session)
    },

    /** Also lets somebody back in who lost the connection. The host comes back to their own place. */
    enter(user: Account, id: string) {
      const session = running(id)
      return session.hostUserId === user.id ? resume(user, id) : connect(user, session)
    },

    resume,
    // Repeating this keeps the first time. It also turns a lost connection into a chosen absence,
    // which entering the room then no longer ends.
    away(user: Account, id: string) {
      const session = ownRunning(user, id)
      sessions.put({...session, hostAwayAt: session.hostAwayAt ?? shanghaiTime(), hostLost: false})
    },
    play(user: Account, id: string, change: PlaybackChange) {
      sessions.put(withPlayback(ownRunning(user, id), change))
    },
    /** Ends it once; the phone may ask again when it missed the answer. */
    end(user: Account, id: string) {
      // Uses own instead of ownRunning, so that asking again finds an ended session and does
      // nothing, where ownRunning would refuse with 409.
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
