import type {AbilityComment} from '@/api/schema/ability-comment'

export type AbilityCommentThread = {
  /** The comment that everything in it leads back to, which may be gone or not loaded yet. */
  id: string
  root?: AbilityComment
  /** Oldest first. */
  replies: AbilityComment[]
}

const inOrder = (a: string, b: string) => (a < b ? -1 : a > b ? 1 : 0)

/** Sorts comments, each of which only names the one that it answers, into threads. The newest thread comes first. */
export function buildAbilityCommentThreads(comments: AbilityComment[]): AbilityCommentThread[] {
  const byId = new Map(comments.map((comment) => [comment.id, comment]))
  const threads = new Map<string, AbilityCommentThread>()
  for (const comment of byId.values()) {
    const id = threadIdOf(comment, byId)
    const thread = threads.get(id) ?? {id, root: byId.get(id), replies: []}
    threads.set(id, thread)
    if (comment.id !== id) thread.replies.push(comment)
  }
  for (const {replies} of threads.values())
    replies.sort((a, b) => inOrder(a.createdAt, b.createdAt) || inOrder(a.id, b.id))
  const timeOf = ({root, replies}: AbilityCommentThread) => (root ?? replies[0])?.createdAt ?? ''
  return [...threads.values()].sort((a, b) => inOrder(timeOf(b), timeOf(a)))
}

function threadIdOf(comment: AbilityComment, byId: Map<string, AbilityComment>) {
  const climbed: string[] = []
  let top = comment
  for (;;) {
    // Comments that answer each other in a circle belong to the first of them.
    if (climbed.includes(top.id)) return climbed.slice(climbed.indexOf(top.id)).sort(inOrder)[0] ?? top.id
    if (!top.replyToId) return top.id
    const parent = byId.get(top.replyToId)
    if (!parent) return top.replyToId
    climbed.push(top.id)
    top = parent
  }
}

const EXCERPT_LENGTH = 12

/** Names whom a reply answers, where that isn't whoever began the thread. */
export function abilityReplyPrefix(comment: AbilityComment, threadId?: string): string {
  const {replyToId, replyToName, replyToContent} = comment
  if (!replyToId || replyToId === threadId) return ''
  if (!replyToName) return '回复 已删除的评论：'
  const text = [...(replyToContent ?? '').replace(/\s+/g, ' ').trim()]
  const excerpt = text.slice(0, EXCERPT_LENGTH).join('') + (text.length > EXCERPT_LENGTH ? '…' : '')
  return `回复 ${replyToName}的"${excerpt || '原评论内容不可用'}"：`
}
