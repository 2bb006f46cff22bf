import {queryOptions, skipToken} from '@tanstack/react-query'
import type {MyTeams, Team} from '@/api/schema/team'
import {
  fetchTeamAssignments,
  fetchTeamMachineryAccess,
  fetchTeamMachineryRequests,
  fetchTeamSchedules,
  fetchTeamWorkLogs,
} from '@/api/team-tools'
import {fetchMyTeams, fetchTeamCheckins, fetchTeamCollaboration} from '@/api/teams'
import {orFound} from '@/api/wire/or-found'

/** The work teams of the signed-in person, and who invites them to another. */
export const myTeamsQuery = (isSignedIn = true) =>
  queryOptions({queryKey: ['my-teams'], queryFn: isSignedIn ? fetchMyTeams : skipToken})

/** Waits for a change of a team. When only its answer got lost, the team itself tells that it was made. */
export const orSeenInTeam = (id: string, change: Promise<unknown>, isDone: (team?: Team) => boolean) =>
  orFound<MyTeams | void>(
    change.then(() => {}),
    fetchMyTeams,
    (mine) => !!mine && isDone(mine.teams.find((team) => team.id === id)),
  )

/** How many are at work today, and whether the signed-in person is. */
export const teamTodayQuery = (teamId: string) =>
  queryOptions({queryKey: ['team-collaboration', teamId], queryFn: () => fetchTeamCollaboration(teamId)})
/** Who was at work on a day. */
export const teamCheckinsQuery = (teamId: string, day: string) =>
  queryOptions({queryKey: ['team-checkins', teamId, day], queryFn: () => fetchTeamCheckins(teamId, day)})

export const teamSchedulesQuery = (teamId: string) =>
  queryOptions({queryKey: ['team-schedules', teamId], queryFn: () => fetchTeamSchedules(teamId)})
export const teamLogsQuery = (teamId: string) =>
  queryOptions({queryKey: ['team-logs', teamId], queryFn: () => fetchTeamWorkLogs(teamId)})
export const teamAssignmentsQuery = (teamId: string) =>
  queryOptions({queryKey: ['team-assignments', teamId], queryFn: () => fetchTeamAssignments(teamId)})

/** The machines that stand ready for the team. */
export const teamMachineryQuery = (teamId: string) =>
  queryOptions({
    queryKey: ['team-machinery-access', teamId],
    queryFn: () => fetchTeamMachineryAccess(teamId),
  })
/** Machines that somebody was asked for. */
export const teamMachineryRequestsQuery = (teamId: string) =>
  queryOptions({
    queryKey: ['team-machinery-requests', teamId],
    queryFn: () => fetchTeamMachineryRequests(teamId),
  })
