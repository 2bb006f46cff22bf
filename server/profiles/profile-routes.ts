/*
 * Serves a person's public profile and the list of what they offer and have done. Both routes find
 * the person first, then ask showsProfile how much the asking user may see. A hidden profile keeps
 * name, pictures, counts, rating and posts but loses the personal details, and its records shrink
 * to the abilities. Follows are shared by way of the records collection, and the activity rules
 * come from the server.
 */
import type {FulfillmentRecord, PublicProfile} from '@/api/schema/public-profile'
import {serviceRatingOf} from '@/server/abilities/ability-reviews'
import {openAbilities, type StoredAbility} from '@/server/abilities/ability-rules'
import {accountFor, showsProfile} from '@/server/accounts/accounts'
import {openBookings} from '@/server/bookings/booking-records'
import {openContracts, type StoredContract} from '@/server/jobs/contract-rules'
import {openTasks, type StoredTask} from '@/server/jobs/task-rules'
import {found} from '@/server/refusal'
import type {Server} from '@/server/server'
import {createFollows} from './follows'

export function profileRoutes(server: Server) {
  const {on, records, accounts} = server
  const {activities} = server.rules
  const follows = createFollows(records)
  const personOf = (id: string) => found(accounts.get(id), '没有找到这位用户。')

  on.get('/users/:id/profile', ({user, params}): PublicProfile => {
    const person = personOf(params.id)
    // Depends on both the person and the one who asks, so the same profile can be open to its
    // owner and closed to others.
    const profileVisible = showsProfile(person, user)
    // When profileVisible is false, the spread below adds nothing at all: the hidden fields are
    // missing from the answer instead of being empty.
    return {
      id: person.id,
      account: accountFor(user, person),
      nickname: person.nickname,
      avatarUrl: person.avatarUrl,
      coverUrl: person.coverUrl,
      profileVisible,
      ...(profileVisible && {
        homeLocation: person.homeLocation,
        countyName: person.countyName,
        helperTags: person.helperTags,
        profileNote: person.profileNote,
      }),
      following: follows.isFollowing(user.id, person.id),
      ...follows.countsOf(person.id),
      ...serviceRatingOf(records, person.id),
      posts: activities
        .listFor(user, ({userId}) => userId === person.id)
        .map((post) => activities.activityFor(user, post)),
    }
  })

  on.get('/users/:id/fulfillment-records', ({user, params}) => {
    const person = personOf(params.id)
    const personId = person.id

    // The part that tasks and contracts have in common. The kind goes into the id because a task
    // and a contract could carry the same one: 7 gives task-7 and contract-7. The role holds only
    // for jobs that the person takes part in, which the filters below see to.
    const jobRecord = (kind: 'task' | 'contract', job: StoredTask | StoredContract) => ({
      id: `${kind}-${job.id}`,
      kind,
      role: job.publisherId === personId ? ('publisher' as const) : ('contractor' as const),
      title: job.title,
      publication: job.publication,
      status: job.status,
      statusText: job.statusText,
      createdAt: job.createdAt,
    })
    const taskRecords = openTasks(records)
      .newest(({publisherId, runnerId}) => publisherId === personId || runnerId === personId)
      .map((task): FulfillmentRecord => ({
        ...jobRecord('task', task),
        amount: task.price,
        location: task.dropoffLocation,
      }))
    const contractRecords = openContracts(records)
      .newest(({publisherId, contractorId}) => publisherId === personId || contractorId === personId)
      .map((contract): FulfillmentRecord => ({
        ...jobRecord('contract', contract),
        amount: contract.amount,
        location: contract.location ?? undefined,
      }))

    const completedBookings = ({id}: StoredAbility) =>
      openBookings(records).newest(({abilityId, status}) => abilityId === id && status === 'completed').length
    // Abilities that are not published stay in the list for their owner alone. This check stands
    // apart from showsProfile, so it also holds for people with an open profile.
    const abilityRecords = openAbilities(records)
      .newest(({publisherId}) => publisherId === personId)
      .filter(({status}) => status === 'published' || personId === user.id)
      .map((ability): FulfillmentRecord => ({
        id: `ability-${ability.id}`,
        abilityId: ability.id,
        kind: 'ability',
        role: 'publisher',
        title: ability.title,
        publication: ability.publication,
        amount: ability.amount,
        location: ability.location,
        schedule: ability.publication.schedule ?? undefined,
        completedBookings: completedBookings(ability),
        status: ability.status,
        statusText: ability.status === 'published' ? '已发布' : '已下架',
        createdAt: ability.createdAt,
      }))

    // Offers are there to be found, whatever else somebody hides.
    if (!showsProfile(person, user)) return abilityRecords
    // Each list comes newest first, but joined they need sorting again. localeCompare from b to a
    // puts the latest createdAt on top, given that all are written in one format.
    return [...abilityRecords, ...taskRecords, ...contractRecords].sort((a, b) =>
      b.createdAt.localeCompare(a.createdAt),
    )
  })
}
