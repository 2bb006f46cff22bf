import {onWake} from '@/platform/network/wake'

const listeners = new Set<() => void>()

/** Whoever has reached the server again tells those who wait for that. */
export const tellLineBack = () => listeners.forEach((listener) => listener())

// On a weak line no network is ever found anew: then only an answer of the server tells.
onWake(tellLineBack)

/** Runs whenever what failed for want of a signal is worth another try. Answers how to stop. */
export function onLineBack(listener: () => void) {
  listeners.add(listener)
  return () => void listeners.delete(listener)
}
