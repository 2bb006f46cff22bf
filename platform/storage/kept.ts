import {copyFile, fileInfo, isDeviceFile, readText, replaceFile} from '@/platform/storage/files'

/** What this device keeps as one JSON file. One that can't be read counts as none, and stays as it is. */
export function readKept<Content>(
  address: string,
  check: (content: unknown) => Content,
): Content | undefined {
  try {
    return fileInfo(address) ? check(JSON.parse(readText(address))) : undefined
  } catch (error) {
    console.warn('[files] not read', error)
    return undefined
  }
}

/** Answers whether it could be written. What a full device can't keep is there until the app closes. */
export function writeKept(address: string, content: unknown, write = replaceFile): boolean {
  try {
    write(address, JSON.stringify(content))
    return true
  } catch (error) {
    console.warn('[files] not kept', error)
    return false
  }
}

/** Where `keepCopy` puts a file: an address without an ending gets that of the file. */
export const addressOfCopy = (uri: string, address: string, unknownEnding = '') =>
  address + (/\.\w{2,4}$/.exec(uri)?.[0] ?? unknownEnding)

/**
 * A chosen file may be gone tomorrow: copies it to an address without an ending, and answers where it lies. What
 * everybody can read stays where it is.
 */
export async function keepCopy(uri: string, address: string, unknownEnding = ''): Promise<string> {
  if (!isDeviceFile(uri)) return uri
  const copy = addressOfCopy(uri, address, unknownEnding)
  await copyFile(uri, copy)
  return copy
}
