import {Asset} from 'expo-asset'
import {type CatalogueTrack, ownMusic, ownTrack} from '@/api/schema/music'
import {formatPlaybackTime} from '@/api/schema/values/duration-text'
import advertime from '@/assets/audio/activity-music/advertime.m4a'
import andJustLikeThat from '@/assets/audio/activity-music/and-just-like-that.m4a'
import beChillin from '@/assets/audio/activity-music/be-chillin.m4a'
import citySunshine from '@/assets/audio/activity-music/city-sunshine.m4a'
import fromPageToPractice from '@/assets/audio/activity-music/from-page-to-practice.m4a'
import happyWhistlingUkulele from '@/assets/audio/activity-music/happy-whistling-ukulele.m4a'
import inspiration from '@/assets/audio/activity-music/inspiration.m4a'
import inventingFlight from '@/assets/audio/activity-music/inventing-flight.m4a'
import lovelyPianoSong from '@/assets/audio/activity-music/lovely-piano-song.m4a'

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

const FOLDER = 'assets/audio/activity-music/'
const files: Record<string, number> = {
  advertime,
  'and-just-like-that': andJustLikeThat,
  'be-chillin': beChillin,
  'city-sunshine': citySunshine,
  'from-page-to-practice': fromPageToPractice,
  'happy-whistling-ukulele': happyWhistlingUkulele,
  inspiration,
  'inventing-flight': inventingFlight,
  'lovely-piano-song': lovelyPianoSong,
}

export const LOCAL_ACTIVITY_MUSIC: readonly MusicTrack[] = ownMusic.map(([name, title]) => ({
  ...ownTrack(name, title),
  duration: '1:00',
  url: FOLDER + name,
}))

/** Samples of a music site, as far as the app was built with their addresses. */
export const OPEN_MUSIC_TRACKS: readonly MusicTrack[] = sampleTracks(process.env.EXPO_PUBLIC_SAMPLE_MUSIC)

export function sampleTracks(addresses = ''): MusicTrack[] {
  const titles = [
    ['轻快日常', '6:13'],
    ['温柔晚风', '5:04'],
    ['城市漫步', '5:02'],
  ] as const
  const urls = addresses.split(/\s+/).filter((address) => URL.canParse(address))
  return titles.flatMap(([title, duration], index) => {
    const url = urls[index]
    if (!url) return []
    const {hostname} = new URL(url)
    const id = `${hostname}-${index + 1}`
    return [{id, title, artist: hostname, duration, url, license: '开放试听'}]
  })
}

export const FALLBACK_MUSIC_TRACKS: readonly MusicTrack[] = [...LOCAL_ACTIVITY_MUSIC, ...OPEN_MUSIC_TRACKS]

/** As the catalogue's tracks are listed. */
export function listedTrack(track: CatalogueTrack): MusicTrack {
  const {id, title, artist, duration, durationSeconds, license, licenseId, coverUrl, tags} = track
  const url = track.previewUrl ?? track.url ?? ''
  return {
    id,
    title,
    artist,
    duration: duration ?? (durationSeconds === undefined ? '--:--' : formatPlaybackTime(durationSeconds)),
    url,
    license,
    licenseId,
    coverUrl,
    tags,
  }
}

/** What a player takes. */
export const trackSource = ({url}: Pick<MusicTrack, 'url'>): number | string =>
  files[url.replace(FOLDER, '')] ?? url

/** The sound as a file or web address, for the darkroom and for an upload. */
export async function trackFile(track: Pick<MusicTrack, 'url'>): Promise<string> {
  const source = trackSource(track)
  if (typeof source === 'string') return source
  const {localUri, uri} = await Asset.fromModule(source).downloadAsync()
  return localUri ?? uri
}
