import {mkdirSync} from 'node:fs'
import path from 'node:path'
import {createNotify} from './notices'
import {createPayments} from './payments'
import {openRecords} from './records'
import {createReviews} from './reviews'
import {createRoutes} from './routes'
import {createSignIn} from './sign-in'
import {createSockets} from './sockets'

export type Settings = {
  host: string
  port: number
  dataDir: string
  demoPassword: string
  accessTokenSeconds: number
  /** How long what the platform's staff would decide waits for its decision. */
  reviewSeconds: number
  /** Whether bookings are paid by a test payment, or between neighbours and outside of the app. */
  paymentMode: 'mock' | 'offline'
}

export type Server = ReturnType<typeof createServer>

/** What every family of the server stands on. */
export function createServer(settings: Settings) {
  mkdirSync(settings.dataDir, {recursive: true})
  const records = openRecords(path.join(settings.dataDir, 'ruvelo.db'))
  const signIn = createSignIn(records, settings.accessTokenSeconds)
  return {
    settings,
    records,
    signIn,
    on: createRoutes(records, signIn.userOf),
    sockets: createSockets(),
    notify: createNotify(records),
    payments: createPayments(records),
    reviews: createReviews(records, settings.reviewSeconds),
  }
}
