/*
 * Turns a job's loosely typed record into a gallery and one cover. List values arrive as unknown
 * and are narrowed here, so malformed entries drop out instead of throwing. Media just published
 * win over the record's lists, and those over its bare addresses. The cover is the gallery's first
 * image, else the promotion picture, else a built-in one.
 */
import {environment} from '@/api/wire/environment'
import harvest from '@/assets/images/corn-harvest.jpg'
import repair from '@/assets/images/nearby-helper-tools.png'
import transport from '@/assets/images/nearby-jobs-background.png'
import campaign from '@/assets/images/platform-campaign-rabbit-harvest-v3.png'
import solar from '@/assets/images/solar-lamp-installation.png'

/** An address or a picture that comes with the app. */
export type Picture = string | number

export type TaskMediaItem = {type: 'image' | 'video'; uri: string; posterUri?: string}

export const taskCoverPictures = {campaign, harvest, repair, solar, transport}
export const defaultTaskCover: Picture = transport

/**
 * The order decides, since the first row that matches wins: 安装路灯 has both 灯 and 装 and gets the
 * lamp picture. The patterns carry no g flag, so test remembers no position between calls.
 */
const titleWords: [Picture, RegExp][] = [
  [harvest, /收割|玉米|谷子|农机|秋收|麦|粮/],
  [solar, /灯|照明|光伏|太阳能|电/],
  [repair, /修|装|工具|施工|搭建|检修/],
  [transport, /送|取|运|搬|快递|配送/],
]
/**
 * Taken by remainder, so neighbouring rows differ: place 5 gives 5 % 3 = 2, transport. A negative
 * index finds no entry and ends at the default cover.
 */
const inTurn = [campaign, harvest, transport]

/** A built-in picture that fits a title, else one by the place in the list. */
export const imageForTask = (title: string, index = 0): Picture =>
  titleWords.find(([, words]) => words.test(title))?.[0] ?? inTurn[index % inTurn.length] ?? defaultTaskCover

/** A promotion picture's path may start at the server's root. */
export function promotionImage(path?: string | null): Picture {
  if (!path) return defaultTaskCover
  if (/^https?:\/\//i.test(path)) return path
  const root = environment.apiUrl?.replace(/\/api\/?$/, '')
  return root === undefined ? defaultTaskCover : `${root}/${path.replace(/^\//, '')}`
}

/**
 * A promotion picture wins over the title. Its path is not checked against the title or index,
 * which count only when the path is missing or empty.
 */
export const coverForTask = (title?: string | null, promotionPath?: string | null, index = 0): Picture =>
  promotionPath ? promotionImage(promotionPath) : imageForTask(title ?? '', index)

/**
 * Picks the first string, even an empty one; later values count only if the earlier ones are no
 * strings at all.
 */
const textOf = (...values: unknown[]) =>
  values.find((value) => typeof value === 'string') as string | undefined

/**
 * Returns a list of one or none, so that flatMap in parseTaskMedia drops unusable entries without
 * a second pass.
 */
function normalizeMediaItem(value: unknown): TaskMediaItem[] {
  if (typeof value !== 'object' || value === null) return []
  const {mediaType, type, mediaUrl, uri, posterUrl, posterUri} = value as Record<string, unknown>
  const address = textOf(mediaUrl, uri)
  const poster = textOf(posterUrl, posterUri)
  if (!address) return []
  const isVideo = textOf(mediaType, type)?.toLowerCase() === 'video'
  return [{type: isVideo ? 'video' : 'image', uri: address, ...(poster && {posterUri: poster})}]
}

export const parseTaskMedia = (value: unknown): TaskMediaItem[] =>
  Array.isArray(value) ? value.flatMap(normalizeMediaItem) : []

type MediaOwner = {
  title?: string | null
  publication?: {mediaItems?: unknown} | null
  mediaItems?: unknown
  imageUrls?: unknown
  videoUrls?: unknown
  promotionImageUrl?: unknown
}

/** The pictures and videos of a job, from wherever its record has them, and the one that stands for it. */
export function resolveTaskMedia(item: MediaOwner, published?: TaskMediaItem[]) {
  // An empty published list counts as none. A filled one is returned as the same array, without
  // parsing it again.
  const gallery = published?.length ? published : galleryOf(item)
  const promotion = typeof item.promotionImageUrl === 'string' ? item.promotionImageUrl : undefined
  // Videos never give the cover, not even by their poster; a gallery of videos alone falls back to
  // the promotion picture or the title.
  const cover: Picture =
    gallery.find(({type}) => type === 'image')?.uri ?? coverForTask(item.title, promotion)
  return {gallery, cover}
}

function galleryOf({publication, mediaItems, imageUrls, videoUrls}: MediaOwner): TaskMediaItem[] {
  // With ?? only a missing or null list in the publication lets the item's own list in. If nothing
  // usable results, the bare addresses below are tried.
  const listed = parseTaskMedia(publication?.mediaItems ?? mediaItems)
  if (listed.length) return listed
  const plain = (urls: unknown, type: 'image' | 'video') =>
    Array.isArray(urls)
      ? urls.filter((uri) => typeof uri === 'string' && uri).map((uri): TaskMediaItem => ({type, uri}))
      : []
  // Images come before videos, as two separate lists tell nothing of their common order.
  return [...plain(imageUrls, 'image'), ...plain(videoUrls, 'video')]
}
