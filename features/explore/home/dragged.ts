/** Where an open page lies while a finger drags it to the right: it lags behind, and shrinks with the way. */
export function dragged(translationX: number, translationY: number, width: number, isSourceRight: boolean) {
  'worklet'
  const travelled = Math.max(0, translationX)
  const distance = Math.min(width, Math.hypot(travelled, 0.72 * translationY))
  return {
    x: isSourceRight ? Math.min(0.62 * width, 1.05 * travelled) : Math.min(0.4 * width, 0.82 * travelled),
    y: translationY,
    scale: Math.max(0.54, 1 - 0.46 * Math.sqrt(distance / width)),
  }
}
