/*
 * Keeps two kinds of records for a team: machines that members have lent, and requests by the
 * team's owner to borrow one. Both are checked against the current members and machinery profiles
 * whenever they are read, and outdated ones are rewritten on the spot. A request is answered by
 * lending, through approve or directly, or by reject. The methods therefore start from lentTo and
 * askedBy instead of the raw collections, except takeBack, which needs one record by its id.
 */
import {randomUUID} from 'node:crypto'
import {
  isSameMachine,
  type Machine,
  type TeamMachineryAccess,
  type TeamMachineryRequest,
} from '@/api/schema/team-tools'
import type {Account} from '@/server/accounts/accounts'
import {openMachineryProfiles} from '@/server/machinery/machinery'
import {found, refuse} from '@/server/refusal'
import type {Server} from '@/server/server'
import {openTeamTools} from './team-records'

type Team = {id: string; name: string; ownerId: string; memberIds: string[]}
type OwnedMachine = Machine & {ownerId: string}

/**
 * Members lend their machines to the team and take them back. The team's owner may ask for one; whether it is lent
 * is for the machine's owner to say.
 */
export function createTeamMachinery({
  records,
  accounts,
  notify,
  schedule,
}: Pick<Server, 'records' | 'accounts' | 'notify' | 'schedule'>) {
  const {lent, requests} = openTeamTools(records)
  const profiles = openMachineryProfiles(records)

  // Profile items are matched by owner and description, so equal machines of two members stay
  // apart.
  const isSame = (a: OwnedMachine, b: OwnedMachine) => a.ownerId === b.ownerId && isSameMachine(a, b)

  // True while the owner is a member and their profile still lists the machine; an owner without a
  // profile has none that stands.
  const stands = (team: Team, machine: OwnedMachine) =>
    team.memberIds.includes(machine.ownerId) &&
    !!profiles
      .get(machine.ownerId)
      ?.machineItems.some((item) => isSame({...item, ownerId: machine.ownerId}, machine))

  /** Nobody could take back a machine that its owner has renamed or deleted, or who has left the team. */
  function lentTo(team: Team) {
    // Reading also writes: a lent machine that no longer stands is stored as 'withdrawn' and left
    // out of the result.
    const active = lent.all().filter(({teamId, status}) => teamId === team.id && status === 'active')
    return active.filter((machine) => {
      if (stands(team, machine)) return true
      lent.put({...machine, status: 'withdrawn'})
      return false
    })
  }
  // Only pending requests can become void. Those already answered keep their status, even if the
  // machine is gone.
  function askedBy(team: Team) {
    const ofTeam = requests.newest(({teamId}) => teamId === team.id)
    return ofTeam.map((request) =>
      request.status === 'pending' && !stands(team, request)
        ? requests.put({...request, status: 'void'})
        : request,
    )
  }

  // The owner's name is looked up for each answer and not stored with the loan, so it follows the
  // account.
  const accessFor = ({
    id,
    ownerId,
    machineName,
    machineType,
    source,
    status,
  }: ReturnType<typeof lentTo>[number]): TeamMachineryAccess => ({
    id,
    ownerId,
    ownerName: accounts.faceOf(ownerId).name,
    machineName,
    machineType,
    source,
    status,
  })
  const requestFor = ({
    id,
    requesterId,
    ownerId,
    machineName,
    machineType,
    note,
    status,
  }: ReturnType<typeof askedBy>[number]): TeamMachineryRequest => ({
    id,
    requesterId,
    requesterName: accounts.faceOf(requesterId).name,
    ownerId,
    machineName,
    machineType,
    note,
    status,
  })

  /** Lending a machine is also the answer to whoever has asked for it. */
  function lend(user: Account, team: Team, {machineName, machineType}: Machine) {
    const machine = {ownerId: user.id, machineName, machineType}
    // Lending the same machine twice answers with the first loan and creates no second record.
    const before = lentTo(team).find((other) => isSame(other, machine))
    if (before) return accessFor(before)
    if (!stands(team, machine)) refuse(404, '你的农机档案里没有这台农机，请刷新后重试。')
    // Includes the request that approve was called with, which is still pending here; this is
    // where it becomes 'approved'.
    const asked = askedBy(team).filter((request) => request.status === 'pending' && isSame(request, machine))
    for (const request of asked) {
      requests.put({...request, status: 'approved'})
      notify(request.requesterId, {
        choice: 'messages',
        title: '农机已加入团队',
        body: `${user.nickname}的「${machineName}」已加入「${team.name}」。`,
        actor: user,
        targetId: team.id,
      })
    }
    // Tells whether the loan answered a request or was the owner's own idea.
    const source = asked.length ? 'request' : 'owner'
    return accessFor(lent.put({...machine, id: randomUUID(), teamId: team.id, source, status: 'active'}))
  }

  function requestOf(user: Account, team: Team, id: string) {
    const request = found(
      askedBy(team).find((request) => request.id === id),
      '这个申请已经失效。',
    )
    if (request.ownerId !== user.id) refuse(403, '只有农机的主人可以答复这个申请。')
    return request
  }

  return {
    lentTo: (team: Team) => lentTo(team).map(accessFor),
    askedBy: (team: Team) => askedBy(team).map(requestFor),
    lend,

    takeBack(user: Account, team: Team, id: string) {
      // An unknown id gives undefined, which differs from the team's id and so meets the same
      // refusal as a machine of another team.
      const machine = lent.get(id)
      if (machine?.teamId !== team.id) refuse(404, '这台农机已经不在团队里了。')
      if (machine.ownerId !== user.id) refuse(403, '只有农机的主人可以下架它。')
      lent.put({...machine, status: 'withdrawn'})
    },

    ask(user: Account, team: Team, machine: OwnedMachine) {
      if (team.ownerId !== user.id) refuse(403, '只有团队负责人可以调用别人的农机。')
      if (machine.ownerId === user.id) refuse(409, '这是你自己的农机，可以直接加入团队。')
      // Asking again while a request is pending returns that one, without a second notification or
      // job.
      const waiting = askedBy(team).find(
        (request) => request.status === 'pending' && isSame(request, machine),
      )
      if (waiting) return requestFor(waiting)
      // A machine can be asked for only if its owner shows the profile publicly. Lending one's own
      // machine doesn't require that.
      if (!stands(team, machine) || !profiles.get(machine.ownerId)?.publicVisible)
        refuse(404, '对方的农机档案里没有这台农机，请刷新后重试。')
      if (lentTo(team).some((other) => isSame(other, machine))) refuse(409, '这台农机已经在团队里了。')
      const request = requests.put({
        ...machine,
        id: randomUUID(),
        teamId: team.id,
        requesterId: user.id,
        note: '',
        status: 'pending',
      })
      notify(machine.ownerId, {
        choice: 'messages',
        title: '有人想调用你的农机',
        body: `${user.nickname}想让你的「${machine.machineName}」加入「${team.name}」。同意的话，请在团队的“农机安排”里点“加入”。`,
        actor: user,
        targetId: team.id,
      })
      // The job carries nothing but the id, so the request has to be stored before.
      schedule.add('neighbour-answer', request.id)
      return requestFor(request)
    },
    /** A request has one answer. Whoever sends it again has not heard that it arrived. */
    approve(user: Account, team: Team, id: string) {
      const request = requestOf(user, team, id)
      if (request.status === 'pending') return lend(user, team, request)
      // An approval sent again gets the existing loan. If the machine has been taken back since,
      // there is none, and the answer is 409.
      const before = request.status === 'approved' && lentTo(team).find((machine) => isSame(machine, request))
      return before ? accessFor(before) : refuse(409, '这个申请已经处理过了。')
    },
    // Rejecting a rejected or void request changes nothing and raises no error; only an approved
    // one is refused.
    reject(user: Account, team: Team, id: string) {
      const request = requestOf(user, team, id)
      if (request.status === 'approved') refuse(409, '这个申请已经处理过了。')
      if (request.status === 'pending') requests.put({...request, status: 'rejected'})
    },

    /** What somebody has lent goes with them, and doesn't return by itself when they do. */
    clear(team: Team) {
      // Called for what they write, not for what they return. The team must come with its
      // memberIds as they are after somebody left, or their machines would still stand.
      lentTo(team)
      askedBy(team)
    },
  }
}
