import {coverTitle, type Decoration, suggestCoverTemplate} from '@/api/schema/publication'
import type {DecorationKind} from '@/features/cards/cover/card-decorations'
import type {CardFace} from '@/features/cards/cover/card-face'
import type {PublishDraft} from '@/features/publish/draft/publish-draft'

/** The card as it will be published: its photo is the first one, unless an illustration was asked for. */
export function coverCard(draft: PublishDraft): {
  title: string
  amount: string
  location: string
  card: CardFace
} {
  const {title, content, amount, location, template, media, coverMode = 'photo'} = draft
  const photo = media?.find(({type}) => type === 'image')?.uri
  return {
    title: title || coverTitle(content),
    amount,
    location,
    card: {
      ...draft,
      template: template ?? suggestCoverTemplate(content),
      imageUrl: coverMode === 'photo' ? photo : undefined,
    },
  }
}

/** What a drag on the card changes. */
export const movedTo = (kind: DecorationKind, left: number, top: number): Decoration =>
  kind === 'text' ? {eyebrowLeft: left, eyebrowTop: top} : {stickerLeft: left, stickerTop: top}

/** What two fingers on the card change. */
export const turnedTo = (
  {textStyle, stickerStyle}: PublishDraft,
  kind: DecorationKind,
  angle: number,
  scale: number,
): Decoration =>
  kind === 'text'
    ? {eyebrowRotation: angle, textStyle: {...textStyle, scale}}
    : {stickerRotation: angle, stickerStyle: {...stickerStyle, scale}}
