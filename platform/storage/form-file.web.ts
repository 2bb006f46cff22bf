import {readBlob} from './files.web'

type Field = {name: string; type: string}

export async function openFormFile(address: string, signal: AbortSignal) {
  const blob = await readBlob(address, signal)
  return {
    size: blob.size,
    field: async ({name, type}: Field, start = 0, end = blob.size) =>
      // A recording comes in the browser's own container, whatever a phone would have made.
      new File([blob.slice(start, end)], name, {type: blob.type.split(';')[0] || type}),
    close: () => {},
  }
}
