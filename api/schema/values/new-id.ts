/** A name that nothing else has had, on any device: two messages of one moment are two messages. */
export const newId = (start: string) => `${start}-${Date.now()}-${Math.random().toString(36).slice(2)}`
