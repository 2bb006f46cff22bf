import {constants} from 'node:fs'
import {open, statfs} from 'node:fs/promises'
import path from 'node:path'
import {HOUR_MS} from '@/api/schema/values/times'
import {refuse} from '@/server/refusal'

const HEADERS_LIMIT = 16 * 1024
/** Five times what phones send at most. */
export const LARGEST_FILE = 1024 ** 3
/** On a full disk nobody could even write a message. */
const SPARE_ROOM = 512 * 1024 ** 2
const LINE_BREAK = '\r\n'

let warnedAt = 0
/** People read why nothing can be uploaded. Only whoever runs the server can help. */
function warnOfFullDisk(folder: string) {
  if (Date.now() < warnedAt + HOUR_MS) return
  warnedAt = Date.now()
  console.warn(`磁盘快满了，大家传不了照片和视频。请在 ${path.resolve(folder)} 所在的磁盘上腾出空间。`)
}

type Keep = (bytes: Buffer) => Promise<void> | void
const drop: Keep = () => {}

/** Takes a form apart as it arrives, and holds no more of it than the piece that came last. */
function readForm(body: ReadableStream<Uint8Array>, boundary: string) {
  const incoming = body.getReader()
  const separator = `${LINE_BREAK}--${boundary}`
  // Every part begins after a line break, the first one at the very start.
  let waiting = Buffer.from(LINE_BREAK)

  async function more() {
    const {value} = await incoming.read()
    if (!value) refuse(400, '文件没有传完，请重试。')
    waiting = Buffer.concat([waiting, value])
  }

  function take(length: number) {
    const taken = waiting.subarray(0, length)
    waiting = waiting.subarray(length)
    return taken
  }

  return {
    /** Hands on what comes before the next separator, and answers whether another part follows it. */
    async part(keep: Keep): Promise<boolean> {
      for (;;) {
        const found = waiting.indexOf(separator)
        // The last bytes may be the beginning of a separator.
        const ready = found < 0 ? waiting.length - separator.length : found
        if (ready > 0) await keep(take(ready))
        if (found >= 0 && waiting.length >= separator.length + 2) {
          const [line, next] = [take(separator.length), waiting.toString('latin1', 0, 2)]
          if (next === LINE_BREAK || next === '--') {
            take(2)
            return next === LINE_BREAK
          }
          // A file may hold something that only looks like a separator.
          await keep(line)
        } else await more()
      }
    },

    async headers() {
      for (;;) {
        const end = waiting.indexOf(LINE_BREAK + LINE_BREAK)
        if (end >= 0) return take(end + 4).toString()
        if (waiting.length > HEADERS_LIMIT) refuse(400, '没有收到文件，请重新选择。')
        await more()
      }
    },

    /** Reads to the end, since a phone that is still sending would miss the answer. Tells how much there was. */
    async rest() {
      let length = take(waiting.length).length
      for (;;) {
        const {value} = await incoming.read()
        if (!value) return length
        length += value.length
      }
    },
  }
}

/**
 * Writes the one file of a form to disk, from `position` of the target on: a film does not fit into memory.
 * What is longer than `limit` is refused. Answers the file's type, the end of its name, and its size.
 */
export async function receiveFile(
  {headers, body}: Request,
  target: string,
  {position = 0, limit = LARGEST_FILE, tooLong = '文件的大小不对，请重新选择文件。'} = {},
) {
  const [, quoted, plain] = /boundary=(?:"([^"]+)"|([^;\s]+))/i.exec(headers.get('content-type') ?? '') ?? []
  const boundary = quoted ?? plain
  if (!boundary || !body) refuse(400, '没有收到文件，请重新选择。')
  const form = readForm(body, boundary)
  const file = await open(target, constants.O_CREAT | constants.O_RDWR)
  let type: string | undefined
  let extension: string | undefined
  let size = 0

  async function write(bytes: Buffer) {
    if (size + bytes.length > limit) refuse(400, tooLong)
    const folder = path.dirname(target)
    const {bavail, bsize} = await statfs(folder)
    if (bavail * bsize < SPARE_ROOM) {
      warnOfFullDisk(folder)
      refuse(409, '服务器的存储空间快满了，现在不能上传。')
    }
    for (let written = 0; written < bytes.length;) {
      const {bytesWritten} = await file.write(bytes, written, bytes.length - written, position + size)
      written += bytesWritten
      size += bytesWritten
    }
  }

  try {
    let follows = await form.part(drop)
    while (follows) {
      const about = await form.headers()
      const isFile = /^content-disposition:.*;\s*filename/im.test(about)
      if (isFile && type !== undefined) refuse(400, '一次只能上传一个文件。')
      if (isFile) {
        type = /^content-type: *([^\s;]+)/im.exec(about)?.[1] ?? ''
        extension = /filename="[^"]*\.([a-z\d]{1,8})"/i.exec(about)?.[1]?.toLowerCase()
      }
      follows = await form.part(isFile ? write : drop)
    }
    if (type === undefined) refuse(400, '没有收到文件，请重新选择。')
    // Whatever follows the last separator, apart from a line break, could be the rest of the file.
    if ((await form.rest()) > LINE_BREAK.length) refuse(400, '文件没有传完，请重试。')
    // What names the file outlives a power cut, so the file has to as well.
    await file.datasync()
    return {type: type.toLowerCase(), extension, size}
  } catch (error) {
    await form.rest()
    throw error
  } finally {
    await file.close()
  }
}
