/*
 * Serves the comments below an offer and the summary of its ratings. Each route that reads or adds
 * comments first asks `visible` whether the user may see the offer, while deleting looks only at
 * the comment and its author. Comments are stored with bare ids; names, faces and the quoted
 * parent are looked up whenever one is shown.
 */
import {randomUUID} from 'node:crypto'
import {type AbilityComment, newAbilityCommentSchema} from '@/api/schema/ability-comment'
import {shanghaiTime} from '@/api/schema/values/times'
import {pageOf} from '@/server/page-of'
import {refuse} from '@/server/refusal'
import type {Server} from '@/server/server'
import {openAbilityComments, reviewsOf, type StoredAbilityComment, summarizeReviews} from './ability-reviews'
import {createAbilityRules, type StoredAbility} from './ability-rules'

const PAGE_SIZE = 20

export function abilityCommentRoutes({on, records, accounts, notify}: Server) {
  const {visible} = createAbilityRules(records)
  const comments = openAbilityComments(records)

  /** Replies stay when the comment that they answer goes: then they name nobody. */
  function shown(ability: StoredAbility, comment: StoredAbilityComment): AbilityComment {
    const {id, userId, content, createdAt, rating, replyToId} = comment
    // Looked up each time, since a reply stores only the id. Once the parent is deleted, its name
    // and content are undefined.
    const parent = replyToId === undefined ? undefined : comments.get(replyToId)
    return {
      id,
      userId,
      ...accounts.faceOf(userId),
      content,
      createdAt,
      publisher: userId === ability.publisherId,
      replyToId,
      replyToName: parent && accounts.faceOf(parent.userId).name,
      replyToContent: parent?.content,
      rating,
    }
  }

  on.get('/abilities/:id/comments', ({user, params, query}) => {
    const ability = visible(user, params.id)
    // The whole list is needed before the page is cut, because `total` counts all comments of the
    // offer.
    const all = comments.newest(({abilityId}) => abilityId === ability.id)
    const {items, hasMore} = pageOf(all, query.offset, PAGE_SIZE)
    return {items: items.map((comment) => shown(ability, comment)), total: all.length, hasMore}
  })

  on.get('/abilities/:id/review-summary', ({user, params}) =>
    summarizeReviews(reviewsOf(records, visible(user, params.id).id)),
  )

  on.post('/abilities/:id/comments', ({user, params, body}) => {
    const ability = visible(user, params.id)
    // Being able to see an offer is not enough: one that is hidden takes no new comments.
    if (ability.status !== 'published') refuse(409, '服务已下架，暂时不能新增评论。')
    const {content, replyToId, rating} = newAbilityCommentSchema.parse(body)
    const parent = replyToId === undefined ? undefined : comments.get(replyToId)
    if (replyToId !== undefined) {
      // One comparison covers both a parent that is gone and one that belongs to another offer.
      if (parent?.abilityId !== ability.id) refuse(404, '原评论已被删除，不能再回复。')
      // So ratings come only from comments on the offer itself, never from replies.
      if (rating !== undefined) refuse(400, '回复不能评分。')
    }
    // Stands after all the refusals above, so a comment that is turned down notifies nobody. A
    // reply goes to the author of its parent, anything else to the publisher.
    notify(parent?.userId ?? ability.publisherId, {
      choice: 'messages',
      title: parent ? '有人回复了你的评论' : '你的服务有了新评论',
      body: `「${ability.title}」${user.nickname}：${content}`,
      actor: user,
      targetId: ability.id,
    })
    const comment = comments.put({
      id: randomUUID(),
      abilityId: ability.id,
      userId: user.id,
      content,
      replyToId,
      rating,
      createdAt: shanghaiTime(),
    })
    return shown(ability, comment)
  })

  /** A comment that is gone already is no failure: the first answer may have been lost. */
  on.delete('/abilities/:id/comments/:commentId', ({user, params}) => {
    const comment = comments.get(params.commentId)
    // A comment under another offer is treated like one that is gone.
    if (!comment || comment.abilityId !== params.id) return
    // The author alone may delete, so a publisher can't remove an opinion about their own offer.
    if (comment.userId !== user.id) refuse(403, '只能删除自己的评论。')
    comments.delete(comment.id)
  })
}
