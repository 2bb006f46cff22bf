import {changed} from '@/api/queries/changed'
import {type Job, jobChanged, type JobKind} from '@/api/queries/jobs'
import {useAction} from '@/shell/controls/use-action'
import {echoesAnswer} from '@/shell/windows/ask-first'

/** Takes one job at a time a step further. */
export const useJobStep = (kind: JobKind) =>
  useAction('操作未完成', async (id: string, take: (id: string) => Promise<Job>) => {
    // The question about one job lies over the steps of others.
    if (echoesAnswer()) return
    try {
      void jobChanged(kind, await take(id))
    } catch (error) {
      // The step may have arrived though its answer got lost.
      void changed(kind)
      throw error
    }
  })
