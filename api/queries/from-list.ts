/**
 * Whoever opens a card has its record at once. It is asked for all the same: a list may be old, and so may what is kept
 * of an earlier look, which says less than the card by then.
 */
export const fromList = <Item>(find: () => Item | undefined) => ({
  initialData: find,
  initialDataUpdatedAt: 0,
  staleTime: 0,
})
