/*
 * Checks with real shell commands that programs run one at a time, in fair order, and end when
 * nobody waits or time runs out. Files in a temporary folder show which commands got how far.
 */
import {existsSync, mkdtempSync, readdirSync, rmSync} from 'node:fs'
import {tmpdir} from 'node:os'
import path from 'node:path'
import {createTurns} from './programs'

const folder = mkdtempSync(path.join(tmpdir(), 'ruvelo-programs-'))
afterAll(() => rmSync(folder, {recursive: true}))
const pass = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds))

test('programs take turns, and end with all they have started when nobody waits any more', async () => {
  const run = createTurns()
  const file = (name: string) => path.join(folder, name)
  const wish = (command: string, userId = '赵建国') => {
    const patience = new AbortController()
    const printed = run({userId, command, longestMs: 20_000, signal: patience.signal})
    // Keeps a rejection that comes before anybody awaits it from counting as unhandled.
    printed.catch(() => {})
    return {printed, giveUp: () => patience.abort()}
  }
  const lasting = wish(`(sleep 1; touch "${file('late')}") & touch "${file('begun')}"; wait`)
  const unwanted = wish(`touch "${file('unwanted')}"`)
  const wanted = wish('echo 收玉米')

  // Giving up must hit a program that is already running, so the test waits for its first file.
  while (!existsSync(file('begun'))) await pass(10)
  unwanted.giveUp()
  lasting.giveUp()
  await expect(lasting.printed).rejects.toThrow()
  expect(await wanted.printed).toBe('收玉米\n')
  // The background child would write its file after one second. Waiting longer shows that it was
  // ended along with its shell.
  await pass(1200)
  expect(readdirSync(folder)).toEqual(['begun'])
})

test('who asks for much lets others go first', async () => {
  const run = createTurns()
  const {signal} = new AbortController()
  const done: string[] = []
  const ask = async (userId: string) => {
    await run({userId, command: 'true', longestMs: 5000, signal})
    done.push(userId)
  }
  await Promise.all(['赵建国', '赵建国', '赵建国', '李秀兰'].map(ask))
  // The first wish starts at once. After it 李秀兰 has had no turn yet and passes the two still
  // waiting.
  expect(done).toEqual(['赵建国', '李秀兰', '赵建国', '赵建国'])
})

test('a program ends when its time is over', async () => {
  const {signal} = new AbortController()
  const began = Date.now()
  await expect(createTurns()({userId: '', command: 'sleep 5', longestMs: 200, signal})).rejects.toThrow(
    'Ended before',
  )
  expect(Date.now() - began).toBeLessThan(3000)
})
