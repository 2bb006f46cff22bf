/*
 * Releases tasks and makes sure that one whose answer got lost is neither forgotten nor doubled.
 * The number of tasks that were out before the press is held under the session's name. Any later
 * summary is measured against it, either by the next press or by the effect as soon as one
 * arrives, and both ways end in finish.
 */
import {useQuery} from '@tanstack/react-query'
import {useEffect, useEffectEvent} from 'react'
import {fetchLiveTaskSummary, releaseLiveTasks} from '@/api/live-tasks'
import {keep} from '@/api/queries/changed'
import {liveTaskSummaryQuery} from '@/api/queries/live'
import type {LiveTaskSummary} from '@/api/schema/live-task'
import {discardHeld, sendOnce, useHeld} from '@/api/send-once'
import {successBuzz, warningBuzz} from '@/platform/screen/haptics'
import {useAction} from '@/shell/controls/use-action'
import {showDialog} from '@/shell/windows/dialog'
import {releasedSince} from './use-task-releases'

type Released = {released: number; taskAmounts?: number[]}

/** Lets tasks out of a room's pool. Those of a release whose answer got lost are found again, and not followed by more. */
export function useRelease(
  sessionId: string,
  onReleased: (released: number, taskAmounts?: number[]) => void,
) {
  const query = liveTaskSummaryQuery(sessionId)
  const {data: summary} = useQuery(query)
  const name = `release ${sessionId}`
  /** How many tasks were out before a release that has no clear answer. */
  const unclear = useHeld<number>(name)

  function finish(before: number, {released, taskAmounts}: Released) {
    void keep(query, (summary) => summary && withDispatched(summary, before + released), 'liveTask')
    successBuzz()
    onReleased(released, taskAmounts)
  }

  const {busy, run} = useAction('发放失败', async (count?: number) => {
    // The held number comes first. If 1 was out before and the room now says 3, starting from 3
    // would hide the 2 that did go out. With ?? a held 0 counts as well.
    const before = unclear ?? (summary ?? (await fetchLiveTaskSummary(sessionId))).dispatched
    const release = await sendOnce<number, Released>(
      name,
      before,
      (_, key) => releaseLiveTasks(sessionId, count, key),
      async (before) => newsSince(before, await fetchLiveTaskSummary(sessionId)),
    )
    if (release.released) return finish(before, release)
    warningBuzz()
    showDialog('暂无可发任务', '任务池为空，请等待用户认领任务包。')
  })

  const settle = useEffectEvent((summary: LiveTaskSummary) => {
    const release = unclear === undefined ? undefined : newsSince(unclear, summary)
    if (unclear === undefined || !release) return
    // Dropped so that the next summary doesn't report the same release again.
    discardHeld(name)
    finish(unclear, release)
  })
  // Waits while a press is running, because that press looks for the lost release itself and both
  // would celebrate it. When busy ends, the effect runs again with the summary it has by then.
  useEffect(() => {
    if (!busy && summary) settle(summary)
  }, [busy, summary])

  return {busy, release: (count?: number) => void run(count)}
}

function newsSince(before: number, summary: LiveTaskSummary): Released | undefined {
  const news = releasedSince(before, summary)
  return news && {released: news.count, taskAmounts: news.amounts}
}

/**
 * Adds only what the summary lacks: going from 1 to 3 adds 2 to both figures, but a summary that
 * already says 3 stays at 3, so nothing is counted twice.
 */
function withDispatched(summary: LiveTaskSummary, dispatched: number): LiveTaskSummary {
  const added = Math.max(0, dispatched - summary.dispatched)
  return {...summary, dispatched: summary.dispatched + added, available: summary.available + added}
}
