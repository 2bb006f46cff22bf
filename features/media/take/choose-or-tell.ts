import {chooseMedia, discardMedia} from '@/platform/camera/media'
import {showDialog} from '@/shell/windows/dialog'

/** Lets the person choose some photos or films, and tells when there were too many of them. */
export async function chooseOrTell(types: Parameters<typeof chooseMedia>[0], limit: number) {
  const chosen = await chooseMedia(types, limit)
  const leftOut = chosen.splice(limit)
  if (!leftOut.length) return chosen
  for (const {uri} of leftOut) discardMedia(uri)
  showDialog(`一次最多选 ${limit} 个`, `前 ${limit} 个已经加入，还有 ${leftOut.length} 个没有加入。`)
  return chosen
}
