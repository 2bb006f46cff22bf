/**
 * Cuts out one page; a missing, unreadable or negative offset means 0.
 */
export function pageOf<T>(all: T[], offset: string | undefined, length: number) {
  const start = Math.max(0, Number(offset) || 0)
  return {items: all.slice(start, start + length), hasMore: start + length < all.length}
}
