/** A phone app is served by no page, so its addresses must be whole. */
export const pageOrigin = (): string | undefined => undefined
