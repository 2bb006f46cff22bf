import {useQuery} from '@tanstack/react-query'
import {publicProfileQuery} from './people'

/** What everybody may see of a person; nothing until it is there. */
export const usePublicProfile = (userId?: string) => useQuery(publicProfileQuery(userId)).data
