/*
 * Gathers the whole state of a live room into one object that both the full and the small face
 * draw from. The media room comes first, since its connection carries the session; the polled
 * session then feeds the host's devices, the film, the news and the tasks. Changes made here go
 * back through `patchSession`, so they show before the next poll. When the room is over, it closes
 * the overlay and, where needed, says why.
 */
import {useQuery} from '@tanstack/react-query'
import {useEffect, useEffectEvent, useState} from 'react'
import {changed} from '@/api/queries/changed'
import {liveTaskSummaryQuery} from '@/api/queries/live'
import type {LiveConnection} from '@/api/schema/live'
import {useCallOverlay} from '@/features/calls/call-overlay'
import {useOnAir} from '@/features/calls/on-air'
import {useLasting} from '@/features/calls/use-lasting'
import {useInsertedFilm} from '@/features/live/film/use-inserted-film'
import {type LiveRole, useLiveOverlay} from '@/features/live/live-overlay'
import {useTaskReleases} from '@/features/live/tasks/use-task-releases'
import {beginErrand} from '@/platform/screen/away'
import {showDialog} from '@/shell/windows/dialog'
import {useHostMedia} from './use-host-media'
import {useLeaving} from './use-leaving'
import {useLiveNews} from './use-live-news'
import {useLiveRoom} from './use-live-room'
import {useAwaySeconds, useLiveSession} from './use-live-session'

const SUMMARY_MS = 5000

/** What lies open over a room. */
type StagePanel = 'release-tasks' | 'buy-tasks' | 'released-tasks' | 'gifts' | 'leaderboard'

export type LiveStageProps = {connection: LiveConnection; role: LiveRole}

export function useStage({connection: atFirst, role}: LiveStageProps) {
  const [panel, setPanel] = useState<StagePanel>()
  const {connection, room, state, ended, members} = useLiveRoom(atFirst, role)
  // After a return the connection brings a newer session, which then replaces the one in the query
  // cache.
  const {session, patchSession} = useLiveSession(connection.session)
  const isHost = role === 'host'
  const isMinimised = useLiveOverlay(({minimized}) => minimized)
  const isInCall = useCallOverlay(({call}) => call !== undefined)
  // A call makes the room small without touching `minimized`, so a room that was large is large
  // again afterwards.
  const isSmall = isMinimised || isInCall
  const isAway = Boolean(session.hostAwayAt)
  const media = useHostMedia({isHost, room, state, isAway, sessionId: session.id, patchSession})
  const film = useInsertedFilm({session, role, patchSession})
  const news = useLiveNews(session.id)
  const {data: summary} = useQuery({
    ...liveTaskSummaryQuery(session.id),
    refetchInterval: isSmall ? false : SUMMARY_MS,
  })
  const releases = useTaskReleases({
    session,
    role,
    isMinimized: isSmall,
    summary,
    // Closes only the two panels about handing out tasks; a gift panel or leaderboard that is open
    // stays.
    onRelease: () =>
      setPanel((open) => (open === 'release-tasks' || open === 'buy-tasks' ? undefined : open)),
  })
  const {isLeaving, leave} = useLeaving(session.id, role)
  // On another device of this person the room goes on.
  const isOver = session.status === 'ended' || ended === 'over' || ended === 'elsewhere'
  // Being an effect event, it reads `ended`, `isHost` and `isSmall` as they are at the end, while
  // the effect below runs only when `isFinished` changes. A viewer with the small window gets no
  // dialog for an ordinary end.
  const finish = useEffectEvent(() => {
    useLiveOverlay.getState().close()
    void changed('liveSession')
    // A picture that goes without a word looks like a fault of the phone.
    if (ended === 'elsewhere') showDialog('直播已转到你的另一台设备', '这台设备上的画面已关闭。')
    else if (isHost || !isSmall) showDialog('直播已结束')
  })
  // Who ends it here knows, and is led on.
  const isEndedHere = useLiveOverlay(({endingId}) => endingId === session.id)
  const isFinished = isOver && !isEndedHere
  useEffect(() => {
    if (isFinished) finish()
  }, [isFinished])
  const isCutOff = useLasting(state === 'reconnecting' || state === 'disconnected')
  // The host sees their own camera, a viewer the first remote member that has one.
  const shown = members.find(({isLocal, camera}) => isLocal === isHost && camera)
  // To the viewers it may be their own line or the host's: nobody can tell.
  const isPictureLost = useLasting(shown?.isReachable === false && !shown.isNew)
  const awaySeconds = useAwaySeconds(session.hostAwayAt)
  useOnAirMark(isHost)
  // `LiveStage` sets `shownId` once the large window shows; it has to be cleared when the room
  // goes.
  useEffect(() => () => useLiveOverlay.setState({shownId: undefined}), [])
  // The viewer count is the larger of two: with 2 from the session and 4 different identities in
  // the room, less the host, it is 3. Before anybody has joined, the second comes to -1 and the
  // session's number stands.
  return {
    role,
    session,
    camera: shown?.camera,
    // The server's relay goes by the host's name.
    viewerCount: Math.max(session.viewerCount, new Set(members.map(({identity}) => identity)).size - 1),
    isCutOff,
    isPictureLost,
    awaySeconds,
    isInCall,
    isSmall,
    panel,
    setPanel,
    isLeaving,
    leave,
    media,
    film,
    news,
    summary,
    releases,
  }
}
export type Stage = ReturnType<typeof useStage>

/**
 * Marks the host as on air and holds an errand for as long as the room is mounted; the cleanup
 * takes back both. For viewers it does nothing.
 */
function useOnAirMark(isHost: boolean) {
  useEffect(() => {
    if (!isHost) return
    useOnAir.setState({isHosting: true})
    const endErrand = beginErrand()
    return () => {
      useOnAir.setState({isHosting: false})
      endErrand()
    }
  }, [isHost])
}
