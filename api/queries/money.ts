/*
 * Pairs a fixed cache key with a fetch function for the wallet, its records, the beans and their
 * packages, so that components sharing a query share one cached answer.
 */
import {queryOptions} from '@tanstack/react-query'
import {fetchKorviBeanPackages, fetchKorviBeans} from '@/api/korvi-beans'
import {fetchWallet, fetchWalletRecords} from '@/api/wallet'

export const walletQuery = queryOptions({queryKey: ['wallet'], queryFn: fetchWallet})
export const korviBeansQuery = queryOptions({queryKey: ['korvi-beans'], queryFn: fetchKorviBeans})

export const walletRecordsQuery = queryOptions({queryKey: ['wallet-records'], queryFn: fetchWalletRecords})
export const korviBeanPackagesQuery = queryOptions({
  queryKey: ['korvi-bean-packages'],
  queryFn: fetchKorviBeanPackages,
})
