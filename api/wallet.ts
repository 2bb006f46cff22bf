/*
 * Reads the wallet's balance and records, and places orders that come back as a record.
 */
import {z} from 'zod'
import {api} from '@/api/wire/client'
import {onceFor} from '@/api/wire/once-for'
import {walletBalanceSchema, walletRecordSchema} from './schema/wallet'

export const fetchWallet = async () => walletBalanceSchema.parse(await api.get('/wallet'))
export const fetchWalletRecords = async () =>
  z.array(walletRecordSchema).parse(await api.get('/wallet/records'))

export type WalletOrder = {kind: 'recharge' | 'withdraw'; amount: number}

/**
 * The kind only picks the address and is not sent: 'withdraw' with 50 posts {amount: 50} to
 * /wallet/withdraw-orders.
 */
export const createWalletOrder = async (kind: WalletOrder['kind'], amount: number, key?: string) =>
  walletRecordSchema.parse(
    await api.post(
      kind === 'recharge' ? '/wallet/recharge-orders' : '/wallet/withdraw-orders',
      {amount},
      onceFor(key),
    ),
  )
