import {createAbility} from '@/api/abilities'
import {createContract} from '@/api/contracts'
import {uploadAll, uploadMedia, uploadOnce} from '@/api/media'
import {findOfferPlace} from '@/api/offer-place'
import type {PublishPayload} from '@/api/publish-payload'
import {calculateSettlement} from '@/api/schema/settlement'
import type {MediaPayload} from '@/api/schema/work-media'
import {createTask} from '@/api/tasks'
import type {PublishDraft, PublishMediaEntry, PublishType} from '@/features/publish/draft/publish-draft'
import {discardMedia, saveAsJpeg} from '@/platform/camera/media'
import {forSending} from '@/platform/pictures/for-sending'
import {isDeviceFile} from '@/platform/storage/files'

type Sent = [payload: PublishPayload, key?: string]

/** Each answers what is on the server now, in the words of the form. */
const create = {
  async task(...sent: Sent) {
    const {desc, price, dropoffLocation, ...task} = await createTask(...sent)
    return {...task, content: desc, amount: price, location: dropoffLocation}
  },
  async contract(...sent: Sent) {
    const {workContent, ...contract} = await createContract(...sent)
    return {...contract, content: workContent}
  },
  ability: createAbility,
}

/** Whether two texts or amounts say the same. */
const isSame = (a?: string | null, b?: string | null) =>
  (a ?? '').trim() === (b ?? '').trim() || (!!a && Number(a) === Number(b))

/** A price that is agreed on as a whole, or the price of one unit that others book. Nothing while it is incomplete. */
export function agreedPrice(
  draft: PublishDraft,
  type: PublishType,
): Pick<PublishPayload, 'amount' | 'amountUnit' | 'content'> | undefined {
  const {amount, amountUnit = 'total', content} = draft
  if (type === 'ability') return {amount, amountUnit, content}
  const quote = calculateSettlement(draft)
  if (!quote) return undefined
  return {
    amount: quote.total,
    amountUnit: 'total',
    content: amountUnit === 'total' ? content : `${content}\n计费约定：${quote.formula}`,
  }
}

type DraftFiles = Pick<PublishPayload, 'audioUri' | 'mediaItems'>
/** `name` is what the person is told of a file that can't be opened. */
type DraftFile = {type: PublishMediaEntry['type'] | 'audio'; uri: string; name: string}
type SentFile = Pick<MediaPayload, 'mediaUrl' | 'thumbnailUrl'>

/** Puts what belongs to a draft on the server. `onProgress` hears how far each file is. */
export async function uploadDraftFiles(
  {audioUri, media = []}: PublishDraft,
  onProgress: (fractions: number[]) => void,
  signal: AbortSignal,
): Promise<DraftFiles> {
  const recording: DraftFile[] = audioUri ? [{type: 'audio', uri: audioUri, name: '录音'}] : []
  const visuals = media.map((entry, index) => ({...entry, name: `第${index + 1}张图片`}))
  const sent = await uploadAll(
    [...recording, ...visuals],
    async (file, tell): Promise<SentFile> => {
      const {type, uri} = file
      if (!isDeviceFile(uri)) return {mediaUrl: uri, thumbnailUrl: type === 'image' ? uri : undefined}
      return uploadOnce(uri, () => sendFile(file, tell, signal))
    },
    onProgress,
  )
  const [spoken] = sent.splice(0, recording.length)
  return {
    audioUri: spoken?.mediaUrl,
    mediaItems: sent.map((file, index) => ({mediaType: media[index]!.type, ...file})),
  }
}

async function sendFile(
  {type, uri, name}: DraftFile,
  onProgress: (fraction: number) => void,
  signal: AbortSignal,
): Promise<SentFile> {
  if (type === 'audio') return {mediaUrl: (await uploadMedia(uri, type, onProgress, {}, signal)).url}
  // Where a film has to be made smaller first, that is half of the way.
  let made = 0
  const ready = await forSending(
    {type, uri, name},
    {keepOriginal: true, signal, onProgress: (share) => onProgress((made = share / 2))},
  )
  try {
    const {mimeType} = ready
    const {url} = await uploadMedia(
      ready.uri,
      type,
      (sent) => onProgress(made ? 0.5 + sent / 2 : sent),
      {mimeType},
      signal,
    )
    const thumbnailUrl = type === 'image' ? await uploadedThumbnail(ready.uri, signal) : undefined
    return {mediaUrl: url, thumbnailUrl}
  } finally {
    if (ready.uri !== uri) discardMedia(ready.uri)
  }
}

/** A card shows the whole picture where this fails. */
async function uploadedThumbnail(uri: string, signal: AbortSignal) {
  try {
    const thumbnail = await saveAsJpeg(uri, {width: 360, quality: 0.55})
    try {
      const file = {fileName: 'cover-thumbnail.jpg', mimeType: 'image/jpeg'}
      return (await uploadMedia(thumbnail.uri, 'image', undefined, file, signal)).url
    } finally {
      discardMedia(thumbnail.uri)
    }
  } catch (error) {
    if (signal.aborted) throw error
    console.warn('[publish] no thumbnail', error)
    return undefined
  }
}

/**
 * Publishes a draft whose files are on the server. Where an earlier attempt had arrived, that one stays: `isEarlier`
 * says that neighbours read something else than what is in the draft now.
 */
export async function submitDraft(
  draft: PublishDraft,
  type: PublishType,
  price: Pick<PublishPayload, 'amount' | 'amountUnit' | 'content'>,
  files: DraftFiles,
) {
  const place = type === 'ability' ? await findOfferPlace(draft.location).catch(() => null) : null
  const payload: PublishPayload = {...draft, ...price, ...place, ...files}
  const made = await create[type](payload, draft.submissionKey)
  const isEarlier =
    !(['title', 'content', 'amount', 'location'] as const).every((field) =>
      isSame(made[field], payload[field]),
    ) ||
    !(['schedule', 'people'] as const).every((field) => isSame(made.publication?.[field], payload[field]))
  return {id: made.id, payload, isEarlier}
}
