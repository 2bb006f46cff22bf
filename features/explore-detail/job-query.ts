import {queryOptions} from '@tanstack/react-query'
import {fetchContract} from '@/api/contracts'
import {fetchTask} from '@/api/tasks'
import type {Job, JobKind} from './job-facts'

/** A single task or contract, which its card, its page and the assistant share. */
export const jobQuery = (kind: JobKind, id: string) =>
  queryOptions({
    queryKey: ['explore-detail', kind, id],
    queryFn: (): Promise<Job> => (kind === 'contract' ? fetchContract(id) : fetchTask(id)),
  })
