/*
 * Drives the schedule through two failed rounds and a successful third by faking the clock and
 * making the deletion throw.
 */
import {mkdtempSync, rmSync} from 'node:fs'
import {tmpdir} from 'node:os'
import path from 'node:path'
import {z} from 'zod'
import {openRecords} from './records'
import {createSchedule} from './schedule'

test('work that fails is tried again after growing pauses, and holds up nothing else', () => {
  // Must come before createSchedule, which starts its interval at once and compares due times with
  // Date.now().
  jest.useFakeTimers()
  jest.spyOn(console, 'error').mockImplementation()
  const folder = mkdtempSync(path.join(tmpdir(), 'ruvelo-'))
  const records = openRecords(path.join(folder, 'records.db'))
  const schedule = createSchedule(records, {reviewSeconds: 0, caseSeconds: 0})
  const done: string[] = []
  schedule.handle('withdrawal', (id) => void done.push(id))
  schedule.add('withdrawal', 'first')
  schedule.add('withdrawal', 'second')

  // On a full disk nothing can be written down, not even that something failed.
  const waiting = records.collection('reviews', z.object({id: z.string()}))
  // Four throws cover two rounds of two entries; after them the spy falls through to the real
  // delete.
  const write = jest.spyOn(waiting, 'delete')
  for (let tries = 0; tries < 4; tries++)
    write.mockImplementationOnce(() => {
      throw new Error('database or disk is full')
    })
  jest.advanceTimersByTime(500)
  expect(write).toHaveBeenCalledTimes(2)
  // The failure at 500 ms set a pause of 1000, so the tick at 1000 skips both and the one at 1500
  // tries again.
  jest.advanceTimersByTime(1000)
  expect(write).toHaveBeenCalledTimes(4)
  jest.advanceTimersByTime(1500)
  expect(done).toEqual([])
  // The second pause is 2000 ms, from 1500 to 3500, so nothing runs by 3000 and both finish within
  // this step.
  jest.advanceTimersByTime(1000)
  expect(done).toEqual(['first', 'second'])
  schedule.close()
  records.close()
  rmSync(folder, {recursive: true})
})
