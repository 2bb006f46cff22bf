import {z} from 'zod'
import {api} from './client'
import {walletBalanceSchema, walletRecordSchema} from './schema/wallet'

export const fetchWallet = async () => walletBalanceSchema.parse(await api.get('/wallet'))
export const fetchWalletRecords = async () =>
  z.array(walletRecordSchema).parse(await api.get('/wallet/records'))

export const createWalletOrder = async (kind: 'recharge' | 'withdraw', amount: number) =>
  walletRecordSchema.parse(
    await api.post(kind === 'recharge' ? '/wallet/recharge-orders' : '/wallet/withdraw-orders', {amount}),
  )
