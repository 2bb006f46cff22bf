/*
 * Answers two questions about a person: who they are, with their posts and follow counts, and
 * which tasks, contracts and abilities stand in their records. Both routes look the person up
 * before anything else. The first gathers its parts from follows, ratings and activities; the
 * second maps three collections to one record shape and sorts them together. Who asks matters too:
 * it decides the following flag, the view of the posts and whether unpublished abilities appear.
 */
import type {FulfillmentRecord, PublicProfile} from '@/api/schema/public-profile'
import {serviceRatingOf} from './ability-reviews'
import {openAbilities} from './ability-rules'
import {createActivityRules} from './activity-rules'
import {openBookings} from './booking-records'
import {openContracts} from './contract-rules'
import {openFollows} from './follows'
import {found} from './refusal'
import type {Server} from './server'
import {openTasks} from './task-rules'

/** What people see of each other: their posts, and what they have done for neighbours. */
export function profileRoutes(server: Server) {
  const {on, records, signIn} = server
  const {activityFor, listFor} = createActivityRules(server)
  const follows = openFollows(records)
  const tasks = openTasks(records)
  const contracts = openContracts(records)
  const abilities = openAbilities(records)
  // Goes through the bookings once for every ability listed, and counts only those that were
  // completed.
  const completedOf = (id: string) =>
    openBookings(records).newest(({abilityId, status}) => abilityId === id && status === 'completed').length
  const personOf = (id = '') => found(signIn.accounts.get(id), '没有找到这位用户。')

  on.get('/users/:id/profile', ({user, params}): PublicProfile => {
    const person = personOf(params.id)
    return {
      id: person.id,
      account: person.account,
      nickname: person.nickname,
      avatarUrl: person.avatarUrl,
      coverUrl: person.coverUrl,
      homeLocation: person.homeLocation,
      countyName: person.countyName,
      helperTags: person.helperTags,
      profileNote: person.profileNote,
      following: follows.isFollowing(user.id, person.id),
      ...follows.countsOf(person.id),
      ...serviceRatingOf(records, person.id),
      posts: listFor(user, ({userId}) => userId === person.id).map((post) => activityFor(user, post)),
    }
  })

  on.get('/users/:id/fulfillment-records', ({user, params}) => {
    const {id: personId} = personOf(params.id)
    // Tells the two sides apart only for jobs that the filters below let through: whoever is not
    // the publisher there must be the runner or contractor. Somebody who is both counts as
    // publisher, and the job appears once.
    const roleOf = (publisherId: string) => (publisherId === personId ? 'publisher' : 'contractor')

    const taskRecords = tasks
      .newest(({publisherId, runnerId}) => publisherId === personId || runnerId === personId)
      .map((task): FulfillmentRecord => ({
        id: `task-${task.id}`,
        kind: 'task',
        role: roleOf(task.publisherId),
        title: task.title,
        publication: task.publication,
        amount: task.price,
        location: task.dropoffLocation,
        status: task.status,
        statusText: task.statusText,
        createdAt: task.createdAt,
      }))
    // An amount or location that is null becomes undefined, as the record leaves such fields out.
    // An amount of 0 would stay, since ?? replaces only null and undefined.
    const contractRecords = contracts
      .newest(({publisherId, contractorId}) => publisherId === personId || contractorId === personId)
      .map((contract): FulfillmentRecord => ({
        id: `contract-${contract.id}`,
        kind: 'contract',
        role: roleOf(contract.publisherId),
        title: contract.title,
        publication: contract.publication,
        amount: contract.amount ?? undefined,
        location: contract.location ?? undefined,
        status: contract.status,
        statusText: contract.statusText,
        createdAt: contract.createdAt,
      }))
    // Others see published abilities only, while the owner also finds those taken down.
    const abilityRecords = abilities
      .newest(
        ({publisherId, status}) =>
          publisherId === personId && (status === 'published' || personId === user.id),
      )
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
        completedBookings: completedOf(ability.id),
        status: ability.status,
        statusText: ability.status === 'published' ? '已发布' : '已下架',
        createdAt: ability.createdAt,
      }))
    // Newest first. The times are compared as text, which gives the right order as long as all
    // three kinds write them in the same format. Equal times keep the order of the list:
    // abilities, tasks, contracts.
    return [...abilityRecords, ...taskRecords, ...contractRecords].sort((a, b) =>
      b.createdAt.localeCompare(a.createdAt),
    )
  })
}
