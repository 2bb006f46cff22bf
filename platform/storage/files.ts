import {requireOptionalNativeModule} from 'expo'
import {Directory, File, FileMode, Paths} from 'expo-file-system'

type Replacing = {replaceFile(address: string, text: string): void}
const native = requireOptionalNativeModule<Replacing>('TolvaneNative')

/**
 * The device's files. Each is named by its address, which pictures and players load as it is. Documents stay
 * until they are deleted; the system may clear the cache while the app is closed.
 */
export const documentFile = (path: string) => new File(Paths.document, path).uri
export const cacheFile = (path: string) => new File(Paths.cache, path).uri

/** Whether an address leads to something that only this device can open, be it the app's own or a picked file. */
export const isDeviceFile = (address: string) => !/^https?:/i.test(address)

const DAY_MS = 24 * 60 * 60 * 1000
/** Where the phone's pickers and cameras put their copies, and where new pictures are made from them. */
const COPIES = [
  'Audio',
  'Camera',
  'darkroom',
  'DocumentPicker',
  'ImageManipulator',
  'ImagePicker',
  'VideoThumbnails',
]
/** A draft that was open when the phone ended the app still shows them. */
const LONGEST_COPY_MS = 30 * DAY_MS

/** Must have ended before the first file is touched. Deletes what an app that was ended at work has left behind. */
export async function loadFiles() {
  try {
    for (const name of listFolder(Paths.cache.uri)) {
      const began = /^(?:film|sending)-(\d{13})-/.exec(name)?.[1]
      if (began && Number(began) < Date.now() - DAY_MS) deleteFile(cacheFile(name))
    }
    for (const folder of COPIES.map(cacheFile))
      for (const address of listFolder(folder).map((name) => `${folder}/${name}`)) {
        const copy = fileInfo(address)
        if (copy && copy.modifiedAt < Date.now() - LONGEST_COPY_MS) deleteFile(address)
      }
  } catch (error) {
    // The app starts all the same.
    console.warn('[files] old ones stay', error)
  }
}

/** Called after changing a file, or what lies in a folder: ends when that survives a crash, fails when it can't. */
export async function filesSaved(_address: string) {}

/**
 * Waits until nobody else writes a file, and reads its newest content. Whoever wants it next is told by `onWanted`,
 * and gets it once the answer of this was called. A phone has only one of us.
 */
export async function holdFile(_address: string, _onWanted: () => void): Promise<() => void> {
  return () => {}
}

/** Whether somebody writes a file who would lose it to `holdFile`. */
export const isOpenElsewhere = async (_address: string) => false

/** Whether another tab of the browser wrote a file last, and may be at work on it. A phone has only one of us. */
export const isOtherTabs = (_address: string) => false

/** Calls once another tab has changed a file. Answers how to stop. */
export const onOtherTabs = (_address: string, _listener: () => void) => () => {}

/** Nothing for a file that does not exist. Times are milliseconds since 1970. */
export function fileInfo(address: string): {size: number; modifiedAt: number} | undefined {
  const file = new File(address)
  return file.exists ? {size: file.size, modifiedAt: file.lastModified ?? 0} : undefined
}

/** Also of a picked file. */
export const fileSize = async (address: string) => new File(address).size

export const readText = (address: string) => new File(address).textSync()

/** A start below zero counts from the end. */
export async function readBytes(address: string, start = 0, end = Infinity): Promise<Uint8Array> {
  const file = new File(address)
  const from = start < 0 ? Math.max(0, file.size + start) : start
  const handle = file.open(FileMode.ReadOnly)
  try {
    handle.offset = from
    return handle.readBytes(Math.max(0, Math.min(end, file.size) - from))
  } finally {
    handle.close()
  }
}

/** Replaces the whole file, and makes its folder when there is none yet. */
export function writeFile(address: string, content: string | Uint8Array) {
  fileIn(address).write(content)
}

/** Replaces a text in one step: a crash leaves the old one or the new one. */
export function replaceFile(address: string, text: string) {
  try {
    native!.replaceFile(address, text)
  } catch (cause) {
    throw new Error('文件保存失败，请检查设备存储空间。', {cause})
  }
}

/** Takes the place of a file that is there already. */
export function moveFile(from: string, to: string) {
  new File(from).moveSync(fileIn(to), {overwrite: true})
}

/** The source may also be a picked file or a web address. A copy that fails leaves the old file as it was. */
export async function copyFile(from: string, to: string, signal?: AbortSignal) {
  const target = fileIn(to)
  const arriving = new File(`${to}.part`)
  try {
    if (/^https?:/i.test(from)) await File.downloadFileAsync(from, arriving, {idempotent: true, signal})
    else await new File(from).copy(arriving, {overwrite: true})
    arriving.moveSync(target, {overwrite: true})
  } finally {
    deleteFile(`${to}.part`)
  }
}

/** Deletes a file, or a folder with everything in it. What is not there is no failure. */
export function deleteFile(address: string) {
  const {exists, isDirectory} = Paths.info(address)
  if (exists) (isDirectory ? new Directory(address) : new File(address)).delete()
}

/** The names of the files and folders that lie directly in a folder. */
export function listFolder(address: string): string[] {
  const folder = new Directory(address)
  return folder.exists ? folder.list().map(({name}) => name) : []
}

function fileIn(address: string) {
  const file = new File(address)
  file.parentDirectory.create({intermediates: true, idempotent: true})
  return file
}
