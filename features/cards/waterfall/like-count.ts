const shortened = (count: number, unit: number, wholeFrom: number) =>
  (count / unit).toFixed(count >= wholeFrom ? 0 : 1).replace(/\.0$/, '')

/** A like count in the room of a few characters. */
export function likeCountText(count: number): string {
  if (count >= 1000000) return `${shortened(count, 1000000, 10000000)}m`
  return count >= 1000 ? `${shortened(count, 1000, 10000)}k` : String(count)
}
