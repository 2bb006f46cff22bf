import {
  type CoverIllustrationId,
  type CoverTemplate,
  coverTemplates,
  type PaletteKey,
  type Publication,
  type StickerId,
} from '@/api/schema/publication'
import {picture} from './pictures'

/** Where the sticker lies: clear of the title, and of the heart that the explore page puts in the top right corner. */
const stickerPlaces = {
  classic: {stickerLeft: 0.94, stickerTop: 0.29},
  compact: {stickerLeft: 0.06, stickerTop: 0.29, eyebrowTop: 0.04},
  sidebar: {},
}

/**
 * A card face: its colours, its short line with a sticker, and maybe a photo. Beside the explore page's heart
 * there is room for four characters.
 */
export function card(
  template: CoverTemplate,
  palette: PaletteKey,
  cardLayout: keyof typeof stickerPlaces,
  eyebrow: string,
  sticker: StickerId,
  scene?: `scene-${string}`,
): Publication {
  const face = {template, palette, cardLayout, eyebrow, sticker, ...stickerPlaces[cardLayout]}
  if (!scene) return face
  const mediaUrl = picture(scene)
  return {
    ...face,
    textStyle: {color: '#FFFFFF', background: coverTemplates[palette].accent, backgroundOpacity: 0.85},
    imageUrl: mediaUrl,
    mediaItems: [{mediaType: 'image', mediaUrl}],
  }
}

/** A card with one of the app's drawings. A line or a sticker would lie on the faces of its people. */
export const drawnCard = (
  template: CoverTemplate,
  palette: PaletteKey,
  coverIllustration: CoverIllustrationId,
): Publication => ({template, palette, coverIllustration})
