/*
 * Takes in uploaded files, keeps them in one folder under the data directory and serves them back
 * by address. A file comes either whole in one request, or in numbered parts between a call that
 * begins the upload and one that completes it. Both ways write to a `.part` file, and `finish`
 * renames it once everything has arrived, so half a file does not get a lasting name. The
 * `uploads` records carry a resumable upload from one request to the next, and a scheduled job
 * removes them after a day.
 */
import {randomUUID} from 'node:crypto'
import {existsSync, mkdirSync, readdirSync, renameSync, rmSync} from 'node:fs'
import path from 'node:path'
import {z} from 'zod'
import {UPLOAD_PART_BYTES} from '@/api/schema/media'
import {DAY_MS} from '@/api/schema/values/times'
import type {Account} from '@/server/accounts/accounts'
import {refuse} from '@/server/refusal'
import type {Server} from '@/server/server'
import {staticFiles} from '@/server/static-files'
import {LARGEST_FILE, receiveFile} from './receive-file'
import {makeSmallCopy} from './small-copy'
import {transcribe} from './transcribe'

/** What is served as what. Everything else is only there to be saved: no upload may run as a page of ours. */
const servedTypes: Record<string, string> = {
  jpg: 'image/jpeg',
  png: 'image/png',
  webp: 'image/webp',
  gif: 'image/gif',
  heic: 'image/heic',
  mp4: 'video/mp4',
  mov: 'video/quicktime',
  webm: 'video/webm',
  m4a: 'audio/mp4',
  mp3: 'audio/mpeg',
  aac: 'audio/aac',
  wav: 'audio/wav',
  weba: 'audio/webm',
  pdf: 'application/pdf',
}
/**
 * Stands for every ending that `servedTypes` lacks, and is also what `uploadedFiles` checks to
 * choose between showing and saving.
 */
const SAVED_ONLY = 'application/octet-stream'
/**
 * Asked before `servedTypes`, so that a second spelling of a type still gets a known ending:
 * `image/jpg` becomes `jpg`, though only `image/jpeg` is listed there.
 */
const otherNames: Record<string, string> = {
  'image/jpg': 'jpg',
  'image/heif': 'heic',
  'audio/m4a': 'm4a',
  'audio/x-m4a': 'm4a',
  'audio/mp3': 'mp3',
  'audio/x-wav': 'wav',
}

/** A saved file keeps its own ending, by which a phone knows what opens it. */
const extensionOf = (type: string, own = '') =>
  otherNames[type] ??
  Object.keys(servedTypes).find((known) => servedTypes[known] === type) ??
  (own && !servedTypes[own] ? own : 'bin')

const folderOf = ({dataDir}: Server['settings']) => path.resolve(dataDir, 'uploads')

/** Where an upload lies that a record names. Nothing for an address elsewhere. */
export function uploadedFile(settings: Server['settings'], address: string) {
  // One name with one dot and no slash may follow the folder. `/media/uploads/a-1.jpg` gives
  // `a-1.jpg`, while `/media/uploads/../a.jpg` gives nothing and cannot lead out of the folder.
  const [, name] = /^\/media\/uploads\/([\w-]+\.\w+)$/.exec(address) ?? []
  return name && path.join(folderOf(settings), name)
}

/** The uploaded files, with byte ranges for players. */
export const uploadedFiles = (settings: Server['settings']) =>
  staticFiles(folderOf(settings), {
    under: '/media/uploads',
    onFound: (file, context) => {
      const type = servedTypes[path.extname(file).slice(1)] ?? SAVED_ONLY
      context.header('Content-Type', type)
      // Without it a browser may judge by the bytes and treat a saved file as a page.
      context.header('X-Content-Type-Options', 'nosniff')
      // Phones may keep a file for a year without asking again, so its bytes must not be changed
      // under the same name.
      context.header('Cache-Control', 'public, max-age=31536000, immutable')
      const purpose = type === SAVED_ONLY ? 'attachment' : 'inline'
      // Whoever saves a file wants it under the name that its sender knows.
      const name = encodeURIComponent(context.req.query('name') ?? '').replace(/['()*]/g, '')
      // `encodeURIComponent` leaves quotes, brackets and stars as they are, but this form of the
      // header does not allow them bare, so they have been dropped by now.
      context.header('Content-Disposition', name ? `${purpose}; filename*=UTF-8''${name}` : purpose)
    },
  })

/**
 * Checks both the query that begins an upload and the stored record. The totals are coerced
 * because a query holds text. `parts` lists the indexes that have arrived, counted from 0.
 */
const resumableSchema = z.object({
  id: z.string(),
  userId: z.string(),
  totalParts: z.coerce.number().int().positive(),
  totalSize: z.coerce.number().int().positive().max(LARGEST_FILE, '文件太大了，请选小一些的。'),
  mediaType: z.string(),
  parts: z.array(z.number()),
  /** The finished file. */
  name: z.string().optional(),
})

export function mediaRoutes({on, records, schedule, settings}: Server) {
  const folder = folderOf(settings)
  mkdirSync(folder, {recursive: true})
  const uploads = records.collection('uploads', resumableSchema)
  // The id in front of `.part` is looked up among the records at the start: parts of a resumable
  // upload outlive a restart, the rest of a single request does not.
  const partial = (id: string) => path.join(folder, `${id}.part`)
  // What was arriving when the server was killed.
  for (const name of readdirSync(folder))
    if (name.endsWith('.part') && !uploads.get(path.parse(name).name)) rmSync(path.join(folder, name))

  // The name follows from the id and the type, so a second call with the same type finds the file
  // of the first. `text/html` with the ending `html` stays `html`, but an unknown type that claims
  // `jpg` becomes `bin`. Nobody waits for the small copy.
  function finish(id: string, type: string, extension?: string) {
    const name = `${id}.${extensionOf(type, extension)}`
    const file = path.join(folder, name)
    // Named already, where the server was killed or the disk was full before its record was kept.
    if (!existsSync(file)) renameSync(partial(id), file)
    void makeSmallCopy(file)
    return name
  }
  const answer = (name: string) => ({
    url: `/media/uploads/${name}`,
    mediaType: /^(image|video|audio)/.exec(servedTypes[path.extname(name).slice(1)] ?? '')?.[0] ?? 'file',
  })

  async function receive(request: Request) {
    const id = randomUUID()
    try {
      const {type, extension} = await receiveFile(request, partial(id))
      return finish(id, type, extension)
    } finally {
      // After a success the file has been renamed and nothing is left to remove, which `force`
      // allows. After a failure this clears the half-written one.
      rmSync(partial(id), {force: true})
    }
  }

  on.raw('post', '/media/uploads', async (context) => {
    on.userOf(context)
    return answer(await receive(context.req.raw))
  })

  on.raw('post', '/audio/transcriptions', async (context) => {
    const user = on.userOf(context)
    const {transcriber} = settings
    if (!transcriber) {
      // A phone that is still sending would take the answer for a broken connection.
      await context.req.raw.body?.pipeTo(new WritableStream())
      refuse(400, '这台服务器还不能把语音转成文字，请直接输入文字。')
    }
    const name = await receive(context.req.raw)
    const text = await transcribe(user.id, transcriber, path.join(folder, name), context.req.raw.signal)
    const {url} = answer(name)
    return {assetId: url, audioUri: url, text}
  })

  on.post('/media/uploads/resumable', ({user, query}) => {
    const wanted = resumableSchema.parse({...query, id: randomUUID(), userId: user.id, parts: []})
    // With parts of 1 MiB, a file of 1048579 bytes has to come in 2 parts.
    if (wanted.totalParts !== Math.ceil(wanted.totalSize / UPLOAD_PART_BYTES))
      refuse(400, '文件的大小和分段数对不上，请重新选择文件。')
    // An unfinished upload of the same person, size and type is taken up again, and its `parts`
    // tell the phone what it need not send.
    const [begun] = uploads.newest(
      ({userId, totalSize, mediaType, name}) =>
        !name && userId === user.id && totalSize === wanted.totalSize && mediaType === wanted.mediaType,
    )
    const upload = begun ?? uploads.put(wanted)
    schedule.add('unfinished-upload', upload.id, Date.now() + DAY_MS)
    return {uploadId: upload.id, totalParts: upload.totalParts, uploadedParts: upload.parts}
  })

  // An unknown id and somebody else's get the same answer.
  function uploadOf(user: Account, id: string) {
    const upload = uploads.get(id)
    if (upload?.userId !== user.id) refuse(404, '这次上传已经过期，请重新上传。')
    return upload
  }

  on.raw('put', '/media/uploads/resumable/:id/:index', async (context) => {
    const user = on.userOf(context)
    const {id, totalParts, totalSize} = uploadOf(user, context.req.param('id'))
    const index = z.coerce
      .number()
      .int()
      .min(0)
      .max(totalParts - 1)
      .parse(context.req.param('index'))
    const start = index * UPLOAD_PART_BYTES
    // Only the last part may be shorter: with parts of 1 MiB, part 1 of 1048579 bytes starts at
    // 1048576 and has 3 bytes.
    const length = Math.min(UPLOAD_PART_BYTES, totalSize - start)
    // A longer one would run over its neighbours.
    const {size} = await receiveFile(context.req.raw, partial(id), {position: start, limit: length})
    if (size !== length) refuse(400, '文件没有传完，请重试。')
    // Another part may have arrived meanwhile.
    const upload = uploadOf(user, id)
    // A part that was sent twice counts once, since completing compares the number of parts with
    // the total. Nothing is awaited between reading the record and storing it, so no other part
    // gets lost.
    uploads.put({...upload, parts: [...new Set([...upload.parts, index])]})
  })

  on.post('/media/uploads/resumable/:id/complete', ({user, params, query}) => {
    const upload = uploadOf(user, params.id)
    // A phone that missed the first answer may ask again.
    if (upload.name) return answer(upload.name)
    if (upload.parts.length < upload.totalParts) refuse(409, '文件没有传完，请重试。')
    const name = finish(upload.id, query.contentType?.toLowerCase() ?? '')
    uploads.put({...upload, name})
    return answer(name)
  })

  // Comes for finished uploads too. Their `.part` has been renamed by then, so only the record
  // goes and the file stays.
  schedule.handle('unfinished-upload', (id) => {
    uploads.delete(id)
    rmSync(partial(id), {force: true})
  })
}
