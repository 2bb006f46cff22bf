import {useQuery} from '@tanstack/react-query'
import {fetchPublicProfile} from '@/api/profiles'

/** What everybody may see of a person; nothing until it is there. */
export const usePublicProfile = (userId = '') =>
  useQuery({
    queryKey: ['public-profile', userId],
    queryFn: () => fetchPublicProfile(userId),
    enabled: userId !== '',
    staleTime: 60000,
  }).data
