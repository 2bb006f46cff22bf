import {constants} from 'node:fs'
import {open} from 'node:fs/promises'
import {refuse} from '@/server/refusal'

const HEADERS_LIMIT = 16 * 1024

/**
 * Writes the one file of a form to disk as it arrives, from `position` of the target on: a film does not fit
 * into memory. Answers its type and size.
 */
export async function receiveFile({headers, body}: Request, target: string, position = 0) {
  const boundary = /boundary="?([^";]+)/.exec(headers.get('content-type') ?? '')?.[1]
  if (!boundary || !body) refuse(400, '没有收到文件，请重新选择。')
  const ending = `\r\n--${boundary}--`
  const file = await open(target, constants.O_CREAT | constants.O_RDWR)
  let type: string | undefined
  let size = 0
  let waiting = Buffer.alloc(0)

  async function write(length: number) {
    const {bytesWritten} = await file.write(waiting, 0, length, position + size)
    size += bytesWritten
    waiting = waiting.subarray(bytesWritten)
  }

  try {
    for await (const chunk of body as unknown as AsyncIterable<Uint8Array>) {
      waiting = Buffer.concat([waiting, chunk])
      if (type === undefined) {
        const end = waiting.indexOf('\r\n\r\n')
        if (end < 0 && waiting.length > HEADERS_LIMIT) break
        if (end < 0) continue
        type = /content-type: *([^\s;]+)/i.exec(waiting.toString('utf8', 0, end))?.[1] ?? ''
        waiting = waiting.subarray(end + 4)
      }
      // The last bytes may be the form's ending, which a line break can follow.
      const ready = waiting.length - ending.length - 2
      if (ready > 0) await write(ready)
    }
    const rest = waiting.lastIndexOf(ending)
    if (type === undefined || rest < 0) refuse(400, '文件没有传完，请重试。')
    await write(rest)
    return {type: type.toLowerCase(), size}
  } finally {
    await file.close()
  }
}
