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
  /** Tells of it, wherever the person is by then. */
  onClaimed?: (task: LiveClaimedTask) => void
  /** Leads on who is still there. */
  done?: (task: LiveClaimedTask) => void
}

/** Takes one of a room's tasks. */
export function useTaskClaim({id, failure, fallback, onClaimed, done}: TaskClaimOptions) {
  return useAction(
    (error) => tellFailure(failure, error, fallback),
    async () => {
      // Whoever came too late sees how many are left.
      const task = await claim(id).finally(() => void changed('liveTask'))
      onClaimed?.(task)
      return task
    },
    done,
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
