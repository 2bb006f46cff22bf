import {readBlob} from './files.web'

/** What a server calls a file of which it knows nothing. */
const ANYTHING = 'application/octet-stream'

type Field = {name: string; type: string}

export async function openFormFile(address: string, signal: AbortSignal) {
  const blob = await readBlob(address, signal)
  return {
    size: blob.size,
    async field({name, type}: Field, start = 0, end = blob.size) {
      // A recording comes in the browser's own container, whatever a phone would have made.
      const [own] = blob.type.split(';')
      return new File([blob.slice(start, end)], name, {type: own && own !== ANYTHING ? own : type})
    },
    close: () => {},
  }
}
