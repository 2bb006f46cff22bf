/** Files are stored under a path and travel as whole addresses, so the server may move to another port. */
const STORED_FILE = /^\/media\/[\w./-]+$/

/** Where the media rooms are. It travels as a `serverUrl`, which is a whole address too. */
export const MEDIA_ROOMS = '/ws/room'

export const writeJson = (data: unknown, origin: string) =>
  JSON.stringify(data, (key, value: unknown) => {
    if (key === 'serverUrl' && value === MEDIA_ROOMS) return origin.replace(/^http/, 'ws') + value
    return typeof value === 'string' && STORED_FILE.test(value) ? origin + value : value
  })

export const readJson = (text: string, origin: string): unknown =>
  JSON.parse(text, (_, value: unknown) => {
    const path = typeof value === 'string' && value.startsWith(origin) ? value.slice(origin.length) : ''
    return STORED_FILE.test(path) ? path : value
  })
