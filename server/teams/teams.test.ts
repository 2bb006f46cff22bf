/*
 * Follows teams through the client calls, with demo1 as owner and the other accounts as invited
 * member, outsider or former member. The long scenario is one chain in which each step relies on
 * the state left by those before it, so moving a step changes what later ones should see. Two
 * shorter ones cover an old invitation after a removal, and the team shown beside an offer. Many
 * calls are made twice to check that a repeat does no harm.
 */
import {fetchAbilities} from '@/api/abilities'
import {
  checkInTeamToday,
  createTeam,
  dissolveTeam,
  fetchAbilityTeam,
  fetchMyTeams,
  fetchPublicTeams,
  fetchTeamCheckins,
  fetchTeamCollaboration,
  inviteTeamMember,
  joinTeam,
  leaveTeam,
  removeTeamMember,
  respondToTeamInvitation,
  saveTeamAnnouncement,
  searchTeam,
  updateTeamVisibility,
} from '@/api/teams'
import {actAs, useLocalServer} from '@/server/test-device/app'

useLocalServer()

test('a team from its founding to its end', async () => {
  await actAs('demo1')
  const team = await createTeam({name: '河滩打谷队', description: '', serviceArea: '河湾村', isPublic: false})
  const {id, teamCode} = team
  expect(team).toMatchObject({teamCode: expect.stringMatching(/^\d{10}$/), isOwner: true})
  await inviteTeamMember(id, 'demo2')
  // The second invitation must add nothing; the list checked below has exactly one entry.
  await inviteTeamMember(id, 'demo2')
  await expect(inviteTeamMember(id, 'nobody')).rejects.toMatchObject({status: 404})

  await actAs('demo3')
  // Even with the right code a private team is not found, and the failed search does not make
  // demo3 a finder.
  await expect(searchTeam(teamCode)).rejects.toMatchObject({status: 404})
  await expect(joinTeam(id)).rejects.toMatchObject({status: 403, message: '这个团队只能通过邀请加入。'})
  await expect(fetchTeamCollaboration(id)).rejects.toMatchObject({status: 403})
  expect((await fetchPublicTeams('demo1')).map((other) => other.id)).not.toContain(id)

  await actAs('demo2')
  const invitations = (await fetchMyTeams()).invitations.filter(({teamId}) => teamId === id)
  expect(invitations).toMatchObject([{teamName: '河滩打谷队', inviterName: '赵建国'}])
  const invitation = invitations[0]?.id ?? ''
  await respondToTeamInvitation(invitation, true)
  // The same answer may be repeated, but the opposite one conflicts.
  await expect(respondToTeamInvitation(invitation, false)).rejects.toMatchObject({status: 409})
  expect((await fetchMyTeams()).teams[0]).toMatchObject({id, isOwner: false})
  // By now demo2 is a member, so these calls get past the membership check and fail on ownership,
  // as the message shows.
  for (const act of [
    inviteTeamMember(id, 'demo3'),
    saveTeamAnnouncement(id, '今天放假'),
    updateTeamVisibility(id, true),
    removeTeamMember(id, 'demo1'),
    dissolveTeam(id),
  ])
    await expect(act).rejects.toMatchObject({status: 403, message: '只有团队负责人可以这样做。'})
  await checkInTeamToday(id)
  // Checking in again leaves the count at 1 of 2. The date is set apart because it depends on the
  // day the test runs.
  const {date, ...today} = await checkInTeamToday(id)
  expect(today).toEqual({checkedIn: true, checkedInCount: 1, memberCount: 2})

  await actAs('demo1')
  await checkInTeamToday(id)
  const {members} = await fetchTeamCheckins(id, date)
  expect(members.map(({checkedInAt}) => checkedInAt?.slice(0, 10))).toEqual([date, date])
  await saveTeamAnnouncement(id, '明早六点半桥头集合')
  await updateTeamVisibility(id, true)

  await actAs('demo3')
  const [seen] = await fetchPublicTeams('demo1')
  // The announcement and the code both exist by now; they are blank because demo3 is still
  // outside.
  expect(seen).toMatchObject({id, announcement: '', teamCode: ''})
  expect(seen?.members.map(({account}) => account)).toEqual(['', ''])
  // The team is public and its id is known from the list, yet joining waits until the code has
  // been searched for.
  await expect(joinTeam(id)).rejects.toMatchObject({message: expect.stringContaining('团队号')})
  expect(await searchTeam(teamCode)).toMatchObject({id, memberCount: 2, isMember: false})
  await joinTeam(id)
  // Whoever missed an answer leaves and ends a team once more.
  await leaveTeam(id)
  await leaveTeam(id)
  // Still a finder, demo3 is refused all the same for having left.
  await expect(joinTeam(id)).rejects.toMatchObject({status: 403})

  await actAs('demo1')
  await expect(leaveTeam(id)).rejects.toMatchObject({status: 403})
  await removeTeamMember(id, 'demo2')
  await actAs('demo2')
  // The invitation was accepted long ago, so this passes quietly without letting demo2 back in;
  // the single member below confirms it.
  await respondToTeamInvitation(invitation, true)
  await actAs('demo1')
  expect((await fetchMyTeams()).teams[0]?.members).toHaveLength(1)
  // The day counts demo1 and the removed demo2, who had both checked in. Since demo3 left without
  // checking in, the total is 2 and not 3.
  expect(await fetchTeamCheckins(id, date)).toMatchObject({checkedInCount: 2, memberCount: 2})
  // Leaves an open invitation behind, to show that ending the team removes it too.
  await inviteTeamMember(id, 'demo3')
  await dissolveTeam(id)
  await dissolveTeam(id)
  await actAs('demo3')
  expect((await fetchMyTeams()).invitations.map(({teamId}) => teamId)).not.toContain(id)
  await expect(joinTeam(id)).rejects.toMatchObject({status: 404, message: '团队不存在或已解散。'})
})

test('somebody who was removed does not come back by an invitation from before', async () => {
  await actAs('demo1')
  const team = await createTeam({name: '修渠队', description: '', serviceArea: '', isPublic: true})
  await inviteTeamMember(team.id, 'demo2')
  await actAs('demo2')
  const [invitation] = (await fetchMyTeams()).invitations
  await searchTeam(team.teamCode)
  // Joins by the code while the invitation is still open, which has to close it as well.
  await joinTeam(team.id)
  expect((await fetchMyTeams()).invitations).not.toContainEqual(invitation)
  await actAs('demo1')
  await removeTeamMember(team.id, 'demo2')
  await actAs('demo2')
  // Closed as accepted on joining, the invitation takes this answer as a repeat and opens no way
  // back.
  await respondToTeamInvitation(invitation?.id ?? '', true)
  expect((await fetchMyTeams()).teams.map(({id}) => id)).not.toContain(team.id)
})

test('an offer shows the team of its publisher, or the publisher', async () => {
  await actAs('demo2')
  const offers = await fetchAbilities()
  // Both offers come from the demo data: one tied to a team, one without.
  const withTeam = offers.find(({publication}) => publication.teamId)
  const alone = offers.find(({publication}) => !publication.teamId)
  expect(await fetchAbilityTeam(withTeam?.id ?? '')).toMatchObject({
    id: withTeam?.publication.teamId,
    members: expect.arrayContaining([expect.objectContaining({role: 'owner'})]),
  })
  expect(await fetchAbilityTeam(alone?.id ?? '')).toMatchObject({
    id: null,
    members: [{id: alone?.publisherId, role: 'publisher'}],
  })
})
