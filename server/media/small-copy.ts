import {existsSync, statSync} from 'node:fs'
import path from 'node:path'
import {createTurns} from '@/server/programs'

const DRAWER = path.join(__dirname, 'draw-small-copy.ts')
const LONGEST_MS = 60_000
/** A smaller file is no burden for a list. */
const LEAST_BYTES = 100 * 1024

const run = createTurns()
const copyOf = (file: string) => file.replace(/\.jpg$/, '-small.jpg')

/** Lists show many pictures at once, and ask for a smaller copy. What has none is shown as it is. */
export const smallerOf = (file: string) => (existsSync(copyOf(file)) ? copyOf(file) : file)

export async function makeSmallCopy(file: string) {
  if (!file.endsWith('.jpg') || statSync(file).size < LEAST_BYTES) return
  const command: [string, ...string[]] = [process.execPath, '--import', 'tsx', DRAWER, file, copyOf(file)]
  try {
    // Nobody in particular waits for it.
    await run({userId: '', command, longestMs: LONGEST_MS, signal: new AbortController().signal})
  } catch (error) {
    console.warn('[media] no small copy', error)
  }
}
