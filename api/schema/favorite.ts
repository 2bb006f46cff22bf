/*
 * Points to a favourite by target type and id, both any text.
 */
import {z} from 'zod'

export const favoriteRefSchema = z.object({targetType: z.string(), targetId: z.string()})
export type FavoriteRef = z.infer<typeof favoriteRefSchema>
