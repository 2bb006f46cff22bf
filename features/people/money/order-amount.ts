import type {WalletOrder} from '@/api/wallet'
import {hundredthsOf} from '@/api/schema/settlement'

/** The yuan that were typed, when they can be ordered. Nobody can withdraw more than is known to be there. */
export function orderAmount(kind: WalletOrder['kind'], typed: string, available?: string) {
  const amount = Number(typed)
  if (!Number.isFinite(amount) || amount <= 0) return undefined
  // 188.68 times 100 is a little less than it should be.
  const isCovered = kind === 'recharge' || Math.round(amount * 100) <= (hundredthsOf(available) ?? 0)
  return isCovered ? amount : undefined
}
