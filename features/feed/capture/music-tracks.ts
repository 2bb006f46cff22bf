/** A track as people choose it, and as it is kept with a post. */
export type MusicTrack = {
  id: string
  title: string
  artist: string
  /** Minutes and seconds. */
  duration: string
  /** A web address, or the path of a file that lies in the app: see `trackFile`. */
  url: string
  license: string
  licenseId?: string
  coverUrl?: string
  tags?: string[]
}

/** The track's sound as a file or web address that players and the darkroom read. */
export async function trackFile({url}: Pick<MusicTrack, 'url'>): Promise<string> {
  return url
}
