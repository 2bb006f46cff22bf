import {useEffect, useState} from 'react'
import {isBeautified} from '@/features/feed/draft/beauty-settings'
import type {ComposeMediaItem} from '@/features/feed/draft/compose-draft'
import type {MusicTrack} from '@/features/feed/draft/music-tracks'
import {renditionOf} from '@/features/feed/draft/renditions'

/**
 * The file that shows an item as it will be published, and the filter that still has to lie over it. A filter alone
 * shows at once in a photo, so no file is made for that.
 */
export function useRendition(
  {type, uri, filterId = 'original', beautySettings}: ComposeMediaItem,
  music?: MusicTrack,
): {uri: string; filterId?: string} {
  const needsFile = isBeautified(beautySettings) || (type === 'video' && (filterId !== 'original' || !!music))
  const look = JSON.stringify([{type, uri, filterId, beautySettings}, music])
  const [made, setMade] = useState<{look: string; uri: string}>()

  useEffect(() => {
    if (!needsFile) return
    const stop = new AbortController()
    const [item, track] = JSON.parse(look) as [ComposeMediaItem, MusicTrack | null]
    renditionOf(item, track ?? undefined, {signal: stop.signal}).then(
      (file) => setMade({look, uri: file}),
      (error: unknown) => !stop.signal.aborted && console.warn('[compose] not drawn', error),
    )
    return () => stop.abort()
  }, [look, needsFile])

  return needsFile && made?.look === look ? {uri: made.uri} : {uri, filterId}
}
