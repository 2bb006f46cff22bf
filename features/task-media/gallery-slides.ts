/*
 * Turns a job's media into slides for a gallery, sizes them, and converts between scroll offsets,
 * slides and preview pages.
 */
import type {Picture, TaskMediaItem} from './task-media'

export type GallerySlide =
  {kind: 'card'} | {kind: 'image'; picture: Picture} | {kind: 'video'; uri: string; posterUri?: string}

const between = (low: number, value: number, high: number) => Math.min(high, Math.max(low, value))

export function slideSize(windowWidth: number, hasCard: boolean) {
  // A window 390 wide gives 358, and a height of 422 with a card or 258 without. A very narrow
  // window still gets 240.
  const width = Math.max(240, windowWidth - 32)
  const height = hasCard
    ? between(390, Math.round(width * 1.18), 520)
    : between(220, Math.round(width * 0.72), 440)
  return {width, height}
}

/** The card comes first; a job without any media shows its cover. */
export function gallerySlides(gallery: TaskMediaItem[], cover: Picture, hasCard: boolean): GallerySlide[] {
  const media = gallery.map(({type, uri, posterUri}): GallerySlide =>
    type === 'video' ? {kind: 'video', uri, posterUri} : {kind: 'image', picture: uri},
  )
  if (hasCard) return [{kind: 'card'}, ...media]
  return media.length ? media : [{kind: 'image', picture: cover}]
}

/** The preview leaves the videos out. */
export const previewPageOf = (slides: GallerySlide[], position: number) =>
  slides.slice(0, position).filter(({kind}) => kind !== 'video').length

/**
 * Rounds to the nearest slide: an offset of 500 at width 358 is page 1. The inner max prevents
 * division by zero.
 */
export const pageAt = (offset: number, slideWidth: number, slideCount: number) =>
  between(0, Math.round(offset / Math.max(1, slideWidth)), slideCount - 1)
