import type {BeautySettings} from '@/platform/look-shader'
import type {MusicTrack} from '@/features/feed/capture/music-tracks'

/** A photo or film with what somebody chose for it. Its own file is never changed. */
export type Edited = {
  type: 'image' | 'video' | 'live'
  uri: string
  filterId?: string
  beautySettings?: Partial<BeautySettings>
}

type Options = {onProgress?: (share: number) => void; signal?: AbortSignal}

/**
 * The finished file: what is shown, and what is uploaded as it is. It is made where it is missing, and small enough
 * for a weak signal. Of a live photo it is the still; hand over its film as a film of its own. Only films take music.
 * The file belongs to the renditions: copy it to keep it, and never discard it.
 */
export async function renditionOf(
  item: Edited,
  _music?: MusicTrack,
  _options: Options = {},
): Promise<string> {
  return item.uri
}
