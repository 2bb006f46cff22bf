let origin: string | undefined

export const pageOrigin = () => origin
/** The app's addresses are paths, as in the browser; the server under test is the page's origin. */
export const setPageOrigin = (address: string) => void (origin = address)
