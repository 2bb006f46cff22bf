/*
 * Stores which targets each user has marked and serves that list over three routes. A record's id
 * is put together from user, type and target, so adding and removing go straight to a key, while
 * listing filters the collection by user. The routes take the owner from the handler's user, not
 * from the request body.
 */
import {z} from 'zod'
import {favoriteRefSchema} from '@/api/schema/favorite'
import type {Records} from './records'
import type {Server} from './server'

const storedSchema = favoriteRefSchema.extend({id: z.string(), userId: z.string()})
const newFavoriteSchema = z.object({targetType: z.string().max(40), targetId: z.string().min(1).max(200)})

export function openFavorites(records: Records) {
  const favorites = records.collection('favorites', storedSchema)
  // The same three parts give the same id, so adding a target twice leaves one record.
  const idOf = (userId: string, type = '', targetId = '') => `${userId} ${type} ${targetId}`
  return {
    of: (userId: string) => favorites.newest((favorite) => favorite.userId === userId),
    add: (userId: string, {targetType, targetId}: z.infer<typeof newFavoriteSchema>) =>
      favorites.put({id: idOf(userId, targetType, targetId), userId, targetType, targetId}),
    remove: (userId: string, type?: string, targetId?: string) =>
      favorites.delete(idOf(userId, type, targetId)),
  }
}

export function favoriteRoutes({on, records}: Server) {
  const favorites = openFavorites(records)

  on.get('/favorites', ({user}) =>
    favorites.of(user.id).map(({targetType, targetId}) => ({targetType, targetId})),
  )
  on.post('/favorites', ({user, body}) => void favorites.add(user.id, newFavoriteSchema.parse(body)))
  on.delete('/favorites/:type/:id', ({user, params}) => favorites.remove(user.id, params.type, params.id))
}
