/** The origin that served the app: addresses given as a path stand for it. */
export const pageOrigin = (): string | undefined => location.origin
