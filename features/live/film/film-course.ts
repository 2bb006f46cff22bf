import type {VideoPlayer} from 'expo-video'
import type {LiveSession} from '@/api/schema/live'
import {readTime} from '@/api/schema/values/times'
import {serverNow} from '@/api/wire/server-clock'

export type FilmCourse = {playing: boolean; position: number}
type Player = Pick<VideoPlayer, 'playing' | 'status' | 'duration' | 'currentTime' | 'play' | 'pause'>

/** Where everybody should be in the film, in seconds. */
export function courseOf({
  playbackPlaying: playing,
  playbackStartedAt,
  playbackPositionSeconds: position,
}: LiveSession): FilmCourse {
  const startedAt = playing && playbackStartedAt ? readTime(playbackStartedAt) : NaN
  return {
    playing,
    position: Number.isNaN(startedAt) ? position : Math.max(0, (serverNow() - startedAt) / 1000),
  }
}

/** A player's last picture is not always at its very end. */
const END_SECONDS = 0.5
const isAtEnd = ({duration}: Player, time: number) => duration > 0 && time >= duration - END_SECONDS

/** A film that is less than this away from the host's is left alone. */
const MOST_SECONDS_APART = 4
/** How many seconds a good line needs to fetch another place of a film. */
const USUAL_WAIT = 0.5
/** How long a player may take to begin. */
const PATIENCE_MS = 1000

/**
 * Keeps a viewer's player where the host's is. Call the answer often: whatever stops the player, a call or a thin line,
 * it finds its place again. A player needs a while to fetch another place, and the host goes on meanwhile. So it jumps
 * ahead by as long as that took last.
 */
export function followHost(player: Player) {
  let wait = USUAL_WAIT
  let wasPlaying: boolean | undefined
  let jump: {to: number; at: number; startedAt: number} | undefined

  return function follow({playing, position}: FilmCourse, time: number) {
    const now = Date.now()
    const isNew = playing !== wasPlaying
    wasPlaying = playing
    if (!playing) {
      jump = undefined
      if (!isNew && !player.playing) return
      player.pause()
      player.currentTime = position
      return
    }
    // The last picture stays until the host takes the film away.
    if (isAtEnd(player, position)) return

    const startedAt = now - position * 1000
    if (jump) {
      const took = (now - jump.at) / 1000
      const played = time - jump.to
      if (player.playing && played > 0 && played < took) {
        wait = Math.min(took - played, MOST_SECONDS_APART)
        jump = undefined
      }
    }
    const isUnderWay = jump
      ? Math.abs(startedAt - jump.startedAt) <= MOST_SECONDS_APART * 1000 &&
        (player.status === 'loading' || now - jump.at < PATIENCE_MS)
      : !isNew &&
        (player.playing || player.status === 'loading') &&
        Math.abs(position - time) <= MOST_SECONDS_APART
    if (isUnderWay) return
    jump = {to: position + wait, at: now, startedAt}
    player.currentTime = jump.to
    player.play()
  }
}

/** The others go on for so long when the host's film has to wait for its next pictures. */
const SHORT_WAIT_MS = 3000

/**
 * Plays the host's film while that is wanted and possible, also after something else has stopped it. Answers what is to
 * be told to the others: where it really is, or that it is over.
 */
export function leadViewers(player: Player) {
  let playedAt = Date.now()
  let triedAt = 0

  return function lead(isWanted: boolean, isAllowed: boolean, time: number): FilmCourse | 'over' | undefined {
    const now = Date.now()
    const {playing} = player
    if (playing) playedAt = now
    if (isWanted && !playing && isAtEnd(player, time)) return 'over'
    if (isAllowed && playing !== isWanted && player.status === 'readyToPlay' && now - triedAt > PATIENCE_MS) {
      triedAt = now
      if (isWanted) player.play()
      else player.pause()
    }
    const isShortWait = isWanted && isAllowed && !playing && now - playedAt < SHORT_WAIT_MS
    return isShortWait ? undefined : {playing, position: time}
  }
}
