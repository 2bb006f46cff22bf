import {api, type CallOptions} from '@/api/wire/client'
import {ApiError, mayPass} from '@/api/wire/error'
import {path} from '@/api/wire/path'
import {inUploadTurn, MOST_UPLOADS} from '@/api/wire/upload-turn'
import type {Media} from '@/platform/camera/media'
import {openFormFile} from '@/platform/storage/form-file'
import {
  resumableUploadSchema,
  UPLOAD_PART_BYTES,
  type UploadedMedia,
  uploadedMediaSchema,
} from './schema/media'
import {onAccountChange} from './session'

export type MediaKind = 'image' | 'video' | 'audio'

/** How long nothing may move. A slow upload that gets on is no failure. */
const PATIENCE_MS = 60000
const FILM_PATIENCE_MS = 180000
const image = {name: 'activity.jpg', type: 'image/jpeg', patience: PATIENCE_MS}
const audio = {name: 'activity.m4a', type: 'audio/mp4', patience: FILM_PATIENCE_MS}
const video = {name: 'activity.mp4', type: 'video/mp4', patience: FILM_PATIENCE_MS}
const defaults = {image, audio, video}

type Progress = (fraction: number) => void
type Options = {fileName?: string; mimeType?: string}

/** Puts a file on the server and answers its public address. Its time begins when it is its turn. */
export async function uploadMedia(
  uri: string,
  kind: MediaKind,
  onProgress?: Progress,
  options: Options = {},
  signal?: AbortSignal,
): Promise<UploadedMedia> {
  const upload = () => inUploadTurn(() => uploadNow(uri, kind, onProgress, options, signal), signal)
  try {
    return await upload()
  } catch (error) {
    if (!mayPass(error) || signal?.aborted) throw error
  }
  // A line that broke once may carry it now.
  return upload()
}

async function uploadNow(
  uri: string,
  kind: MediaKind,
  onProgress: Progress | undefined,
  options: Options,
  signal: AbortSignal | undefined,
) {
  const {name, type, patience} = defaults[kind]
  const file = {name: options.fileName || name, type: options.mimeType || type}
  const own = new AbortController()
  const cancel = () => own.abort()
  if (signal?.aborted) cancel()
  signal?.addEventListener('abort', cancel, {once: true})
  let deadline = setTimeout(cancel, patience)
  const moved = () => {
    clearTimeout(deadline)
    deadline = setTimeout(cancel, patience)
  }
  try {
    return await send(uri, kind, file, {timeout: 0, signal: own.signal, onUploadProgress: moved}, onProgress)
  } catch (error) {
    if (!own.signal.aborted || signal?.aborted) throw error
    throw new ApiError(`${kind === 'image' ? '图片' : '视频'}上传超时，请检查网络后重试。`, 'network')
  } finally {
    clearTimeout(deadline)
    signal?.removeEventListener('abort', cancel)
  }
}

const arrived = new Map<string, unknown>()
onAccountChange(() => arrived.clear())

/**
 * Does an upload, unless an earlier try has done it: then its answer is still known. `key` names the file as it was
 * chosen, with everything that was changed about it since.
 */
export async function uploadOnce<Answer>(key: string, upload: () => Promise<Answer>): Promise<Answer> {
  if (!arrived.has(key)) arrived.set(key, await upload())
  return arrived.get(key) as Answer
}

/**
 * Sends the files of one thing and answers in their order. `onProgress` hears how far each of them is. After a failure
 * those under way still arrive, so that with `uploadOnce` the next try has less to send.
 */
export async function uploadAll<File, Answer>(
  files: File[],
  upload: (file: File, onProgress: Progress) => Promise<Answer>,
  onProgress: (fractions: number[]) => void = () => {},
): Promise<Answer[]> {
  const answers: Answer[] = []
  const fractions = files.map(() => 0)
  const failures: unknown[] = []
  const left = files.entries()
  if (files.length) onProgress([...fractions])
  async function work() {
    for (const [index, file] of left) {
      const tell = (fraction: number) => {
        fractions[index] = fraction
        onProgress([...fractions])
      }
      try {
        answers[index] = await upload(file, tell)
        tell(1)
      } catch (error) {
        failures.push(error)
      }
      if (failures.length) return
    }
  }
  await Promise.all(Array.from({length: MOST_UPLOADS}, work))
  if (failures.length) throw failures[0]
  return answers
}

/** Sends photos and films as they were chosen, each once, and answers their addresses in the same order. */
export const uploadChosen = (chosen: Media[], signal: AbortSignal) =>
  uploadAll(chosen, ({uri, type, name, mimeType}) =>
    uploadOnce(uri, async () => {
      const kind = type === 'video' ? type : 'image'
      return (await uploadMedia(uri, kind, undefined, {fileName: name, mimeType}, signal)).url
    }),
  )

type Call = CallOptions & {signal: AbortSignal; onUploadProgress: () => void}

async function send(
  uri: string,
  kind: MediaKind,
  file: {name: string; type: string},
  call: Call,
  onProgress?: Progress,
) {
  const source = await openFormFile(uri, call.signal)
  const form = async (start?: number, end?: number) => {
    const data = new FormData()
    data.append('file', await source.field(file, start, end))
    return data
  }

  async function whole() {
    const answer = await api.ask('/media/uploads', await form(), {
      ...call,
      onUploadProgress({loaded, total}) {
        call.onUploadProgress()
        if (total) onProgress?.(Math.min(1, loaded / total))
      },
    })
    onProgress?.(1)
    return uploadedMediaSchema.parse(answer)
  }

  async function inParts() {
    const {size} = source
    const totalParts = Math.ceil(size / UPLOAD_PART_BYTES)
    const {uploadId, uploadedParts} = resumableUploadSchema.parse(
      await api.ask('/media/uploads/resumable', undefined, {
        ...call,
        params: {totalParts, totalSize: size, mediaType: kind},
      }),
    )
    for (let index = 0; index < totalParts; index++) {
      const start = index * UPLOAD_PART_BYTES
      if (!uploadedParts.includes(index))
        await api.put(
          path`/media/uploads/resumable/${uploadId}/${index}`,
          await form(start, Math.min(size, start + UPLOAD_PART_BYTES)),
          {...call, isHarmless: true},
        )
      onProgress?.((index + 1) / totalParts)
    }
    return uploadedMediaSchema.parse(
      await api.ask(path`/media/uploads/resumable/${uploadId}/complete`, undefined, {
        ...call,
        params: {fileName: file.name, contentType: file.type},
      }),
    )
  }

  try {
    return await (source.size <= UPLOAD_PART_BYTES ? whole() : inParts())
  } finally {
    source.close()
  }
}
