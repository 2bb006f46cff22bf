import {queryOptions} from '@tanstack/react-query'
import {fetchWorkCheckins} from '@/api/checkins'
import {fetchContract, fetchMyContracts, fetchPublicContracts} from '@/api/contracts'
import type {AssistKind} from '@/api/schema/assistant'
import type {Contract} from '@/api/schema/contract'
import type {HomeTasks, Task} from '@/api/schema/task'
import {fetchHome, fetchMyTasks, fetchTask} from '@/api/tasks'
import {queryClient} from '@/api/wire/query-client'
import {keep} from './changed'
import {fromList} from './from-list'

/** A task is a small job, a contract a large one. */
export type JobKind = AssistKind
export type Job = Task | Contract

/** How often a screen in front asks what the other side of a job has done. */
export const JOB_POLL_MS = 15000

/** The open tasks, of a region when a keyword names one. */
export const homeQuery = (keyword?: string) =>
  queryOptions({queryKey: ['home', keyword], queryFn: () => fetchHome(keyword)})
export const publicContractsQuery = queryOptions({
  queryKey: ['public-contracts'],
  queryFn: fetchPublicContracts,
})

export const myTasksQuery = queryOptions({queryKey: ['my-tasks'], queryFn: fetchMyTasks})
export const myContractsQuery = queryOptions({queryKey: ['my-contracts'], queryFn: fetchMyContracts})

export const fetchJob = (kind: JobKind, id: string): Promise<Job> =>
  kind === 'contract' ? fetchContract(id) : fetchTask(id)

export const jobQuery = (kind: JobKind, id: string) =>
  queryOptions({
    queryKey: ['explore-detail', kind, id],
    queryFn: () => fetchJob(kind, id),
    ...fromList(() => listedJobs(kind).find((job) => job.id === id)),
  })

const listedJobs = (kind: JobKind): Job[] =>
  kind === 'contract'
    ? (queryClient.getQueryData(publicContractsQuery.queryKey) ?? [])
    : queryClient
        .getQueriesData<HomeTasks>({queryKey: ['home']})
        .flatMap(([, lists]) => (lists ? [...lists.urgentTasks, ...lists.normalTasks] : []))

/** What the two sides of a job have put on record. Asked anew at each look: nothing else tells of a day's progress. */
export const workCheckinsQuery = (kind: JobKind, id: string) =>
  queryOptions({
    queryKey: ['work-checkins', kind, id],
    queryFn: () => fetchWorkCheckins(kind, id),
    staleTime: 0,
  })

/** Shows what became of a job. */
export function jobChanged(kind: JobKind, job: Job) {
  const own = kind === 'contract' ? myContractsQuery.queryKey : myTasksQuery.queryKey
  const withJob = (jobs: Job[]) => jobs.map((known) => (known.id === job.id ? job : known))
  queryClient.setQueryData<{published: Job[]; accepted: Job[]}>(
    own,
    (lists) => lists && {published: withJob(lists.published), accepted: withJob(lists.accepted)},
  )
  return keep(jobQuery(kind, job.id), job, kind)
}
