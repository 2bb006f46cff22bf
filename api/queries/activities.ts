import {queryOptions, skipToken, useQuery} from '@tanstack/react-query'
import {type ActivityDetail, fetchActivities, fetchActivity, fetchCommunityNotices} from '@/api/activities'
import type {ActivityPost} from '@/api/activity-post'
import {fetchLiveSessions} from '@/api/live'
import {queryClient} from '@/api/wire/query-client'
import {amend} from './changed'

/** Posts alone. */
export const activitiesQuery = (tab: Parameters<typeof fetchActivities>[0], search = '') =>
  queryOptions({queryKey: ['activities', tab, search], queryFn: () => fetchActivities(tab, search)})

const noticesQuery = (search: string) =>
  queryOptions({queryKey: ['activities', 'notices', search], queryFn: () => fetchCommunityNotices(search)})

/** The notices of the local government, then the posts. Where one half fails, the other is there all the same. */
export function useFeed(tab = '推荐', search = '') {
  const notices = useQuery(noticesQuery(search))
  const posts = useQuery(activitiesQuery(tab, search))
  const halves = [notices, posts]
  const failed = halves.filter(({isError}) => isError)
  return {
    notices: notices.data,
    posts: posts.data,
    isPending: halves.some(({isPending}) => isPending),
    isFetching: halves.some(({isFetching}) => isFetching),
    isError: failed.length > 0,
    error: failed[0]?.error,
    dataUpdatedAt: posts.dataUpdatedAt,
    refetch: () => Promise.all(halves.map(({refetch}) => refetch())),
  }
}

/** One post with its comments. Asked anew by each screen: a notice leads to a comment that has just come. */
export const activityQuery = (id?: string) =>
  queryOptions({
    queryKey: ['activity', id],
    queryFn: id ? () => fetchActivity(id) : skipToken,
    staleTime: 0,
  })

export const liveSessionsQuery = queryOptions({queryKey: ['live-sessions'], queryFn: fetchLiveSessions})

/** Changes posts wherever they are kept: in every list, and by themselves. */
export function changePosts(change: (post: ActivityPost) => ActivityPost) {
  amend<ActivityPost[]>('activities', (posts) => posts.map(change))
  amend<ActivityDetail>('activity', (detail) => ({...detail, post: change(detail.post)}))
  // An answer that is still on its way would bring the old state back.
  for (const queryKey of [['activities'], ['activity']] as const)
    void queryClient.invalidateQueries({queryKey, predicate: ({state}) => state.fetchStatus === 'fetching'})
}

/** A post that is gone. What reads it by itself keeps it until it closes. */
export const unlistPost = (id: string) =>
  amend<ActivityPost[]>('activities', (posts) => posts.filter((post) => post.id !== id))

export function forgetPost(id: string) {
  unlistPost(id)
  queryClient.removeQueries({queryKey: activityQuery(id).queryKey})
}
