import {queryOptions} from '@tanstack/react-query'
import {fetchActivities} from '@/api/activities'

export const activitiesQuery = (tab: Parameters<typeof fetchActivities>[0], search = '') =>
  queryOptions({queryKey: ['activities', tab, search], queryFn: () => fetchActivities(tab, search)})
