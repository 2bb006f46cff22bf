/*
 * Keeps teams and their invitations, and decides who may see, enter, change and end a team. The
 * guards build on each other: one finds the team, the next asks for membership, the last for
 * ownership, and each hands back the record it checked. People come in through enter and go out
 * through drop, which keep the member and former lists free of overlap. Changes are written as
 * whole records, so a later step should work with the record that put returns.
 */
import {randomInt, randomUUID} from 'node:crypto'
import {z} from 'zod'
import {type NewTeam, type Team, teamInvitationSchema, teamSchema} from '@/api/schema/team'
import {shanghaiTime} from '@/api/schema/values/times'
import {type Account, accountFor} from '@/server/accounts/accounts'
import {markSeen} from '@/server/notifications/notifications'
import type {Records} from '@/server/records'
import {found, refuse} from '@/server/refusal'
import type {Server} from '@/server/server'
import {createTeamMachinery} from './team-machinery'
import {deleteTeamRecords} from './team-records'

/**
 * Leaves out what depends on the asker or on the accounts; teamFor adds both when a team is shown.
 * The defaults let a record without the two later lists still be read.
 */
const storedTeamSchema = teamSchema.omit({isOwner: true, members: true}).extend({
  /** The owner first, then as they joined. */
  memberIds: z.array(z.string()).min(1),
  /** Who has left, or was removed, comes back by invitation only. */
  formerIds: z.array(z.string()).default([]),
  /** Who has named its code, and may join. Its id stands on many pages, and lets nobody in. */
  finderIds: z.array(z.string()).default([]),
})
export type StoredTeam = z.infer<typeof storedTeamSchema>

/**
 * The names are looked up when invitations are listed. An answered invitation stays on record with
 * its status, which is how answer recognises a repeat.
 */
const storedInvitationSchema = teamInvitationSchema.omit({teamName: true, inviterName: true}).extend({
  inviterId: z.string(),
  userId: z.string(),
  status: z.enum(['pending', 'accepted', 'rejected']),
})

type StoredInvitation = z.infer<typeof storedInvitationSchema>

export const openTeams = (records: Records) => records.collection('teams', storedTeamSchema)
export const openTeamInvitations = (records: Records) =>
  records.collection('team-invitations', storedInvitationSchema)

/** One owner, and members who join by the team's code or by invitation. */
export function createTeamRules(server: Server) {
  const {records, accounts, notify} = server
  const machinery = createTeamMachinery(server)
  const teams = openTeams(records)
  const invitations = openTeamInvitations(records)

  // Ends the request when the team is missing, so callers need no check of their own. Leave and
  // dissolve read the collection directly instead, because a missing team is no error there.
  const teamOf = (id: string) => found(teams.get(id), '团队不存在或已解散。')

  function joined(user: Account, id: string) {
    const team = teamOf(id)
    if (!team.memberIds.includes(user.id)) refuse(403, '你不在这个团队里。')
    return team
  }
  // Somebody outside the team is stopped by joined first, and so gets its message rather than the
  // one about the owner.
  function own(user: Account, id: string) {
    const team = joined(user, id)
    if (team.ownerId !== user.id) refuse(403, '只有团队负责人可以这样做。')
    return team
  }

  // An id whose account is gone yields nothing, so the list can be shorter than the ids it came
  // from.
  const peopleOf = (ids: string[]) => ids.flatMap((id) => accounts.get(id) ?? [])
  const membersOf = ({memberIds}: StoredTeam) => peopleOf(memberIds)

  /** What a team arranges among itself stays inside, and so do the accounts that people sign in with. */
  function teamFor(user: Account, team: StoredTeam): Team {
    // Decides three things at once: the team code, the announcement with its time, and the
    // members' accounts. An outsider gets empty strings in their place, so the shape of the answer
    // stays the same.
    const isInside = team.memberIds.includes(user.id)
    return {
      id: team.id,
      // Whoever has it may join, and then read who belongs to it.
      teamCode: isInside ? team.teamCode : '',
      name: team.name,
      description: team.description,
      serviceArea: team.serviceArea,
      ownerId: team.ownerId,
      status: team.status,
      createdAt: team.createdAt,
      announcement: isInside ? team.announcement : '',
      announcementUpdatedAt: isInside ? team.announcementUpdatedAt : '',
      isPublic: team.isPublic,
      isOwner: team.ownerId === user.id,
      members: membersOf(team).map((member) => ({
        id: member.id,
        account: (isInside && accountFor(user, member)) || '',
        nickname: member.nickname,
        avatarUrl: member.avatarUrl ?? '',
        role: member.id === team.ownerId ? 'owner' : 'member',
      })),
    }
  }

  // The target is the team's id, the same id that settle passes to markSeen once an invitation is
  // answered.
  function tell(userId: string, actor: Account, team: StoredTeam, title: string, body: string) {
    notify(userId, {choice: 'messages', title, body, actor, targetId: team.id})
  }

  // The upper bound is exclusive, so codes run from 1000000000 to 9999999999: ten digits and never
  // a leading zero. A code already in use is drawn again, since byCode takes just the first match.
  function newCode(): string {
    const code = String(randomInt(1e9, 1e10))
    return teams.all().some(({teamCode}) => teamCode === code) ? newCode() : code
  }

  const waitingFor = (userId: string) =>
    invitations.newest((invitation) => invitation.userId === userId && invitation.status === 'pending')

  function settle(user: Account, invitation: StoredInvitation, status: 'accepted' | 'rejected') {
    invitations.put({...invitation, status})
    markSeen(records, user, invitation.teamId)
  }
  // The one way in, for a code and for an invitation alike. Somebody who is already a member
  // changes nothing, so no id is listed twice and the owner is not told again.
  function enter(user: Account, team: StoredTeam) {
    if (team.memberIds.includes(user.id)) return
    // Whoever is removed later must not come back by an invitation from before.
    for (const invitation of waitingFor(user.id))
      if (invitation.teamId === team.id) settle(user, invitation, 'accepted')
    // Coming in wipes the mark of having left. With members [A] and former members [B], B entering
    // gives [A, B] and [].
    teams.put({
      ...team,
      memberIds: [...team.memberIds, user.id],
      formerIds: team.formerIds.filter((id) => id !== user.id),
    })
    tell(team.ownerId, user, team, '团队有新成员', `${user.nickname}加入了「${team.name}」。`)
  }
  // Expects a current member who is not the owner; leave and remove check both beforehand. Without
  // that, an id could be added to formerIds twice, or the team could lose its owner. The callers
  // send the notice, as the wording and the receiver differ.
  function drop(team: StoredTeam, userId: string) {
    const others = teams.put({
      ...team,
      memberIds: team.memberIds.filter((id) => id !== userId),
      formerIds: [...team.formerIds, userId],
    })
    // The machinery gets the record returned by put, in which the person is no longer a member.
    machinery.clear(others)
  }

  return {
    joined,
    own,
    teamFor,
    membersOf,
    formerMembersOf: ({formerIds}: StoredTeam) => peopleOf(formerIds),
    teamsOf: (userId: string) => teams.newest(({memberIds}) => memberIds.includes(userId)),

    // The given fields are spread first, so the id, code, owner and lists set here win over
    // anything of the same name in them.
    create: (user: Account, team: NewTeam) =>
      teams.put({
        ...team,
        id: randomUUID(),
        teamCode: newCode(),
        ownerId: user.id,
        status: 'active',
        createdAt: shanghaiTime(),
        announcement: '',
        announcementUpdatedAt: '',
        memberIds: [user.id],
        formerIds: [],
        finderIds: [],
      }),
    // Checks no permission, so the team passed in should come from own. The time moves only when
    // an announcement is among the changes: an empty one counts, a change of visibility does not.
    change: (team: StoredTeam, changes: Partial<Pick<StoredTeam, 'isPublic' | 'announcement'>>) =>
      teams.put({
        ...team,
        ...changes,
        announcementUpdatedAt:
          changes.announcement === undefined ? team.announcementUpdatedAt : shanghaiTime(),
      }),

    /** A private team is found by its own members alone. */
    byCode(user: Account, code: string | undefined) {
      const [team] = teams.newest(({teamCode}) => teamCode === code)
      // A private team gives an outsider the same answer as a code that does not exist, so the
      // refusal does not reveal that there is such a team.
      if (!team?.isPublic && !team?.memberIds.includes(user.id))
        refuse(404, '没有找到这个团队号，请和负责人核对。')
      if (team.finderIds.includes(user.id)) return team
      // Being noted here is what lets join succeed later. A finder is listed once and stays listed
      // after joining or leaving.
      return teams.put({...team, finderIds: [...team.finderIds, user.id]})
    },
    join(user: Account, id: string) {
      const team = teamOf(id)
      if (team.memberIds.includes(user.id)) return
      if (!team.isPublic) refuse(403, '这个团队只能通过邀请加入。')
      // This comes before the finder check, because a former member is often still listed as a
      // finder and would otherwise walk back in.
      if (team.formerIds.includes(user.id)) refuse(403, '你离开过这个团队，需要负责人再次邀请。')
      if (!team.finderIds.includes(user.id)) refuse(403, '请重新输入团队号，找到团队后再加入。')
      enter(user, team)
    },
    leave(user: Account, id: string) {
      const team = teams.get(id)
      // Gone already: the first answer may have been lost.
      if (!team?.memberIds.includes(user.id)) return
      // Since neither leave nor remove lets the owner go, the owner's id stays in memberIds until
      // the team is dissolved.
      if (team.ownerId === user.id) refuse(403, '负责人不能退出团队，可以解散团队。')
      drop(team, user.id)
      tell(team.ownerId, user, team, '有成员退出团队', `${user.nickname}退出了「${team.name}」。`)
    },
    remove(user: Account, id: string, userId: string) {
      const team = own(user, id)
      if (userId === user.id) refuse(403, '负责人不能移出自己，可以解散团队。')
      // A repeated removal ends here, with no second notice and no second entry among the former
      // members.
      if (!team.memberIds.includes(userId)) return
      drop(team, userId)
      tell(userId, user, team, '你已离开团队', `负责人把你移出了「${team.name}」。`)
    },
    dissolve(user: Account, id: string) {
      // Somebody repeating the request after the team is gone gets a quiet success, where own
      // would refuse with a missing team.
      if (!teams.get(id)) return
      const team = own(user, id)
      // Invitations of any status go too. A pending one left behind would make invitationsFor fail
      // on teamOf, and with it the invitee's whole list.
      for (const invitation of invitations.newest(({teamId}) => teamId === team.id))
        invitations.delete(invitation.id)
      deleteTeamRecords(records, team.id)
      teams.delete(team.id)
      // The record read earlier still holds the members and the name, so they can be told after
      // the team itself is deleted.
      for (const memberId of team.memberIds)
        tell(memberId, user, team, '团队已解散', `「${team.name}」已由负责人解散。`)
    },

    invite(user: Account, id: string, name: string) {
      const team = own(user, id)
      const invitee = found(accounts.meantBy(name), '没有找到这个账号，请和对方核对。')
      if (team.memberIds.includes(invitee.id)) refuse(409, `${invitee.nickname}已经在团队里了。`)
      // One open invitation per person and team is enough; asking again sends no second notice.
      // Former members are not refused, since this is their way back.
      if (waitingFor(invitee.id).some(({teamId}) => teamId === team.id)) return
      invitations.put({
        id: randomUUID(),
        teamId: team.id,
        inviterId: user.id,
        userId: invitee.id,
        status: 'pending',
        createdAt: shanghaiTime(),
      })
      tell(
        invitee.id,
        user,
        team,
        '团队邀请',
        `${user.nickname}邀请你加入「${team.name}」。请到“我的 → 协作团队”接受。`,
      )
    },
    invitationsFor: (user: Account) =>
      waitingFor(user.id).map(({id, teamId, inviterId, createdAt}) => ({
        id,
        teamId,
        teamName: teamOf(teamId).name,
        inviterName: accounts.faceOf(inviterId).name,
        createdAt,
      })),
    /** An invitation has one answer. Whoever sends it again has not heard that it arrived. */
    answer(user: Account, id: string, status: 'accepted' | 'rejected') {
      const invitation = invitations.get(id)
      // Somebody else's invitation looks the same as a missing one.
      if (invitation?.userId !== user.id) refuse(404, '这个邀请已经失效。')
      // Repeating the same answer stops before enter. Somebody who accepted and was removed later
      // can therefore not use the old invitation to return.
      if (invitation.status === status) return
      if (invitation.status !== 'pending') refuse(409, '这个邀请已经处理过了。')
      // Settled first, so that enter no longer finds this invitation among the waiting ones and
      // does not settle it again.
      settle(user, invitation, status)
      if (status === 'accepted') enter(user, teamOf(invitation.teamId))
    },
  }
}
