/*
 * Keeps the colours each person has chosen for message bubbles and hands them out by user ids or
 * by conversation. A new choice is stored and then sent over the sockets to everyone in that
 * person's circle.
 */
import {z} from 'zod'
import {
  bubbleChoiceSchema,
  DEFAULT_BUBBLE_STYLE,
  type UserBubbleStyle,
  userBubbleStyleSchema,
} from '@/api/schema/bubble-style'
import {createConversations} from './conversations'
import type {Records} from './records'
import type {Server} from './server'

const USERS_FOR_EACH_CALL = 100

export const openBubbleStyles = (records: Records) =>
  records.collection('bubble-styles', userBubbleStyleSchema.extend({id: z.string()}))

/** In which colours people see each other's messages. */
export function bubbleStyleRoutes(server: Server) {
  const {on, records, signIn, sockets} = server
  const conversations = createConversations(server)
  const styles = openBubbleStyles(records)

  /** Those who never chose have a style too, so that phones don't ask for it again and again. */
  const styleOf = (userId: string): UserBubbleStyle => {
    // Revision 0 stands for the default, so the first real choice gets 1.
    const {bubbleColor, bubbleTextColor, revision} = styles.get(userId) ?? {
      ...DEFAULT_BUBBLE_STYLE,
      revision: 0,
    }
    return {userId, bubbleColor, bubbleTextColor, revision}
  }

  // The list is cut before unknown ids are dropped, so these use up places among the 100.
  on.get('/users/bubble-styles', ({query}) =>
    (query.userIds ?? '')
      .split(',')
      .slice(0, USERS_FOR_EACH_CALL)
      .filter((id) => signIn.accounts.get(id))
      .map(styleOf),
  )
  on.get('/conversations/:id/bubble-styles', ({user, params}) =>
    conversations.roomOf(user, params.id).memberIds.map(styleOf),
  )
  on.put('/me/bubble-style', ({user, body}) => {
    const choice = bubbleChoiceSchema.parse(body)
    // The old revision is read before `put` replaces the record, so it rises by one each time.
    styles.put({...choice, id: user.id, userId: user.id, revision: styleOf(user.id).revision + 1})
    const style = styleOf(user.id)
    for (const id of conversations.circleOf(user.id))
      sockets.tell(id, {type: 'user.bubble-style.updated', style})
    return style
  })
}
