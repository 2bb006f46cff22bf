import {machineryProfileSchema} from '@/api/schema/machinery'
import {showsProfile} from '@/server/accounts/accounts'
import type {Records} from '@/server/records'
import type {Server} from '@/server/server'

/** One for each user, under the user's id. */
export const openMachineryProfiles = (records: Records) =>
  records.collection('machinery-profiles', machineryProfileSchema)

export function machineryRoutes({on, records, accounts}: Server) {
  const profiles = openMachineryProfiles(records)

  on.get('/me/machinery-profile', ({user}) => profiles.get(user.id) ?? null)
  on.get('/users/:id/machinery-profile', ({user, params}) => {
    const [profile, owner] = [profiles.get(params.id), accounts.get(params.id)]
    const isShown = profile?.publicVisible && owner && showsProfile(owner, user)
    return isShown || profile?.ownerId === user.id ? profile : null
  })
  /** The screens send only the fields that they know; the others stay. */
  on.put('/me/machinery-profile', ({user, body}) =>
    profiles.put(
      machineryProfileSchema.parse({
        ...profiles.get(user.id),
        ...(body as object),
        id: user.id,
        ownerId: user.id,
        status: 'active',
      }),
    ),
  )
}
