import {z} from 'zod'
import {api} from './client'
import {path} from './path'
import {onceFor} from './publish-payload'
import {newId} from './schema/new-id'

const followStateSchema = z.object({following: z.boolean()})

/** The server flips the follow and answers what holds now. Asked again for a lost answer, it flips nothing back. */
export const toggleFollow = async (userId: string) =>
  followStateSchema.parse(
    await api.post(path`/users/${userId}/follow`, undefined, {
      ...onceFor(newId('follow')),
      isRepeatable: true,
    }),
  )
