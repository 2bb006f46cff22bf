/*
 * Stores each user's machinery profile and serves it to its owner and, if it is public, to others
 * whom the owner's account allows. When a save merely renames a machine, the change is passed on
 * to the team records.
 */
import {type MachineItem, machineryProfileSchema} from '@/api/schema/machinery'
import {isSameMachine} from '@/api/schema/team-tools'
import {showsProfile} from '@/server/accounts/accounts'
import type {Records} from '@/server/records'
import type {Server} from '@/server/server'
import {renameTeamMachine} from '@/server/teams/team-records'

/** One for each user, under the user's id. */
export const openMachineryProfiles = (records: Records) =>
  records.collection('machinery-profiles', machineryProfileSchema)

/** The one machine that stands in its old place under another name or type. */
function renamedMachine(before: MachineItem[], after: MachineItem[]) {
  // An added or removed machine shifts the places, so old and new can't be paired by index.
  if (before.length !== after.length) return undefined
  const [renamed, ...others] = before.flatMap((old, at) => {
    const now = after[at]
    return now && !isSameMachine(old, now) ? {old, now} : []
  })
  // When A, A becomes A, B, the old A is still in the list, so it wasn't renamed.
  const isGone = renamed && !after.some((machine) => isSameMachine(machine, renamed.old))
  // Exactly one pair may differ: swapping A and B gives two, which is a new order and no new name.
  return isGone && !others.length ? renamed : undefined
}

export function machineryRoutes({on, records, accounts}: Server) {
  const profiles = openMachineryProfiles(records)

  on.get('/me/machinery-profile', ({user}) => profiles.get(user.id) ?? null)
  on.get('/users/:id/machinery-profile', ({user, params}) => {
    const [profile, owner] = [profiles.get(params.id), accounts.get(params.id)]
    const isShown = profile?.publicVisible && owner && showsProfile(owner, user)
    return isShown || profile?.ownerId === user.id ? profile : null
  })
  /** The screens send only the fields that they know; the others stay. */
  on.put('/me/machinery-profile', ({user, body}) => {
    // Read before the put, because a renaming is found by comparing the two lists. The id, owner
    // and status follow the body, so a request can't set them.
    const before = profiles.get(user.id)
    const profile = profiles.put(
      machineryProfileSchema.parse({
        ...before,
        ...(body as object),
        id: user.id,
        ownerId: user.id,
        status: 'active',
      }),
    )
    const renamed = renamedMachine(before?.machineItems ?? [], profile.machineItems)
    if (renamed) renameTeamMachine(records, user.id, renamed.old, renamed.now)
    return profile
  })
}
