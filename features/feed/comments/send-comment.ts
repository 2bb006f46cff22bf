import {addActivityComment} from '@/api/activities'
import {activityQuery} from '@/api/queries/activities'
import {sendOnce} from '@/api/send-once'
import {queryClient} from '@/api/wire/query-client'
import {useActivityFeed} from '@/features/feed/activity-feed-store'
import {showPost} from '@/features/feed/post-changes'

/** Comments on a post, once for each press. Ends when the comment stands among the others. */
export async function sendComment(postId: string, text: string) {
  await sendOnce(`comment-on ${postId}`, text, (text, key) => addActivityComment(postId, text, key))
  useActivityFeed.getState().addComment(postId, text)
  const {queryKey} = activityQuery(postId)
  // An answer that is still on its way may lack it.
  await queryClient.cancelQueries({queryKey})
  await queryClient.fetchQuery({...activityQuery(postId), staleTime: 0}).then(
    ({post: {comments}}) => showPost(postId, {comments}),
    // It was sent all the same.
    () => {},
  )
}
