/*
 * Runs the team tools through the client calls against a local server, switching between demo
 * accounts to see each side. Most scenarios begin with a fresh team that demo1 owns and demo3 has
 * joined, and go on as demo3 until another account is chosen. They cover plans and logs, news
 * about plans, lending and its end, corrected machine names, and a neighbour who answers without
 * signing in. Effects that come later are reached by moving time on and then polling.
 */
import {saveMyMachineryProfile} from '@/api/machinery'
import {fetchNotifications} from '@/api/notifications'
import type {MachineItem} from '@/api/schema/machinery'
import {
  addTeamMachinery,
  deleteTeamSchedule,
  fetchTeamMachineryAccess,
  fetchTeamMachineryRequests,
  fetchTeamSchedules,
  fetchTeamWorkLogs,
  rejectTeamMachinery,
  requestTeamMachinery,
  revokeTeamMachinery,
  saveTeamSchedule,
  saveTeamWorkLog,
} from '@/api/team-tools'
import {createTeam, dissolveTeam, fetchMyTeams, joinTeam, leaveTeam, searchTeam} from '@/api/teams'
import {actAs, currentServer, useLocalServer} from '@/server/test-device/app'
import {passTime} from '@/server/test-device/pass-time'
import {until} from '@/server/test-device/until'
import {openTeamTools} from './team-records'

useLocalServer({reviewSeconds: 60})
// Undoes Jest's spies after a test, so that a replaced function does not reach into the next one.
afterEach(() => jest.restoreAllMocks())

const machineNamed = (machineName: string): MachineItem => ({
  machineName,
  machineType: '其他',
  ownership: '自有',
  description: '',
  imageUrls: [],
  videoUrls: [],
})
/**
 * Has the same name and type as machineNamed('抽水泵'), the two values by which the tests refer to a
 * machine.
 */
const pump = {machineName: '抽水泵', machineType: '其他'}

/** A team of demo1, to which demo3 belongs. */
async function foundTeam(name: string) {
  // The order matters: joining is refused until the code has been searched for. On return demo3 is
  // still signed in, and the tests below count on that.
  await actAs('demo1')
  const {id, teamCode} = await createTeam({name, description: '', serviceArea: '', isPublic: true})
  await actAs('demo3')
  await searchTeam(teamCode)
  await joinTeam(id)
  return id
}

test('a team plans its days and writes down its work, and takes both along when it ends', async () => {
  const id = await foundTeam('修渠队')
  const plan = {date: '2026-08-18', title: '清淤', memberIds: ['demo3', 'demo3'], note: '', status: 'planned'}
  // Both saves carry the key 'one', so the second must return the first plan instead of making
  // another. The member listed twice comes back once.
  const [made, again] = [await saveTeamSchedule(id, plan, 'one'), await saveTeamSchedule(id, plan, 'one')]
  expect([made.id, made.memberIds]).toEqual([again.id, ['demo3']])
  const log = {date: '2026-08-18', title: '清淤', progress: 42.5, note: ''}
  // Progress above 100 or below 0 is refused, and so is a date with the right form that is not in
  // the calendar.
  for (const wrong of [{progress: 150}, {progress: -1}, {date: '2026-02-30'}])
    await expect(saveTeamWorkLog(id, {...log, ...wrong})).rejects.toMatchObject({status: 400})
  // Saved as the 18th, 20th and 19th on purpose. Newest saved first would give 19, 20, 18, so the
  // expected 20, 19, 18 proves sorting by date.
  await saveTeamWorkLog(id, log)
  await saveTeamWorkLog(id, {...log, date: '2026-08-20'})
  await saveTeamWorkLog(id, {...log, date: '2026-08-19'})

  await actAs('demo1')
  expect(await fetchTeamSchedules(id)).toEqual([made])
  expect((await fetchTeamWorkLogs(id)).map(({date}) => date.slice(8))).toEqual(['20', '19', '18'])
  await deleteTeamSchedule(id, made.id)
  // A repeated delete has to succeed quietly, as after a lost answer.
  await deleteTeamSchedule(id, made.id)
  expect(await fetchTeamSchedules(id)).toEqual([])
  await actAs('demo2')
  await expect(fetchTeamWorkLogs(id)).rejects.toMatchObject({status: 403})

  await actAs('demo1')
  await dissolveTeam(id)
  // The team's own requests refuse once it is gone, so the collection is read directly to see that
  // no log stayed behind.
  const {logs} = openTeamTools(currentServer().records)
  expect(logs.all().filter(({teamId}) => teamId === id)).toEqual([])
})

test('who is put into a plan hears of all its days at once, and of each that is dropped later', async () => {
  const id = await foundTeam('播种队')
  // Keeps only this team's news. The name with its brackets is five characters long, which
  // slice(5) cuts off the title.
  const news = async () =>
    (await fetchNotifications())
      .filter(({title}) => title.startsWith('「播种队」'))
      .map(({title, body}) => `${title.slice(5)} ${body}`)
  await actAs('demo1')
  // Only who belongs to the team can be called to work by it.
  const memberIds = ['demo1', 'demo2', 'demo3']
  const days = []
  for (const date of ['2099-05-03', '2099-05-04', '2099-05-05', '2099-05-06'])
    days.push(await saveTeamSchedule(id, {date, title: '播玉米', memberIds, note: '', status: 'planned'}))
  // The fourth day goes before any news has been sent. The message therefore covers 3 to 5 May as
  // 3 days, and demo3 hears nothing of a cancellation.
  await deleteTeamSchedule(id, days[3]!.id)
  const planned = '给您排了班 5月3日至5月5日，共 3 天：播玉米'
  await actAs('demo3')
  // The news is held back for a while so that several days fit into one message; time is moved on
  // instead of waiting.
  passTime(60)
  await until(async () => (await news()).length > 0)
  expect(await news()).toEqual([planned])

  await actAs('demo1')
  await deleteTeamSchedule(id, days[1]!.id)
  // The planner is among the members of the plan, yet gets no news of their own doing.
  expect(await news()).not.toContainEqual(expect.stringContaining('播玉米'))
  await actAs('demo2')
  // Named in the plan but not in the team, so demo2 hears nothing.
  expect(await news()).toEqual([])
  await actAs('demo3')
  // This day was dropped after the news had gone out, so it gets a message of its own. The earlier
  // one stays as it was sent.
  expect(await news()).toEqual(['取消了您的排班 5月4日：播玉米', planned])
})

test('a machine is lent by its owner alone, once, and goes when it or its owner does', async () => {
  const id = await foundTeam('抗旱队')
  const machineItems = [machineNamed('抽水泵')]
  await saveMyMachineryProfile({machineItems, publicVisible: true})
  await expect(requestTeamMachinery(id, {...pump, ownerId: 'demo1'})).rejects.toMatchObject({status: 403})
  // The name fits but the type does not, so no such machine is found.
  await expect(addTeamMachinery(id, {...pump, machineType: '拖拉机'})).rejects.toMatchObject({status: 404})

  await actAs('demo1')
  const asked = await requestTeamMachinery(id, {...pump, ownerId: 'demo3'})
  // Asking again returns the open request instead of adding another.
  expect(await requestTeamMachinery(id, {...pump, ownerId: 'demo3'})).toEqual(asked)
  await actAs('demo3')
  const lent = await addTeamMachinery(id, pump)
  expect(await addTeamMachinery(id, pump)).toEqual(lent)
  // Lending the machine directly also answers the request that was waiting for it, so rejecting
  // that request afterwards conflicts.
  expect(await fetchTeamMachineryRequests(id)).toMatchObject([{id: asked.id, status: 'approved'}])
  await expect(rejectTeamMachinery(id, asked.id)).rejects.toMatchObject({status: 409})

  await actAs('demo1')
  expect(await fetchTeamMachineryAccess(id)).toEqual([lent])
  // Owning the team gives no right over a member's machine; only demo3 can take the pump back.
  await expect(revokeTeamMachinery(id, lent.id)).rejects.toMatchObject({status: 403})
  await actAs('demo3')
  await revokeTeamMachinery(id, lent.id)
  await revokeTeamMachinery(id, lent.id)
  expect(await fetchTeamMachineryAccess(id)).toEqual([])

  await addTeamMachinery(id, pump)
  // The pump disappears from the profile and two other machines take its place, which ends the
  // lending rather than renaming it.
  await saveMyMachineryProfile({machineItems: [machineNamed('大水泵'), machineNamed('犁')]})
  expect(await fetchTeamMachineryAccess(id)).toEqual([])
  await saveMyMachineryProfile({machineItems})
  // Lent once more, so that the empty list at the end can only come from demo3 leaving.
  await addTeamMachinery(id, pump)
  await leaveTeam(id)
  await actAs('demo1')
  expect(await fetchTeamMachineryAccess(id)).toEqual([])
})

test('a machine whose name is corrected stays lent, and asked for', async () => {
  const id = await foundTeam('拉粮队')
  const cart = machineNamed('时风三轮')
  await saveMyMachineryProfile({machineItems: [machineNamed('犁'), cart], publicVisible: true})
  await addTeamMachinery(id, {machineName: '犁', machineType: '其他'})
  await actAs('demo1')
  const asked = await requestTeamMachinery(id, {...cart, ownerId: 'demo3'})
  await actAs('demo3')
  // Each save changes one name and keeps the other machine as it was. The first touches the lent
  // plough, the second the cart that was asked for.
  await saveMyMachineryProfile({machineItems: [machineNamed('两铧犁'), cart]})
  await saveMyMachineryProfile({machineItems: [machineNamed('两铧犁'), machineNamed('时风三轮车')]})
  expect(await fetchTeamMachineryAccess(id)).toMatchObject([{machineName: '两铧犁'}])
  // The same id and a pending status show that the request was carried over, not voided and made
  // anew.
  const renamed = {id: asked.id, machineName: '时风三轮车', status: 'pending'}
  expect(await fetchTeamMachineryRequests(id)).toMatchObject([renamed])
})

test('a neighbour as whom nobody signs in lends what they are asked for', async () => {
  await actAs('demo1')
  // This team comes with the demo data and is looked up by its name.
  const team = (await fetchMyTeams()).teams.find(({name}) => name === '河湾秋收互助队')
  const id = team?.id ?? ''
  const seeder = {ownerId: 'neighbour-liu-genshan', machineName: '两行气吸播种机', machineType: '播种机'}
  await requestTeamMachinery(id, seeder)
  const isLent = async () =>
    (await fetchTeamMachineryAccess(id)).some(({machineName}) => machineName === seeder.machineName)
  passTime(60)
  // Nobody approves in this test, so the machine can only appear among the lent ones through the
  // server acting for the neighbour.
  await until(isLent)
})
