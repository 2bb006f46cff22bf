/*
 * Maps HTTP requests to the conversation rules held by the server. A route with an id in its path
 * turns it into a thread for the asking user through threadOf, and the rules then work on that
 * thread. Reading, deleting and clearing change only the asking user's bookmark; the messages
 * themselves stay stored.
 */
import {z} from 'zod'
import {BOOKING_CONVERSATION} from '@/api/schema/conversation'
import {newMessageSchema} from '@/api/schema/message'
import type {Server} from '@/server/server'
import {createThreads} from './threads'

export function conversationRoutes(server: Server) {
  const {on, records, sockets} = server
  const {threadOf} = createThreads(records)
  const {conversations} = server.rules

  on.get('/conversations', ({user}) => conversations.list(user))
  on.post('/conversations/direct', ({user, body}) => {
    const {userId} = z.object({userId: z.string()}).parse(body)
    return conversations.open(user, conversations.direct(user, userId))
  })
  on.post('/ability-bookings/:id/conversation', ({user, params}) =>
    conversations.open(user, threadOf(user, BOOKING_CONVERSATION + params.id)),
  )

  on.get('/conversations/:id/messages', ({user, params, query}) =>
    conversations.page(user, threadOf(user, params.id), query.cursor),
  )
  // Repeating a request is harmless: if this user already sent the same clientMessageId in the
  // thread, send returns the stored message and adds nothing.
  on.post('/conversations/:id/messages', ({user, params, body}) =>
    conversations.send(user, threadOf(user, params.id), newMessageSchema.parse(body)),
  )
  // The bookmark only moves forward, so ids of messages before it change nothing and notify
  // nobody.
  on.post('/conversations/:id/read', ({user, params, body}) => {
    const {messageIds} = z.object({messageIds: z.array(z.string())}).parse(body)
    conversations.read(user, threadOf(user, params.id), messageIds)
  })
  on.delete('/conversations/:id/messages/:messageId', ({user, params}) =>
    conversations.deleteMessage(user, threadOf(user, params.id), params.messageId),
  )
  on.post('/conversations/:id/clear', ({user, params}) =>
    conversations.clear(user, threadOf(user, params.id), true),
  )
  on.delete('/conversations/:id', ({user, params}) =>
    conversations.clear(user, threadOf(user, params.id), false),
  )

  on.post('/realtime/ticket', ({user}) => ({ticket: sockets.ticketFor(user.id)}))
}
