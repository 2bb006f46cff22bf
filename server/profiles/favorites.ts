/*
 * Keeps what each user has marked as a favourite, and lets them list, add and remove it. The
 * routes take the user from the request's sign-in, so nobody reaches the favourites of somebody
 * else.
 */
import {z} from 'zod'
import {type FavoriteRef, favoriteRefSchema} from '@/api/schema/favorite'
import type {Records} from '@/server/records'
import type {Server} from '@/server/server'

const storedFavoriteSchema = favoriteRefSchema.extend({id: z.string(), userId: z.string()})
const newFavoriteSchema = z.object({targetType: z.string().max(40), targetId: z.string().min(1).max(200)})

export const openFavorites = (records: Records) => records.collection('favorites', storedFavoriteSchema)

/**
 * Adding and deleting must build the same id. As it holds user, type and target, a favourite added
 * twice lands on one record.
 */
export const favoriteId = ({userId, targetType, targetId}: FavoriteRef & {userId: string}) =>
  `${userId} ${targetType} ${targetId}`

export function favoriteRoutes({on, records}: Server) {
  const favorites = openFavorites(records)

  on.get('/favorites', ({user}) =>
    favorites.newest(({userId}) => userId === user.id).map((favorite) => favoriteRefSchema.parse(favorite)),
  )
  on.post('/favorites', ({user, body}) => {
    const favorite = {...newFavoriteSchema.parse(body), userId: user.id}
    favorites.put({...favorite, id: favoriteId(favorite)})
  })
  on.delete('/favorites/:type/:id', ({user, params}) =>
    favorites.delete(favoriteId({userId: user.id, targetType: params.type, targetId: params.id})),
  )
}
