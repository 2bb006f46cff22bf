import type {Account} from '@/server/accounts/accounts'

/** In characters: as much as a weak signal brings within seconds, and hundreds of usual posts. */
const LONGEST_SHARE = 100_000

/**
 * For lists that everybody loads: one person can neither fill them nor make them too long for the others. What comes
 * first counts. Who wrote something always finds it.
 */
export function inFairShares<Item>(items: Item[], ownerOf: (item: Item) => string, reader: Account) {
  const taken = new Map<string, number>()
  return items.filter((item) => {
    const owner = ownerOf(item)
    if (owner === reader.id) return true
    const before = taken.get(owner) ?? 0
    if (before >= LONGEST_SHARE) return false
    taken.set(owner, before + JSON.stringify(item).length)
    return true
  })
}
