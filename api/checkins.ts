/*
 * Lists the check-ins of a task or contract and records new ones, checking both answers by schema.
 */
import {z} from 'zod'
import {api} from '@/api/wire/client'
import {onceFor} from '@/api/wire/once-for'
import {type CheckinType, workCheckinSchema} from './schema/checkin'

/**
 * Sent as bizType, which together with the id names the job.
 */
type WorkKind = 'task' | 'contract'

export const fetchWorkCheckins = async (bizType: WorkKind, bizId: string) =>
  z.array(workCheckinSchema).parse(await api.get('/checkins', {params: {bizType, bizId}}))

type NewCheckin = {
  kind: WorkKind
  id: string
  type: CheckinType
  description: string
  location?: string
  /** The proof, uploaded before. */
  imageUrls?: readonly string[]
  /**
   * Either list may be left out and is then sent empty, while a missing location or endsJob stays
   * undefined.
   */
  videoUrls?: readonly string[]
  /** Whoever objects was told that this ends a job which nobody has begun. */
  endsJob?: boolean
}
export async function createWorkCheckin(checkin: NewCheckin, key?: string) {
  const {kind, id, type, description, location, imageUrls = [], videoUrls = [], endsJob} = checkin
  // Translates the names used in the app into those of the endpoint: kind to bizType, type to
  // checkinType.
  const body = {
    bizType: kind,
    bizId: id,
    checkinType: type,
    description,
    locationText: location,
    imageUrls,
    videoUrls,
    endsJob,
  }
  return workCheckinSchema.parse(await api.post('/checkins', body, onceFor(key)))
}
