/*
 * Fills a new data folder with demo content, and tells whether a given password still opens a demo
 * account. seedDemo makes one password hash, then writes the people and after them runs the seeds
 * in one transaction, all on the same server object. The accounts written that way are what
 * isDemoPassword looks at later.
 */
import {hashPassword, isPassword} from '@/server/accounts/sign-in'
import type {Server} from '@/server/server'
import {seedAbilities} from './abilities'
import {seedActivities} from './activities'
import {seedBookings} from './bookings'
import {seedContracts} from './contracts'
import {seedConversations} from './conversations'
import {seedHometown} from './hometown'
import {seedLand} from './land'
import {seedLive} from './live'
import {seedMachinery} from './machinery'
import {seedNeighbours} from './neighbours'
import {people} from './people'
import {picture} from './pictures'
import {seedTasks} from './tasks'
import {seedTeams} from './teams'
import {seedWallets} from './wallet'

/**
 * Runs from top to bottom within one transaction. seedTeams looks up machines and abilities in the
 * records, so whatever writes those has to stand before it.
 */
const seeds = [
  seedTasks,
  seedContracts,
  seedWallets,
  seedHometown,
  seedActivities,
  seedNeighbours,
  seedAbilities,
  seedBookings,
  seedConversations,
  seedLand,
  seedLive,
  seedMachinery,
  seedTeams,
]

/** Fills a new data folder, so that the first look shows a village that lives. */
export async function seedDemo(server: Server) {
  if (!server.records.isNew) return
  // Hashing is awaited out here because the transaction's callback is synchronous: after an await
  // inside it, the writes would come when the callback had already returned.
  const passwordHash = await hashPassword(server.settings.demoPassword)
  server.records.transaction(() => {
    seedPeople(server, passwordHash)
    for (const seed of seeds) seed(server)
  })
}

/** The accounts keep the password that was set when the data folder was new. */
export async function isDemoPassword({accounts}: Server, password: string) {
  // One account answers for all that can sign in, since seedPeople gives them the same hash.
  // Without that account the result is false.
  const account = accounts.get('demo1')
  return Boolean(account && (await isPassword(password, account)))
}

/** What some people chose to stand behind their names. */
const covers: Record<string, string> = {
  赵建国: 'scene-corn-on-roof',
  李秀兰: 'scene-banquet-cooking',
  刘根山: 'scene-rotary-tilling',
  孙翠萍: 'scene-apple-picking',
  白月娥: 'scene-lantern-festival',
}

function seedPeople({accounts}: Server, passwordHash: string) {
  // The position counts: index 0 gets portrait-01, so a person inserted further up shifts the
  // portraits of everybody below.
  for (const [index, person] of people.entries()) {
    const canSignIn = person.id.startsWith('demo')
    const cover = covers[person.nickname]
    // Spreading false adds no fields, so only ids that begin with "demo" get an account name, a
    // phone and a hash here.
    accounts.put({
      ...person,
      ...(canSignIn && {account: person.id, phone: `1380000000${index + 1}`, passwordHash}),
      avatarUrl: picture(`portrait-${String(index + 1).padStart(2, '0')}`),
      coverUrl: cover && picture(cover),
      ...(person.id === 'demo3' && {realName: person.nickname, idCardNo: '140324195803120018'}),
    })
  }
}
