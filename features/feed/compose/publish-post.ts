import {router} from 'expo-router'
import {createActivity, updateActivity} from '@/api/activities'
import type {ActivityPost} from '@/api/activity-post'
import {type MediaKind, uploadAll, uploadMedia, uploadOnce} from '@/api/media'
import {activityQuery} from '@/api/queries/activities'
import {changed} from '@/api/queries/changed'
import type {ActivityMusic, ActivityPayload} from '@/api/schema/activity'
import {shortened} from '@/api/schema/values/cut-text'
import {newId} from '@/api/schema/values/new-id'
import {formatMessageDivider, shanghaiTime} from '@/api/schema/values/times'
import {onAccountChange} from '@/api/session'
import {mayHaveArrived} from '@/api/wire/error'
import {failureText} from '@/api/wire/failure-text'
import {queryClient} from '@/api/wire/query-client'
import {useActivityFeed} from '@/features/feed/activity-feed-store'
import {
  type ActivityComposeDraft,
  type ComposeMediaItem,
  type DraftSlot,
  forgetPublished,
  giveBack,
  leave,
  leftDrafts,
  saveAside,
  setAside,
} from '@/features/feed/draft/compose-draft'
import {type MusicTrack, trackFile} from '@/features/feed/draft/music-tracks'
import {renditionOf} from '@/features/feed/draft/renditions'
import {showPost} from '@/features/feed/post-changes'
import {discardMedia, filmStill} from '@/platform/camera/media'
import {extractSound} from '@/platform/pictures/darkroom'
import {successBuzz} from '@/platform/screen/haptics'
import {isDeviceFile} from '@/platform/storage/files'
import {failureTitle, NO_ANSWER_YET, showDialog} from '@/shell/windows/dialog'
import {broughtUpToDate, draftOfPost} from './post-draft'

const SHORTEST_MS = 1200
const SHOWN_DONE_MS = 650
/** A tile that shows nothing at all looks stuck. */
const BEGUN = 0.02
/** Where the tile stands once everything of a post with music has arrived, and how it goes on. */
const MUSIC_SHARE = 0.7
const MUSIC_START = 0.72
const MUSIC_END = 0.95
const MUSIC_STEP_MS = 900

const underWay = new Set<AbortController>()
// What is left of them are drafts of the person who has gone.
onAccountChange(() => {
  for (const stop of underWay) stop.abort()
  underWay.clear()
})

/** Ends once the post is safe on the device. From there on it is published by itself, whatever page is open. */
export async function publishPost(slot: DraftSlot, draft: ActivityComposeDraft) {
  const startedAt = Date.now()
  const aside = await setAside(slot, draft)
  const [first] = aside.draft.media
  const jobId = `pending-${startedAt}`
  console.info('[activity-publish] start', {type: slot.type, media: draft.media.map(({type}) => type)})
  useActivityFeed.getState().addUploadJob({
    id: jobId,
    coverUri: first && (first.posterUri ?? first.uri),
    mediaType: first?.type,
    progress: BEGUN,
    label: '上传中',
  })
  void run(aside.slot, aside.draft, jobId, startedAt)
}

async function run(slot: DraftSlot, draft: ActivityComposeDraft, jobId: string, startedAt: number) {
  const stop = new AbortController()
  const {signal} = stop
  underWay.add(stop)
  const {updateUploadJob, removeUploadJob} = useActivityFeed.getState()
  try {
    const post = await send(slot, draft, jobId, signal)
    // Before the pause: whoever closes the app during it must not be told of a failure.
    tidyUp(() => forgetPublished(slot))
    const rest = startedAt + SHORTEST_MS - Date.now()
    if (rest > 0) await pause(rest)
    if (signal.aborted) return
    tidyUp(() => list(post, slot.editId))
    updateUploadJob(jobId, {progress: 1})
    successBuzz()
    setTimeout(() => removeUploadJob(jobId), SHOWN_DONE_MS)
  } catch (error) {
    if (signal.aborted) return
    console.warn('[activity-publish] failed', error)
    removeUploadJob(jobId)
    tell(slot, failureText(error), failureTitle(FAILED, error))
  } finally {
    underWay.delete(stop)
  }
}

/** The post exists. Whatever fails now must not invite anybody to publish it again. */
function tidyUp(step: () => void) {
  try {
    step()
  } catch (error) {
    console.warn('[activity-publish] published, but not tidied up', error)
  }
}

function list(post: ActivityPost, editId?: string) {
  const {posts, addPost} = useActivityFeed.getState()
  if (editId) showPost(editId, post)
  if (!posts.some(({id}) => id === post.id)) addPost(post)
  void changed('post')
}

/** Whoever closed the app or signed out too soon takes a post for published. */
export function tellLeftDrafts() {
  for (const {slot, draft} of leftDrafts()) {
    const when = formatMessageDivider(shanghaiTime(Number(slot.copy)))
    const words = shortened(draft.title.trim() || draft.body.trim(), 16)
    const post = `${when} 发布的${words ? `“${words}”` : '动态'}`
    if (draft.sent) tell(slot, `${post}可能已经发布，请先到“动态”里看看。`, NO_ANSWER_YET)
    else tell(slot, `${post}没有发布完。`)
  }
}

const FAILED = '发布失败'

function tell(slot: DraftSlot, reason: string, title = FAILED) {
  leave(slot)
  // Only an answer moves the draft: where the app closes on somebody who has not read this, its next start tells of it.
  showDialog(title, `${reason}\n\n内容已保存到草稿。`, [
    {text: '稍后处理', style: 'cancel', onPress: () => void giveBack(slot)},
    {
      text: '进入草稿',
      // Above the page that is open: somebody may be writing there.
      onPress: () =>
        router.push({pathname: '/activity-compose', params: {...giveBack(slot), stage: 'publish'}}),
    },
  ])
}

const pause = (time: number) => new Promise((resolve) => setTimeout(resolve, time))

/** Nobody hears of this failure. The signals of a phone can't throw one by themselves. */
function endIfAborted({aborted}: AbortSignal) {
  if (aborted) throw new Error('Nobody waits for the post any more')
}

/** What readers see of a draft. */
const contentOf = ({media, music, musicDisabled, sent: _sent, ...texts}: ActivityComposeDraft) =>
  JSON.stringify([
    texts,
    media.map(({uri, pairedVideoUri, filterId, beautySettings}) => [
      uri,
      pairedVideoUri,
      filterId,
      beautySettings,
    ]),
    musicDisabled ? undefined : music?.id,
  ])

/** Makes or changes one post, also where an earlier try did and only the answer was lost. */
async function send(slot: DraftSlot, draft: ActivityComposeDraft, jobId: string, signal: AbortSignal) {
  const {editId} = slot
  const {sent} = draft
  const content = contentOf(draft)
  const payload = sent?.content === content ? sent.payload : await payloadOf(draft, jobId, signal)
  const hasMusic = draft.media.length > 0 && trackOf(draft) !== undefined
  const stopCreeping = hasMusic ? creep(jobId) : undefined
  try {
    endIfAborted(signal)
    let changed = payload
    if (editId) {
      // Another phone may have changed it since it was opened here, or while its pictures were on their way.
      const {post} = await queryClient.fetchQuery(activityQuery(editId))
      // Its second try may have been made for whoever has signed in since.
      endIfAborted(signal)
      const newest = broughtUpToDate(draft, draftOfPost(post))
      if (newest !== draft) changed = await payloadOf(newest, jobId, signal)
    }
    const attempt = sent ?? {key: newId('activity'), content, payload}
    await saveAside(slot, {...draft, sent: attempt})
    endIfAborted(signal)
    try {
      if (editId) return await updateActivity(editId, changed)
      const post = await createActivity(attempt.payload, attempt.key)
      return payload === attempt.payload ? post : await updateActivity(post.id, payload)
    } catch (error) {
      endIfAborted(signal)
      // After a clear refusal there is no post, and the next try is another one.
      if (!mayHaveArrived(error)) await saveAside(slot, {...draft, sent: undefined})
      throw error
    }
  } finally {
    stopCreeping?.()
  }
}

function creep(jobId: string) {
  const {updateUploadJob} = useActivityFeed.getState()
  let progress = MUSIC_START
  updateUploadJob(jobId, {progress, label: '处理配乐'})
  const timer = setInterval(() => {
    progress = Math.min(MUSIC_END, progress + 0.01)
    updateUploadJob(jobId, {progress})
  }, MUSIC_STEP_MS)
  return () => clearInterval(timer)
}

const trackOf = ({music, musicDisabled}: ActivityComposeDraft) =>
  !musicDisabled && music?.url.trim() ? music : undefined

/** A film that was published with a track has it in itself, in place of its own sound. */
export const hasMusicInIt = ({published}: ActivityComposeDraft, {uri}: {uri: string}) =>
  published?.musicId !== undefined && published.films.includes(uri)

/** The music that a film still needs. */
export const musicFor = (draft: ActivityComposeDraft, film: {uri: string}) => {
  const track = trackOf(draft)
  return hasMusicInIt(draft, film) && track?.id === draft.published?.musicId ? undefined : track
}

type Progress = (fraction: number) => void
type File = {kind: MediaKind; mimeType?: string; fileName?: string}
type Entry = NonNullable<ActivityPayload['mediaItems']>[number]

async function payloadOf(
  draft: ActivityComposeDraft,
  jobId: string,
  signal: AbortSignal,
): Promise<ActivityPayload> {
  /** What has arrived is not sent again by the next try. `key` names what was made for this one alone. */
  const upload = (uri: string, {kind, ...file}: File, onProgress?: Progress, key = uri) =>
    uploadOnce(key, async () => (await uploadMedia(uri, kind, onProgress, file, signal)).url)
  const track = trackOf(draft)
  const [first] = draft.media
  const scale = first && track ? MUSIC_SHARE : 1
  const ownSound = first?.type === 'video' && !draft.music ? await soundOf(first) : undefined

  /** A silent film has none, and one whose sound can't be taken out is published all the same. */
  async function soundOf({uri}: ComposeMediaItem): Promise<ActivityMusic | undefined> {
    const {films = [], ownSound} = draft.published ?? {}
    if (films.includes(uri)) return ownSound
    const key = `${uri} sound`
    const sound = await extractSound(uri, {signal}).catch((error: unknown) =>
      console.warn('[activity-publish] sound not extracted', error),
    )
    if (!sound) return undefined
    try {
      const file = {kind: 'audio', mimeType: 'audio/mp4', fileName: 'original-audio.m4a'} as const
      const url = await upload(sound, file, undefined, key)
      return {id: `original-${jobId}`, title: '原声', artist: '当前用户原创', url, license: '用户原创'}
    } finally {
      discardMedia(sound)
    }
  }

  async function entryOf(item: ComposeMediaItem, tell: Progress): Promise<Entry> {
    const {type, uri, pairedVideoUri, fileName = 'activity'} = item
    const name = fileName.replace(/\.\w+$/, '')
    const film = {kind: 'video', mimeType: 'video/mp4', fileName: `${name}.mp4`} as const
    const finished = {kind: 'image', mimeType: 'image/jpeg', fileName: `${name}.jpg`} as const
    // Where a film has to be made first, that is half of the way.
    let made = 0
    const onProgress = (share: number) => tell((made = share / 2))
    const file = await renditionOf(item, musicFor(draft, item), {signal, onProgress})
    const sending = (sent: number) => tell(type === 'live' ? sent / 2 : made ? 0.5 + sent / 2 : sent)
    const {mimeType} = item
    const picture = file === uri ? ({kind: 'image', mimeType, fileName} as const) : finished
    const mediaUrl = isDeviceFile(file)
      ? await upload(file, type === 'video' ? film : picture, sending)
      : file

    if (type === 'video')
      return {
        mediaType: type,
        mediaUrl,
        posterUrl: [file, item.posterUri ?? ''].some(isDeviceFile) ? await coverOf(file) : item.posterUri,
        filterId: item.filterId ?? 'original',
        durationSeconds: Math.max(1, Math.round((item.duration ?? 0) / 1000)),
      }
    if (type === 'image') return {mediaType: type, mediaUrl, filterId: 'original'}
    if (!pairedVideoUri) throw new Error('实况照片缺少配对视频，请重新选择。')
    const moving = {...item, type: 'video', uri: pairedVideoUri} as const
    const paired = await renditionOf(moving, musicFor(draft, moving), {signal})
    const pairedVideoUrl = isDeviceFile(paired)
      ? await upload(paired, film, (sent) => tell(0.5 + sent / 2))
      : paired
    return {mediaType: type, mediaUrl, pairedVideoUrl, filterId: 'original'}
  }

  /** Shows the film as it has become. */
  async function coverOf(film: string) {
    try {
      const still = await filmStill(film, 1000)
      try {
        return await upload(still.uri, {kind: 'image', fileName: 'cover.jpg'}, undefined, `${film} cover`)
      } finally {
        discardMedia(still.uri)
      }
    } catch (error) {
      endIfAborted(signal)
      console.warn('[activity-publish] film without a cover', error)
      return undefined
    }
  }

  const mediaItems = await uploadAll(draft.media, entryOf, (shares) => {
    const average = shares.reduce((sum, share) => sum + share, 0) / shares.length
    useActivityFeed.getState().updateUploadJob(jobId, {progress: Math.max(BEGUN, average * scale)})
  })
  const {title, body, location, locationAddress, longitude, latitude, amapPoiId, visibility, topics} = draft
  const [lead] = mediaItems
  return {
    title: title.trim(),
    body: body.trim() || '分享了新的照片和视频。',
    location: location || '昔阳',
    locationAddress: locationAddress || undefined,
    longitude,
    latitude,
    amapPoiId,
    visibility,
    topics,
    music: track ? await musicOf(track, upload) : ownSound,
    musicProcessedLocally:
      ownSound !== undefined || (track !== undefined && first !== undefined && first.type !== 'image'),
    mediaType: lead?.mediaType,
    mediaUrl: lead?.mediaUrl,
    posterUrl: lead?.posterUrl,
    mediaItems,
  }
}

/** A track that lies in the app is unknown to other phones. */
async function musicOf(
  track: MusicTrack,
  upload: (uri: string, file: File, onProgress: undefined, key: string) => Promise<string>,
): Promise<ActivityMusic> {
  const {id, title, artist, license, licenseId} = track
  const url = /^https?:/.test(track.url)
    ? track.url
    : await upload(await trackFile(track), {kind: 'audio'}, undefined, track.url)
  return {id, title, artist, url, license, licenseId}
}
