import {
  type AmountUnit,
  coverTitle,
  type CoverTemplate,
  type Decoration,
  suggestCoverTemplate,
} from '@/api/schema/publication'
import type {DecorationKind} from '@/features/publication-card/card-decorations'
import type {CardFace} from '@/features/publication-card/card-face'

/** What a cover shows, and can change, of a publication in the making. */
export type CoverDraft = Decoration & {
  content: string
  /** Decimal text, as it is typed. */
  amount: string
  location: string
  phone: string
  title?: string
  template?: CoverTemplate
  amountUnit?: AmountUnit
  billingQuantity?: string
  billingDays?: string
  schedule?: string
  people?: string
  coverMode?: 'photo' | 'illustration'
  media?: {type: 'image' | 'video'; uri: string}[]
}

export type EditDraft = <Field extends keyof CoverDraft>(field: Field, value: CoverDraft[Field]) => void

/** The card as it will be published: its photo is the first one, unless an illustration was asked for. */
export function coverCard(draft: CoverDraft): {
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
  {textStyle, stickerStyle}: CoverDraft,
  kind: DecorationKind,
  angle: number,
  scale: number,
): Decoration =>
  kind === 'text'
    ? {eyebrowRotation: angle, textStyle: {...textStyle, scale}}
    : {stickerRotation: angle, stickerStyle: {...stickerStyle, scale}}
