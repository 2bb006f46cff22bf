export const KEY_HEADER = 'Idempotency-Key'

/** The server answers the same key with what it made the first time. */
export const onceFor = (key?: string) => (key ? {headers: {[KEY_HEADER]: key}} : {})
