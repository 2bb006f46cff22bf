import type {ChatMessage} from '@/api/schema/message'
import {messageContent, parseMessageQuote} from '@/api/schema/message-quote'
import {cutText, shortened} from '@/api/schema/values/cut-text'
import {MAX_MESSAGE_INPUT_LENGTH} from '@/features/chat/composer/message-limits'
import {parseAbilityShare, parseBookingShare} from '@/features/messages/conversations/share-texts'
import {attachmentLine, callSummary, voiceSeconds} from './message-summary'

/** Some apps quote as much, whatever the length of their answer. */
const QUOTED_LENGTH = 300
/** What a cut can lose beside: half a letter, and a line's end, which would end the quote too early. */
const LOST_BY_CUT = 2

/** An answer with what it answers. They share the room of one message, and a long quote gives way. */
export function withQuote(answer: string, senderName: string, quoted: ChatMessage) {
  const before = `引用 ${senderName}：`
  const room = MAX_MESSAGE_INPUT_LENGTH - `${before}\n\n${answer}`.length
  const summary = cutText(quoteSummary(quoted), Math.max(1, room)).replace(/\n$/, '')
  return `${before}${summary}\n\n${answer}`
}

export function quoteSummary(message: ChatMessage): string {
  const {mergedMessages, callType, audioUri, audioDuration, attachments = []} = message
  if (mergedMessages?.length) return '[聊天记录]'
  if (callType) return callSummary(callType)
  if (audioUri) return `[语音 ${voiceSeconds(audioDuration)}秒]`
  const content = messageContent(message)
  const booking = parseBookingShare(content)
  if (booking) return `[预约] ${booking.title} · ${booking.schedule} · ¥${booking.amount} · ${booking.id}`
  const lines = attachments.map((attachment) =>
    attachment.type === 'image'
      ? '[图片]'
      : attachment.type === 'video'
        ? '[视频]'
        : attachmentLine(attachment),
  )
  // A blank line would end the quote before its end.
  return [content.replace(/\n{2,}/g, '\n'), ...lines].filter(Boolean).join('\n') || '[表情]'
}

const LINE_LENGTH = 60

/** A message in a line, without what it answers. */
export function messageLine(message: ChatMessage) {
  const offer = parseAbilityShare(messageContent(message))
  const line = offer ? `[能力] ${offer.title}` : quoteSummary(message).replace(/\n/g, ' ')
  return shortened(line, LINE_LENGTH)
}

/** A message as a reader says it, to whom sides and colours tell nothing. */
export const spokenLine = (message: ChatMessage, otherName: string) =>
  `${message.sender === 'self' ? '我' : (message.senderName ?? otherName)}：${messageLine(message)}`

/** Pictures and films are named by their kind alone. */
export const cleanQuoteSummary = (summary: string) => summary.replace(/(\[(?:图片|视频)\]).*/g, '$1')

/** Whether a message may stand in a quote like this. Some apps name its files there. */
function isSummedUpAs(summary: string, message: ChatMessage, isCut: boolean) {
  const {text, attachments = [], audioUri, callType, mergedMessages} = message
  // Each row with a quote looks through all messages, most of which are plain words.
  const isMeant = (known: string) =>
    known.slice(0, QUOTED_LENGTH) === summary || (isCut && known.startsWith(summary))
  const isPlain = text !== '' && !attachments.length && !audioUri && !callType && !mergedMessages
  if (isPlain && !/^(引用|\[)|\n\n/.test(text)) return isMeant(text)
  const named = [text, ...attachments.map(attachmentLine)].filter(Boolean).join('\n')
  return [named, quoteSummary(message)].some(isMeant)
}

/** The message that another one answers, when there is no doubt which one it is. */
export function findQuotedMessage(message: ChatMessage, messages: ChatMessage[]): ChatMessage | undefined {
  const quote = parseMessageQuote(message.text)
  if (!quote) return undefined
  const isCut = message.text.length >= MAX_MESSAGE_INPUT_LENGTH - LOST_BY_CUT
  const place = messages.findIndex(({id}) => id === message.id)
  const earlier = place < 0 ? messages : messages.slice(0, place)
  const matching = earlier.filter(
    (candidate) => candidate.sender !== 'system' && isSummedUpAs(quote.summary, candidate, isCut),
  )
  return matching.length === 1 ? matching[0] : undefined
}
