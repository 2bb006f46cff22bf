/** Names what a press has sent. Whoever knows the key counts it once, however often it comes. */
export const KEY_HEADER = 'Idempotency-Key'

/** Some things carry their key among their fields. */
export function keyAmong(fields: unknown) {
  const {requestKey, mutationId} = (fields ?? {}) as Record<string, unknown>
  const key = requestKey ?? mutationId
  return typeof key === 'string' ? key : undefined
}

/**
 * Stands on each answer of a server that keeps the keys of all changes. Others know those of a few things alone, and
 * count everything else as often as it comes.
 */
export const KEYS_KEPT_HEADER = 'Idempotency-Keys-Kept'
