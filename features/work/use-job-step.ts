import {changed} from '@/api/queries/changed'
import {fetchJob, type Job, jobChanged, type JobKind} from '@/api/queries/jobs'
import {orFound} from '@/api/wire/or-found'
import {useAction} from '@/shell/controls/use-action'
import {echoesAnswer} from '@/shell/windows/ask-first'

/** Takes one job at a time a step further. */
export const useJobStep = (kind: JobKind) =>
  useAction('操作未完成', async ({id, status}: Job, take: (id: string) => Promise<Job>) => {
    // The question about one job lies over the steps of others.
    if (echoesAnswer()) return
    try {
      const taken = await orFound(
        take(id),
        () => fetchJob(kind, id),
        (job) => job.status !== status,
      )
      void jobChanged(kind, taken)
    } catch (error) {
      // The other side may have been faster.
      void changed(kind)
      throw error
    }
  })
