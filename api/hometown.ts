/*
 * Lists campaigns, claims and submits their tasks, and takes a new campaign from draft to payment
 * in two separate calls. Campaigns and tasks pass through zod schemas, so a malformed answer
 * rejects here instead of reaching a screen, and one bad entry fails a whole list.
 */
import {z} from 'zod'
import {api} from '@/api/wire/client'
import {path} from '@/api/wire/path'
import {payForTest} from './payment-orders'
import {hometownCampaignSchema, type HometownDraft, hometownTaskSchema} from './schema/hometown'

const campaignList = z.array(hometownCampaignSchema)

export const fetchHometownCampaigns = async () => campaignList.parse(await api.get('/hometown/campaigns'))
export const fetchHometownCampaign = async (id: string) =>
  hometownCampaignSchema.parse(await api.get(path`/hometown/campaigns/${id}`))

/** Answers the task that the server reserved for the user. */
export const claimHometownTask = async (campaignId: string) =>
  hometownTaskSchema.parse(await api.post(path`/hometown/campaigns/${campaignId}/claim`))
/**
 * Hands on the answer unparsed, unlike the claim above, so callers can't rely on its shape.
 */
export const submitHometownTask = async (taskId: string, answer: string) =>
  api.post(path`/hometown/tasks/${taskId}/submit`, {answer})

/** Prepares a campaign, which is listed once it is paid. */
export const generateHometownPreview = async (draft: HometownDraft) =>
  hometownCampaignSchema.parse(await api.ask('/hometown/campaigns/preview', draft))
export const payHometownCampaign = (bizId: string, amount: number) =>
  payForTest({bizType: 'hometown_campaign', bizId, amount})

export const fetchMyHometownCampaigns = async () =>
  campaignList.parse(await api.get('/me/hometown/campaigns'))
export const fetchMyHometownTasks = async () =>
  z.array(hometownTaskSchema).parse(await api.get('/me/hometown/tasks'))
