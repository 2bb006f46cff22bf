import {useRef, useState} from 'react'
import {tellFailure} from './dialog'

/** Runs what a button starts, and tells when it fails. Presses that come meanwhile do nothing. */
export function useOneAtATime() {
  const [busy, setBusy] = useState(false)
  // A second press can come before the first one has been drawn.
  const isRunning = useRef(false)

  async function run(failure: string, work: () => Promise<unknown>) {
    if (isRunning.current) return
    isRunning.current = true
    setBusy(true)
    await work().catch((error: unknown) => tellFailure(failure, error))
    isRunning.current = false
    setBusy(false)
  }

  return {busy, run}
}
