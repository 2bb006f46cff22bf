/*
 * Where a draft lies:
 * - open: in the one file of its kind of post, or of the post that it changes. Somebody writes it, or will go on later.
 * - aside: in a file of its own while it is being published, so that the next post begins empty.
 * - left: still there after that failed, or ended with the app. It takes the open place once that is empty and nobody
 *   writes there.
 */

import {z} from 'zod'
import type {ActivityMusic, ActivityPayload} from '@/api/schema/activity'
import {onAccountChange, useAuth} from '@/api/session'
import {
  deleteFile,
  documentFile,
  fileInfo,
  filesSaved,
  isOtherTabs,
  listFolder,
  moveFile,
  onOtherTabs,
  readText,
  replaceFile,
} from '@/platform/storage/files'
import {keepCopy, readKept} from '@/platform/storage/kept'
import {addressParam} from '@/shell/pages/address-param'
import {type BeautySettings, EMPTY_BEAUTY_SETTINGS} from './beauty-settings'
import type {MusicTrack} from './music-tracks'

export type PostType = 'text' | 'image' | 'video' | 'live'
/** How many photos and films each kind of post may have. */
export const mostMedia: Record<PostType, number> = {text: 0, image: 9, live: 9, video: 1}

/** A photo, live photo or film of a post, with its own file and what was chosen for it. */
export type ComposeMediaItem = {
  id: string
  type: 'image' | 'video' | 'live'
  /** Remote where the post is published already. */
  uri: string
  filterId?: string
  beautySettings?: Partial<BeautySettings>
  /** The film of a live photo. */
  pairedVideoUri?: string
  /** The cover of a film. */
  posterUri?: string
  /** Of a film, in milliseconds. */
  duration?: number
  width?: number
  height?: number
  mimeType?: string
  fileName?: string
}

export type ActivityComposeDraft = {
  title: string
  body: string
  media: ComposeMediaItem[]
  location: string
  locationAddress: string
  longitude?: number
  latitude?: number
  amapPoiId?: string
  topics: string[]
  visibility: string
  music?: MusicTrack
  /** Somebody chose to have none. */
  musicDisabled?: boolean
  /** Of an edit: what the post has by now. Films that were published with music have it in themselves. */
  published?: {
    films: string[]
    musicId?: string
    ownSound?: ActivityMusic
    /** How each part of it looked, to tell what was changed here. */
    looks?: string[]
  }
  /** What may have been published although no answer came. `content` tells whether the draft is still the same. */
  sent?: {key: string; content: string; payload: ActivityPayload}
}

export const emptyDraft: ActivityComposeDraft = {
  title: '',
  body: '',
  media: [],
  location: '',
  locationAddress: '',
  topics: [],
  visibility: '公开',
}

/** What is being written: the new post of a kind, changes of a published one, or a copy that did not get published. */
export type DraftSlot = {type: PostType; editId?: string; copy?: string}

const COPY = '--'
export const draftKeyOf = ({type, editId, copy}: DraftSlot) =>
  (editId ? `activity-edit-${editId}` : `activity-compose-${type}-draft-v1`) + (copy ? COPY + copy : '')

const folder = () => documentFile(`activity-drafts/${encodeURIComponent(useAuth.getState().user?.id ?? '')}`)
const nameOf = (key: string) => `tolvane-${key.replace(/[^\w-]/g, '_')}.json`
const fileOf = (key: string) => `${folder()}/${nameOf(key)}`

const savedSchema = z.looseObject({
  media: z.array(z.looseObject({id: z.string(), type: z.enum(['image', 'video', 'live']), uri: z.string()})),
  topics: z.array(z.string()),
})

/** Nothing where none is saved, or where it can't be read. What did not get published takes an empty place. */
export function readComposeDraft(key: string): ActivityComposeDraft | undefined {
  takeBack(key)
  return draftIn(nameOf(key))
}

const draftIn = (name: string) =>
  readKept(`${folder()}/${name}`, (saved) => savedSchema.parse({...emptyDraft, ...Object(saved)})) as
    ActivityComposeDraft | undefined

/** Keeps a draft with copies of its files, and answers it as it is kept: a picked file's address dies with the page. */
export async function saveComposeDraft(
  key: string,
  draft: ActivityComposeDraft,
): Promise<ActivityComposeDraft> {
  const home = folder()
  const file = fileOf(key)
  const copies: string[] = []
  async function kept<Uri extends string | undefined>(uri: Uri) {
    if (!uri || uri.startsWith(home)) return uri
    const name = `activity-capture-${Date.now()}-${count++}`
    copies.push(name)
    arriving.add(name)
    return (await keepCopy(uri, `${home}/media/${name}`)) as Uri
  }
  try {
    const media: ComposeMediaItem[] = []
    for (const item of draft.media) {
      const {uri, pairedVideoUri, posterUri} = item
      media.push({
        ...item,
        uri: await kept(uri),
        pairedVideoUri: await kept(pairedVideoUri),
        posterUri: await kept(posterUri),
      })
    }
    const saved = {...draft, media}
    const text = JSON.stringify(saved)
    console.info('[activity-draft] file write', {
      key,
      length: text.length,
      media: media.length,
      types: media.map(({type}) => type),
    })
    replaceFile(file, text)
    await filesSaved(file)
    return saved
  } finally {
    for (const name of copies) arriving.delete(name)
    discardUnused()
  }
}

let count = 0
/** Copies whose draft is still being written. */
const arriving = new Set<string>()

/** Drafts share their files, so that one can take the place of another at once. */
function discardUnused() {
  const home = folder()
  const drafts = listFolder(home).filter((name) => name.endsWith('.json'))
  const texts = drafts.map((name) => readText(`${home}/${name}`))
  for (const name of listFolder(`${home}/media`)) {
    const copy = `${home}/media/${name}`
    const isWanted =
      isOtherTabs(copy) ||
      [...arriving].some((own) => name.startsWith(own)) ||
      texts.some((text) => text.includes(name))
    if (!isWanted) deleteFile(copy)
  }
}

export function deleteComposeDraft(key: string) {
  deleteFile(fileOf(key))
  discardUnused()
}

/** What is being published right now. Copies of other publishes were left behind by a failure or a closed app. */
const underWay = new Set<string>()
onAccountChange(() => underWay.clear())

/** Sets a draft aside to be published, so that the next post begins empty. */
export async function setAside(slot: DraftSlot, draft: ActivityComposeDraft) {
  const own = {...slot, copy: String(Date.now())}
  const key = draftKeyOf(own)
  underWay.add(key)
  try {
    const kept = await saveComposeDraft(draftKeyOf(slot), draft)
    // In one step: after an app that closes here, the same post must not wait in two places.
    moveFile(fileOf(draftKeyOf(slot)), fileOf(key))
    return {slot: own, draft: kept}
  } catch (error) {
    underWay.delete(key)
    throw error
  }
}

/** Keeps what is being published as it is by now. The post does not depend on it. */
export const saveAside = (slot: DraftSlot, draft: ActivityComposeDraft) =>
  saveComposeDraft(draftKeyOf(slot), draft).catch((error: unknown) =>
    console.warn('[activity-draft] not kept', error),
  )

export function forgetPublished(slot: DraftSlot) {
  underWay.delete(draftKeyOf(slot))
  deleteComposeDraft(draftKeyOf(slot))
}

/** It did not get published: from now on it is among the left ones, and whoever opens its place finds it there. */
export const leave = (slot: DraftSlot) => void underWay.delete(draftKeyOf(slot))

/** Answers where a draft that did not get published can be opened: in its old place, unless a newer one is or comes there. */
export function giveBack(slot: DraftSlot): DraftSlot {
  leave(slot)
  const place = {...slot, copy: undefined}
  takeBack(draftKeyOf(place))
  return fileInfo(fileOf(draftKeyOf(slot))) ? slot : place
}

/** The files of drafts that were set aside and did not get published. Another tab tells of its own. */
const left = () =>
  listFolder(folder()).filter(
    (name) =>
      aside.test(name) &&
      !isOtherTabs(`${folder()}/${name}`) &&
      ![...underWay].some((current) => nameOf(current) === name),
  )
const aside = /^tolvane-activity-(?:compose-(\w+)-draft-v1|edit-(.+))--(\d+)\.json$/

/** What was being published when the app was closed, or failed while another post of its kind was being written. */
export const leftDrafts = () =>
  left().flatMap((name) => {
    const draft = draftIn(name)
    const [, type, editId, copy] = aside.exec(name) ?? []
    if (!draft) return []
    const slot = {type: (type ?? draft.media[0]?.type ?? 'text') as PostType, editId, copy}
    return [{slot, draft}]
  })

/** The places whose page is open: its first words would replace what came to stand there unseen. */
const open = new Set<string>()

/** Calls when another tab has changed what stands there. Answers how to leave it. */
export function occupy(key: string, onChanged: () => void) {
  open.add(key)
  const stopListening = onOtherTabs(fileOf(key), onChanged)
  return () => {
    open.delete(key)
    stopListening()
  }
}

function takeBack(key: string) {
  if (open.has(key) || fileInfo(fileOf(key))) return
  const start = nameOf(key + COPY).replace('.json', '')
  const newest = left()
    .filter((name) => name.startsWith(start))
    .sort()
    .at(-1)
  if (newest) moveFile(`${folder()}/${newest}`, fileOf(key))
}

type Added = {
  media: ComposeMediaItem[]
  /** `null` stands for none; nothing leaves it as it is. */
  music?: MusicTrack | null
}

/** What was filmed or chosen joins the draft that waits. Only a film takes the place of the one before. */
export function withAdded(
  draft: ActivityComposeDraft,
  type: PostType,
  {media, music}: Added,
): ActivityComposeDraft {
  const isAdded = (item: ComposeMediaItem) => media.some(({uri}) => uri === item.uri)
  const before = type === 'video' ? [] : draft.media.filter((item) => item.type !== 'video' && !isAdded(item))
  return {
    ...draft,
    media: [...before, ...media].slice(0, mostMedia[type]),
    ...(music !== undefined && {music: music ?? undefined, musicDisabled: music === null}),
  }
}

/** The route parameters that carry photos and films: one entry for each, in order. */
export function mediaParams(media: ComposeMediaItem[]) {
  const joined = (entryOf: (item: ComposeMediaItem) => string | undefined) =>
    media.map((item) => entryOf(item) ?? '').join('|')
  return {
    mediaUri: joined(({uri}) => addressParam(uri)),
    mediaItemTypes: joined(({type}) => type),
    mediaPairedVideoUri: joined(({pairedVideoUri = ''}) => addressParam(pairedVideoUri)),
    mediaDuration: String(media.find(({duration}) => duration)?.duration ?? 0),
    filterIds: joined(({filterId = 'original'}) => filterId),
    beautyOptions: joined(({beautySettings}) =>
      encodeURIComponent(JSON.stringify({...EMPTY_BEAUTY_SETTINGS, ...beautySettings})),
    ),
  }
}
