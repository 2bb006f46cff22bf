/*
 * Exercises the record store twice in process and once through a real server that is killed and
 * started again. The first two tests open database files in temporary folders of their own, while
 * the last one drives a child process through the app's own API functions. `server`, `port` and
 * `dataDir` are shared by `start`, the last test and `afterAll`, so `start` must have run before
 * the cleanup has a process to kill.
 */
import {type ChildProcess, spawn} from 'node:child_process'
import {once} from 'node:events'
import {copyFileSync, mkdtempSync, rmSync} from 'node:fs'
import {tmpdir} from 'node:os'
import path from 'node:path'
import {z} from 'zod'
import {createLiveSession, fetchLiveSession} from '@/api/live'
import {createTask, fetchMyTasks} from '@/api/tasks'
import {createWalletOrder, fetchWalletRecords} from '@/api/wallet'
import {actAs} from '@/server/test-device/app'
import {setPageOrigin} from '@/server/test-device/page-origin'
import {type Collection, openRecords} from './records'

/**
 * Both starts use the same folder, which is how the second process finds what the first one wrote.
 */
const dataDir = mkdtempSync(path.join(tmpdir(), 'ruvelo-'))
let server: ChildProcess
/**
 * Port 0 lets the system choose a free one; `start` then replaces it with the port that was really
 * given.
 */
let port = '0'

async function start() {
  const child = spawn(process.execPath, ['--import', 'tsx', path.join(__dirname, 'main.ts')], {
    env: {
      ...process.env,
      DATA_DIR: dataDir,
      HOST: '127.0.0.1',
      PORT: port,
      DEMO_PASSWORD: '',
      REVIEW_SECONDS: '2',
    },
    stdio: ['ignore', 'pipe', 'inherit'],
  })
  server = child
  // The first output has to hold the greeting: "localhost:54321" makes `port` 54321. Without a
  // match the port stays as it was.
  const [greeting] = await once(child.stdout, 'data')
  // Started again, it answers where the app knows it.
  port = /localhost:(\d+)/.exec(String(greeting))?.[1] ?? port
  setPageOrigin(`http://127.0.0.1:${port}`)
}

afterAll(() => {
  server.kill('SIGKILL')
  rmSync(dataDir, {recursive: true, maxRetries: 5})
})

test('what fails halfway leaves no trace', () => {
  const folder = mkdtempSync(path.join(tmpdir(), 'ruvelo-'))
  const records = openRecords(path.join(folder, 'records.db'))
  const people = records.collection('people', z.object({id: z.string(), name: z.string()}))
  const before = ['赵建国', '李秀兰', '王德厚'].map((name, index) => people.put({id: String(index), name}))
  const tell = jest.fn()
  const fail = () =>
    records.transaction(() => {
      // Registered before anything fails, so the last expectation proves that the failure drops
      // it.
      records.onceKept(tell)
      // Undoing runs backwards: 3 goes, 1 gets its old name, the new 0 goes, and the reload that
      // belongs to this deletion brings back the old 0 in first place.
      people.delete('0')
      people.put({id: '0', name: '又来了'})
      people.put({id: '1', name: '改名了'})
      people.put({id: '3', name: '新来的'})
      throw new Error('refused')
    })
  expect(fail).toThrow('refused')
  expect(people.all()).toEqual(before)
  expect(tell).not.toHaveBeenCalled()
  records.close()
  rmSync(folder, {recursive: true})
})

test('a record from an older version gains new fields, and one that fits no more is kept for later', () => {
  const folder = mkdtempSync(path.join(tmpdir(), 'ruvelo-'))
  let version = 0
  /**
   * The process keeps its hold on a file that it has closed, so each version opens a copy. The one file has it all,
   * as for somebody who makes a backup of it.
   */
  function open<S extends z.ZodType<{id: string}>>(
    schema: S,
    work: (people: Collection<z.infer<S>>) => void,
  ) {
    const fileOf = (number: number) => path.join(folder, `${number}.db`)
    // Version 0 has nothing to copy. Afterwards 1.db becomes 2.db and 2.db becomes 3.db, each
    // closed before it is copied.
    if (version) copyFileSync(fileOf(version), fileOf(version + 1))
    const records = openRecords(fileOf(++version))
    work(records.collection('people', schema))
    records.close()
  }
  const before = z.object({id: z.string(), phone: z.string().optional()})
  const now = z.object({id: z.string(), phone: z.string(), tags: z.array(z.string()).default([])})
  const log = jest.spyOn(console, 'error').mockImplementation()

  open(before, (people) => {
    for (const person of [{id: '1', phone: '138'}, {id: '2'}, {id: '3'}]) people.put(person)
  })
  open(now, (people) => {
    expect(people.all()).toEqual([{id: '1', phone: '138', tags: []}])
    // One message each for 2 and 3, which have no phone.
    expect(log).toHaveBeenCalledTimes(2)
    // The unreadable 3 is set aside in the file and this one takes its id, while 2 stays untouched
    // and shows up again under the old schema.
    people.put({id: '3', phone: '139', tags: []})
  })
  open(before, (people) =>
    expect(people.all()).toEqual([{id: '1', phone: '138'}, {id: '2'}, {id: '3', phone: '139'}]),
  )
  log.mockRestore()
  rmSync(folder, {recursive: true})
})

test('a killed server loses nothing that it had confirmed', async () => {
  await start()
  await actAs('demo1')
  const withdrawal = await createWalletOrder('withdraw', 5)
  const {session} = await createLiveSession('打场')
  const confirmed: string[] = []
  const publish = async () => {
    // Only a request that fails ends this loop, which is why the four are awaited with
    // `allSettled`.
    for (;;) {
      const content = `搬第 ${confirmed.length} 袋谷子`
      // An id gets in only after the server has answered. The check follows each push directly, so
      // the count cannot jump past 100 unseen.
      confirmed.push((await createTask({...draft, content})).id)
      if (confirmed.length === 100) server.kill('SIGKILL')
    }
  }
  await Promise.allSettled([publish(), publish(), publish(), publish()])
  expect(confirmed.length).toBeGreaterThanOrEqual(100)

  await start()
  await actAs('demo1')
  const kept = new Set((await fetchMyTasks()).published.map(({id}) => id))
  expect(confirmed.filter((id) => !kept.has(id))).toEqual([])

  // Nobody is in the room that the host must come back to.
  expect(await fetchLiveSession(session.id)).toMatchObject({status: 'live', hostAwayAt: expect.any(String)})

  // What staff had not decided yet is not forgotten either.
  const order = async () => (await fetchWalletRecords()).find(({id}) => id === withdrawal.id)
  // An order that is gone also ends the wait, and then fails the expectation below.
  while ((await order())?.status === 'pending_review')
    await new Promise((resolve) => setTimeout(resolve, 100))
  expect(await order()).toMatchObject({status: 'completed', amount: '5.00'})
}, 60000)

const draft = {
  title: '',
  content: '',
  location: '乐平镇·河湾村',
  phone: '',
  amount: '5',
  schedule: '',
  people: '',
}
