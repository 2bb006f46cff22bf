/*
 * Describes a contract twice: contractSchema for one that exists, newContractSchema for one that
 * is being drawn up. The new one borrows its title, work content and amount rules from
 * newTaskSchema, so a change to those rules reaches contracts too. In an existing contract, status
 * keeps its raw code while statusText becomes a label through statusTextSchema.
 */
import {z} from 'zod'
import {statusTextSchema} from './business-status'
import {publicationSchema} from './publication'
import {newTaskSchema} from './task'
import {mediaItemSchema, mediaPayloadSchema} from './work-media'

/** A larger job with acceptance and a final payment. Fields that are not listed pass. */
export const contractSchema = z.looseObject({
  id: z.string(),
  title: z.string(),
  type: z.string(),
  workContent: z.string(),
  location: z.string().nullish(),
  amount: z.string(),
  status: z.string(),
  statusText: statusTextSchema,
  publisherId: z.string(),
  contractorId: z.string().nullish(),
  createdAt: z.string().nullish(),
  scale: z.string().nullish(),
  peopleNeeded: z.string().nullish(),
  equipmentNeeded: z.string().nullish(),
  expectedStartTime: z.string().nullish(),
  expectedFinishTime: z.string().nullish(),
  acceptanceRule: z.string().nullish(),
  disputeRule: z.string().nullish(),
  promotionImageUrl: z.string().nullish(),
  publication: publicationSchema.nullish(),
  mediaItems: z.array(mediaItemSchema).nullish(),
  imageUrls: z.array(z.string()).nullish(),
  videoUrls: z.array(z.string()).nullish(),
})
export type Contract = z.infer<typeof contractSchema>

/**
 * Counted out of 100: 33.5 passes, 100.5 fails.
 */
const percent = z.number().min(0).max(100)

/**
 * Unlike contractSchema, this drops fields that are not listed, so a new input has to be added
 * here to get through.
 */
export const newContractSchema = z.object({
  title: newTaskSchema.shape.title,
  type: z.string(),
  workContent: newTaskSchema.shape.description,
  location: z.string(),
  publication: publicationSchema.optional(),
  expectedStartTime: z.string().nullish(),
  peopleNeeded: z.string().nullish(),
  scale: z.string(),
  amount: newTaskSchema.shape.priceAmount,
  deposit: z.number().min(0),
  acceptanceRatio: percent,
  finalRatio: percent,
  finalWaitDays: z.int().min(0),
  acceptanceRule: z.string(),
  disputeRule: z.string(),
  contactPhone: z.string(),
  voiceAudioUrl: z.string().optional(),
  mediaItems: z.array(mediaPayloadSchema).optional(),
})
export type NewContract = z.infer<typeof newContractSchema>
