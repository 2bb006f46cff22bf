/** Whoever opens a card has its record at once. It is asked for all the same: a list may be old. */
export const fromList = <Item>(find: () => Item | undefined) => ({
  initialData: find,
  initialDataUpdatedAt: 0,
})
