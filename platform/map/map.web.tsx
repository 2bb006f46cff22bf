import type {FoundAddress, FoundPlace} from './map'

export {DrawnMap as MapArea} from './drawn-map'

/** The server's own places are all that there is to find. */
export const searchPlaces = async (): Promise<FoundPlace[]> => []
export const readAddress = async (): Promise<FoundAddress | undefined> => undefined
