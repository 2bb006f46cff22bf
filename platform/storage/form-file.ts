import {File} from 'expo-file-system'
import {cacheFile, copyFile, deleteFile, fileInfo, readBytes, writeFile} from './files'

const PIECE_BYTES = 4 * 1024 * 1024

type Field = {name: string; type: string}

/**
 * Opens a file of any address for sending. `field` answers what a form takes as the file, or as a slice of it;
 * `close` deletes what had to be written for that.
 */
export async function openFormFile(address: string, signal: AbortSignal) {
  const folder = cacheFile(`sending-${Date.now()}-${Math.random().toString(36).slice(2)}`)
  const part = `${folder}/part`
  const isRemote = /^https?:/i.test(address)
  const source = isRemote ? `${folder}/whole` : address
  if (isRemote) await copyFile(address, source, signal)
  const size = fileInfo(source)?.size
  if (size === undefined) throw new Error('文件已不存在，请重新选择。')

  /** A phone's form reads whole files only, so a slice becomes a file of its own. */
  async function writePart(start: number, end: number) {
    writeFile(part, '')
    // A cancelled signal is reported by the request that follows.
    for (let at = start; at < end && !signal.aborted; at += PIECE_BYTES) {
      new File(part).write(await readBytes(source, at, Math.min(at + PIECE_BYTES, end)), {append: true})
      await new Promise((resolve) => setTimeout(resolve))
    }
  }

  return {
    size,
    async field({name, type}: Field, start = 0, end = size) {
      const isWhole = start === 0 && end === size
      if (!isWhole) await writePart(start, end)
      return {uri: isWhole ? source : part, name, type} as unknown as Blob
    },
    close: () => deleteFile(folder),
  }
}
