/*
 * Follows five uploads through two places; each stays in `running` until `end` resolves it, so the
 * map's keys show who has started and in which order.
 */
import {inUploadTurn} from './upload-turn'

test('two uploads run at a time, and one that is stopped while it waits holds up nobody', async () => {
  const running = new Map<string, () => void>()
  const upload = (name: string, signal?: AbortSignal) =>
    inUploadTurn(() => new Promise<void>((resolve) => running.set(name, resolve)), signal)
  const end = async (name: string) => {
    running.get(name)?.()
    running.delete(name)
    await new Promise(setImmediate)
  }
  const stop = new AbortController()
  void upload('first')
  void upload('second')
  void upload('stopped', stop.signal)
  void upload('third')
  void upload('fourth')
  expect([...running.keys()]).toEqual(['first', 'second'])
  stop.abort()
  // The first call finds nothing to end yet, but gives the stopped upload time to begin in spite
  // of the limit. The second ends it.
  await end('stopped')
  await end('stopped')
  expect([...running.keys()]).toEqual(['first', 'second'])
  await end('first')
  expect([...running.keys()]).toEqual(['second', 'third'])
  await end('second')
  expect([...running.keys()]).toEqual(['third', 'fourth'])
})
