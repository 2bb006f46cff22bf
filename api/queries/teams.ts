import {queryOptions, skipToken} from '@tanstack/react-query'
import {fetchMyTeams} from '@/api/teams'

/** The work teams of the signed-in person, and who invites them to another. */
export const myTeamsQuery = (isSignedIn = true) =>
  queryOptions({queryKey: ['my-teams'], queryFn: isSignedIn ? fetchMyTeams : skipToken})
