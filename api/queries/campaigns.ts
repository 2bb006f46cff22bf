/*
 * Describes the cached queries for hometown campaigns, live assist campaigns and the user's own
 * tasks in both. Each key begins with a name that `changed` finds by kind, so a change to a
 * hometown task refreshes the lists, the single campaigns and the user's tasks together.
 */
import {queryOptions} from '@tanstack/react-query'
import {
  fetchHometownCampaign,
  fetchHometownCampaigns,
  fetchMyHometownCampaigns,
  fetchMyHometownTasks,
} from '@/api/hometown'
import {fetchLiveAssistCampaigns, fetchMyLiveTasks} from '@/api/live-tasks'

export const hometownCampaignsQuery = queryOptions({
  queryKey: ['hometown-campaigns'],
  queryFn: fetchHometownCampaigns,
})
/**
 * Key words match whole: refreshing 'hometown' reaches each id here, but not 'hometown-campaigns'.
 */
export const hometownCampaignQuery = (id: string) =>
  queryOptions({queryKey: ['hometown', id], queryFn: () => fetchHometownCampaign(id)})
export const liveAssistCampaignsQuery = queryOptions({
  queryKey: ['live-assist-campaigns'],
  queryFn: fetchLiveAssistCampaigns,
})

/** The task packages that the user pays for, and the tasks that the user claimed. */
export const myHometownCampaignsQuery = queryOptions({
  queryKey: ['my-hometown-campaigns'],
  queryFn: fetchMyHometownCampaigns,
})
export const myHometownTasksQuery = queryOptions({
  queryKey: ['my-hometown-tasks'],
  queryFn: fetchMyHometownTasks,
})
export const myLiveTasksQuery = queryOptions({queryKey: ['my-live-tasks'], queryFn: fetchMyLiveTasks})
