/** Heights of the first cards are alike; further down they alternate, so that the columns never align. */
const RATIO = 1.18
const ALTERNATING = [0.82, 1.18, 0.94, 1.08]
const PUBLICATION_MIN_HEIGHT = 290

const WIDEST = 252

export const cardWidth = (windowWidth: number) => Math.max(148, Math.min((windowWidth - 10 - 6) / 2, WIDEST))

/** In a wider window the feed stands in the middle. */
export const FEED_WIDTH = 2 * WIDEST + 10 + 6

export function pictureHeight(index: number, width: number, isPublication: boolean) {
  const factor = index < ALTERNATING.length ? 1 : (ALTERNATING[index % ALTERNATING.length] ?? 1)
  const height = Math.round(width * RATIO * factor)
  return isPublication ? Math.max(PUBLICATION_MIN_HEIGHT, height) : height
}

/** How far the list scrolls before the section row hides. */
export const collapseThreshold = (firstPictureHeight?: number) =>
  firstPictureHeight === undefined ? 96 : Math.max(80, Math.round(0.35 * (firstPictureHeight + 105)))
