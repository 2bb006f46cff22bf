import {z} from 'zod'
import {api} from '@/api/wire/client'
import {path} from '@/api/wire/path'

const followStateSchema = z.object({following: z.boolean()})

/** The server flips the follow and answers what holds now. Asked again for a lost answer, it flips nothing back. */
export const toggleFollow = async (userId: string) =>
  followStateSchema.parse(await api.post(path`/users/${userId}/follow`))
