import {z} from 'zod'
import {useAuth} from '@/api/session'
import {type BeautySettings, EMPTY_BEAUTY_SETTINGS} from '@/features/feed/capture/beauty-settings'
import type {MusicTrack} from '@/features/feed/capture/music-tracks'
import {
  copyFile,
  deleteFile,
  documentFile,
  fileInfo,
  filesSaved,
  isDeviceFile,
  listFolder,
  readText,
  replaceFile,
} from '@/platform/files'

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

/** What is being written: the new post of a kind, or changes of a published one. */
export type DraftSlot = {type: PostType; editId?: string}

export const draftKeyOf = ({type, editId}: DraftSlot) =>
  editId ? `activity-edit-${editId}` : `activity-compose-${type}-draft-v1`

const folder = () => documentFile(`activity-drafts/${encodeURIComponent(useAuth.getState().user?.id ?? '')}`)
const fileOf = (key: string) => `${folder()}/tolvane-${encodeURIComponent(key)}.json`
const mediaFolderOf = (key: string) => `${folder()}/${encodeURIComponent(key)}`

const savedSchema = z.looseObject({
  media: z.array(z.looseObject({id: z.string(), type: z.enum(['image', 'video', 'live']), uri: z.string()})),
  topics: z.array(z.string()),
})

/** Nothing where none is saved, or where it can't be read. */
export function readComposeDraft(key: string): ActivityComposeDraft | undefined {
  if (!fileInfo(fileOf(key))) return undefined
  try {
    const saved = savedSchema.parse({...emptyDraft, ...JSON.parse(readText(fileOf(key)))})
    return saved as ActivityComposeDraft
  } catch (error) {
    console.warn('[activity-draft] not readable', error)
    deleteComposeDraft(key)
    return undefined
  }
}

/** Keeps a draft with copies of its files, and answers it as it is kept: a picked file's address dies with the page. */
export async function saveComposeDraft(
  key: string,
  draft: ActivityComposeDraft,
): Promise<ActivityComposeDraft> {
  const media: ComposeMediaItem[] = []
  for (const item of draft.media)
    media.push({
      ...item,
      uri: await kept(key, item.uri),
      ...(item.pairedVideoUri && {pairedVideoUri: await kept(key, item.pairedVideoUri)}),
      ...(item.posterUri && {posterUri: await kept(key, item.posterUri)}),
    })
  const saved = {...draft, media}
  const text = JSON.stringify(saved)
  console.info('[activity-draft] file write', {
    key,
    length: text.length,
    media: media.length,
    types: media.map(({type}) => type),
  })
  replaceFile(fileOf(key), text)
  await filesSaved(fileOf(key))
  for (const name of listFolder(mediaFolderOf(key)))
    if (!text.includes(name)) deleteFile(`${mediaFolderOf(key)}/${name}`)
  return saved
}

let count = 0

async function kept(key: string, uri: string) {
  if (!isDeviceFile(uri) || uri.startsWith(mediaFolderOf(key))) return uri
  const ending = /\.\w{2,4}$/.exec(uri)?.[0] ?? ''
  const copy = `${mediaFolderOf(key)}/activity-capture-${Date.now()}-${count++}${ending}`
  await copyFile(uri, copy)
  return copy
}

export function deleteComposeDraft(key: string) {
  deleteFile(fileOf(key))
  deleteFile(mediaFolderOf(key))
}

type Added = {
  media: ComposeMediaItem[]
  /** `null` stands for none; nothing leaves it as it is. */ music?: MusicTrack | null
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
    mediaUri: joined(({uri}) => uri),
    mediaItemTypes: joined(({type}) => type),
    mediaPairedVideoUri: joined(({pairedVideoUri}) => pairedVideoUri),
    mediaDuration: String(media.find(({duration}) => duration)?.duration ?? 0),
    filterIds: joined(({filterId = 'original'}) => filterId),
    beautyOptions: joined(({beautySettings}) =>
      encodeURIComponent(JSON.stringify({...EMPTY_BEAUTY_SETTINGS, ...beautySettings})),
    ),
  }
}
