/** Files are stored under a path and travel as whole addresses, so the server may move to another port. */
const STORED_FILE = /^\/media\/[\w./-]+$/

/** The fields that hold files are named alike. What somebody writes elsewhere stays as it is. */
const FILE_FIELD = /(url|uri|assetId)s?$/i

/** Where the media rooms are. It travels as a `serverUrl`, which is a whole address too. */
export const MEDIA_ROOMS = '/ws/room'

/** Changes the addresses in a field that holds one file or several. */
function inFileField(key: string, value: unknown, change: (address: string) => string): unknown {
  if (!FILE_FIELD.test(key)) return value
  const changed = (item: unknown) => (typeof item === 'string' ? change(item) : item)
  return Array.isArray(value) ? value.map(changed) : changed(value)
}

export const writeJson = (data: unknown, origin: string) =>
  JSON.stringify(data, (key, value: unknown) => {
    if (key === 'serverUrl' && value === MEDIA_ROOMS) return origin.replace(/^http/, 'ws') + value
    return inFileField(key, value, (address) => (STORED_FILE.test(address) ? origin + address : address))
  })

export const readJson = (text: string, origin: string): unknown =>
  JSON.parse(text, (key, value: unknown) =>
    inFileField(key, value, (address) => {
      const path = address.startsWith(origin) ? address.slice(origin.length) : ''
      return STORED_FILE.test(path) ? path : address
    }),
  )
