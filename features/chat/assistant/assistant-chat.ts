import {createStore} from 'zustand'
import {
  chatAssist,
  fetchAssistChatHistory,
  importAssistChatHistory,
  uploadAssistAttachment,
} from '@/api/assistant'
import {NOTHING_HEARD, transcribeVoiceMessage} from '@/api/messages'
import type {Job, JobKind} from '@/api/queries/jobs'
import {type AssistAttachment, type AssistMessage, WHOM_TO_CALL} from '@/api/schema/assistant'
import {serverNow} from '@/api/wire/server-clock'
import {untilAnswered} from '@/api/wire/until-answered'
import {offerToHearAgain} from '@/features/chat/composer/offer-to-hear-again'
import {discardMedia} from '@/platform/camera/media'
import {showDialog} from '@/shell/windows/dialog'
import {attachmentSummary, fitting} from './attachment-rules'
import {
  GREETING_ID,
  nextAssistMessageId,
  readAssistChatHistory,
  withUnsent,
  writeAssistChatHistory,
} from './chat-history'
import {compactHistory, RECENT_MESSAGES} from './compact-history'

type Context = {kind: JobKind; item: Job}

type AssistantChat = {
  messages: AssistMessage[]
  /** It stands below the messages until its answer is there. */
  question?: AssistMessage
  /** What matters in the older messages. The person may change it. */
  summary: string
  input: string
  attachments: AssistAttachment[]
  /** A spoken question is being turned into text. */
  isTranscribing: boolean
  /** The history has been loaded, from wherever there is one. */
  isSettled: boolean
}

/** They are put in order with those that the server has dated. */
const timeNow = () => new Date(serverNow()).toISOString()

const greeting = (): AssistMessage => ({
  id: GREETING_ID,
  role: 'ai',
  text: '你好，我是Wenlo，可以帮你找适合的小活、估算收割费用、看看合约有没有坑。试试下面的问题。',
  attachments: [],
  createdAt: timeNow(),
})

/** So long, somebody looks at a page without its history before it is asked for again. */
const AGAIN_MS = 5000

const NOT_SENT = `（附件上传或识别失败，请稍后重试。）\n${WHOM_TO_CALL}`
const NOT_ANSWERED = `（抱歉，刚才没连上 AI 服务，请稍后再问我一次。）\n${WHOM_TO_CALL}`
const SUMMARY = '以下是更早聊天的关键信息摘要，请仅在相关时参考：'

/** One conversation with the assistant, for as long as its screen is open. */
export function createAssistantChat(userId: string, sessionKey: string) {
  const store = createStore<AssistantChat>(() => ({
    messages: [greeting()],
    summary: '',
    input: '',
    attachments: [],
    isTranscribing: false,
    isSettled: false,
  }))
  const get = store.getState
  const set = store.setState
  let isOpen = false
  /** Before that, what stands here is not the whole conversation, and must not take the place of the kept one. */
  let isLoaded = false

  const setSummary = (summary: string) => set({summary: summary || compactHistory(get().messages)})

  function change(messages: AssistMessage[]) {
    set({messages, summary: get().summary || compactHistory(messages)})
    if (isOpen && isLoaded) writeAssistChatHistory(userId, sessionKey, messages)
  }

  const append = (...messages: Omit<AssistMessage, 'id' | 'createdAt'>[]) =>
    change(
      messages.reduce(
        (all, message) => [...all, {...message, id: nextAssistMessageId(all), createdAt: timeNow()}],
        get().messages,
      ),
    )
  const apologise = (text: string) => append({role: 'ai', text, attachments: []})

  function show(history: AssistMessage[]) {
    isLoaded = true
    // Questions don't wait for the history: some may have been answered already.
    const {messages} = get()
    if (history.length || messages.length > 1) change(withUnsent(history, messages))
    set({isSettled: true})
  }

  /** Without a signal, what this device has kept stands in for it. */
  async function loadHistory() {
    const kept = readAssistChatHistory(userId, sessionKey) ?? []
    try {
      const known = await fetchAssistChatHistory(sessionKey)
      const isNews = !known.length && kept.length > 0
      show(withUnsent(isNews ? await importAssistChatHistory(sessionKey, kept) : known, kept))
    } catch (error) {
      if (!isLoaded) show(kept)
      throw error
    }
  }

  function open() {
    isOpen = true
    untilAnswered(loadHistory, {isWanted: () => isOpen, longestWait: AGAIN_MS}).catch((error: unknown) =>
      console.warn('[assistant] history not loaded', error),
    )
    return () => {
      isOpen = false
    }
  }

  /** Answers false while another question is under way. Whatever can't be uploaded returns to the composer. */
  async function ask(text: string, context?: Context) {
    const {question: asked, attachments, messages} = get()
    if (asked) return false
    const question: AssistMessage = {
      id: nextAssistMessageId(messages),
      role: 'user',
      text: text.trim(),
      attachments,
      createdAt: timeNow(),
    }
    set({question, attachments: []})
    const uploads = await Promise.allSettled(attachments.map(uploadAssistAttachment))
    const uploaded = attachments.map((attachment, index) => {
      const upload = uploads[index]
      return upload?.status === 'fulfilled' ? upload.value : attachment
    })
    if (uploads.some(({status}) => status === 'rejected')) {
      set(({input, attachments: added}) => ({
        question: undefined,
        input: [question.text, input].filter(Boolean).join('\n'),
        attachments: [...uploaded, ...added],
      }))
      apologise(NOT_SENT)
      return true
    }
    try {
      const turns = turnsOf(get(), question.text, uploaded)
      const {userMessage, assistantMessage} = await chatAssist(
        turns,
        context,
        sessionKey,
        uploaded,
        question.text,
      )
      set({question: undefined})
      change([...get().messages, userMessage, assistantMessage])
    } catch {
      set({question: undefined})
      append({...question, attachments: uploaded})
      apologise(uploaded.length ? NOT_SENT : NOT_ANSWERED)
    }
    for (const {uri} of attachments) discardMedia(uri)
    return true
  }

  async function askAloud(recording: string, context?: Context) {
    const drop = () => discardMedia(recording)
    set({isTranscribing: true})
    try {
      const {text} = await transcribeVoiceMessage(recording)
      set({isTranscribing: false})
      const {input} = get()
      drop()
      if (isOpen && !(await ask(text, context))) set({input: [input, text].filter(Boolean).join(' ')})
    } catch (error) {
      set({isTranscribing: false})
      if (!isOpen) return drop()
      if (error instanceof Error && error.message === NOTHING_HEARD) {
        drop()
        return showDialog('没有听清', '请再说一次，或改用文字输入。')
      }
      const again = () => void askAloud(recording, context)
      offerToHearAgain(error, '请稍后再试，或改用文字输入。', again, drop, WHOM_TO_CALL)
    }
  }

  function addAttachments(chosen: AssistAttachment[]) {
    const {attachments} = get()
    const {added, refusal} = fitting(chosen, attachments.length)
    for (const {id, uri} of chosen) if (!added.some((kept) => kept.id === id)) discardMedia(uri)
    set({attachments: [...attachments, ...added]})
    if (refusal) showDialog(refusal.title, refusal.message)
  }

  function removeAttachment({id, uri}: AssistAttachment) {
    discardMedia(uri)
    set(({attachments}) => ({attachments: attachments.filter((one) => one.id !== id)}))
  }

  return {store, open, ask, askAloud, setSummary, addAttachments, removeAttachment}
}

/** What the assistant is told: the key points of old messages, the latest messages, and the question. */
function turnsOf(
  {messages, summary}: Pick<AssistantChat, 'messages' | 'summary'>,
  text: string,
  attachments: AssistAttachment[],
) {
  const request = [text, attachments.length && `用户附带了以下内容：\n${attachmentSummary(attachments)}`]
  return [
    ...(summary ? [{role: 'user', text: `${SUMMARY}\n${summary}`}] : []),
    ...messages
      .slice(-RECENT_MESSAGES)
      .map((message) => ({role: message.role === 'user' ? 'user' : 'assistant', text: message.text})),
    {role: 'user', text: request.filter(Boolean).join('\n\n')},
  ]
}
