import {AppState} from 'react-native'
import {reconnectLiveSession} from '@/api/live'
import type {LiveConnection} from '@/api/schema/live'
import {mayPass} from '@/api/wire/error'

const WINDOW_MS = 30 * 1000
const MOST_ATTEMPTS = 5
const FIRST_WAIT_MS = 1000
const NEXT_WAIT_MS = 3000

/** It lasts until the room has really been entered again: a way back alone may lead nowhere. */
export const newOutage = () => ({start: Date.now(), attempts: 0})
export type Outage = ReturnType<typeof newOutage>

type Outcome = {onBack: (connection: LiveConnection) => void; onGone: () => void}

/**
 * Asks for a way back into a room whose connection was lost, while the app is in front and not for ever. One of the two
 * answers comes, unless the returned function stops it.
 */
export function comeBack(sessionId: string, outage: Outage, {onBack, onGone}: Outcome) {
  const leftMs = () => outage.start + WINDOW_MS - Date.now()
  let isOver = false
  let next = setTimeout(attempt, FIRST_WAIT_MS)
  const deadline = setTimeout(giveUp, leftMs())
  const app = AppState.addEventListener('change', (state) => {
    if (state !== 'active') return
    clearTimeout(next)
    void attempt()
  })
  let isAsking = false

  function stop() {
    isOver = true
    clearTimeout(next)
    clearTimeout(deadline)
    app.remove()
  }
  function giveUp() {
    if (isOver) return
    stop()
    onGone()
  }

  async function attempt() {
    if (isOver || isAsking) return
    // A phone's timers stand still in the background.
    if (leftMs() <= 0 || outage.attempts === MOST_ATTEMPTS) return giveUp()
    if (AppState.currentState !== 'active') return
    outage.attempts += 1
    isAsking = true
    try {
      const connection = await reconnectLiveSession(sessionId)
      if (isOver) return
      stop()
      onBack(connection)
    } catch (error) {
      if (isOver) return
      // The session has ended, or is no longer this person's.
      if (!mayPass(error)) return giveUp()
      next = setTimeout(attempt, NEXT_WAIT_MS)
    } finally {
      isAsking = false
    }
  }

  return stop
}
