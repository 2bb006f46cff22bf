/*
 * Finds, founds and changes teams, their membership and their daily check-in on the server.
 * Answers with content go through a schema. Calls typed `void` resolve without a parsed team, so a
 * caller that shows the change has to fetch it again. A failed call rejects, and nothing here
 * catches it.
 */
import {z} from 'zod'
import {api} from '@/api/wire/client'
import {onceFor} from '@/api/wire/once-for'
import {path} from '@/api/wire/path'
import {
  abilityTeamInfoSchema,
  myTeamsSchema,
  type NewTeam,
  teamCheckinDaySchema,
  teamCheckinSummarySchema,
  teamSchema,
  teamSearchResultSchema,
} from './schema/team'

export const fetchMyTeams = async () => myTeamsSchema.parse(await api.get('/me/teams'))
export const fetchPublicTeams = async (userId: string) =>
  z.array(teamSchema).parse(await api.get(path`/users/${userId}/teams`))
export const fetchAbilityTeam = async (abilityId: string) =>
  abilityTeamInfoSchema.parse(await api.get(path`/abilities/${abilityId}/team`))
export const searchTeam = async (teamCode: string) =>
  teamSearchResultSchema.parse(await api.get('/teams/search', {params: {teamCode}}))

/**
 * The key has to stay the same from the first attempt to its retry, or the second may found
 * another team.
 */
export const createTeam = async (team: NewTeam, key?: string) =>
  teamSchema.parse(await api.post('/teams', team, onceFor(key)))
export const dissolveTeam = async (teamId: string) => api.delete<void>(path`/teams/${teamId}`)
export const updateTeamVisibility = async (teamId: string, isPublic: boolean) =>
  api.patch<void>(path`/teams/${teamId}/visibility`, {isPublic})

export const joinTeam = async (teamId: string) => api.post<void>(path`/teams/${teamId}/join`)
export const leaveTeam = async (teamId: string) => api.post<void>(path`/teams/${teamId}/leave`)
export const removeTeamMember = async (teamId: string, userId: string) =>
  api.delete<void>(path`/teams/${teamId}/members/${userId}`)

export const inviteTeamMember = async (teamId: string, account: string) =>
  api.post<void>(path`/teams/${teamId}/invitations`, {account})
/**
 * Goes by the invitation's id alone, outside the team's address: '7' with false posts to
 * /team-invitations/7/reject.
 */
export const respondToTeamInvitation = async (invitationId: string, accept: boolean) =>
  api.post<void>(
    accept ? path`/team-invitations/${invitationId}/accept` : path`/team-invitations/${invitationId}/reject`,
  )

/** Today's state, as the two below. */
export const fetchTeamCollaboration = async (teamId: string) =>
  teamCheckinSummarySchema.parse(await api.get(path`/teams/${teamId}/collaboration`))
/**
 * The answer has the same shape as the fetched summary, so it can replace that one without another
 * read.
 */
export const checkInTeamToday = async (teamId: string) =>
  teamCheckinSummarySchema.parse(await api.post(path`/teams/${teamId}/daily-checkin`))
export const saveTeamAnnouncement = async (teamId: string, announcement: string) =>
  teamCheckinSummarySchema.parse(await api.patch(path`/teams/${teamId}/announcement`, {announcement}))

/**
 * The date goes into the query just as given; its format is not checked here.
 */
export const fetchTeamCheckins = async (teamId: string, date: string) =>
  teamCheckinDaySchema.parse(await api.get(path`/teams/${teamId}/daily-checkins`, {params: {date}}))
