import {AppState} from 'react-native'

/** Work that goes on while another app is in front. */
let errands = 0
/** When the person, or the last such work, left. */
let leftAt = 0

/** Whoever is in the system's camera, in the album or in a call has not left. Answers how to end it. */
export function beginErrand() {
  errands++
  return () => {
    errands--
    leftAt = Date.now()
  }
}

export async function onErrand<Result>(work: () => Promise<Result>) {
  const end = beginErrand()
  try {
    return await work()
  } finally {
    end()
  }
}

/** Tells for how long the person has been away when the app comes back to the front. */
export function onReturn(listener: (awayMs: number) => void) {
  let isAway = false
  const app = AppState.addEventListener('change', (state) => {
    if (state === 'background') {
      isAway = true
      leftAt = Date.now()
    }
    if (state !== 'active' || !isAway) return
    isAway = false
    // A clock that was turned back must not count as a short while.
    if (!errands) listener(Math.abs(Date.now() - leftAt))
  })
  return () => app.remove()
}
