import {createQueue} from '@/platform/queue'
import {hearOtherTabs, isOtherTab, meetOtherTabs, TAB, takenLocks, tellOtherTabs} from './other-tabs.web'

type Content = string | Blob
/** `tab` wrote it last. */
type StoredFile = {content: Content; modifiedAt: number; tab?: string}

const STORE = 'files'
const WORKER_LIMIT_MS = 2000
const ROOT = `${location.origin}/device-files/`

/** All files, by address. The browser's database holds the same, and a worker answers it to pictures. */
const files = new Map<string, StoredFile>()
let database: IDBDatabase | undefined

const addressIn = (folder: string, path: string) =>
  ROOT + [folder, ...path.split('/').filter(Boolean)].map(encodeURIComponent).join('/')

export const documentFile = (path: string) => addressIn('document', path)
export const cacheFile = (path: string) => addressIn('cache', path)

export const isDeviceFile = (address: string) => address.startsWith(ROOT) || !/^https?:/i.test(address)

const readInTurn = createQueue()

export async function loadFiles() {
  if (database) return
  try {
    const opened = await openDatabase()
    const reading = readInTurn(() => readAll(opened))
    hearOtherTabs((addresses) =>
      readInTurn(() => Promise.all(addresses.map(readAgain))).catch((error: unknown) =>
        console.error('[files] older than in another tab', error),
      ),
    )
    await Promise.all([reading, meetOtherTabs()])
    const worker = startWorker().catch((error: unknown) => console.error('[files] without pictures', error))
    // Only a kept picture needs the worker. Some browsers never say that they won't run one.
    if (files.size)
      await Promise.race([worker, new Promise((resolve) => setTimeout(resolve, WORKER_LIMIT_MS))])
  } catch (error) {
    console.error('[files] kept in memory only', error)
  }
}

async function readAll(opened: IDBDatabase) {
  const store = opened.transaction(STORE).objectStore(STORE)
  const [addresses, stored] = await Promise.all([answerOf(store.getAllKeys()), answerOf(store.getAll())])
  addresses.forEach((address, index) => files.set(String(address), stored[index] as StoredFile))
  database = opened
}

const answerOf = <T>(request: IDBRequest<T>) =>
  new Promise<T>((resolve, reject) => {
    request.onsuccess = () => resolve(request.result)
    request.onerror = () => reject(request.error)
  })

function openDatabase() {
  const request = indexedDB.open('device-files', 1)
  request.onupgradeneeded = () => request.result.createObjectStore(STORE)
  return answerOf(request)
}

async function startWorker() {
  // A page that does not come from this machine or by HTTPS has no workers: its pictures show after all else.
  if (!navigator.serviceWorker) return console.warn('[files] pictures need localhost or HTTPS')
  const registered = navigator.serviceWorker.register('/device-files.js')
  // The page has its worker already. Registering again looks for a newer one, which can take seconds.
  if (navigator.serviceWorker.controller) return void registered.catch(() => {})
  await registered
  const {active} = await navigator.serviceWorker.ready
  const controlled = new Promise((resolve) =>
    navigator.serviceWorker.addEventListener('controllerchange', resolve, {once: true}),
  )
  active?.postMessage('claim')
  await controlled
}

/** The newest change of each file, while it is on its way or if it failed. */
const writes = new Map<string, Promise<void>>()
export async function filesSaved(address: string) {
  await Promise.all([...writes].filter(([file]) => isIn(file, address)).map(([, write]) => write))
}

const ASK_AGAIN_MS = 500

/** Two tabs that change one file at the same time would undo each other's work. */
export async function holdFile(address: string, onWanted: () => void): Promise<() => void> {
  if (!navigator.locks) return () => {}
  const channel = new BroadcastChannel(address)
  const ask = () => channel.postMessage('wanted')
  const asking = setInterval(ask, ASK_AGAIN_MS)
  ask()
  const letGo = await new Promise<() => void>((resolve, reject) => {
    const hold = () => new Promise<void>((end) => resolve(end))
    navigator.locks.request(address, hold).catch(reject)
  }).finally(() => clearInterval(asking))
  try {
    await readAgain(address)
  } catch (error) {
    channel.close()
    letGo()
    throw error
  }
  channel.onmessage = onWanted
  return () => {
    channel.close()
    // The next one reads what was written last.
    void filesSaved(address).then(letGo, letGo)
  }
}

export const isOpenElsewhere = async (address: string) => (await takenLocks()).includes(address)

export const isOtherTabs = (address: string) => isOtherTab(files.get(address)?.tab)

const listeners = new Map<string, () => void>()
/** Calls once another tab has changed a file, and its new content can be read here. Answers how to stop. */
export function onOtherTabs(address: string, listener: () => void) {
  listeners.set(address, listener)
  return () => void listeners.delete(address)
}

async function readAgain(address: string): Promise<void> {
  if (!database) return
  const store = database.transaction(STORE).objectStore(STORE)
  const newest = await answerOf(store.get(address) as IDBRequest<StoredFile | undefined>)
  const own = writes.get(address)
  // What could not be kept is in memory only.
  if (own)
    return own.then(
      () => readAgain(address),
      () => {},
    )
  if (newest) files.set(address, newest)
  else files.delete(address)
  listeners.get(address)?.()
}

const isIn = (file: string, address: string) => file === address || file.startsWith(`${address}/`)

/**
 * Changes memory and database together; a file without content goes. The transaction starts at once, so
 * whoever reads the database later waits for it.
 */
async function change(changes: [address: string, file?: StoredFile][]) {
  for (const [address, file] of changes) {
    if (file) files.set(address, {...file, tab: TAB})
    else files.delete(address)
  }
  if (!database) return
  const transaction = database.transaction(STORE, 'readwrite', {durability: 'strict'})
  const store = transaction.objectStore(STORE)
  for (const [address] of changes) {
    const file = files.get(address)
    if (file) store.put(file, address)
    else store.delete(address)
  }
  transaction.commit()
  await new Promise<void>((resolve, reject) => {
    transaction.oncomplete = () => resolve()
    transaction.onabort = () => reject(transaction.error)
  })
  tellOtherTabs(changes.map(([address]) => address))
}

/** For changes that nobody waits for here: `filesSaved` tells whether they were kept. */
function changeNow(...changes: Parameters<typeof change>[0]) {
  const write = change(changes)
  for (const [address] of changes) writes.set(address, write)
  write.then(
    () => {
      for (const [address] of changes) if (writes.get(address) === write) writes.delete(address)
    },
    (error: unknown) => console.error('[files] write failed', error),
  )
}

function stored(address: string) {
  const file = files.get(address)
  if (!file) throw new Error(`No such file: ${address}`)
  return file
}

const asBlob = (content: Content) => (typeof content === 'string' ? new Blob([content]) : content)

export function fileInfo(address: string) {
  const file = files.get(address)
  if (!file) return undefined
  const {content, modifiedAt} = file
  // Counting the bytes of a long text takes its time, and few ask.
  return {
    get size() {
      return asBlob(content).size
    },
    modifiedAt,
  }
}

export const fileSize = async (address: string) => (await readBlob(address)).size

export function readText(address: string) {
  const {content} = stored(address)
  if (typeof content !== 'string') throw new Error(`Not written as text: ${address}`)
  return content
}

export async function readBytes(address: string, start = 0, end = Infinity) {
  const blob = await readBlob(address)
  return new Uint8Array(await blob.slice(start, Math.min(end, blob.size)).arrayBuffer())
}

/** One of our files, a picked one or a web address. */
export async function readBlob(address: string, signal?: AbortSignal): Promise<Blob> {
  if (address.startsWith(ROOT)) return asBlob(stored(address).content)
  const answer = await fetch(address, {signal})
  if (!answer.ok) throw new Error(`Download failed with ${answer.status}`)
  return answer.blob()
}

export function writeFile(address: string, content: string | Uint8Array) {
  const kept = typeof content === 'string' ? content : new Blob([new Uint8Array(content)])
  changeNow([address, {content: kept, modifiedAt: Date.now()}])
}

/** The browser's database keeps a file as a whole or not at all. */
export const replaceFile: (address: string, text: string) => void = writeFile

export function moveFile(from: string, to: string) {
  changeNow([from], [to, stored(from)])
}

export async function copyFile(from: string, to: string, signal?: AbortSignal) {
  const content = files.get(from)?.content ?? (await readBlob(from, signal))
  await change([[to, {content, modifiedAt: Date.now()}]])
}

export function deleteFile(address: string) {
  const gone = [...files.keys()].filter((known) => isIn(known, address))
  if (gone.length) changeNow(...gone.map((known): [string] => [known]))
}

export function listFolder(address: string): string[] {
  const inside = [...files.keys()].filter((known) => known.startsWith(`${address}/`))
  const names = inside.map((known) => known.slice(address.length + 1).split('/')[0] ?? '')
  return [...new Set(names)].map(decodeURIComponent)
}
