import {useQuery} from '@tanstack/react-query'
import {type ActivityPost, mapActivityPost} from '@/api/activity-post'
import {publicProfileQuery} from '@/api/queries/people'
import {useAuth} from '@/api/session'
import {useActivityFeed} from '@/features/feed/activity-feed-store'
import {sortActivityPostsNewestFirst, uniquePosts} from './feed-rules'

/** What the signed-in person wrote, private things too, the newest first. Of each post the feed has the latest copy. */
export function useOwnPosts({wanted = true} = {}): ActivityPost[] {
  const userId = useAuth(({user}) => (wanted ? user?.id : undefined))
  const shared = useActivityFeed(({posts}) => posts)
  const {data: profile} = useQuery(publicProfileQuery(userId))
  if (!userId) return []
  const known = [...shared, ...(profile?.posts ?? []).map(mapActivityPost)]
  return sortActivityPostsNewestFirst(uniquePosts(known.filter((post) => post.userId === userId)))
}
