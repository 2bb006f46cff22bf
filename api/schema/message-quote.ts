import type {ChatMessage} from './message'

export type MessageQuote = {senderName: string; summary: string; body: string}

const quoted = /^引用\s*([^：]*)：([\s\S]*?)\n\n([\s\S]+)$/

/** Messages carry what they answer in their own text. */
export function parseMessageQuote(text: string): MessageQuote | undefined {
  const [match, senderName = '', summary = '', body = ''] = quoted.exec(text) ?? []
  return match ? {senderName: senderName.trim(), summary, body} : undefined
}

/** What a message says itself, without what it answers. */
export const messageContent = ({text}: Pick<ChatMessage, 'text'>) => parseMessageQuote(text)?.body ?? text
