/*
 * Keeps the bubble styles of users by id, fetched in groups or by conversation, and saves the
 * user's own. Every answer passes through `apply` with the generation read before the request, so
 * one that arrives after a change of account is dropped. Components read through the hooks at the
 * end, which fall back to the default style.
 */
import {queryOptions} from '@tanstack/react-query'
import {create} from 'zustand'
import {fetchConversationBubbleStyles, fetchUserBubbleStyles, updateMyBubbleStyle} from '@/api/bubble-styles'
import {type BubbleChoice, DEFAULT_BUBBLE_STYLE, type UserBubbleStyle} from '@/api/schema/bubble-style'
import {onAccountChange, useAuth} from '@/api/session'

const USERS_FOR_EACH_CALL = 100

type BubbleStylesState = {
  /** Counts up whenever the user changes: answers from before are dropped. */
  generation: number
  byUser: Record<string, UserBubbleStyle>
  saving: boolean
  apply: (styles: UserBubbleStyle[], generation: number) => void
  refresh: (userIds: string[], onlyMissing?: boolean) => Promise<void>
  refreshConversation: (conversationId: string) => Promise<void>
  save: (style: BubbleChoice) => Promise<void>
}

const accountId = () => useAuth.getState().user?.id

/** The colours that people chose for their own bubbles, and everybody sees. */
export const useBubbleStyles = create<BubbleStylesState>((set, get) => ({
  generation: 0,
  byUser: {},
  saving: false,

  apply(styles, generation) {
    if (generation !== get().generation || !accountId()) return
    // A copy, so that subscribers see a new object. A user not known yet counts as revision -1,
    // which lets revision 0 in.
    const byUser = {...get().byUser}
    for (const style of styles)
      if (style.revision > (byUser[style.userId]?.revision ?? -1)) byUser[style.userId] = style
    set({byUser})
  },

  async refresh(userIds, onlyMissing = false) {
    const {generation, byUser, apply} = get()
    if (!accountId()) return
    // Drops duplicates and empty ids, and on request those already known.
    const ids = [...new Set(userIds)].filter((id) => id && !(onlyMissing && byUser[id]))
    for (let start = 0; start < ids.length; start += USERS_FOR_EACH_CALL) {
      // Checked before each group, so that a long list isn't asked for any further under another
      // account.
      if (generation !== get().generation) return
      apply(await fetchUserBubbleStyles(ids.slice(start, start + USERS_FOR_EACH_CALL)), generation)
    }
  },

  async refreshConversation(conversationId) {
    const {generation, apply} = get()
    if (accountId()) apply(await fetchConversationBubbleStyles(conversationId), generation)
  },

  async save(choice) {
    const {generation, saving, apply} = get()
    if (!accountId()) throw new Error('请先登录')
    if (saving) throw new Error('正在保存，请稍候')
    // Set before the first await, so a second call made meanwhile is refused.
    set({saving: true})
    try {
      const style = await updateMyBubbleStyle(choice)
      if (generation !== get().generation || style.userId !== accountId())
        throw new Error('账号已切换，请重新设置')
      apply([style], generation)
    } finally {
      // After a change of account the flag belongs to the new generation, whose own save may be
      // running.
      if (generation === get().generation) set({saving: false})
    }
  },
}))

onAccountChange(() =>
  useBubbleStyles.setState(({generation}) => ({generation: generation + 1, byUser: {}, saving: false})),
)

/** Whether the store has the user's own style as the server has it now. */
export const myBubbleStyleQuery = (userId: string) =>
  queryOptions({
    queryKey: ['my-bubble-style', userId],
    // The styles go into the store; the query itself needs some value, as it doesn't accept
    // undefined as data.
    queryFn: async () => {
      await useBubbleStyles.getState().refresh([userId])
      return true
    },
    staleTime: 0,
    gcTime: 0,
  })

export const useUserBubbleStyle = (userId?: string): BubbleChoice =>
  useBubbleStyles(({byUser}) => (userId && byUser[userId]) || DEFAULT_BUBBLE_STYLE)

export const useMyBubbleStyle = () => useUserBubbleStyle(useAuth(({user}) => user?.id))
