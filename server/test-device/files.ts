/** The files of the device that the tests play. */
const files = new Map<string, {content: Buffer; modifiedAt: number}>()

export const documentFile = (path: string) => `file:///document/${path}`
export const cacheFile = (path: string) => `file:///cache/${path}`
/**
 * Whatever doesn't start with http: or https:, in any letter case, counts as a file of the device,
 * even a bare path.
 */
export const isDeviceFile = (address: string) => !/^https?:/i.test(address)
export const loadFiles = async () => {}
export const filesSaved = async (_address: string) => {}
export const isOtherTabs = (_address: string) => false
export const onOtherTabs = (_address: string, _listener: () => void) => () => {}
export const holdFile = async (_address: string, _onWanted: () => void) => () => {}

export function fileInfo(address: string) {
  const file = files.get(address)
  return file && {size: file.content.length, modifiedAt: file.modifiedAt}
}

function read(address: string) {
  const file = files.get(address)
  if (!file) throw new Error(`No such file: ${address}`)
  return file.content
}
export const readText = (address: string) => read(address).toString()
/**
 * `end` is exclusive, as in subarray, and leaving out both bounds gives the whole file. The new
 * Uint8Array is a copy, so a caller that changes it leaves the stored file alone.
 */
export const readBytes = async (address: string, start?: number, end?: number) =>
  new Uint8Array(read(address).subarray(start, end))

export const writeFile = (address: string, content: string | Uint8Array) =>
  void files.set(address, {content: Buffer.from(content as string), modifiedAt: Date.now()})
export const replaceFile = writeFile

export function moveFile(from: string, to: string) {
  writeFile(to, read(from))
  files.delete(from)
}

export async function copyFile(from: string, to: string, signal?: AbortSignal) {
  if (!/^https?:/.test(from)) return writeFile(to, read(from))
  const answer = await fetch(from, {signal})
  // Thrown before anything is written, so a refused download leaves an earlier file at `to` as it
  // was.
  if (!answer.ok) throw new Error(`Download failed with ${answer.status}`)
  writeFile(to, new Uint8Array(await answer.arrayBuffer()))
}

export function deleteFile(address: string) {
  // The slash keeps neighbours apart: deleting `a` takes `a` and `a/b`, but not `ab`.
  for (const known of files.keys())
    if (known === address || known.startsWith(`${address}/`)) files.delete(known)
}

export function listFolder(address: string) {
  const inside = [...files.keys()].filter((known) => known.startsWith(`${address}/`))
  // Files deeper down show up as their first folder, once: `a/x/1` and `a/x/2` under `a` give
  // `['x']`.
  return [...new Set(inside.map((known) => known.slice(address.length + 1).split('/')[0] ?? ''))]
}
