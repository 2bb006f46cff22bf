/*
 * Checks how comments are grouped into threads and how the words before a reply are made. The
 * cases of the first table are short strings that become comments, and the threads built from them
 * are turned back into strings, so that grouping and order compare as plain text.
 */
import type {AbilityComment} from '@/api/schema/ability-comment'
import {abilityReplyPrefix, buildAbilityCommentThreads} from './comment-threads'

/** "r2>r1 3": r2 answers r1 and was written at 3. */
function comment(text: string): AbilityComment {
  const [ids = '', createdAt = '0'] = text.split(' ')
  const [id = '', replyToId] = ids.split('>')
  return {id, replyToId, createdAt, userId: 'u', name: '王德厚', content: '', publisher: false}
}
/**
 * A thread whose first comment is absent gets a leading `-`: `-x: b c` has the replies b and c to
 * an absent x.
 */
const threadsOf = (...texts: string[]) =>
  buildAbilityCommentThreads(texts.map(comment)).map(
    ({id, root, replies}) => `${root ? '' : '-'}${id}: ${replies.map((reply) => reply.id).join(' ')}`,
  )

test.each([
  ['a chain is one thread in the order of time', ['c>b 3', 'b>a 2', 'a 1', 'd>c 4'], ['a: b c d']],
  ['the newest thread comes first', ['a 1', 'b 5', 'c>a 9'], ['b: ', 'a: c']],
  ['replies to one deleted comment stay together', ['c>x 3', 'b>x 2', 'a 1'], ['-x: b c']],
  ['a comment can answer itself', ['a>a 1'], ['a: ']],
  ['a circle and what leads into it are one thread', ['c>b 3', 'b>a 2', 'a>b 1'], ['a: b c']],
  ['a comment that two pages bring is one', ['a 1', 'b>a 2', 'b>a 2'], ['a: b']],
])('%s', (_, comments, threads) => {
  // Compares as many threads as the case lists, so the third case can leave out the thread of `a`
  // that follows.
  expect(threadsOf(...comments).slice(0, threads.length)).toEqual(threads)
})

test.each([
  ['a', '王德厚', '好', ''],
  ['b', '', '好', '回复 已删除的评论：'],
  ['b', '李秀兰', '一二三四五六七八九十一二', '回复 李秀兰的"一二三四五六七八九十一二"：'],
  ['b', '李秀兰', '一二三四五六七八九十一😀三', '回复 李秀兰的"一二三四五六七八九十一😀…"：'],
  ['b', '李秀兰', ' \u3000\n', '回复 李秀兰的"原评论内容不可用"：'],
])('an answer to %s by %s', (replyToId, replyToName, replyToContent, prefix) => {
  expect(abilityReplyPrefix({...comment('c'), replyToId, replyToName, replyToContent}, 'a')).toBe(prefix)
})
