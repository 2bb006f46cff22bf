/*
 * Reads the whole address into one blob, from which `field` cuts form files by byte range, end
 * excluded.
 */
import {readBlob} from './files.web'

type Field = {name: string; type: string}

export async function openFormFile(address: string, signal: AbortSignal) {
  const blob = await readBlob(address, signal)
  return {
    size: blob.size,
    field: async ({name, type}: Field, start = 0, end = blob.size) =>
      new File([blob.slice(start, end)], name, {type}),
    close: () => {},
  }
}
