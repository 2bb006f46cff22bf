/*
 * Reads the bean account and the packages through zod schemas, and buys a package by its id. The
 * answer to a purchase is only typed, not checked at run time.
 */
import {z} from 'zod'
import {api} from '@/api/wire/client'
import {onceFor} from '@/api/wire/once-for'
import {korviBeanAccountSchema, korviBeanPackageSchema} from './schema/korvi-bean'

export const fetchKorviBeans = async () => korviBeanAccountSchema.parse(await api.get('/korvi-beans'))

export const fetchKorviBeanPackages = async () =>
  z.array(korviBeanPackageSchema).parse(await api.get('/korvi-beans/packages'))

/** Answers, among other things, how many `beans` were credited. */
export const purchaseKorviBeans = (packageId: string, key?: string) =>
  api.post<{beans: number}>('/korvi-beans/purchases', {packageId}, onceFor(key))
