import {useQuery} from '@tanstack/react-query'
import {type ActivityPost, mapActivityPost} from '@/api/activity-post'
import {publicProfileQuery} from '@/api/queries/people'
import {useAuth} from '@/api/session'
import {useActivityFeed} from '@/features/feed/activity-feed-store'
import {sortActivityPostsNewestFirst, uniquePosts} from './feed-rules'

/**
 * What the signed-in person wrote, private things too, the newest first. Their profile tells what is there: of the feed's
 * posts, another phone may have deleted any but those that were published here since.
 */
export function useOwnPosts({wanted = true} = {}): ActivityPost[] {
  const userId = useAuth(({user}) => (wanted ? user?.id : undefined))
  const shared = useActivityFeed(({posts}) => posts)
  const publishedAt = useActivityFeed((feed) => feed.publishedAt)
  const {data: profile, dataUpdatedAt} = useQuery(publicProfileQuery(userId))
  if (!userId) return []
  const isMissing = ({id}: ActivityPost) => !profile || (publishedAt[id] ?? 0) > dataUpdatedAt
  const known = [...(profile?.posts ?? []).map(mapActivityPost), ...shared.filter(isMissing)]
  return sortActivityPostsNewestFirst(uniquePosts(known.filter((post) => post.userId === userId)))
}
