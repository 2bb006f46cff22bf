import {openFormFile} from '@/platform/form-file'
import {api, type CallOptions} from './client'
import {path} from './path'
import {
  resumableUploadSchema,
  UPLOAD_PART_BYTES,
  type UploadedMedia,
  uploadedMediaSchema,
} from './schema/media'

export type MediaKind = 'image' | 'video' | 'audio'

const image = {name: 'activity.jpg', type: 'image/jpeg', timeout: 22000}
const audio = {name: 'activity.m4a', type: 'audio/mp4', timeout: 180000}
const video = {name: 'activity.mp4', type: 'video/mp4', timeout: 180000}
const defaults = {image, audio, video}

type Progress = (fraction: number) => void
type Options = {fileName?: string; mimeType?: string}

/** Puts a file on the server and answers its public address. One deadline covers reading and sending. */
export async function uploadMedia(
  uri: string,
  kind: MediaKind,
  onProgress?: Progress,
  options: Options = {},
  signal?: AbortSignal,
): Promise<UploadedMedia> {
  const {name, type, timeout} = defaults[kind] ?? video
  const file = {name: options.fileName || name, type: options.mimeType || type}
  const own = new AbortController()
  const cancel = () => own.abort()
  if (signal?.aborted) cancel()
  signal?.addEventListener('abort', cancel, {once: true})
  const deadline = setTimeout(cancel, timeout)
  try {
    return await send(uri, kind, file, {timeout, signal: own.signal}, onProgress)
  } catch (error) {
    if (!own.signal.aborted || signal?.aborted) throw error
    throw new Error(`${kind === 'image' ? '图片' : '视频'}上传超时，请检查网络后重试。`)
  } finally {
    clearTimeout(deadline)
    signal?.removeEventListener('abort', cancel)
  }
}

type Call = CallOptions & {signal: AbortSignal}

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
    const answer = await api.post('/media/uploads', await form(), {
      ...call,
      onUploadProgress: ({loaded, total}) => total && onProgress?.(Math.min(1, loaded / total)),
    })
    onProgress?.(1)
    return uploadedMediaSchema.parse(answer)
  }

  async function inParts() {
    const {size} = source
    const totalParts = Math.ceil(size / UPLOAD_PART_BYTES)
    const {uploadId, uploadedParts} = resumableUploadSchema.parse(
      await api.post('/media/uploads/resumable', undefined, {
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
          call,
        )
      onProgress?.((index + 1) / totalParts)
    }
    return uploadedMediaSchema.parse(
      await api.post(path`/media/uploads/resumable/${uploadId}/complete`, undefined, {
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
