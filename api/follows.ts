import {z} from 'zod'
import {api} from './client'
import {path} from './path'

const followStateSchema = z.object({following: z.boolean()})

/** The server flips the follow and answers what holds now. */
export const toggleFollow = async (userId: string) =>
  followStateSchema.parse(await api.post(path`/users/${userId}/follow`))
