import type {LiveRole} from '@/features/live/live-overlay'
import type {CommentEntry} from './use-live-news'

type LiveCommentsProps = {
  role: LiveRole
  comments: CommentEntry[]
  send: (content: string) => Promise<void>
}

/** The newest comments with the field to write one, above the room's lower edge and the keyboard. */
export function LiveComments(_props: LiveCommentsProps) {
  return null
}
