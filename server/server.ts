import {mkdirSync} from 'node:fs'
import path from 'node:path'
import {createAccounts} from '@/server/accounts/accounts'
import {createSignIn} from '@/server/accounts/sign-in'
import {createActivityRules} from '@/server/activities/activity-rules'
import {createBookingRules} from '@/server/bookings/booking-rules'
import {createConversationRules} from '@/server/conversations/conversation-rules'
import {createPush} from '@/server/devices/push'
import {createHometownRules} from '@/server/hometown/hometown-rules'
import {createContractRules} from '@/server/jobs/contract-rules'
import {createTaskRules} from '@/server/jobs/task-rules'
import {createLiveRules} from '@/server/live/live-rules'
import {createNotify} from '@/server/notifications/notifications'
import {createRefundRules} from '@/server/refunds/refund-rules'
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
  /** How long a call rings. */
  ringSeconds: number
  /** Whether bookings are paid by a test payment, or between neighbours and outside of the app. */
  paymentMode: 'mock' | 'offline'
  /** Where the browser app is served, when another server does that. */
  appAddress?: string
  /** A command that turns a recording into text. Without it people have to type. */
  transcriber?: string
  /** Answers what the rules can't. Without it they answer alone. */
  languageModel?: {url: string; model?: string; key?: string}
}

/** What the rules stand on. */
export type Foundation = ReturnType<typeof layFoundation>
export type Server = ReturnType<typeof createServer>

function layFoundation(settings: Settings) {
  mkdirSync(settings.dataDir, {recursive: true})
  const records = openRecords(path.join(settings.dataDir, 'ruvelo.db'))
  const accounts = createAccounts(records)
  const schedule = createSchedule(records, settings.reviewSeconds)
  const sockets = createSockets()
  const signIn = createSignIn(records, accounts, settings.accessTokenSeconds)
  return {
    settings,
    records,
    accounts,
    signIn,
    on: createRoutes(records, signIn.accountOf),
    sockets,
    rooms: createMediaRooms(records, sockets, settings.host),
    push: createPush(records, sockets),
    notify: createNotify(records, accounts, schedule),
    payments: createPayments(records),
    schedule,
  }
}

/** What every family of the server stands on, with the rules that several of them follow. */
export function createServer(settings: Settings) {
  const foundation = layFoundation(settings)
  return {
    ...foundation,
    rules: {
      activities: createActivityRules(foundation),
      bookings: createBookingRules(foundation),
      contracts: createContractRules(foundation),
      conversations: createConversationRules(foundation),
      hometown: createHometownRules(foundation),
      live: createLiveRules(foundation),
      refunds: createRefundRules(foundation),
      tasks: createTaskRules(foundation),
    },
  }
}
