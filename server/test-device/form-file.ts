/*
 * Works on a private copy in the cache, so `size` and the bytes of later `field` calls agree even
 * if the source changes; `close` deletes that copy.
 */
import {cacheFile, copyFile, deleteFile, fileInfo, readBytes} from './files'

type Field = {name: string; type: string}

export async function openFormFile(address: string, signal: AbortSignal) {
  const copy = cacheFile(`sending-${Math.random()}`)
  await copyFile(address, copy, signal)
  const size = fileInfo(copy)?.size ?? 0
  return {
    size,
    field: async ({name, type}: Field, start = 0, end = size) =>
      new File([new Uint8Array(await readBytes(copy, start, end))], name, {type}),
    close: () => deleteFile(copy),
  }
}
