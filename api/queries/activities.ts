import {queryOptions, skipToken} from '@tanstack/react-query'
import {type ActivityDetail, fetchActivities, fetchActivity, fetchCommunityNotices} from '@/api/activities'
import type {ActivityPost} from '@/api/activity-post'
import {fetchLiveSessions} from '@/api/live'
import {queryClient} from '@/api/wire/query-client'

/** Posts alone. */
export const activitiesQuery = (tab: Parameters<typeof fetchActivities>[0], search = '') =>
  queryOptions({queryKey: ['activities', tab, search], queryFn: () => fetchActivities(tab, search)})

/** The notices of the local government, then the posts. */
export const feedQuery = (tab = '推荐', search = '') =>
  queryOptions({
    queryKey: ['activities', 'feed', tab, search],
    queryFn: async () =>
      (await Promise.all([fetchCommunityNotices(search), fetchActivities(tab, search)])).flat(),
  })

/** One post with its comments. */
export const activityQuery = (id?: string) =>
  queryOptions({queryKey: ['activity', id], queryFn: id ? () => fetchActivity(id) : skipToken})

export const liveSessionsQuery = queryOptions({queryKey: ['live-sessions'], queryFn: fetchLiveSessions})

/** Changes posts wherever they are kept: in every list, and by themselves. */
export function changePosts(change: (post: ActivityPost) => ActivityPost) {
  queryClient.setQueriesData<ActivityPost[]>({queryKey: ['activities']}, (posts) => posts?.map(change))
  queryClient.setQueriesData<ActivityDetail>(
    {queryKey: ['activity']},
    (detail) => detail && {...detail, post: change(detail.post)},
  )
  // An answer that is still on its way would bring the old state back.
  for (const queryKey of [['activities'], ['activity']] as const)
    void queryClient.invalidateQueries({queryKey, predicate: ({state}) => state.fetchStatus === 'fetching'})
}

export function forgetPost(id: string) {
  queryClient.setQueriesData<ActivityPost[]>({queryKey: ['activities']}, (posts) =>
    posts?.filter((post) => post.id !== id),
  )
  queryClient.removeQueries({queryKey: activityQuery(id).queryKey})
}
