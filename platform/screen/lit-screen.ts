import {activateKeepAwakeAsync, deactivateKeepAwake} from 'expo-keep-awake'

let lastTag = 0

/** The screen stays on until the answer is called. A device that can't do so goes dark as always. */
export function keepScreenOn() {
  const tag = `lit ${++lastTag}`
  const lit = activateKeepAwakeAsync(tag)
  lit.catch(() => {})
  return () => void lit.then(() => deactivateKeepAwake(tag)).catch(() => {})
}
