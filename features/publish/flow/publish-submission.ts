import {createAbility} from '@/api/abilities'
import {createContract} from '@/api/contracts'
import {uploadMedia} from '@/api/media'
import {findOfferPlace} from '@/api/offer-place'
import {requirePublicationSupport} from '@/api/publish-assist'
import type {PublishPayload} from '@/api/publish-payload'
import {calculateSettlement} from '@/api/schema/settlement'
import type {MediaPayload} from '@/api/schema/work-media'
import {createTask} from '@/api/tasks'
import {isDeviceFile} from '@/platform/files'
import {discardMedia, saveAsJpeg} from '@/platform/media'
import type {PublishDraft, PublishMediaEntry, PublishType} from '@/features/publish/draft/publish-draft'

const create = {task: createTask, contract: createContract, ability: createAbility}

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

/** Uploads what belongs to a draft and publishes it. */
export async function submitDraft(
  draft: PublishDraft,
  type: PublishType,
  price: Pick<PublishPayload, 'amount' | 'amountUnit' | 'content'>,
) {
  if (draft.template) await requirePublicationSupport(true)
  const {audioUri: recording} = draft
  const audioUri =
    recording && isDeviceFile(recording) ? (await uploadMedia(recording, 'audio')).url : recording
  const mediaItems: MediaPayload[] = []
  for (const entry of draft.media ?? []) mediaItems.push(await uploadedEntry(entry))
  const place = type === 'ability' ? await findOfferPlace(draft.location).catch(() => null) : null
  const payload: PublishPayload = {...draft, ...price, ...place, audioUri, mediaItems}
  const {id} = await create[type](payload, draft.submissionKey)
  sent.clear()
  return {id, payload}
}

/** Files that are on the server already, so that a retry over a weak signal goes on where it broke off. */
const sent = new Map<string, MediaPayload>()

async function uploadedEntry(entry: PublishMediaEntry): Promise<MediaPayload> {
  const {type, uri} = entry
  if (!isDeviceFile(uri))
    return {mediaType: type, mediaUrl: uri, thumbnailUrl: type === 'image' ? uri : undefined}
  const known = sent.get(uri)
  if (known) return known
  const payload =
    type === 'image'
      ? {mediaType: type, ...(await uploadedPicture(uri))}
      : {mediaType: type, mediaUrl: (await uploadMedia(uri, 'video')).url}
  sent.set(uri, payload)
  return payload
}

/** Fills any phone's screen, and is still sent in time over a weak signal. */
const WIDEST_PICTURE = 2048

/** Draws a picture anew, since the original would tell all neighbours where it was taken. */
async function uploadedPicture(uri: string) {
  const whole = await saveAsJpeg(uri, {quality: 0.8})
  const picture = whole.width > WIDEST_PICTURE ? await saveAsJpeg(whole.uri, {width: WIDEST_PICTURE}) : whole
  try {
    const {url} = await uploadMedia(picture.uri, 'image')
    return {mediaUrl: url, thumbnailUrl: await uploadedThumbnail(picture.uri)}
  } finally {
    for (const drawn of new Set([whole, picture])) discardMedia(drawn.uri)
  }
}

/** A card shows the whole picture where this fails. */
async function uploadedThumbnail(uri: string) {
  try {
    const thumbnail = await saveAsJpeg(uri, {width: 360, quality: 0.55})
    try {
      const file = {fileName: 'cover-thumbnail.jpg', mimeType: 'image/jpeg'}
      return (await uploadMedia(thumbnail.uri, 'image', undefined, file)).url
    } finally {
      discardMedia(thumbnail.uri)
    }
  } catch (error) {
    console.warn('[publish] no thumbnail', error)
    return undefined
  }
}
