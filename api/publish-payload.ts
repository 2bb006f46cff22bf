import {
  type AmountUnit,
  type CoverTemplate,
  type Decoration,
  type Publication,
  publicationSchema,
} from './schema/publication'
import type {MediaPayload} from './schema/work-media'

/** What the publish flow hands over: its media are uploaded already. */
export type PublishPayload = Decoration & {
  title?: string
  content: string
  location: string
  phone: string
  /** Decimal text. */
  amount: string
  schedule?: string
  people?: string
  audioUri?: string
  template?: CoverTemplate | ''
  teamId?: string
  amountUnit?: AmountUnit
  coverMode?: 'photo' | 'illustration'
  serviceRadiusKm?: string
  latitude?: number
  longitude?: number
  mediaItems?: MediaPayload[]
}

export const mediaPayload = ({mediaItems}: PublishPayload): MediaPayload[] | undefined =>
  mediaItems?.map(({mediaType, mediaUrl, posterUrl, thumbnailUrl}) => ({
    mediaType,
    mediaUrl,
    ...(posterUrl && {posterUrl}),
    ...(thumbnailUrl && {thumbnailUrl}),
  }))

/** What the schema knows of a draft travels with its card. Fails when a decoration is out of its bounds. */
export function publicationPayload(draft: PublishPayload): Publication | undefined {
  if (!draft.template) return undefined
  const cover =
    draft.coverMode === 'photo' ? draft.mediaItems?.find(({mediaType}) => mediaType === 'image') : undefined
  return {
    ...publicationSchema.parse({...draft, amountUnit: draft.amountUnit ?? 'total'}),
    teamId: draft.teamId || undefined,
    imageUrl: cover?.mediaUrl,
    thumbnailUrl: cover?.thumbnailUrl || undefined,
    mediaItems: mediaPayload(draft),
  }
}
