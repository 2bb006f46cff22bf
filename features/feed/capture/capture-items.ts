import type {ComposeMediaItem} from '@/features/feed/draft/compose-draft'
import {OPEN_MUSIC_TRACKS, type MusicTrack} from '@/features/feed/draft/music-tracks'
import type {Taken} from '@/features/media/take/use-shutter'
import type {Media} from '@/platform/camera/media'

/** What leads to the camera. Lists join one entry for each photo or film with a "|". */
export type CaptureParams = {
  type?: string
  /** A post that is published already, which the media are for. */
  editId?: string
  /** One that did not get published. */
  copy?: string
  mediaUri?: string | string[]
  mediaItemTypes?: string | string[]
  mediaPairedVideoUri?: string | string[]
  mediaDuration?: string
  musicId?: string
  musicTitle?: string
  musicArtist?: string
  musicUrl?: string
  musicLicense?: string
}

let count = 0
const newId = () => `capture-${Date.now()}-${count++}`

const entriesOf = (list: string | string[] = []) => [list].flat().flatMap((part) => part.split('|'))
const typeOf = (name?: string) => (name === 'live' || name === 'video' ? name : 'image')

/** What was chosen in the phone's album. */
export function itemsIn(params: CaptureParams): ComposeMediaItem[] {
  const types = entriesOf(params.mediaItemTypes ?? params.type).filter(Boolean)
  const films = entriesOf(params.mediaPairedVideoUri)
  return entriesOf(params.mediaUri)
    .filter(Boolean)
    .map((uri, index) => {
      const type = typeOf(types[index])
      return {
        id: newId(),
        type,
        uri,
        ...(type === 'live' && films[index] && {pairedVideoUri: films[index]}),
        ...(type === 'video' && {duration: Number(params.mediaDuration) || undefined}),
      }
    })
}

export const itemOf = ({type, uri, durationMs}: Taken | Media): ComposeMediaItem => ({
  id: newId(),
  type: type === 'video' ? 'video' : 'image',
  uri,
  duration: durationMs,
})

/** The music of a film that somebody wants to film to, too. Otherwise the first sample, where there is any. */
export function musicIn({
  musicId,
  musicTitle,
  musicArtist,
  musicUrl,
  musicLicense,
}: CaptureParams): MusicTrack | undefined {
  if (!musicId || !musicUrl) return OPEN_MUSIC_TRACKS[0]
  return {
    id: musicId,
    title: musicTitle || '配乐',
    artist: musicArtist ?? '',
    url: musicUrl,
    license: musicLicense ?? '',
    duration: '',
  }
}
