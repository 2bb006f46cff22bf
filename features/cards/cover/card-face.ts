import {type CoverTemplate, coverTemplates, type Decoration, type Publication} from '@/api/schema/publication'
import type {DrawnSticker} from './sticker-catalog'

/** What the card reads of a publication. A draft has it too. */
export type CardFace = Decoration & Pick<Publication, 'template' | 'imageUrl' | 'thumbnailUrl' | 'amountUnit'>

/** What stands for a template. A card leaves its own out. */
export const templateStickers: Record<CoverTemplate, DrawnSticker> = {
  farm: 'sprout',
  transport: 'truck',
  repair: 'wrench',
  contract: 'clipboard',
}
const defaultEyebrows = new Set(Object.values(coverTemplates).map(({eyebrow}) => eyebrow))

export const cardPalette = ({palette, template}: CardFace) => coverTemplates[palette ?? template]

/** The eyebrow that somebody wrote. Those that come with a palette say nothing about this card. */
export const ownEyebrow = ({eyebrow}: CardFace) =>
  eyebrow && !defaultEyebrows.has(eyebrow) ? eyebrow : undefined

/** The sticker that somebody chose over the template's. */
export const ownSticker = ({sticker, template}: CardFace): DrawnSticker | undefined =>
  sticker && sticker !== 'none' && sticker !== templateStickers[template] ? sticker : undefined

/** A colour of six digits, made translucent. */
export const withOpacity = (color: string, opacity: number) =>
  color +
  Math.round(opacity * 255)
    .toString(16)
    .padStart(2, '0')
