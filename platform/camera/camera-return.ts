import {AppState} from 'react-native'

const listeners = new Set<() => void>()

/**
 * Tells when a moving picture must open its camera again. A phone lends it to one at a time, and never tells who has lost
 * it to another app or to a view that takes photos.
 */
export function onCameraReturn(listener: () => void) {
  let wasAway = false
  const app = AppState.addEventListener('change', (state) => {
    if (state === 'background') wasAway = true
    if (state !== 'active' || !wasAway) return
    wasAway = false
    listener()
  })
  listeners.add(listener)
  return () => {
    app.remove()
    listeners.delete(listener)
  }
}

export function returnCamera() {
  for (const listener of listeners) listener()
}
