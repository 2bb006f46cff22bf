/*
 * Serves the wallet's balance, records, recharges and withdrawals. A recharge is credited within
 * its request, whereas a withdrawal is stored as pending and handed to the schedule, whose handler
 * later completes the line and notifies its owner. The app gets ledger lines through `recordFor`,
 * which marks their titles as tests; the ledger keeps the plain titles.
 */
import {type WalletRecord, walletOrderSchema, walletRecordSchema} from '@/api/schema/wallet'
import type {Server} from '@/server/server'
import {type StoredRecord, createWallet} from './wallet'

const amountIn = (body: unknown) => Math.round(walletOrderSchema.parse(body).amount * 100)
/** Whatever a line stands for, no yuan has moved: there is no payment service on one machine. */
const recordFor = (record: StoredRecord): WalletRecord =>
  walletRecordSchema.parse({...record, title: `测试${record.title}，未发生真实转账`})

export function walletRoutes({on, records, schedule, notify}: Server) {
  const {ledger, ...wallet} = createWallet(records)

  schedule.handle('withdrawal', (id) => {
    const order = ledger.get(id)
    // A second run for the same id stops here, so the owner gets one notice.
    if (order?.status !== 'pending_review') return
    ledger.put({...order, status: 'completed', statusText: 'completed'})
    notify(order.userId, {
      choice: 'messages',
      title: '测试提现已完成',
      body: `提现 ¥${order.amount} 已处理完成，未发生真实转账。`,
      targetId: id,
    })
  })

  on.get('/wallet', ({user}) => wallet.balanceOf(user.id))
  on.get('/wallet/records', ({user}) => wallet.linesOf(user.id).map(recordFor))

  on.post('/wallet/recharge-orders', ({user, body}) => {
    // The test payment succeeds at once.
    const recharge = {title: '充值', amount: amountIn(body), recordType: 'recharge'}
    return recordFor(wallet.credit(user.id, recharge))
  })
  on.post('/wallet/withdraw-orders', ({user, body}) => {
    const order = wallet.withdraw(user.id, amountIn(body))
    // The schedule carries just the id, so the line must be in the ledger first.
    schedule.add('withdrawal', order.id)
    return recordFor(order)
  })
}
