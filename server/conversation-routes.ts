/*
 * Connects HTTP routes to the conversation functions. Where the path names a conversation, roomOf
 * comes first: it refuses an unknown id or a user who isn't a member. The functions that receive
 * the room don't check membership again, so a new route has to keep that order.
 */
import {z} from 'zod'
import {BOOKING_CONVERSATION} from '@/api/schema/conversation'
import {newMessageSchema} from '@/api/schema/message'
import {createConversations} from './conversations'
import {refuse} from './refusal'
import type {Server} from './server'

/** Conversations, their messages, and the tickets for the socket that brings new ones. */
export function conversationRoutes(server: Server) {
  const {on, sockets} = server
  const conversations = createConversations(server)
  const {roomOf} = conversations

  on.get('/conversations', ({user}) => conversations.list(user))
  on.post('/conversations/direct', ({user, body}) => {
    const {userId} = z.object({userId: z.string()}).parse(body)
    // Two steps: direct finds or creates the chat of the pair, then open marks it as listed in
    // this user's bookmark only.
    return conversations.open(user, conversations.direct(user, userId))
  })
  on.post('/ability-bookings/:id/conversation', ({user, params}) =>
    conversations.open(user, roomOf(user, `${BOOKING_CONVERSATION}${params.id}`)),
  )

  on.get('/conversations/:id/messages', ({user, params, query}) =>
    conversations.page(user, roomOf(user, params.id), query.cursor),
  )
  on.post('/conversations/:id/messages', ({user, params, body}) =>
    conversations.send(user, roomOf(user, params.id), newMessageSchema.parse(body)),
  )
  on.post('/conversations/:id/read', ({user, params, body}) => {
    const {messageIds} = z.object({messageIds: z.array(z.string())}).parse(body)
    // The furthest of these ids counts: naming just the third message sets the bookmark to 3.
    conversations.read(user, roomOf(user, params.id), messageIds)
  })
  on.delete('/conversations/:id/messages/:messageId', ({user, params}) =>
    conversations.deleteMessage(user, roomOf(user, params.id), params.messageId ?? ''),
  )
  on.post('/conversations/:id/clear', ({user, params}) =>
    conversations.clear(user, roomOf(user, params.id), true),
  )
  // A task or contract stays in the list even so, because its room is itself listed.
  on.delete('/conversations/:id', ({user, params}) =>
    conversations.clear(user, roomOf(user, params.id), false),
  )

  on.post('/realtime/ticket', ({user}) => ({ticket: sockets.ticketFor(user.id)}))

  on.raw('post', '/audio/transcriptions', async (context) => {
    on.userOf(context)
    // A phone that is still sending would take the answer for a broken connection.
    await context.req.arrayBuffer()
    refuse(400, '这台服务器还不能把语音转成文字，请直接输入文字。')
  })
}
