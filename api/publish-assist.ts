import {z} from 'zod'
import {api} from '@/api/wire/client'
import {toApiError} from '@/api/wire/error'
import {postFile} from '@/api/wire/post-file'
import {discardMedia, saveAsJpeg} from '@/platform/camera/media'
import type {AmountUnit} from './schema/publication'
import {
  DECORATED_CARDS,
  type PublishSuggestion,
  publishSuggestionSchema,
  publishSupportSchema,
} from './schema/publish-suggestion'

const ANSWER = {timeout: 35000}

/** Fails where the server does not take cards yet, so that nothing is uploaded in vain. */
export async function requirePublicationSupport(needDecoration = false) {
  const answer = await api.get('/assist/publish/capabilities').catch((error: unknown) => {
    // An older server doesn't know the question. Any other failure says nothing about it.
    if (toApiError(error).status !== 404) throw error
  })
  const {data} = publishSupportSchema.safeParse(answer)
  if (!data || (needDecoration && (data.decorationVersion ?? 0) < DECORATED_CARDS))
    throw new Error('服务器暂未启用需求封面，请保存草稿，更新服务后再发布。')
}

export const polishPublishText = async (text: string, signal?: AbortSignal) =>
  publishSuggestionSchema.parse(await api.ask('/assist/publish/polish', {text}, {...ANSWER, signal}))

/** The text on a photographed note. */
export async function recognizePublishImage(uri: string, signal?: AbortSignal) {
  const picture = await saveAsJpeg(uri, {width: 1800, quality: 0.85})
  const file = {uri: picture.uri, name: 'publish.jpg', type: 'image/jpeg'}
  try {
    const answer = await postFile('/assist/publish/ocr', file, {...ANSWER, signal})
    return z.object({text: z.string()}).parse(answer).text
  } finally {
    discardMedia(picture.uri)
  }
}

type Fields = {location: string; amount: string; amountUnit?: AmountUnit; schedule?: string; people?: string}

/** Puts what was found into a draft. What its writer filled in stays, unless it is to be overwritten. */
export function fillPublishFields<Draft extends Fields>(
  draft: Draft,
  {schedule, people, location, amount, amountUnit}: PublishSuggestion,
  overwrite = false,
): Draft {
  const filled = (own = '', found: string) => (own.trim() && !(overwrite && found) ? own : found)
  return {
    ...draft,
    schedule: filled(draft.schedule, schedule),
    people: filled(draft.people, people),
    location: filled(draft.location, location),
    ...((overwrite || !draft.amount.trim()) && amount && amountUnit && {amount, amountUnit}),
  }
}
