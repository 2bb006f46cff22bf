import {mkdtempSync, rmSync} from 'node:fs'
import {tmpdir} from 'node:os'
import path from 'node:path'
import {loginWithPassword} from '@/api/account'
import type {Settings} from '@/server/foundation'
import {startServer} from '@/server/start'
import {setPageOrigin} from './page-origin'

const demoPassword = 'ruvelo123'

const running: {server?: Awaited<ReturnType<typeof startServer>>} = {}

/** Starts a local server with demo data for the tests of one file; the app's calls go to it. */
export function useLocalServer(chosen: Partial<Settings> = {}) {
  const dataDir = mkdtempSync(path.join(tmpdir(), 'ruvelo-'))
  const settings: Settings = {
    host: '127.0.0.1',
    port: 0,
    dataDir,
    demoPassword,
    accessTokenSeconds: 900,
    reviewSeconds: 0,
    caseSeconds: 60,
    ringSeconds: 45,
    paymentMode: 'mock',
    ...chosen,
  }
  beforeAll(async () => {
    running.server = await startServer(settings)
    setPageOrigin(running.server.origin)
  })
  afterAll(async () => {
    await running.server?.close()
    rmSync(dataDir, {recursive: true})
  })
}

/** From here on the app acts for this demo account. */
export const actAs = (account: 'demo1' | 'demo2' | 'demo3') => loginWithPassword(account, demoPassword)

export function currentServer() {
  if (!running.server) throw new Error('No local server is running')
  return running.server
}
