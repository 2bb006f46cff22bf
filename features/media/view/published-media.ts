/*
 * Keeps media lists in one app-wide store under a key made of kind and id. A list goes in through
 * register and comes out through mediaFor or, in a component, through the hook at the end. A new
 * registration replaces the earlier list under its key, and a change of account empties the whole
 * store.
 */
import {create} from 'zustand'
import {onAccountChange} from '@/api/session'
import type {TaskMediaItem} from './task-media'

type PublishMedia = {
  byKey: Record<string, TaskMediaItem[]>
  register: (kind: string, id: string, items: {type?: string; uri?: string; posterUri?: string}[]) => void
  mediaFor: (kind: string, id: string) => TaskMediaItem[] | undefined
}

export const publishMediaKey = (kind: string, id: string) => `${kind}:${id}`

/** Media of a job that was published a moment ago, shown before the server's record carries them. */
export const usePublishMedia = create<PublishMedia>((set, get) => ({
  byKey: {},
  register: (kind, id, items) => {
    const kept = items.flatMap(({type, uri, posterUri}): TaskMediaItem[] =>
      uri ? [{type: type === 'video' ? 'video' : 'image', uri, ...(posterUri && {posterUri})}] : [],
    )
    // Without an id or any entry with a uri nothing is written, so an earlier list stays instead
    // of giving way to an empty one.
    if (id && kept.length) set(({byKey}) => ({byKey: {...byKey, [publishMediaKey(kind, id)]: kept}}))
  },
  mediaFor: (kind, id) => get().byKey[publishMediaKey(kind, id)],
}))
onAccountChange(() => usePublishMedia.setState({byKey: {}}))

/**
 * Gives undefined until kind and id are both known. The selector hands out the stored array
 * itself, so registering media under another key does not render this component again.
 */
export const usePublishedMedia = (kind?: string, id?: string) =>
  usePublishMedia(({byKey}) => (kind && id ? byKey[publishMediaKey(kind, id)] : undefined))
