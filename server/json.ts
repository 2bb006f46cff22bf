import {refuse} from './refusal'

/** Files are stored under a path and travel as whole addresses, so the server may move to another port. */
const STORED_FILE = /^\/media\/[\w./-]+$/

/** The fields that hold files are named alike. What somebody writes elsewhere stays as it is. */
const FILE_FIELD = /(url|uri|assetId)s?$/i

/** What only the sender's own device can open. */
const DEVICE_FILE = /^(file|blob|content|data):/i

/** Where the media rooms are. It travels as a `serverUrl`, which is a whole address too. */
export const MEDIA_ROOMS = '/ws/room'

/** How the app reaches this server. A proxy in front of it may speak HTTPS for it. */
export const originOf = (address: string, protocol: string | string[] | undefined) =>
  new URL(address).origin.replace(/^http:/, protocol === 'https' ? 'https:' : 'http:')

type Change = (address: string) => string

/** Goes through a field with one file or several. The name comes last, since a long list has so many. */
function inFiles(key: string, value: unknown, change: Change): unknown {
  if (typeof value === 'string') {
    const changed = change(value)
    return changed !== value && FILE_FIELD.test(key) ? changed : value
  }
  if (!Array.isArray(value) || !FILE_FIELD.test(key)) return value
  return value.map((item: unknown) => (typeof item === 'string' ? change(item) : item))
}

export function writeJson(data: unknown, origin: string) {
  const whole: Change = (text) => (STORED_FILE.test(text) ? origin + text : text)
  return JSON.stringify(data, (key, value: unknown) =>
    key === 'serverUrl' && value === MEDIA_ROOMS
      ? origin.replace(/^http/, 'ws') + value
      : inFiles(key, value, whole),
  )
}

export function readJson(text: string, origin: string): unknown {
  const stored: Change = (address) => {
    const path = address.startsWith(origin) ? address.slice(origin.length) : ''
    return STORED_FILE.test(path) ? path : address
  }
  return JSON.parse(text, (key, value: unknown) => {
    if (/urls?$/i.test(key) && [value].flat().some((address) => DEVICE_FILE.test(String(address))))
      refuse(400, '图片或视频还没有上传成功，请重试。')
    return inFiles(key, value, stored)
  })
}
