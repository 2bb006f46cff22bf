/*
 * Turns messages and their parts into short text lines. A call outranks a voice, and a voice
 * outranks text with emojis and attachments.
 */
import type {ChatMessage, MessageAttachment} from '@/api/schema/message'
import {contentToPlainText} from '@/features/emoji/emoji-content'
import {getFluentEmoji} from '@/features/emoji/fluent-emojis'

/**
 * Keyed by the attachment type, so a new type does not compile until it has a word here.
 */
export const attachmentKinds: Record<MessageAttachment['type'], string> = {
  image: '图片',
  video: '视频',
  file: '文件',
  location: '位置',
}

export const callSummary = (type: ChatMessage['callType']) => (type === 'video' ? '[视频通话]' : '[语音通话]')

/** As a voice message shows its length. */
export const voiceSeconds = (milliseconds = 0) => Math.max(1, Math.round(milliseconds / 1000))

export const attachmentLine = ({type, name}: MessageAttachment) => `[${attachmentKinds[type]}] ${name}`

/** A message as plain text, to copy, share or read out. */
export function messageSummary(message: ChatMessage): string {
  // A voice of 400 ms reads "[语音 1秒]", as rounding to 0 is lifted to 1. Emojis without a label and
  // empty text leave no blank line.
  const {callType, audioUri, audioDuration, fluentEmojiIds = [], attachments = []} = message
  const text = contentToPlainText(message.text)
  if (callType) return callSummary(callType)
  if (audioUri) return `[语音 ${voiceSeconds(audioDuration)}秒]${text}`
  return [text, ...fluentEmojiIds.map((id) => getFluentEmoji(id)?.label), ...attachments.map(attachmentLine)]
    .filter(Boolean)
    .join('\n')
}
