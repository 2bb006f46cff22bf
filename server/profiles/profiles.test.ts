/*
 * Runs the app's own API calls against the local server and checks what people see of each other:
 * follows, private details, job records and favourites. actAs decides who is asking, so its place
 * between the calls matters. Several tests put back what they have changed, since they share the
 * demo accounts.
 */
import {registerAccount, updateMyProfile} from '@/api/account'
import {fetchFavorites, setFavorite} from '@/api/favorites'
import {toggleFollow} from '@/api/follows'
import {fetchPublicMachineryProfile} from '@/api/machinery'
import {fetchPublicFulfillmentRecords, fetchPublicProfile} from '@/api/profiles'
import {activitiesQuery} from '@/api/queries/activities'
import {setFollowing} from '@/api/queries/people'
import type {Team} from '@/api/schema/team'
import {acceptTask, createTask} from '@/api/tasks'
import {fetchMyTeams, fetchPublicTeams} from '@/api/teams'
import {queryClient} from '@/api/wire/query-client'
import {actAs, useLocalServer} from '@/server/test-device/app'

useLocalServer()

test('following changes what both profiles count', async () => {
  await actAs('demo1')
  const before = await fetchPublicProfile('demo3')
  // Works from whichever state the demo data starts in: the expected answer and the change in
  // followers both hang on before.following.
  expect(await toggleFollow('demo3')).toEqual({following: !before.following})
  expect(await fetchPublicProfile('demo3')).toMatchObject({
    following: !before.following,
    followers: before.followers + (before.following ? -1 : 1),
  })
  await toggleFollow('demo3')
  // The second toggle must bring back the whole profile, not just the flag.
  expect(await fetchPublicProfile('demo3')).toEqual(before)
  expect(before).not.toHaveProperty('phone')
  await expect(toggleFollow('demo1')).rejects.toMatchObject({status: 400})
  await expect(fetchPublicProfile('nobody')).rejects.toMatchObject({status: 404})
})

test('a phone number that serves as the account name stays private', async () => {
  // This account name is a phone number and must be left out for others, while the plain name
  // demo2 below is shown.
  const {id} = await registerAccount('13912345678', 'ruvelo-2345', '新来的')
  await actAs('demo1')
  expect(await fetchPublicProfile(id)).not.toHaveProperty('account')
  expect(await fetchPublicProfile('demo2')).toMatchObject({account: 'demo2'})
})

test('whoever is followed shows so in every cached post of theirs', async () => {
  await actAs('demo2')
  const key = activitiesQuery('推荐').queryKey
  const posts = await queryClient.fetchQuery(activitiesQuery('推荐'))
  // The author must be neither followed yet nor the user, as nobody can follow themselves.
  const [stranger] = posts.filter(({followed, userId}) => !followed && userId !== 'demo2')
  const authorId = String(stranger?.userId)
  // Pressed where the app does not know yet that another device was faster.
  await toggleFollow(authorId)
  // The server already has this follow, and its route is a toggle. Asking for true must therefore
  // end in true, and not turn the follow off again.
  await setFollowing(authorId, true)
  expect((await fetchPublicProfile(authorId)).following).toBe(true)
  const after = queryClient.getQueryData(key)
  // Every post by the author changes, and all others must stay exactly as they were fetched.
  expect(after).toEqual(posts.map((post) => (post.userId === authorId ? {...post, followed: true} : post)))
})

test('whoever hides the own profile is a mere name to others', async () => {
  await actAs('demo1')
  await updateMyProfile({profileVisible: false})
  const own = await fetchPublicProfile('demo1')
  expect(own.homeLocation).toBeTruthy()
  await actAs('demo2')
  const seen = await fetchPublicProfile('demo1')
  expect(seen).toMatchObject({nickname: own.nickname, profileVisible: false})
  for (const hidden of ['homeLocation', 'countyName', 'helperTags', 'profileNote'])
    expect(seen).not.toHaveProperty(hidden)
  // Abilities are the only kind left, even though demo1 may have tasks and contracts.
  expect(new Set((await fetchPublicFulfillmentRecords('demo1')).map(({kind}) => kind))).toEqual(
    new Set(['ability']),
  )
  const {teams} = await fetchMyTeams()
  // A hidden person's teams may show only where the asking user is a member too.
  const isCommon = ({id}: Team) => teams.some((team) => team.id === id)
  expect((await fetchPublicTeams('demo1')).every(isCommon)).toBe(true)
  expect(await fetchPublicMachineryProfile('demo1')).toBeNull()
  await actAs('demo1')
  // Opens the profile again, which proves that the null above came from hiding and leaves demo1
  // open for later tests.
  await updateMyProfile({profileVisible: true})
  await actAs('demo2')
  expect(await fetchPublicMachineryProfile('demo1')).not.toBeNull()
})

test('a job stands in the records of both sides', async () => {
  await actAs('demo1')
  const {id} = await createTask({
    title: '',
    content: '搬两袋面粉上楼',
    location: '乐平镇·河湾小区',
    phone: '',
    amount: '15',
    schedule: '',
    people: '',
    template: 'transport',
  })
  await actAs('demo2')
  await acceptTask(id)
  // A third person asks, so the records are seen by somebody with no part in the job.
  await actAs('demo3')
  const job = {id: `task-${id}`, kind: 'task', amount: '15.00', statusText: '已接单'}
  // The task was created just now and the list is newest first, so it stands at index 0.
  expect((await fetchPublicFulfillmentRecords('demo1'))[0]).toMatchObject({...job, role: 'publisher'})
  expect((await fetchPublicFulfillmentRecords('demo2'))[0]).toMatchObject({...job, role: 'contractor'})
})

test('a favourite is kept once and can go again', async () => {
  await actAs('demo1')
  const before = await fetchFavorites()
  await setFavorite('hometown/7', true)
  await setFavorite('hometown/7', true)
  // Two calls leave one entry, on top of the earlier ones.
  expect(await fetchFavorites()).toEqual([{targetType: 'task', targetId: 'hometown/7'}, ...before])
  await setFavorite('hometown/7', false)
  expect(await fetchFavorites()).toEqual(before)
})
