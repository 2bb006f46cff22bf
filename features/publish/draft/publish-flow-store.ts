import {create} from 'zustand'
import type {PublishPayload} from '@/api/publish-payload'
import {onAccountChange} from '@/api/session'
import type {PublishDraft, PublishPage, PublishType} from './publish-draft'

type CompletedPublication = PublishPayload & {type: PublishType; id: string; createdAt: string}

type PublishFlow = {
  /** How the flow starts when it is next opened. Without it, it asks what is needed. */
  launch: {draft: PublishDraft; page: PublishPage} | null
  /** What was published last. Nothing reads it so far. */
  completed: CompletedPublication | null
  /** Nothing asks for it or reads it so far. */
  rerecordRequested: boolean
  open: (draft: PublishDraft, page: PublishPage) => void
  complete: (item: CompletedPublication) => void
  requestRerecord: () => void
  consumeCompleted: () => CompletedPublication | null
  consumeRerecord: () => boolean
  clear: () => void
}

/** What other screens tell the publish flow, and hear from it. */
export const usePublishFlow = create<PublishFlow>((set, get) => ({
  launch: null,
  completed: null,
  rerecordRequested: false,
  open: (draft, page) => set({launch: {draft, page}}),
  complete: (completed) => set({completed}),
  requestRerecord: () => set({rerecordRequested: true}),
  consumeCompleted: () => {
    const {completed} = get()
    set({completed: null})
    return completed
  },
  consumeRerecord: () => {
    const {rerecordRequested} = get()
    set({rerecordRequested: false})
    return rerecordRequested
  },
  clear: () => set({launch: null}),
}))
onAccountChange(() => usePublishFlow.setState({launch: null, completed: null, rerecordRequested: false}))
