/*
 * Creates farm work contracts from a draft, lists them, and takes them through their steps from
 * acceptance to settlement or dispute. Most steps go through take, which posts to a path ending in
 * the step's name and answers with the parsed contract. The order of steps isn't checked here, so
 * a caller has to offer the right one.
 */
import {z} from 'zod'
import {cutText} from '@/api/schema/values/cut-text'
import {api} from '@/api/wire/client'
import {onceFor} from '@/api/wire/once-for'
import {path} from '@/api/wire/path'
import {mediaPayload, type PublishPayload, publicationPayload} from './publish-payload'
import {contractSchema, type NewContract} from './schema/contract'

const contractList = z.array(contractSchema)

export const fetchPublicContracts = async () => contractList.parse(await api.get('/contracts'))

export const fetchContract = async (id: string) => contractSchema.parse(await api.get(path`/contracts/${id}`))

export async function fetchMyContracts() {
  // Both lists are asked for at once, and if either call fails the whole result does.
  const [published, accepted] = await Promise.all([
    api.get('/my/published-contracts'),
    api.get('/my/accepted-contracts'),
  ])
  return {published: contractList.parse(published), accepted: contractList.parse(accepted)}
}

/** A retry with the key of its first attempt makes no second one. */
export async function createContract(draft: PublishPayload, key?: string) {
  // Terms that the draft doesn't ask for are fixed here; the two ratios, 80 and 20, add up to 100.
  // The amount is converted with Number, and white space is taken out of the phone number. A
  // missing schedule or head count is sent as empty text.
  const contract: NewContract = {
    title: draft.title || cutText(draft.content, 100),
    type: 'farm_work',
    workContent: draft.content,
    location: draft.location,
    publication: publicationPayload(draft),
    expectedStartTime: draft.schedule ?? '',
    peopleNeeded: draft.people ?? '',
    scale: '以现场确认为准',
    amount: Number(draft.amount),
    deposit: 0,
    acceptanceRatio: 80,
    finalRatio: 20,
    finalWaitDays: 7,
    acceptanceRule: '按约定内容完成并由发布方验收',
    disputeRule: '争议提交平台处理',
    contactPhone: draft.phone.replace(/\s/g, ''),
    voiceAudioUrl: draft.audioUri,
    mediaItems: mediaPayload(draft),
  }
  return contractSchema.parse(await api.post('/contracts', contract, onceFor(key)))
}

/**
 * Steps without details post no body.
 */
const take = async (id: string, step: string, details?: object) =>
  contractSchema.parse(await api.post(path`/contracts/${id}/${step}`, details))

export const acceptContract = (id: string) => take(id, 'accept')
export const checkinContract = (id: string) => take(id, 'checkins', {note: '双方已线下约定开工'})
export const submitContract = (id: string) => take(id, 'submit')
export const approveContract = (id: string) =>
  take(id, 'acceptance', {action: 'approve', note: '线下验收通过'})
export const settleContract = (id: string) => take(id, 'confirm-final')
/**
 * Doesn't use take, because it has to pass call options for the key.
 */
export const disputeContract = async (id: string, reason: string, key?: string, endsJob?: boolean) =>
  contractSchema.parse(await api.post(path`/contracts/${id}/disputes`, {reason, endsJob}, onceFor(key)))
