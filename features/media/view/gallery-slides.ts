/*
 * Works out what a gallery shows and where, without any state. `gallerySlides` fixes the order of
 * the slides, and `previewPageOf` relies on positions in that same list; `slideSize` gives the
 * width that `pageAt` can divide a scroll offset by.
 */
import {clamp} from 'react-native-reanimated'
import type {Picture, TaskMediaItem} from './task-media'

export type GallerySlide =
  {kind: 'card'} | {kind: 'image'; picture: Picture} | {kind: 'video'; uri: string; posterUri?: string}

export function slideSize(windowWidth: number, hasCard: boolean) {
  // Below a window of 272 the least width wins, so the slide no longer leaves 32 free.
  const width = Math.max(240, windowWidth - 32)
  const height = hasCard
    ? clamp(Math.round(width * 1.18), 390, 520)
    : clamp(Math.round(width * 0.72), 220, 440)
  return {width, height}
}

/** The card comes first; a job without any media shows its cover. */
export function gallerySlides(gallery: TaskMediaItem[], cover: Picture, hasCard: boolean): GallerySlide[] {
  const media = gallery.map(({type, uri, posterUri}): GallerySlide =>
    type === 'video' ? {kind: 'video', uri, posterUri} : {kind: 'image', picture: uri},
  )
  // With a card the cover is not added, even when there is no media. Either way the list has at
  // least one slide.
  if (hasCard) return [{kind: 'card'}, ...media]
  return media.length ? media : [{kind: 'image', picture: cover}]
}

/** The preview leaves the videos out. */
export const previewPageOf = (slides: GallerySlide[], position: number) =>
  slides.slice(0, position).filter(({kind}) => kind !== 'video').length

/**
 * Rounds to the nearest slide. The least divisor of 1 keeps a width of 0 from giving NaN, and the
 * clamp catches a strip pulled past either end.
 */
export const pageAt = (offset: number, slideWidth: number, slideCount: number) =>
  clamp(Math.round(offset / Math.max(1, slideWidth)), 0, slideCount - 1)
