import {useMutation, useQueryClient} from '@tanstack/react-query'
import {tellFailure} from '@/shell/dialog'

type Lists<Job> = {published: Job[]; accepted: Job[]}
type Step<Job> = {id: string; take: (id: string) => Promise<Job>}

/** Takes one job of the user's lists further at a time, and shows at once what became of it. */
export function useJobStep<Job extends {id: string}>(listsKey: string) {
  const cache = useQueryClient()
  const queryKey = [listsKey]
  const {mutate, isPending, variables} = useMutation({
    mutationFn: ({id, take}: Step<Job>) => take(id),
    onSuccess(changed) {
      const withChange = (jobs: Job[]) => jobs.map((job) => (job.id === changed.id ? changed : job))
      cache.setQueryData<Lists<Job>>(
        queryKey,
        (lists) => lists && {published: withChange(lists.published), accepted: withChange(lists.accepted)},
      )
      void cache.invalidateQueries({queryKey})
    },
    onError: (error) => tellFailure('操作未完成', error),
  })
  return {run: (step: Step<Job>) => mutate(step), busyId: isPending ? variables.id : undefined}
}
