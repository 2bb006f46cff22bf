import {useMutation, useQueryClient} from '@tanstack/react-query'
import {acceptContract} from '@/api/contracts'
import {acceptTask} from '@/api/tasks'
import {selectionHaptic} from '@/shell/selection-haptic'
import type {Job, JobKind} from './job-facts'
import {jobQuery} from './job-query'

/** Takes a job on. It counts as done when every list that shows the job has heard of it. */
export function useAcceptJob(kind: JobKind, id: string) {
  const client = useQueryClient()
  return useMutation({
    mutationFn: (): Promise<Job> => (kind === 'contract' ? acceptContract(id) : acceptTask(id)),
    onSuccess: async (job) => {
      selectionHaptic()
      const {queryKey} = jobQuery(kind, id)
      // An answer that is still on its way would show the job as free again.
      await client.cancelQueries({queryKey})
      client.setQueryData(queryKey, job)
      const lists = [
        'home',
        'public-contracts',
        kind === 'contract' ? 'my-contracts' : 'my-tasks',
        'conversations',
      ]
      await Promise.all(lists.map((list) => client.invalidateQueries({queryKey: [list]})))
    },
  })
}
