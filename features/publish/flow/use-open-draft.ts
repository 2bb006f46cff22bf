import {useEffect, useEffectEvent, useState} from 'react'
import {AppState} from 'react-native'
import {withDates} from '@/api/schema/values/spoken-days'
import {useAuth} from '@/api/session'
import {serverNow} from '@/api/wire/server-clock'
import {
  type ChangeDraft,
  makeDraft,
  type PublishDraft,
  type PublishType,
} from '@/features/publish/draft/publish-draft'
import {isKeptInDraft} from '@/features/publish/draft/unfinished-drafts'
import {discardMedia} from '@/platform/camera/media'
import {isDeviceFile} from '@/platform/storage/files'
import {createDraftKeeper} from './draft-keeper'

/** A pause in writing after which the draft is kept. */
const REST_MS = 800

/** Gives back what was picked or recorded for a draft that is over. A draft that this phone keeps has its own files. */
export function discardFiles({audioUri, media = []}: Pick<PublishDraft, 'audioUri' | 'media'>) {
  for (const uri of [audioUri, ...media.map((entry) => entry.uri)])
    if (uri && isDeviceFile(uri) && !isKeptInDraft(uri)) discardMedia(uri)
}

/** What is about to be published. It outlives the app until `isPublished`. */
export function useOpenDraft(launched: PublishDraft | undefined, isPublished: boolean) {
  const phone = useAuth(({user}) => user?.phone) ?? ''
  const [draft, setDraft] = useState(launched)
  const [type, setType] = useState<PublishType>()
  const [keeper] = useState(() => createDraftKeeper(useAuth.getState().user?.id ?? ''))

  const holdsAnything = !!(
    type ||
    (draft &&
      (draft.content.trim() ||
        draft.audioUri ||
        draft.imageUri ||
        draft.media?.length ||
        draft.amount ||
        draft.location ||
        draft.phone !== phone))
  )
  // A phone that needs room ends the app while its owner chooses a picture or looks something up elsewhere.
  const keep = useEffectEvent(() => {
    if (draft && holdsAnything && !isPublished) void keeper.written(draft, type)
  })
  useEffect(() => {
    const timer = setTimeout(() => keep(), REST_MS)
    return () => clearTimeout(timer)
  }, [draft, type])
  useEffect(() => {
    const app = AppState.addEventListener('change', (state) => state === 'background' && keep())
    return () => app.remove()
  }, [])

  /** Builds on the newest draft, since several fields may change at once. */
  const editWith = (changes: (now: PublishDraft) => Partial<PublishDraft>) =>
    setDraft((now) => now && {...now, ...changes(now)})
  const change: ChangeDraft = (field, value) =>
    editWith(({ownFields = []}) => ({[field]: value, ownFields: [...new Set([...ownFields, field])]}))

  return {
    draft,
    type,
    keeper,
    holdsAnything,
    setDraft,
    setType,
    editWith,
    edit: (changes: Partial<PublishDraft>) => editWith(() => changes),
    /** What the person does by hand. */
    change,
    /** The draft, or a new one that begins so. */
    begun: (source: PublishDraft['source']) => draft ?? makeDraft(source, {phone}),
    /** A job is for one day, which others read on another. An offer stands for long. */
    dated: (schedule?: string) =>
      type === 'ability' || !schedule ? schedule : withDates(schedule, serverNow()),
  }
}
export type OpenDraft = ReturnType<typeof useOpenDraft>

/** What somebody says or photographs comes to what they wrote before. */
export const added = (content: string, text: string) =>
  content.includes(text) ? content : [content.trim(), text].filter(Boolean).join('\n')
