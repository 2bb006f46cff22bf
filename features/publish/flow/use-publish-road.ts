import {useRef, useState} from 'react'
import type {PublishPage} from '@/features/publish/draft/publish-draft'
import {DOUBLE_TAP_MS} from '@/shell/controls/last-touch'
import {useAction} from '@/shell/controls/use-action'
import {useIsOpen} from '@/shell/pages/use-is-open'
import {tellFailure} from '@/shell/windows/dialog'

/** After this somebody learns that they can go on by hand. */
const PATIENCE_MS = 5000

/** Which page of publishing is shown, and the one step that may run there. */
export function usePublishRoad(first: PublishPage) {
  const [page, setPage] = useState(first)
  const turnedAt = useRef(0)
  const isOpen = useIsOpen()
  const [isWorking, setIsWorking] = useState(false)
  const [stopWaiting, setStopWaiting] = useState<() => void>()
  const step = useAction(
    (error) => tellFailure('操作未完成', error),
    (work: () => Promise<unknown>) => work(),
  )

  return {
    page,
    /** Nothing can be pressed, for a moment longer than it works. */
    busy: step.busy,
    isWorking,
    stopWaiting,
    isOpen,
    turnTo(next: PublishPage) {
      turnedAt.current = Date.now()
      setPage(next)
    },
    /** What a second tap hits was meant for the page before. */
    ignoresTaps: () => step.busy || Date.now() - turnedAt.current < DOUBLE_TAP_MS,
    /** For help that one can do without. Answers nothing to whoever has stopped waiting for it. */
    async waitFor<Answer>(ask: (signal: AbortSignal) => Promise<Answer>): Promise<Answer | undefined> {
      const control = new AbortController()
      const timer = setTimeout(() => setStopWaiting(() => () => control.abort()), PATIENCE_MS)
      try {
        return await ask(control.signal)
      } catch (error) {
        if (!control.signal.aborted) throw error
      } finally {
        clearTimeout(timer)
        setStopWaiting(undefined)
      }
    },
    /** Tells a failure for as long as somebody is there to read it. */
    run: (failure: string, work: () => Promise<unknown>, fallback?: string) =>
      void step.run(async () => {
        setIsWorking(true)
        try {
          await work()
        } catch (error) {
          if (isOpen.current) tellFailure(failure, error, fallback)
        } finally {
          setIsWorking(false)
        }
      }),
  }
}
export type PublishRoad = ReturnType<typeof usePublishRoad>
