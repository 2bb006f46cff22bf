/*
 * Holds the ledger behind the wallet routes: incoming money is stored as completed lines,
 * withdrawals as pending outgoing ones. `balanceOf` and the limit in `withdraw` rest on the same
 * sums, so the app shows as available what the limit allows. Completing a withdrawal isn't done
 * here: callers get the ledger itself and put the line back with a new status.
 */
import {randomUUID} from 'node:crypto'
import {z} from 'zod'
import {sumOf, yuanText} from '@/api/schema/settlement'
import {shanghaiTime} from '@/api/schema/values/times'
import {type WalletBalance, walletRecordSchema} from '@/api/schema/wallet'
import type {Records} from '@/server/records'
import {refuse} from '@/server/refusal'

const storedRecordSchema = walletRecordSchema.extend({userId: z.string()})
export type StoredRecord = z.infer<typeof storedRecordSchema>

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

  // The fields after `...line` must stay behind it: the amount comes in as hundredths and is
  // stored as decimal text, 4005 as '40.05'.
  const add = (userId: string, line: Line) =>
    ledger.put({
      ...line,
      id: randomUUID(),
      userId,
      amount: yuanText(line.amount),
      statusText: line.status,
      createdAt: shanghaiTime(),
    })

  // Pending withdrawals still belong to the balance but not to what is available. Starting from
  // nothing, a recharge of 100.10 and a pending withdrawal of 40.05 give a balance of 10010,
  // frozen 4005 and available 6005.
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

    // 'reward' is a fallback that the payment may override, as a recharge does.
    credit: (userId: string, payment: Payment) =>
      add(userId, {recordType: 'reward', ...payment, direction: 'in', status: 'completed'}),

    /** Freezes the amount until the platform has decided. */
    withdraw(userId: string, amount: number) {
      // Earlier pending withdrawals are already taken off, so two orders can't freeze the same
      // money.
      const {available} = sumsOf(userId)
      if (amount > available) refuse(409, `可用余额不足，最多可提现 ${yuanText(available)} 元。`)
      const order = {title: '提现', amount, recordType: 'withdrawal'}
      return add(userId, {...order, direction: 'out', status: 'pending_review'})
    },
  }
}
