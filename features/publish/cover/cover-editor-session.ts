import {create} from 'zustand'
import {type Decoration, decorationSchema} from '@/api/schema/publication'
import {onAccountChange} from '@/api/session'
import type {PublishDraft} from '@/features/publish/draft/publish-draft'

const MOST_STEPS = 50

type SessionState = {
  /** The working copy. There is none while nobody edits a cover. */
  draft?: PublishDraft
  /** Whole drafts, the oldest first. */
  past: PublishDraft[]
  /** Undone drafts, the next to redo first. */
  future: PublishDraft[]
  apply?: (decoration: Decoration) => void
  /** Whether a drag is under way, and whether it has its undo step already. */
  interaction: 'idle' | 'started' | 'recorded'
}

type CoverEditorSession = SessionState & {
  begin: (draft: PublishDraft, apply: (decoration: Decoration) => void) => void
  change: (patch: Partial<PublishDraft>) => void
  /** All changes until the interaction ends are undone as one. */
  startInteraction: () => void
  endInteraction: () => void
  undo: () => void
  redo: () => void
  /** Hands the decoration to whoever began the session. Fails when a value is out of its bounds. */
  finish: () => void
  cancel: () => void
}

const closed: SessionState = {
  draft: undefined,
  past: [],
  future: [],
  apply: undefined,
  interaction: 'idle',
}

/** Carries a copy of a draft from the publish flow to the cover editor, and its decoration back. */
export const useCoverEditorSession = create<CoverEditorSession>((set, get) => ({
  ...closed,
  begin: (draft, apply) => set({...closed, draft: {...draft}, apply}),
  change: (patch) =>
    set(({draft, past, interaction}) => {
      if (!draft) return {}
      const next = {...draft, ...patch}
      if (JSON.stringify(next) === JSON.stringify(draft)) return {}
      return {
        draft: next,
        past: interaction === 'recorded' ? past : [...past.slice(1 - MOST_STEPS), draft],
        future: [],
        interaction: interaction === 'idle' ? 'idle' : 'recorded',
      }
    }),
  startInteraction: () => set({interaction: 'started'}),
  endInteraction: () => set({interaction: 'idle'}),
  undo: () =>
    set(({draft, past, future}) => {
      const earlier = past.at(-1)
      return draft && earlier ? {draft: earlier, past: past.slice(0, -1), future: [draft, ...future]} : {}
    }),
  redo: () =>
    set(({draft, past, future: [later, ...future]}) =>
      draft && later ? {draft: later, past: [...past, draft], future} : {},
    ),
  finish: () => {
    const {draft, apply} = get()
    if (draft) apply?.(decorationSchema.parse(draft))
  },
  cancel: () => set(closed),
}))
onAccountChange(() => useCoverEditorSession.getState().cancel())
