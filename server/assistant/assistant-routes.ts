import {randomUUID} from 'node:crypto'
import {z} from 'zod'
import {
  type AssistMessage,
  type AssistReply,
  assistContextSchema,
  assistHistorySchema,
  assistMessageSchema,
  newAssistTurnSchema,
  TRANSLATION_REQUEST,
} from '@/api/schema/assistant'
import type {Account} from '@/server/accounts/accounts'
import {found, refuse} from '@/server/refusal'
import type {Server} from '@/server/server'
import {shanghaiTime} from '@/api/schema/times'
import {createAssistantAnswers} from './assistant-answers'
import {concerns} from './offered-work'
import {reviewWork} from './work-review'

const storedMessageSchema = assistMessageSchema.extend({userId: z.string(), sessionKey: z.string()})
const sessionSchema = z.object({sessionKey: z.string().min(1)})

/** The time that the rules take grows faster than the question. */
const LONGEST_QUESTION = 5000

const TEXT_ONLY = '图片、视频和文件我还看不了，里面要紧的内容请打几个字告诉我。'

export function assistantRoutes(server: Server) {
  const {on, records} = server
  const messages = records.collection('assistant-messages', storedMessageSchema)
  const {workOf, answer} = createAssistantAnswers(server)

  const history = (user: Account, sessionKey: string): AssistMessage[] =>
    messages
      .all()
      .filter((message) => message.userId === user.id && message.sessionKey === sessionKey)
      .map((message) => assistMessageSchema.parse(message))

  /** Ids of devices count from one in every session, so each message gets a new one here. */
  const keep = (user: Account, sessionKey: string, message: Omit<AssistMessage, 'id'>): AssistMessage =>
    assistMessageSchema.parse(messages.put({...message, id: randomUUID(), userId: user.id, sessionKey}))

  on.post('/assist/analyze', ({user, body}) => {
    const {kind, item} = assistContextSchema.parse(body)
    const work = found(workOf(kind, item.id))
    return reviewWork(work, concerns(user, work))
  })

  on.post('/assist/chat', ({user, body}): AssistReply => {
    const {kind, item, sessionKey, userText, attachments} = newAssistTurnSchema.parse(body)
    if (userText.startsWith(TRANSLATION_REQUEST)) refuse(409, '这里还没有接入翻译服务，暂时不能翻译。')
    const question = userText.trim().slice(0, LONGEST_QUESTION)
    const about = kind && item ? workOf(kind, item.id) : undefined
    const parts = [
      question || !attachments.length ? answer(user, question, about) : '',
      attachments.length ? TEXT_ONLY : '',
    ]
    const reply = parts.filter(Boolean).join('\n')
    const createdAt = shanghaiTime()
    return {
      reply,
      userMessage: keep(user, sessionKey, {role: 'user', text: userText, attachments, createdAt}),
      assistantMessage: keep(user, sessionKey, {role: 'ai', text: reply, attachments: [], createdAt}),
    }
  })

  on.get('/assist/chat/messages', ({user, query}) => ({
    messages: history(user, sessionSchema.parse(query).sessionKey),
  }))

  on.post('/assist/chat/messages/import', ({user, body}) => {
    const {sessionKey, messages: sent} = sessionSchema.extend(assistHistorySchema.shape).parse(body)
    // Another device may have been faster; the conversation must not stand here twice.
    if (!history(user, sessionKey).length) for (const message of sent) keep(user, sessionKey, message)
    return {messages: history(user, sessionKey)}
  })
}
