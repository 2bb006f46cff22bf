import {useState} from 'react'
import {create} from 'zustand'
import {addActivityComment} from '@/api/activities'
import type {ActivityComment} from '@/api/activity-post'
import {activityQuery} from '@/api/queries/activities'
import {discardHeld, sendOnce, useHeld} from '@/api/send-once'
import {useAuth} from '@/api/session'
import {queryClient} from '@/api/wire/query-client'
import {useActivityFeed} from '@/features/feed/activity-feed-store'
import {showPost, unlistIfGone} from '@/features/feed/post-changes'

const nameOf = (postId: string) => `comment-on ${postId}`
/** The posts with a comment that is on its way just now. */
const useUnderWay = create<Partial<Record<string, boolean>>>(() => ({}))

/**
 * The line under a post's comments. It begins with what was sent and got no answer: its author may have closed the
 * comments meanwhile, and would have to write it again.
 */
export function useCommentText(postId = '', comments: readonly ActivityComment[]) {
  const userId = useAuth(({user}) => user?.id)
  const isUnderWay = useUnderWay((posts) => posts[postId])
  const sent = useHeld<string>(nameOf(postId))
  const held = isUnderWay ? undefined : sent
  const [first] = useState(held)
  const [typed, setText] = useState<string>()
  const hasArrived = comments.some((comment) => comment.userId === userId && comment.content === held)
  const text = typed ?? (hasArrived ? '' : (held ?? ''))
  return {
    text,
    setText(next: string) {
      // Not what is only now on its way.
      if (!next && held && held === first) discardHeld(nameOf(postId))
      setText(next)
    },
    /** What was written while the text was on its way stays. */
    clear: () => setText((now) => (now === undefined || now === text ? '' : now)),
  }
}

/** Comments on a post, once for each press. Ends when the comment stands among the others. */
export async function sendComment(postId: string, text: string) {
  useUnderWay.setState({[postId]: true})
  await sendOnce(nameOf(postId), text, (text, key) => addActivityComment(postId, text, key))
    .catch((error: unknown) => {
      unlistIfGone(postId, error)
      throw error
    })
    .finally(() => useUnderWay.setState({[postId]: false}))
  useActivityFeed.getState().addComment(postId, text)
  const {queryKey} = activityQuery(postId)
  // An answer that is still on its way may lack it.
  await queryClient.cancelQueries({queryKey})
  await queryClient.fetchQuery(activityQuery(postId)).then(
    ({post: {comments}}) => showPost(postId, {comments}),
    // It was sent all the same.
    () => {},
  )
}
