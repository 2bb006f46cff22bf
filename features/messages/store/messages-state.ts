import {create} from 'zustand'
import type {Conversation} from '@/api/schema/conversation'
import type {ChatMessage} from '@/api/schema/message'
import {onAccountChange, useAuth} from '@/api/session'
import {type Deletion, readChoices, saveChoices} from './conversation-choices'
import {lastHeard, type LocalMarks} from './merge-conversations'

/** Why messages could not be loaded, and whether the same may work a little later. */
export type LoadFailure = {line: string; mayPass: boolean}

type PageState = {
  /** Leads to the next older page. */
  nextCursor: string | null
  loading: boolean
  error: LoadFailure | null
  /** Up to this time no message is missing among the loaded ones. */
  completeUntil?: number
}

export type MessagesState = {
  conversations: Conversation[]
  pagination: Record<string, PageState>
  deletedNoticeIds: string[]
  deletedInteractionIds: string[]
  /** Each as "<conversation id>:<message id>". */
  deletedMessageIds: string[]
  /** Messages that the server has to delete yet. */
  untoldDeletions: Deletion[]
  marks: Record<string, LocalMarks>
  listedIds: string[]
  /** What was written in each conversation and not sent yet. */
  drafts: Partial<Record<string, string>>
}

const nothing: MessagesState = {
  conversations: [],
  pagination: {},
  deletedNoticeIds: [],
  deletedInteractionIds: [],
  deletedMessageIds: [],
  untoldDeletions: [],
  marks: {},
  listedIds: [],
  drafts: {},
}
const noPage: PageState = {nextCursor: null, loading: false, error: null}

/** What `useMessages` stands on, for the files beside this one. Everybody else asks that. */
export const store = create<MessagesState>(() => nothing)

export const conversationOf = (id: string) => store.getState().conversations.find((known) => known.id === id)
export const pageOf = (id: string) => store.getState().pagination[id] ?? noPage

export const change = (id: string, changes: (conversation: Conversation) => Partial<Conversation>) =>
  store.setState(({conversations}) => ({
    conversations: conversations.map((known) => (known.id === id ? {...known, ...changes(known)} : known)),
  }))

export const changeMessages = (id: string, changes: (messages: ChatMessage[]) => ChatMessage[]) =>
  change(id, ({messages}) => ({messages: changes(messages)}))

export const changePage = (id: string, changes: Partial<PageState>) =>
  store.setState(({pagination}) => ({pagination: {...pagination, [id]: {...pageOf(id), ...changes}}}))

/** As the server lists them: where something happened last comes first. */
export const lift = (conversation: Conversation) =>
  store.setState(({conversations}) => ({
    conversations: [conversation, ...conversations.filter(({id}) => id !== conversation.id)],
  }))

export const keyOf = (conversationId: string, messageId: string) => `${conversationId}:${messageId}`

/** Whose choices are in it. */
let owner: string | undefined

/** Must have happened before anything is drawn or chosen. */
export function recallChoices() {
  const userId = useAuth.getState().user?.id
  if (!userId || userId === owner) return
  const choices = readChoices(userId)
  if (choices) {
    const deleted = choices.untoldDeletions.map(({conversationId, messageId}) =>
      keyOf(conversationId, messageId),
    )
    store.setState({...choices, deletedMessageIds: deleted})
  }
  owner = userId
}

/** Keeps the user's choice over the server's next lists, and over the next start. */
export function mark(id: string, marks: LocalMarks) {
  recallChoices()
  store.setState((state) => ({marks: {...state.marks, [id]: {...state.marks[id], ...marks}}}))
}

export function setUnread(id: string, countOf: (conversation: Conversation) => number) {
  const conversation = conversationOf(id)
  if (!conversation) return
  const count = countOf(conversation)
  change(id, () => ({unread: count}))
  mark(id, {unread: {since: lastHeard(conversation), count}})
}

export function setHidden(id: string, hidden: boolean) {
  const conversation = conversationOf(id)
  if (!conversation) return
  change(id, () => ({hidden}))
  mark(id, {hidden: hidden ? {since: lastHeard(conversation)} : undefined})
}

const kept = ['marks', 'deletedNoticeIds', 'untoldDeletions'] as const
store.subscribe((state, before) => {
  if (owner && kept.some((choice) => state[choice] !== before[choice])) saveChoices(owner, state)
})

onAccountChange(() => {
  owner = undefined
  store.setState(nothing)
})
