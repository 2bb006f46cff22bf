import {claimLiveTask, fetchMyLiveTasks} from '@/api/live-tasks'
import {changed} from '@/api/queries/changed'
import type {LiveClaimedTask} from '@/api/schema/live-task'
import {mayHaveArrived} from '@/api/wire/error'
import {useAction} from '@/shell/controls/use-action'
import {tellFailure} from '@/shell/windows/dialog'

type TaskClaimOptions = {
  /** The session's, or the campaign's. */
  id: string
  /** The title over what went wrong, and what is said where the failure has no words of its own. */
  failure: string
  fallback?: string
  onClaimed: (task: LiveClaimedTask) => void
}

/** Takes one of a room's tasks. */
export function useTaskClaim({id, failure, fallback, onClaimed}: TaskClaimOptions) {
  return useAction(
    (error) => tellFailure(failure, error, fallback),
    async () => {
      try {
        onClaimed(await claim(id))
      } finally {
        // Whoever came too late sees how many are left.
        void changed('liveTask')
      }
    },
  )
}

/** A task whose answer was lost is among the user's own, and its time runs. */
async function claim(id: string) {
  try {
    return await claimLiveTask(id)
  } catch (error) {
    const own = mayHaveArrived(error) ? await fetchMyLiveTasks().catch(() => undefined) : undefined
    if (!own) throw error
    const claimed = own.find(({sessionId, status}) => sessionId === id && status === 'claimed')
    // It never arrived, so asking again takes no second one.
    return claimed ?? claimLiveTask(id)
  }
}
