/*
 * Keeps the money of all users as ledger lines and serves it over the wallet routes. A recharge
 * adds a completed incoming line at once; a withdrawal adds an outgoing line in `pending_review`
 * and asks for a review. When the review is decided, the same line is stored again as completed
 * and the user is notified. Since sums are taken afresh from the lines, that change of status
 * alone moves the amount from frozen to spent.
 */
import {randomUUID} from 'node:crypto'
import {z} from 'zod'
import {hundredthsOf, yuanText} from '@/api/schema/settlement'
import {
  type WalletBalance,
  type WalletRecord,
  walletOrderSchema,
  walletRecordSchema,
} from '@/api/schema/wallet'
import type {Records} from './records'
import {refuse} from './refusal'
import type {Server} from './server'
import {shanghaiTime} from './shanghai-time'

const storedRecordSchema = walletRecordSchema.extend({userId: z.string()})
type StoredRecord = z.infer<typeof storedRecordSchema>

export const openWalletRecords = (records: Records) => records.collection('wallet', storedRecordSchema)

const WITHDRAWAL = 'withdrawal'

/**
 * Adding whole hundredths avoids the rounding errors of decimal fractions. An amount that
 * hundredthsOf can't read counts as 0.
 */
const total = (lines: StoredRecord[]) => lines.reduce((sum, {amount}) => sum + (hundredthsOf(amount) ?? 0), 0)

type Line = {title: string; amount: number; recordType: string}
type Payment = Omit<Line, 'recordType'> & Partial<Line>

/**
 * Everybody's money, in whole hundredths. The ledger is all there is: the balance is what its lines add up to.
 */
export function createWallet({records}: Pick<Server, 'records'>) {
  const ledger = openWalletRecords(records)

  const add = (userId: string, line: Line, direction: 'in' | 'out', status: string) =>
    ledger.put({
      ...line,
      id: randomUUID(),
      userId,
      amount: yuanText(line.amount),
      direction,
      status,
      statusText: status,
      createdAt: shanghaiTime(),
    })

  // With 100.00 received, 20.00 paid out and 30.00 pending, the balance is 8000, frozen 3000 and
  // available 5000. Once the pending line completes, the balance drops to 5000 and frozen to 0,
  // while available stays 5000.
  function sums(userId: string) {
    const lines = ledger.newest((line) => line.userId === userId)
    const settled = lines.filter(({status}) => status === 'completed')
    const received = settled.filter(({direction}) => direction === 'in')
    const spent = settled.filter(({direction}) => direction === 'out')
    const frozen = total(lines.filter(({status}) => status === 'pending_review'))
    const balance = total(received) - total(spent)
    return {balance, frozen, available: balance - frozen}
  }

  return {
    ledger,

    balanceOf(userId: string): WalletBalance {
      const {balance, frozen, available} = sums(userId)
      return {
        balanceAmount: yuanText(balance),
        frozenAmount: yuanText(frozen),
        availableAmount: yuanText(available),
      }
    },

    /** Pays money in, which can be used at once: a reward, for example. */
    credit: (userId: string, payment: Payment) =>
      add(userId, {recordType: 'reward', ...payment}, 'in', 'completed'),

    /** Freezes the amount until the platform has decided. */
    withdraw(userId: string, amount: number) {
      const {available} = sums(userId)
      if (amount > available) refuse(409, `可用余额不足，最多可提现 ${yuanText(available)} 元。`)
      return add(userId, {title: '提现', amount, recordType: WITHDRAWAL}, 'out', 'pending_review')
    },
  }
}

/**
 * Rounding is needed because 4.35 * 100 gives 434.99999999999994, and the ledger counts in whole
 * hundredths.
 */
const amountIn = (body: unknown) => Math.round(walletOrderSchema.parse(body).amount * 100)
const recordFor = ({userId, ...line}: StoredRecord): WalletRecord => line

export function walletRoutes(server: Server) {
  const {on, reviews, notify} = server
  const {ledger, ...wallet} = createWallet(server)

  reviews.decide(WITHDRAWAL, (id) => {
    const order = ledger.get(id)
    // An order that is gone or already completed ends here, so a repeated decision neither
    // rewrites the line nor notifies twice.
    if (order?.status !== 'pending_review') return
    ledger.put({...order, status: 'completed', statusText: 'completed'})
    notify(order.userId, {
      type: 'system',
      title: '提现已完成',
      body: `提现 ¥${order.amount} 已处理完成。`,
      targetId: id,
    })
  })

  on.get('/wallet', ({user}) => wallet.balanceOf(user.id))
  on.get('/wallet/records', ({user}) => ledger.newest(({userId}) => userId === user.id).map(recordFor))

  on.post('/wallet/recharge-orders', ({user, body}) => {
    const amount = amountIn(body)
    // There is no payment service on one machine: the test payment succeeds at once.
    return recordFor(wallet.credit(user.id, {title: '充值', amount, recordType: 'recharge'}))
  })
  on.post('/wallet/withdraw-orders', ({user, body}) => {
    const order = wallet.withdraw(user.id, amountIn(body))
    // Asked after the line is stored, because the decision finds the order in the ledger by this
    // id.
    reviews.ask(WITHDRAWAL, order.id)
    return recordFor(order)
  })
}
