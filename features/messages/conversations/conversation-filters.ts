/*
 * Decides which conversations a tab lists, and how one is labelled and coloured. A conversation
 * has to pass the archive check, then the kinds of the tab, then the search. The list is only
 * filtered, so the order it came in is kept.
 */
import type {Conversation} from '@/api/schema/conversation'
import {contentToPlainText} from '@/features/emoji/emoji-content'
import {semanticColors} from '@/shell/theme'

export const messageTabs = [
  {key: 'all', label: '全部'},
  {key: 'work', label: '任务与合约'},
  {key: 'direct', label: '聊天'},
] as const
/** The archive and the bookings are no tabs of the row. */
export type MessageTab = (typeof messageTabs)[number]['key'] | 'archived' | 'ability'

const kindLabels: Record<Conversation['kind'], string> = {
  booking: '预约订单',
  contract: '保障合约',
  task: '即时任务',
  group: '群组聊天',
  direct: '聊天',
}
export const conversationKindLabel = (kind: Conversation['kind']) => kindLabels[kind]

/**
 * Tabs without an entry, 'all' and 'archived', take every kind, so bookings turn up under 'all'
 * too.
 */
const kindsOf: Partial<Record<MessageTab, Conversation['kind'][]>> = {
  work: ['task', 'contract'],
  ability: ['booking'],
  direct: ['direct', 'group'],
}

/** What a tab shows of the conversations whose name, person or last message holds the searched words. */
export function filterConversations(conversations: Conversation[], tab: MessageTab, search: string) {
  const words = search.trim().toLowerCase()
  return conversations.filter(({kind, hidden, archived = false, title, person, messages}) => {
    if (hidden || archived !== (tab === 'archived')) return false
    if (kindsOf[tab] && !kindsOf[tab].includes(kind)) return false
    // Of the messages only the last one is searched; a conversation without any can still match by
    // title or person.
    const text = `${title} ${person} ${contentToPlainText(messages.at(-1)?.text ?? '')}`
    return !words || text.toLowerCase().includes(words)
  })
}

export function getConversationAccent({completed, kind}: Conversation, isDark: boolean) {
  // Completion outranks the kind: a completed task gets 'completed', an open one 'task', and an
  // open booking, group or direct chat 'content'.
  const accent = completed ? 'completed' : kind === 'contract' || kind === 'task' ? kind : 'content'
  const {light, dark, lightSoft, darkSoft} = semanticColors[accent]
  return isDark ? {color: dark, soft: darkSoft} : {color: light, soft: lightSoft}
}
