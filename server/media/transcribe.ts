import {createTurns} from '@/server/programs'
import {refuse} from '@/server/refusal'

/** The app waits 90 seconds for its answer. */
const LONGEST_MS = 80_000

/** A recogniser takes a gigabyte or more. */
const run = createTurns()

/** Has the owner's own recogniser listen: a command that gets the recording's path and prints what was said. */
export async function transcribe(userId: string, command: string, recording: string, signal: AbortSignal) {
  try {
    const printed = await run({userId, command: `${command} "${recording}"`, longestMs: LONGEST_MS, signal})
    return printed.trim()
  } catch (error) {
    if (!signal.aborted) console.error('[transcriber]', error)
    refuse(400, '这段语音没能转成文字，请再说一次，或直接输入文字。')
  }
}
