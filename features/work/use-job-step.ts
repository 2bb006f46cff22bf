import {useMutation, useQueryClient} from '@tanstack/react-query'
import {tellFailure} from '@/shell/dialog'
import {pastDoubleTap} from '@/shell/past-double-tap'

type Lists<Job> = {published: Job[]; accepted: Job[]}
type Step<Job> = {id: string; take: (id: string) => Promise<Job>}

/** Takes one job of the user's lists further at a time, and shows at once what became of it. */
export function useJobStep<Job extends {id: string}>(listsKey: string) {
  const cache = useQueryClient()
  const queryKey = [listsKey]
  const {mutate, isPending, variables} = useMutation({
    mutationFn: ({id, take}: Step<Job>) => pastDoubleTap(take(id)),
    onSuccess(changed) {
      const withChange = (jobs: Job[]) => jobs.map((job) => (job.id === changed.id ? changed : job))
      cache.setQueryData<Lists<Job>>(
        queryKey,
        (lists) => lists && {published: withChange(lists.published), accepted: withChange(lists.accepted)},
      )
    },
    onError: (error) => tellFailure('操作未完成', error),
    // Also after a failure: the step may have arrived though its answer got lost.
    onSettled: () => void cache.invalidateQueries({queryKey}),
  })
  return {run: (step: Step<Job>) => mutate(step), busyId: isPending ? variables.id : undefined}
}
