import {randomUUID} from 'node:crypto'
import {z} from 'zod'
import {sumOf, yuanText} from '@/api/schema/settlement'
import {
  type WalletBalance,
  type WalletRecord,
  walletOrderSchema,
  walletRecordSchema,
} from '@/api/schema/wallet'
import type {Records} from '@/server/records'
import {refuse} from '@/server/refusal'
import type {Server} from '@/server/server'
import {shanghaiTime} from '@/api/schema/times'

const storedRecordSchema = walletRecordSchema.extend({userId: z.string()})
type StoredRecord = z.infer<typeof storedRecordSchema>

export const openWalletRecords = (records: Records) => records.collection('wallet', storedRecordSchema)

const total = (lines: StoredRecord[]) => sumOf(lines.map(({amount}) => amount))

type Payment = {title: string; amount: number; recordType?: string}
type Line = Required<Payment> & {direction: 'in' | 'out'; status: string}

/**
 * Everybody's money, in whole hundredths. The ledger is all there is: the balance is what its lines add up to.
 */
export function createWallet(records: Records) {
  const ledger = openWalletRecords(records)
  const linesOf = (userId: string) => ledger.newest((line) => line.userId === userId)

  const add = (userId: string, line: Line) =>
    ledger.put({
      ...line,
      id: randomUUID(),
      userId,
      amount: yuanText(line.amount),
      statusText: line.status,
      createdAt: shanghaiTime(),
    })

  function sumsOf(userId: string) {
    const lines = linesOf(userId)
    const settled = lines.filter(({status}) => status === 'completed')
    const received = settled.filter(({direction}) => direction === 'in')
    const spent = settled.filter(({direction}) => direction === 'out')
    const frozen = total(lines.filter(({status}) => status === 'pending_review'))
    const balance = total(received) - total(spent)
    return {balance, frozen, available: balance - frozen}
  }

  return {
    ledger,
    linesOf,

    balanceOf(userId: string): WalletBalance {
      const {balance, frozen, available} = sumsOf(userId)
      return {
        balanceAmount: yuanText(balance),
        frozenAmount: yuanText(frozen),
        availableAmount: yuanText(available),
      }
    },

    credit: (userId: string, payment: Payment) =>
      add(userId, {recordType: 'reward', ...payment, direction: 'in', status: 'completed'}),

    /** Freezes the amount until the platform has decided. */
    withdraw(userId: string, amount: number) {
      const {available} = sumsOf(userId)
      if (amount > available) refuse(409, `可用余额不足，最多可提现 ${yuanText(available)} 元。`)
      const order = {title: '提现', amount, recordType: 'withdrawal'}
      return add(userId, {...order, direction: 'out', status: 'pending_review'})
    },
  }
}

const amountIn = (body: unknown) => Math.round(walletOrderSchema.parse(body).amount * 100)
const recordFor = (record: StoredRecord): WalletRecord => walletRecordSchema.parse(record)

export function walletRoutes({on, records, schedule, notify}: Server) {
  const {ledger, ...wallet} = createWallet(records)

  schedule.handle('withdrawal', (id) => {
    const order = ledger.get(id)
    if (order?.status !== 'pending_review') return
    ledger.put({...order, status: 'completed', statusText: 'completed'})
    notify(order.userId, {title: '提现已完成', body: `提现 ¥${order.amount} 已处理完成。`, targetId: id})
  })

  on.get('/wallet', ({user}) => wallet.balanceOf(user.id))
  on.get('/wallet/records', ({user}) => wallet.linesOf(user.id).map(recordFor))

  on.post('/wallet/recharge-orders', ({user, body}) => {
    // There is no payment service on one machine: the test payment succeeds at once.
    const recharge = {title: '充值', amount: amountIn(body), recordType: 'recharge'}
    return recordFor(wallet.credit(user.id, recharge))
  })
  on.post('/wallet/withdraw-orders', ({user, body}) => {
    const order = wallet.withdraw(user.id, amountIn(body))
    schedule.add('withdrawal', order.id)
    return recordFor(order)
  })
}
