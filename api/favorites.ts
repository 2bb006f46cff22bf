/*
 * Reads the user's favorites and sets or clears one, taking the wanted state and not flipping it,
 * and resolving without a value.
 */
import {z} from 'zod'
import {api} from '@/api/wire/client'
import {path} from '@/api/wire/path'
import {favoriteRefSchema} from './schema/favorite'

export const fetchFavorites = async () => z.array(favoriteRefSchema).parse(await api.get('/favorites'))

/** Cards of every kind are kept as "task". */
export async function setFavorite(targetId: string, on: boolean) {
  if (on) await api.post('/favorites', {targetType: 'task', targetId})
  else await api.delete(path`/favorites/task/${targetId}`)
}
