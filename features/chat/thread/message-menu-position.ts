/** A rectangle of the window. */
export type Anchor = {x: number; y: number; width: number; height: number}

const EDGE = 12

const between = (least: number, value: number, most: number) => Math.max(least, Math.min(value, most))

/** Places a menu above what it belongs to, below it where there is no room, and its arrow at the middle. */
export function messageMenuPosition(
  anchor: Anchor,
  window: {width: number; height: number},
  topInset: number,
  bottomInset: number,
  menuHeight: number,
  menuWidth: number,
) {
  const highest = topInset + EDGE
  const lowest = window.height - bottomInset - EDGE
  const topAbove = anchor.y - menuHeight - EDGE
  const above = topAbove >= highest
  const middle = anchor.x + anchor.width / 2
  const left = between(EDGE, middle - menuWidth / 2, window.width - menuWidth - EDGE)
  return {
    left,
    top: between(highest, above ? topAbove : anchor.y + anchor.height + EDGE, lowest - menuHeight),
    above,
    arrowLeft: between(18, middle - left - 6, menuWidth - 30),
  }
}
