import {clamp} from 'react-native-reanimated'
import type {CardFace} from './card-face'

export type Size = {width: number; height: number}
export type CardVariant = {compact: boolean; banner: boolean}
/** Where a decoration rests, in fractions of the room that its box can move in. */
export type DecorationPlace = Size & {left: number; top: number}

/** A cover's photo reaches a little over the card's edges. */
export const PHOTO_SCALE = 1.08

/** The type is made for a card 320 wide. It grows on wider ones and keeps its size on narrower ones. */
export const typeScale = (cardWidth: number) => Math.max(1, (cardWidth || 320) / 320)

export const WORDS_MARGIN = 6
export const SIDEBAR_RULE = 5

export function cardPadding({cardLayout}: CardFace, {compact, banner}: CardVariant) {
  const side = banner ? 12 : compact ? 13 : 22
  return {
    paddingTop: cardLayout === 'compact' ? 0 : side,
    paddingRight: side,
    paddingBottom: side,
    // A small card has no room to keep its words clear of the whole sticker.
    paddingLeft: cardLayout === 'sidebar' ? (compact ? 35 : 74) : side,
  }
}

export function wordsPadding({cardLayout, imageUrl, coverIllustration}: CardFace, compact: boolean) {
  if (cardLayout === 'compact') return {paddingVertical: 12, paddingLeft: 16, paddingRight: 16}
  const side = imageUrl ? (compact ? 10 : 14) : 18
  return {
    paddingVertical: imageUrl || coverIllustration ? 9 : side,
    paddingLeft: cardLayout === 'sidebar' ? SIDEBAR_RULE + 12 : side,
    paddingRight: side,
  }
}

export function wordsWidth(card: CardFace, cardWidth: number, variant: CardVariant) {
  const outer = cardPadding(card, variant)
  const inner = wordsPadding(card, variant.compact)
  const taken = outer.paddingLeft + outer.paddingRight + inner.paddingLeft + inner.paddingRight
  return (cardWidth || 320) - taken - 2 * WORDS_MARGIN
}

export function eyebrowPlace(card: CardFace, eyebrow: string, area: Size, compact: boolean): DecorationPlace {
  const layout = card.cardLayout ?? 'classic'
  const written = eyebrow.length * 18 * (card.eyebrowScale ?? 1) + 18
  const widest = area.width - (compact ? 52 : 70)
  return {
    left: card.eyebrowLeft ?? {classic: 0.08, sidebar: 0.62, compact: 0.08}[layout],
    top: card.eyebrowTop ?? {classic: 0.06, sidebar: 0.12, compact: 0.68}[layout],
    width: Math.min(area.width, Math.max(220, Math.min(widest, written))),
    height: 58,
  }
}

/** Narrow cards have large type already, so what was enlarged keeps its share of the card rather than its factor. */
export const scaleOnCard = (scale: number, cardWidth: number) =>
  Math.max(Math.min(1, scale), scale * Math.min(1, (cardWidth || 320) / 320))

/** How wide the words of an eyebrow may be, before they are enlarged, to end on the card. */
export const eyebrowTextWidth = ({left, width}: DecorationPlace, cardWidth: number, scale: number) =>
  Math.min(width, (cardWidth - left * (cardWidth - width)) / scale)

/** `clearTop` is the height of what else lies on the card's top right corner, in points. */
export function stickerPlace(card: CardFace, area: Size, compact: boolean, clearTop = 0): DecorationPlace {
  const layout = card.cardLayout ?? 'classic'
  const size = compact ? 44 : layout === 'sidebar' ? 66 : 58
  const resting = {
    classic: sideAndOffset(card, area, compact),
    sidebar: {left: 0.04, top: 0.45},
    compact: {left: 0.72, top: 0.08},
  }[layout]
  const isPlaced = [card.stickerLeft, card.stickerTop, card.stickerX, card.stickerY].some((at) => at != null)
  if (!isPlaced && resting.left > 0.5)
    resting.top = Math.max(resting.top, fractionOf(clearTop, area.height - size))
  return {
    left: card.stickerLeft ?? resting.left,
    top: card.stickerTop ?? resting.top,
    width: size,
    height: size,
  }
}

/** Older cards keep a side and an offset in points. */
function sideAndOffset({stickerPosition, stickerX, stickerY}: CardFace, area: Size, compact: boolean) {
  const side = stickerPosition === 'left' ? 0.08 : 0.92
  return {
    left: clamp(side + (stickerX ?? 0) / Math.max(1, area.width - (compact ? 44 : 58)), 0, 1),
    top: clamp((22 + (stickerY ?? 0)) / Math.max(1, area.height - 58), 0, 1),
  }
}

export function fractionOf(offset: number, room: number) {
  'worklet'
  return room > 0 ? offset / room : 0
}

/** The same direction, from -180 up to but not including 180 degrees. */
export function wrapAngle(angle: number) {
  'worklet'
  return ((((angle + 180) % 360) + 360) % 360) - 180
}
