import {queryOptions} from '@tanstack/react-query'
import {fetchKorviBeans} from '@/api/korvi-beans'
import {fetchWallet} from '@/api/wallet'

export const walletQuery = queryOptions({queryKey: ['wallet'], queryFn: fetchWallet})
export const korviBeansQuery = queryOptions({queryKey: ['korvi-beans'], queryFn: fetchKorviBeans})
