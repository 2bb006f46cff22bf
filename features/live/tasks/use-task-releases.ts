import {useEffect, useEffectEvent, useRef, useState} from 'react'
import type {LiveSession} from '@/api/schema/live'
import type {LiveTaskSummary} from '@/api/schema/live-task'
import type {LiveRole} from '@/features/live/live-overlay'

export type TaskReleaseEvent = {
  eventId: string
  taskCount: number
  /** As far as they are known. */
  taskAmounts: number[]
  /** Only when all amounts are known. */
  totalAmount?: number
  promoterName: string
  promoterAvatarUrl?: string
}

/** What a room has released since it was last looked at. What was there before the first look is no news. */
export function releasedSince(
  before: number | undefined,
  {dispatched, dispatchedAmounts = []}: Pick<LiveTaskSummary, 'dispatched' | 'dispatchedAmounts'>,
) {
  const count = before === undefined ? 0 : dispatched - before
  return count > 0 ? {count, amounts: dispatchedAmounts.slice(-count)} : undefined
}

function releaseEvent(session: LiveSession, count: number, taskAmounts: number[]): TaskReleaseEvent {
  return {
    eventId: `task-release-${session.id}-${Date.now()}`,
    taskCount: count,
    taskAmounts,
    totalAmount:
      taskAmounts.length === count ? taskAmounts.reduce((sum, amount) => sum + amount, 0) : undefined,
    promoterName: session.hostName,
    promoterAvatarUrl: session.hostAvatarUrl ?? undefined,
  }
}

type TaskReleasesOptions = {
  session: LiveSession
  role: LiveRole
  isMinimized: boolean
  summary?: LiveTaskSummary
  /** A panel that is open would hide what is played. */
  onRelease: () => void
}

/** The releases that a room celebrates, one after the other. A small room waits with them until it is large again. */
export function useTaskReleases({session, role, isMinimized, summary, onRelease}: TaskReleasesOptions) {
  const [queue, setQueue] = useState<TaskReleaseEvent[]>([])
  const [hasPlayed, setHasPlayed] = useState(false)
  const dispatched = useRef<number>(undefined)

  function release(count: number, amounts: number[] = []) {
    if (count <= 0) return
    onRelease()
    setQueue((queue) => [...queue, releaseEvent(session, count, amounts)])
  }

  const look = useEffectEvent((summary: LiveTaskSummary) => {
    // A host celebrates at once, with the answer to the release.
    const released = role === 'viewer' && releasedSince(dispatched.current, summary)
    dispatched.current = summary.dispatched
    if (released) release(released.count, released.amounts)
  })
  useEffect(() => {
    if (summary) look(summary)
  }, [summary])

  return {
    current: isMinimized ? undefined : queue[0],
    /** The last card of a release flies into the entry, which is not there before the first one. */
    isEntryShown: hasPlayed && !isMinimized && !queue.length && !!summary?.dispatched,
    release,
    finish() {
      setHasPlayed(true)
      setQueue(([, ...waiting]) => waiting)
    },
  }
}
