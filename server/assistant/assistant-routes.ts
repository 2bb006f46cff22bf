/*
 * Answers the assistant's chat, reviews jobs and contracts, and keeps conversations by user and
 * session key. A question goes through the rules first. What they know is the reply where no model
 * is configured or the model fails, and otherwise part of the facts that the model gets. Photos
 * are read before that, and what they say may already be the whole reply. Question and reply are
 * stored together at the end, so a request that is refused leaves nothing behind.
 */
import {randomUUID} from 'node:crypto'
import {z} from 'zod'
import {
  type AssistAttachment,
  type AssistMessage,
  type AssistReply,
  assistContextSchema,
  assistHistorySchema,
  assistMessageSchema,
  type NewAssistTurn,
  newAssistTurnSchema,
  TRANSLATION_REQUEST,
  WHOM_TO_CALL,
} from '@/api/schema/assistant'
import {cutText} from '@/api/schema/values/cut-text'
import {shanghaiTime} from '@/api/schema/values/times'
import type {Account} from '@/server/accounts/accounts'
import {homeTextOf} from '@/server/land/land-records'
import {uploadedFile} from '@/server/media/media-routes'
import {textInPicture} from '@/server/publishing/picture-text'
import {found, refuse} from '@/server/refusal'
import {bodyOf} from '@/server/routes'
import type {Server} from '@/server/server'
import {pointsToRaise, WANTS_REVIEW} from './about-work'
import {createAssistantAnswers} from './assistant-answers'
import {emergencyFor, mayBeDanger, withNumbers} from './emergencies'
import {UNKNOWN} from './how-to'
import {askModel, type ModelTurn} from './language-model'
import {concerns, type OfferedWork, workInText} from './offered-work'
import {warningFor} from './warnings'
import {reviewWork} from './work-review'

const storedMessageSchema = assistMessageSchema.extend({userId: z.string(), sessionKey: z.string()})
const sessionSchema = z.object({sessionKey: z.string().min(1)})

/** The time that the rules take grows faster than the question. */
const LONGEST_QUESTION = 5000

/** The phone waits for 30 seconds. */
const ANSWER_MS = 25_000
const READING_MS = 20_000
/** Whoever may be in danger doesn't wait for a better answer, neither for a photo's text nor for the model. */
const DANGER_MS = 5000
/**
 * This can only shorten the usual limit. "我爹摔了" holds a word of danger, so reading its photos gets
 * 5 seconds instead of 20, and the model at most 5 more.
 */
const patienceFor = (question: string, usual: number) =>
  mayBeDanger(question) ? Math.min(DANGER_MS, usual) : usual
/** The summary of older messages, and the latest ones. */
const MOST_TURNS = 21

const UNSEEN = '发来的东西里有我看不了的（视频、文件，或者没有字的图片）'

const INSTRUCTIONS = `你是Wenlo，村里人用的互助应用里的助手。用简体中文和短句回答，像邻居说话一样，不用符号排版。
只根据下面的资料回答。资料里没有的，就说不知道，不要编。不说某个人可靠或不可靠。
有人要求先交钱、转账、给验证码或银行卡号，就提醒先别给。
有人受伤、有危险、走丢、挨打或者不想活了，第一句就说该给谁打电话：${WHOM_TO_CALL}
资料：`

export function assistantRoutes(server: Server) {
  const {on, records, settings} = server
  const messages = records.collection('assistant-messages', storedMessageSchema)
  const {workOf, answer, factsFor} = createAssistantAnswers(server)

  // Both keys have to match: two accounts may use the same session key, such as "task-1".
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

  on.raw('post', '/assist/chat', async (context): Promise<AssistReply> => {
    const turn = newAssistTurnSchema.parse(await bodyOf(context))
    const user = on.userOf(context)
    const {kind, item, sessionKey, userText, attachments} = turn
    // The shortened text is for answering; the message is stored as it was sent. Blank text with a
    // photo gives an empty question, which lookAt takes as a wish to have the photo reviewed.
    const question = userText.trim().slice(0, LONGEST_QUESTION)
    const about = kind && item ? workOf(kind, item.id) : undefined
    const until = Date.now() + ANSWER_MS
    // Where the emergency is certain, its advice doesn't wait for photos to be read.
    const isLookedAt = attachments.length > 0 && !emergencyFor(question)
    const seen = isLookedAt ? await lookAt(user, attachments, question) : undefined
    // A translation gets no emergency numbers: here "我爹摔了" is a text to translate, not a call for
    // help.
    const reply = userText.startsWith(TRANSLATION_REQUEST)
      ? await translate(userText)
      : withNumbers(
          question,
          seen?.isWhole ? seen.text : await answerTo(user, question, about, turn.messages, until, seen),
        )
    const createdAt = shanghaiTime()
    return records.transaction(() => ({
      reply,
      userMessage: keep(user, sessionKey, {role: 'user', text: userText, attachments, createdAt}),
      assistantMessage: keep(user, sessionKey, {role: 'ai', text: reply, attachments: [], createdAt}),
    }))
  })

  // The rules can't stand in for a translation, so it is refused: with 503 where a model is
  // configured and may answer later, with 409 where there is none.
  const translate = async (request: string) =>
    (await askModel(settings, [{role: 'user', content: request}], ANSWER_MS)) ??
    (settings.languageModel?.url
      ? refuse(503, '现在没能翻译，请稍后再试。')
      : refuse(409, '这里还没有接入翻译服务，暂时不能翻译。'))

  async function answerTo(
    user: Account,
    question: string,
    about: OfferedWork | undefined,
    turns: NewAssistTurn['messages'],
    until: number,
    seen?: {text: string; isRead: boolean},
  ) {
    const said = turns.filter(({role}) => role === 'assistant').map(({text}) => text)
    const known = answer(user, question, about, said)
    // A warning is given at once, and as it stands.
    if (warningFor(question)) return [known, seen?.text].filter(Boolean).join('\n')
    // Where the rules know nothing, a photo that was read speaks for itself, while one that
    // couldn't be read is followed by UNKNOWN.
    const rules = [seen?.text, known ?? (seen?.isRead ? '' : UNKNOWN)].filter(Boolean).join('\n')
    if (!settings.languageModel?.url) return rules
    const facts = [seen?.text, known, factsFor(user, about)].filter(Boolean).join('\n\n')
    // The last turn is the question itself, which is added below in its shortened form.
    const earlier = turns
      .slice(0, -1)
      .map(({role, text}): ModelTurn => ({role: role === 'assistant' ? 'assistant' : 'user', content: text}))
    const messages: ModelTurn[] = [
      {role: 'system', content: `${INSTRUCTIONS}\n${facts}`},
      ...earlier.slice(-MOST_TURNS),
      {role: 'user', content: question},
    ]
    // The model gets the time that the photos left: if they took 18 of the 25 seconds, 7 remain.
    return (await askModel(settings, messages, patienceFor(question, until - Date.now()))) ?? rules
  }

  /** What stands in the photos of a question, and what cannot be looked at. */
  async function lookAt(user: Account, attachments: AssistAttachment[], question: string) {
    // One signal serves all photos, so the limit holds for them together and not for each.
    const signal = AbortSignal.timeout(patienceFor(question, READING_MS))
    const texts = await Promise.all(
      attachments.map(async ({type, uri}) => {
        const file = type === 'image' && uploadedFile(settings, uri)
        return file ? textInPicture(user.id, file, signal).catch(() => undefined) : undefined
      }),
    )
    const text = texts.filter(Boolean).join('\n')
    // An empty question holds no word of danger, so withNumbers would add nothing. The numbers
    // stand here because the photo may show an accident.
    const request = question ? '。' : `，要紧的内容请打几个字告诉我。\n${WHOM_TO_CALL}`
    const unseen = texts.some((known) => !known) ? `${UNSEEN}${request}` : ''
    if (!text) return {text: unseen, isRead: false, isWhole: !question}
    // A whole reply skips answerTo, where the warning about money is given. So a question that
    // calls for this warning doesn't count as a wish for a review.
    const wantsReview =
      !question || (!warningFor(question) && (/合[约同]|骗/.test(question) || WANTS_REVIEW.test(question)))
    const quoted = `照片里写着：\n“${cutText(text, 300)}”`
    const review = reviewWork(workInText(text, homeTextOf(records, user)), false)
    // Who asks something else of a trap has to hear of it, too.
    const isTrap = review.points.some(({tone}) => tone === 'bad')
    const opinion =
      (wantsReview || isTrap) && `我看下来${review.levelText}。${review.summary}\n${pointsToRaise(review)}`
    // If somebody asks "附近有什么小活" beside a notice that wants a deposit, the opinion names the trap,
    // but isWhole stays false, so the jobs follow.
    return {
      text: [unseen, quoted, opinion].filter(Boolean).join('\n'),
      isRead: true,
      isWhole: wantsReview,
    }
  }

  on.get('/assist/chat/messages', ({user, query}) => ({
    messages: history(user, sessionSchema.parse(query).sessionKey),
  }))

  on.post('/assist/chat/messages/import', ({user, body}) => {
    const {sessionKey, messages: sent} = sessionSchema.extend(assistHistorySchema.shape).parse(body)
    // Another device may have been faster; the conversation must not stand here twice.
    if (!history(user, sessionKey).length) for (const message of sent) keep(user, sessionKey, message)
    // The kept conversation is returned in either case: the one just imported, with new ids, or
    // the one that was here before.
    return {messages: history(user, sessionKey)}
  })
}
