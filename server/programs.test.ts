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
  const wish = (command: string) => {
    const patience = new AbortController()
    const printed = run({command, longestMs: 20_000, signal: patience.signal})
    printed.catch(() => {})
    return {printed, giveUp: () => patience.abort()}
  }
  const held = wish(`(sleep 1; touch "${file('late')}") & touch "${file('begun')}"; wait`)
  const unwanted = wish(`touch "${file('unwanted')}"`)
  const wanted = wish('echo 收玉米')

  while (!existsSync(file('begun'))) await pass(10)
  unwanted.giveUp()
  held.giveUp()
  await expect(held.printed).rejects.toThrow()
  expect(await wanted.printed).toBe('收玉米\n')
  await pass(1200)
  expect(readdirSync(folder)).toEqual(['begun'])
})

test('a program ends when its time is over', async () => {
  const {signal} = new AbortController()
  const began = Date.now()
  await expect(createTurns()({command: 'sleep 5', longestMs: 200, signal})).rejects.toThrow('Ended before')
  expect(Date.now() - began).toBeLessThan(3000)
})
