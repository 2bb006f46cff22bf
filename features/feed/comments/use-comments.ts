import {useQuery} from '@tanstack/react-query'
import {useEffect} from 'react'
import {activityQuery} from '@/api/queries/activities'
import {showPost} from '@/features/feed/post-changes'

/** A post with its comments. Wherever else it shows, their number then is the one that was read. */
export function useComments(postId?: string, enabled = true) {
  const query = useQuery({...activityQuery(postId), enabled: enabled && !!postId})
  const comments = query.data?.post.comments
  useEffect(() => {
    if (postId && comments !== undefined) showPost(postId, {comments})
  }, [postId, comments])
  return query
}
