import {useState} from 'react'
import {acceptContract} from '@/api/contracts'
import {failureText} from '@/api/failure-text'
import {type Job, jobChanged, type JobKind} from '@/api/queries/jobs'
import {acceptTask} from '@/api/tasks'
import {selectionHaptic} from '@/shell/selection-haptic'
import {useAction} from '@/shell/use-action'

/** Takes a job on. It counts as done when every list that shows the job has heard of it. */
export function useAcceptJob(kind: JobKind, id: string) {
  const [outcome, setOutcome] = useState<{accepted: boolean; failure?: string}>()
  const {busy, run} = useAction(
    (error) => setOutcome({accepted: false, failure: failureText(error)}),
    async () => {
      setOutcome(undefined)
      const job: Job = await (kind === 'contract' ? acceptContract(id) : acceptTask(id))
      selectionHaptic()
      await jobChanged(kind, job)
      setOutcome({accepted: true})
    },
  )
  return {busy, run, ...outcome}
}
