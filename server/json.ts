import {refuse} from './refusal'

/** Files are stored under a path and travel as whole addresses, so the server may move to another port. */
export const STORED_FILE = /^\/media\/[\w./-]{1,200}$/

/** The fields that hold files are named alike. What somebody writes elsewhere stays as it is. */
const FILE_FIELD = /(url|uri|assetId)s?$/i

/** A stored file as a phone kept it, which may have reached this server under another address. */
const KEPT_ADDRESS = /^https?:\/\/[^/]+(?=\/media\/)/i

/** Everybody who looks at a list loads all that somebody has written into it. */
const LONGEST_TEXT = 10_000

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

/** Pictures and films lie here or nowhere: another machine would learn who looks at them. */
export const readJson = (text: string): unknown =>
  JSON.parse(text, (key, value: unknown) => {
    if (typeof value === 'string' && value.length > LONGEST_TEXT)
      refuse(400, '有一段文字太长了，请缩短后再提交。')
    const sent = inFiles(key, value, stored)
    if (/urls?$/i.test(key) && [sent].flat().some((file) => file && !STORED_FILE.test(String(file))))
      refuse(400, '图片或视频还没有上传成功，请重试。')
    return sent
  })

function stored(address: string) {
  const path = address.replace(KEPT_ADDRESS, '')
  return STORED_FILE.test(path) ? path : address
}
