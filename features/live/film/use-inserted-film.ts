import {useState} from 'react'
import {useSharedValue} from 'react-native-reanimated'
import {fetchLiveSession} from '@/api/live'
import type {LiveSession, PlaybackChange} from '@/api/schema/live'
import type {LiveRole} from '@/features/live/live-overlay'
import {useAction} from '@/shell/controls/use-action'
import {tellFailure} from '@/shell/windows/dialog'
import {playbackLine} from './playback-line'
import {useFilmPlayer} from './use-film-player'
import {useFilmUpload} from './use-film-upload'

const FAILED = '操作未完成'

type InsertedFilmOptions = {
  session: LiveSession
  role: LiveRole
  /** Shows a change at once. An older look at the server must not undo it. */
  patchSession: (part: Partial<LiveSession>) => void
}

/**
 * The film that a host inserts, and everybody in the room sees. Its player lives here: call it once, above the large and
 * the small face of the room, and hand what it answers to the `PlaybackOverlay` of either.
 */
export function useInsertedFilm({session, role, patchSession}: InsertedFilmOptions) {
  const {id} = session
  const url = session.playbackUrl ?? undefined
  const isHost = role === 'host'
  // The server tells what the host's player does, and a call may have stopped that.
  const [wish, setWish] = useState({url, playing: session.playbackPlaying})
  if (wish.url !== url) setWish({url, playing: session.playbackPlaying})
  const [chosenVolume, setChosenVolume] = useState<number>()
  const isPlaying = isHost ? wish.playing : session.playbackPlaying
  const volume = chosenVolume ?? session.playbackVolume
  const [line] = useState(() => playbackLine(id))
  /** How far the host has dragged the film up or down. */
  const offset = useSharedValue(0)

  const {player, isReady, jump} = useFilmPlayer({
    session,
    isHost,
    isPlaying,
    volume,
    onCourse(course) {
      const change =
        course === 'over' ? ({action: 'stop'} as const) : {action: 'sync' as const, ...course, volume}
      line.report(change).then(
        (isSent) => isSent && course === 'over' && takeAway(),
        // The next one tells more.
        () => {},
      )
    },
  })

  const takeAway = () =>
    patchSession({playbackUrl: undefined, playbackPlaying: false, playbackPositionSeconds: 0})
  const stop = useAction(FAILED, async () => {
    await line.send({action: 'stop'})
    takeAway()
  })

  async function insert(playbackUrl: string, playbackTitle: string) {
    const course = {position: 0, playing: true, volume}
    try {
      await line.send({action: 'start', url: playbackUrl, title: playbackTitle, ...course})
    } catch (error) {
      // The server may have done it, and only its answer got lost.
      const now = await fetchLiveSession(id).catch(() => undefined)
      if (now?.playbackUrl !== playbackUrl) throw error
    }
    patchSession({
      playbackUrl,
      playbackTitle,
      playbackPlaying: true,
      playbackPositionSeconds: 0,
      playbackVolume: volume,
    })
  }
  const {choose, upload} = useFilmUpload(insert)

  /** The host's own film obeys at once. */
  const tell = (change: PlaybackChange, undo?: () => void) =>
    void line.send(change).catch((error: unknown) => {
      undo?.()
      tellFailure(FAILED, error)
    })
  function play(playing: boolean) {
    setWish({url, playing})
    if (playing) player.play()
    else player.pause()
  }

  return {
    isHost,
    player,
    isReady,
    isPlaying,
    volume,
    offset,
    /** Only while a film is on its way to the server. */
    upload,
    /** Lets the host choose a film when there is none. */
    togglePlayback() {
      if (!url) return void choose()
      const playing = !isPlaying
      play(playing)
      const action = playing ? 'start' : 'pause'
      tell({action, position: player.currentTime, playing, volume}, () => play(!playing))
    },
    replay() {
      jump(0)
      play(true)
      tell({action: 'start', position: 0, playing: true, volume})
    },
    seek(position: number) {
      jump(position)
      tell({action: 'sync', position, playing: isPlaying, volume})
    },
    cycleVolume() {
      const next = volume > 0.7 ? 0.35 : volume > 0 ? 0 : 1
      setChosenVolume(next)
      tell({action: 'sync', position: player.currentTime, playing: isPlaying, volume: next})
    },
    stop: () => void stop.run(),
  }
}
export type InsertedFilm = ReturnType<typeof useInsertedFilm>
