import {exec} from 'node:child_process'
import {promisify} from 'node:util'
import {refuse} from '@/server/refusal'

/** The app waits 90 seconds for its answer. */
const LIMIT_MS = 80_000

/** Has the owner's own recogniser listen: a command that gets the recording's path and prints what was said. */
export async function transcribe(command: string, recording: string) {
  try {
    const {stdout} = await promisify(exec)(`${command} "${recording}"`, {timeout: LIMIT_MS})
    return stdout.trim()
  } catch (error) {
    console.error('[transcriber]', error)
    refuse(400, '这段语音没能转成文字，请再说一次，或直接输入文字。')
  }
}
