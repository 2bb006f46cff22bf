import {mkdirSync} from 'node:fs'
import path from 'node:path'
import {createAccounts} from '@/server/accounts/accounts'
import {createSignIn} from '@/server/accounts/sign-in'
import {createPush} from '@/server/devices/push'
import {createNotify} from '@/server/notifications/notifications'
import {createMediaRooms} from '@/server/rooms/media-rooms'
import {createPayments} from '@/server/wallet/payments'
import {openRecords} from './records'
import {createRoutes} from './routes'
import {createSchedule} from './schedule'
import {createSockets} from './sockets'

export type Settings = {
  host: string
  port: number
  dataDir: string
  demoPassword: string
  accessTokenSeconds: number
  /** How long what the platform's staff would decide waits for its decision. */
  reviewSeconds: number
  /** How long staff wait for what two people who disagree still have to say: a photo has to be chosen first. */
  caseSeconds: number
  /** How long a call rings. */
  ringSeconds: number
  /** Whether bookings are paid by a test payment, or between neighbours and outside of the app. */
  paymentMode: 'mock' | 'offline'
  /** Where the browser app is served, when another server does that. */
  appAddress?: string
  /** A command that turns a recording into text. Without it people have to type. */
  transcriber?: string
  /** Takes what phones should show whose app is closed. Without it nothing leaves this machine. */
  pushService?: string
  /** Answers what the rules can't. Without it they answer alone. */
  languageModel?: {url: string; model?: string; key?: string}
}

/** What the rules stand on. */
export type Foundation = ReturnType<typeof layFoundation>

export function layFoundation(settings: Settings) {
  mkdirSync(settings.dataDir, {recursive: true})
  const records = openRecords(path.join(settings.dataDir, 'ruvelo.db'))
  const accounts = createAccounts(records)
  const schedule = createSchedule(records, settings)
  const sockets = createSockets(records)
  const devices = createPush(records, sockets, settings.pushService)
  const signIn = createSignIn(records, accounts, settings.accessTokenSeconds)
  return {
    settings,
    records,
    accounts,
    signIn,
    on: createRoutes(records, signIn.accountOf),
    sockets,
    rooms: createMediaRooms(records, sockets, settings.host),
    devices,
    notify: createNotify(records, accounts, schedule, devices),
    payments: createPayments(records),
    schedule,
  }
}
