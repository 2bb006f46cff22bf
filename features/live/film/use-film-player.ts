import type {VideoPlayer} from 'expo-video'
import {useEffect, useEffectEvent, useRef, useState} from 'react'
import {AppState, Platform} from 'react-native'
import type {LiveSession} from '@/api/schema/live'
import {useIsSilent} from '@/features/media/play/silence'
import {useAsyncVideoPlayer} from '@/features/media/play/use-async-video-player'
import {soundAfterTouch} from '@/platform/pictures/sound-after-touch'
import {courseOf, type FilmCourse, followHost, leadViewers} from './film-course'

const LOOK_SECONDS = 0.25
const FIRST_RETRY_MS = 3000
const LAST_RETRY_MS = 30 * 1000

type Settings = Partial<Pick<VideoPlayer, 'volume' | 'currentTime' | 'timeUpdateEventInterval'>>
const set = (player: VideoPlayer, settings: Settings) => void Object.assign(player, settings)

type FilmPlayerOptions = {
  session: LiveSession
  isHost: boolean
  /** What the host wants. Of others the session tells. */
  isPlaying: boolean
  volume: number
  /** Hears several times a second where the host's film really is. */
  onCourse: (course: FilmCourse | 'over') => void
}

/** The player of the inserted film. The host's leads, and those of the viewers follow what the server tells of it. */
export function useFilmPlayer({session, isHost, isPlaying, volume, onCourse}: FilmPlayerOptions) {
  const url = session.playbackUrl ?? undefined
  const [failures, setFailures] = useState({url, count: 0})
  if (failures.url !== url) setFailures({url, count: 0})
  // A player that has given up takes the same film only under another address.
  const uri = url && (failures.count ? `${url}#${failures.count}` : url)
  const [loaded, setLoaded] = useState<string>()
  /** Where the host's film was last, also when it has to be loaded anew. */
  const place = useRef({url, seconds: session.playbackPositionSeconds})
  const follow = useRef<ReturnType<typeof followHost>>(undefined)
  const lead = useRef<ReturnType<typeof leadViewers>>(undefined)

  const isSilent = useIsSilent()
  const player = useAsyncVideoPlayer(
    uri ? {uri, useCaching: true} : undefined,
    (created) => {
      soundAfterTouch(created)
      created.loop = false
      created.volume = volume
      created.bufferOptions = {
        minBufferForPlayback: 3,
        preferredForwardBufferDuration: 12,
        waitsToMinimizeStalling: true,
      }
      // The room speaks at the same time: on a phone the one would stop the other.
      created.audioMixingMode = 'mixWithOthers'
    },
    (ready) => {
      if (!uri) return
      setLoaded(uri)
      if (isHost && place.current.seconds) ready.currentTime = place.current.seconds
    },
  )
  const isReady = uri !== undefined && loaded === uri

  const begin = useEffectEvent(() => {
    follow.current = !isHost && uri ? followHost(player) : undefined
    lead.current = isHost && uri ? leadViewers(player) : undefined
    if (place.current.url !== url) place.current = {url, seconds: session.playbackPositionSeconds}
    set(player, {timeUpdateEventInterval: uri ? LOOK_SECONDS : 0})
    if (!uri) player.pause()
  })
  useEffect(() => begin(), [player, uri])

  const look = useEffectEvent((seconds: number) => {
    // A phone stops its films in the background, and a call or a spoken message stops all others.
    const isAllowed = AppState.currentState !== 'background' && !isSilent
    // While it is empty, a phone's player forgets the place that it is told.
    const isEmpty = Platform.OS !== 'web' && !isReady && player.status === 'idle'
    if (isAllowed && !isEmpty) follow.current?.(courseOf(session), seconds)
    if (!lead.current) return
    // Between two views a browser knows no place.
    if (isReady && player.duration) place.current.seconds = seconds
    const course = lead.current(isPlaying, isAllowed, place.current.seconds)
    if (course) onCourse(course)
  })
  const retryWait = useEffectEvent(() => Math.min(LAST_RETRY_MS, FIRST_RETRY_MS * 2 ** failures.count))
  const fail = useEffectEvent(() => setFailures({url, count: failures.count + 1}))
  useEffect(() => {
    const looking = player.addListener('timeUpdate', ({currentTime}) => look(currentTime))
    let retry: ReturnType<typeof setTimeout> | undefined
    const failing = player.addListener('statusChange', ({status}) => {
      clearTimeout(retry)
      if (status === 'error') retry = setTimeout(fail, retryWait())
    })
    return () => {
      looking.remove()
      failing.remove()
      clearTimeout(retry)
    }
  }, [player])

  useEffect(() => set(player, {volume}), [player, volume])

  /** Jumps at once; the others hear of it. */
  function jump(seconds: number) {
    place.current.seconds = seconds
    set(player, {currentTime: seconds})
  }
  return {player, isReady, jump}
}
