/*
 * Gives the three people who can sign in a wallet history and some beans. The ledger lines become
 * wallet records with the direction worked out from their type; the beans go through the purses'
 * own buy and spend and leave the ledgers untouched.
 */
import type {Server} from '@/server/server'
import {createBeanPurses} from '@/server/wallet/korvi-beans'
import {openWalletRecords} from '@/server/wallet/wallet'
import {daysAgo} from './days'

type Line = [
  title: string,
  amount: number,
  recordType: 'recharge' | 'withdrawal' | 'reward',
  daysAgo: number,
  status?: 'pending_review' | 'review_rejected',
]

/** Oldest first. */
const ledgers: Record<string, Line[]> = {
  demo1: [
    ['充值', 200, 'recharge', 46],
    ['助农推广奖励：河湾村小米', 3.5, 'reward', 31],
    ['助农推广奖励：北岩村苹果', 5, 'reward', 24],
    ['提现', 120, 'withdrawal', 17],
    ['直播助农奖励：静阳村西红柿', 4.2, 'reward', 9],
    ['充值', 100, 'recharge', 4],
    ['助农推广奖励：教场村蜂蜜', 6, 'reward', 2],
  ],
  demo2: [
    ['充值', 50, 'recharge', 38],
    ['助农推广奖励：秦山村核桃', 3, 'reward', 20],
    ['提现', 30, 'withdrawal', 12, 'review_rejected'],
    ['直播助农奖励：河湾村玉米', 2.5, 'reward', 6],
    // No review is planned for it, so that there is always one to see.
    ['提现', 20, 'withdrawal', 1, 'pending_review'],
  ],
  demo3: [
    ['充值', 300, 'recharge', 52],
    ['提现', 80.5, 'withdrawal', 12],
    ['助农推广奖励：洪水村羊肉', 8, 'reward', 3],
  ],
}

export function seedWallets({records}: Server) {
  const wallet = openWalletRecords(records)
  // A line without a status counts as completed. The withdrawal of 80.5 is stored as "80.50" with
  // direction "out"; recharges and rewards go "in". Amounts stay positive in the list.
  for (const [userId, lines] of Object.entries(ledgers))
    for (const [index, [title, amount, recordType, days, status = 'completed']] of lines.entries())
      wallet.put({
        id: `demo-wallet-${userId}-${index + 1}`,
        userId,
        title,
        amount: amount.toFixed(2),
        direction: recordType === 'withdrawal' ? 'out' : 'in',
        recordType,
        status,
        statusText: status,
        createdAt: daysAgo(days),
      })

  const purses = createBeanPurses(records)
  // Buying comes first, so that the spending below has beans to take from.
  purses.buy('demo1', 360)
  purses.spend('demo1', 66)
  purses.buy('demo2', 300)
  purses.buy('demo3', 300)
}
