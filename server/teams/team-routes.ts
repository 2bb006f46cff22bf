/*
 * Connects the team requests to the rules that decide them, and keeps the daily check-ins itself.
 * A handler reads what it needs from the path, query or body, leaves the question of permission to
 * the shared rules, and answers with a view made for the person asking. Attendance is worked out
 * afresh from the check-in records on each request, so no count is stored that could go stale.
 * Searching by code comes before joining, because the search notes who has named the code.
 */
import {z} from 'zod'
import {type AbilityTeamInfo, newTeamSchema} from '@/api/schema/team'
import {shanghaiDay, shanghaiTime} from '@/api/schema/values/times'
import {createAbilityRules} from '@/server/abilities/ability-rules'
import {type Account, showsProfile} from '@/server/accounts/accounts'
import {found} from '@/server/refusal'
import type {Server} from '@/server/server'
import {openTeamCheckins, teamCheckinId} from './team-records'
import {createTeamRules, openTeams, type StoredTeam} from './team-rules'

/**
 * The date is required here, so the default of today in dayOf serves only callers that leave the
 * argument out, such as summaryOf.
 */
const daySchema = z.object({date: z.iso.date('请选择有效的日期。')})
/**
 * Trimming comes before the length check, so spaces at the ends do not count towards the 500. Text
 * of nothing but spaces becomes empty, which clears the announcement.
 */
const announcementSchema = z.object({
  announcement: z.string().trim().max(500, '团队公告最多 500 个字。'),
})

export function teamRoutes(server: Server) {
  const {on, records, accounts, notify} = server
  const rules = createTeamRules(server)
  const abilities = createAbilityRules(records)
  const checkins = openTeamCheckins(records)

  // Counts one day's attendance over today's members plus those former members who checked in on
  // that day. With an owner and one member both checked in, and the member then removed, the day
  // still reads 2 of 2; had the member not checked in, it would read 1 of 1.
  function dayOf(user: Account, team: StoredTeam, date = shanghaiDay()) {
    const checkinOf = ({id}: Account) => checkins.get(teamCheckinId(team.id, date, id))
    // Whoever has left since was there all the same.
    const people = [...rules.membersOf(team), ...rules.formerMembersOf(team).filter(checkinOf)]
    // Absent people give an empty array and vanish, so the list holds only who came, while
    // memberCount counts the absent as well.
    const present = people.flatMap((person) => {
      const checkin = checkinOf(person)
      return checkin ? {id: person.id, nickname: person.nickname, checkedInAt: checkin.at} : []
    })
    return {
      date,
      checkedIn: present.some(({id}) => id === user.id),
      checkedInCount: present.length,
      memberCount: people.length,
      members: present,
    }
  }
  function summaryOf(user: Account, team: StoredTeam) {
    // Taking members out leaves the date and the counts, so the short answers carry no names.
    const {members, ...summary} = dayOf(user, team)
    return summary
  }

  on.get('/me/teams', ({user}) => ({
    teams: rules.teamsOf(user.id).map((team) => rules.teamFor(user, team)),
    invitations: rules.invitationsFor(user),
  }))
  on.get('/users/:id/teams', ({user, params}) => {
    const person = accounts.get(params.id)
    // Without an account there is no open profile, and the filter below then keeps only teams the
    // asker belongs to. Shared teams are listed even when they are private or the profile is
    // closed.
    const isOpen = person && showsProfile(person, user)
    return rules
      .teamsOf(params.id)
      .filter(({isPublic, memberIds}) => (isPublic && isOpen) || memberIds.includes(user.id))
      .map((team) => rules.teamFor(user, team))
  })
  on.get('/teams/search', ({user, query: {teamCode}}) => {
    // This read also writes: byCode notes the asker as a finder, which join insists on later.
    const {id, teamCode: code, name, serviceArea, memberIds} = rules.byCode(user, teamCode)
    const isMember = memberIds.includes(user.id)
    return {id, teamCode: code, name, serviceArea, memberCount: memberIds.length, isMember}
  })

  on.post('/teams', ({user, body}) => rules.teamFor(user, rules.create(user, newTeamSchema.parse(body))))
  on.delete('/teams/:id', ({user, params}) => rules.dissolve(user, params.id))
  on.patch('/teams/:id/visibility', ({user, params, body}) => {
    rules.change(rules.own(user, params.id), z.object({isPublic: z.boolean()}).parse(body))
  })
  on.patch('/teams/:id/announcement', ({user, params, body}) => {
    const {announcement} = announcementSchema.parse(body)
    // The team as it was is kept to compare the texts. Saving the same announcement again, or
    // clearing it, notifies nobody.
    const before = rules.own(user, params.id)
    const team = rules.change(before, {announcement})
    if (announcement && announcement !== before.announcement)
      for (const memberId of team.memberIds)
        notify(memberId, {
          choice: 'messages',
          title: `「${team.name}」有新公告`,
          body: announcement,
          actor: user,
          targetId: team.id,
        })
    return summaryOf(user, team)
  })

  on.post('/teams/:id/join', ({user, params}) => rules.join(user, params.id))
  on.post('/teams/:id/leave', ({user, params}) => rules.leave(user, params.id))
  on.delete('/teams/:id/members/:userId', ({user, params}) => rules.remove(user, params.id, params.userId))
  on.post('/teams/:id/invitations', ({user, params, body}) => {
    const {account} = z.object({account: z.string().trim().min(1, '请输入成员账号。')}).parse(body)
    rules.invite(user, params.id, account)
  })
  on.post('/team-invitations/:id/accept', ({user, params}) => rules.answer(user, params.id, 'accepted'))
  on.post('/team-invitations/:id/reject', ({user, params}) => rules.answer(user, params.id, 'rejected'))

  on.get('/teams/:id/collaboration', ({user, params}) => summaryOf(user, rules.joined(user, params.id)))
  on.get('/teams/:id/daily-checkins', ({user, params, query}) =>
    dayOf(user, rules.joined(user, params.id), daySchema.parse(query).date),
  )
  on.post('/teams/:id/daily-checkin', ({user, params}) => {
    const team = rules.joined(user, params.id)
    const id = teamCheckinId(team.id, shanghaiDay(), user.id)
    // The id is the same for the whole day, so a second check-in finds the first and leaves its
    // time alone.
    if (!checkins.get(id)) checkins.put({id, at: shanghaiTime()})
    return summaryOf(user, team)
  })

  /** An offer shows a team only while its publisher belongs to it. */
  on.get('/abilities/:id/team', ({user, params}): AbilityTeamInfo => {
    const {publisherId, publication} = abilities.visible(user, params.id)
    // A team that was dissolved, or that the publisher has left, is passed over, and the publisher
    // is shown alone with a null id.
    const team = openTeams(records).get(publication.teamId ?? '')
    if (team?.memberIds.includes(publisherId))
      return {
        id: team.id,
        name: team.name,
        members: rules.membersOf(team).map(({id, nickname, avatarUrl}) => ({
          id,
          nickname,
          avatarUrl,
          role: id === team.ownerId ? 'owner' : 'member',
        })),
      }
    const {id, nickname, avatarUrl} = found(accounts.get(publisherId), '发布人已注销。')
    return {id: null, name: '发布人本人', members: [{id, nickname, avatarUrl, role: 'publisher'}]}
  })
}
