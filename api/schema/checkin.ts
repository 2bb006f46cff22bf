import {z} from 'zod'

export const workCheckinSchema = z.object({
  id: z.string(),
  bizType: z.string(),
  bizId: z.string(),
  checkinType: z.string(),
  description: z.string(),
  locationText: z.string().nullish(),
  createdAt: z.string(),
  operatorId: z.string().nullish(),
  operatorName: z.string().nullish(),
  operatorRole: z.string().nullish(),
  imageCount: z.number().optional(),
  videoCount: z.number().optional(),
  /** The proof: files that lie on the server. */
  imageUrls: z.array(z.string()).nullish(),
  videoUrls: z.array(z.string()).nullish(),
})
export type WorkCheckin = z.infer<typeof workCheckinSchema>

export const checkinTypeSchema = z.enum(['pickup', 'start', 'deliver', 'finish', 'progress', 'exception'])
export type CheckinType = z.infer<typeof checkinTypeSchema>

/** So many photos, and so many films, prove one check-in. */
export const MAX_PROOF_FILES = 9
