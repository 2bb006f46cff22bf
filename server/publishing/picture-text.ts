import path from 'node:path'
import {z} from 'zod'
import {createTurns} from '@/server/programs'

const READER = path.join(__dirname, 'read-picture.ts')
/** The phone waits for 35 seconds. */
const READING_MS = 30000

/** Without a text it was no picture. */
const answerSchema = z.object({text: z.string().optional()})

/** Each picture takes half a gigabyte of memory for a moment. */
const run = createTurns()

/** What is written in a picture. Nothing for what is no picture. */
export async function textInPicture(userId: string, file: string, signal: AbortSignal) {
  const command: [string, ...string[]] = [process.execPath, '--import', 'tsx', READER, file]
  return answerSchema
    .parse(JSON.parse(await run({userId, command, longestMs: READING_MS, signal})))
    .text?.trim()
}
