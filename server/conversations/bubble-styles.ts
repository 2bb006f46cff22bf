/*
 * Stores one bubble style for each user and serves it for a list of user ids or for the members of
 * a conversation. Users without a stored style get the default with revision 0. A new choice
 * replaces the old one and is sent through the sockets to everyone in the user's circle.
 */
import {z} from 'zod'
import {
  bubbleChoiceSchema,
  DEFAULT_BUBBLE_STYLE,
  type UserBubbleStyle,
  userBubbleStyleSchema,
} from '@/api/schema/bubble-style'
import type {Records} from '@/server/records'
import type {Server} from '@/server/server'
import {createThreads} from './threads'

const USERS_FOR_EACH_CALL = 100

export const openBubbleStyles = (records: Records) =>
  records.collection('bubble-styles', userBubbleStyleSchema.extend({id: z.string()}))

export function bubbleStyleRoutes({on, records, accounts, sockets}: Server) {
  const {threadOf, circleOf} = createThreads(records)
  const styles = openBubbleStyles(records)

  /** Those who never chose have a style too, so that phones don't ask for it again and again. */
  const styleOf = (userId: string): UserBubbleStyle =>
    userBubbleStyleSchema.parse(styles.get(userId) ?? {...DEFAULT_BUBBLE_STYLE, userId, revision: 0})

  // The cut to 100 comes before unknown ids are dropped, so unknown ids use up places too.
  on.get('/users/bubble-styles', ({query}) =>
    (query.userIds ?? '')
      .split(',')
      .slice(0, USERS_FOR_EACH_CALL)
      .filter((id) => accounts.get(id))
      .map(styleOf),
  )
  on.get('/conversations/:id/bubble-styles', ({user, params}) =>
    threadOf(user, params.id).memberIds.map(styleOf),
  )
  on.put('/me/bubble-style', ({user, body}) => {
    const choice = bubbleChoiceSchema.parse(body)
    // The old revision is read before put replaces the record: a first choice gets 1, the next 2.
    styles.put({...choice, id: user.id, userId: user.id, revision: styleOf(user.id).revision + 1})
    const style = styleOf(user.id)
    for (const id of circleOf(user.id)) sockets.tell(id, {type: 'user.bubble-style.updated', style})
    return style
  })
}
