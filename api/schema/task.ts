/*
 * Covers a help job in both directions: `taskSchema` for one that is read, `newTaskSchema` for one
 * about to be published. The price is text in the first and a number in the second.
 * `homeTasksSchema` holds two lists of the same tasks, and one invalid task in either fails the
 * whole answer.
 */
import {z} from 'zod'
import {statusTextSchema} from './business-status'
import {publicationSchema} from './publication'
import {mediaItemSchema, mediaPayloadSchema} from './work-media'

/** A short paid help job. Fields that are not listed pass: cards read a `distance` when there is one. */
export const taskSchema = z.looseObject({
  id: z.string(),
  title: z.string(),
  desc: z.string(),
  price: z.string(),
  type: z.string(),
  typeCode: z.string(),
  time: z.string(),
  status: z.string(),
  statusText: statusTextSchema,
  pickupLocation: z.string(),
  dropoffLocation: z.string(),
  priority: z.boolean().nullish(),
  publisherId: z.string(),
  runnerId: z.string().nullish(),
  createdAt: z.string().nullish(),
  promotionMaterialId: z.string().nullish(),
  promotionImageUrl: z.string().nullish(),
  publication: publicationSchema.nullish(),
  mediaItems: z.array(mediaItemSchema).nullish(),
  imageUrls: z.array(z.string()).nullish(),
  videoUrls: z.array(z.string()).nullish(),
})
/**
 * Fields that aren't listed are typed as unknown, so check them before use.
 */
export type Task = z.infer<typeof taskSchema>

export const homeTasksSchema = z.looseObject({
  urgentTasks: z.array(taskSchema),
  normalTasks: z.array(taskSchema),
})
export type HomeTasks = z.infer<typeof homeTasksSchema>

/**
 * Unlike a task that is read, this drops fields that aren't listed, so a new one has to be added
 * here to get through. The title is trimmed first, so mere spaces count as empty. A price of 0
 * passes, as does 10000000 itself.
 */
export const newTaskSchema = z.object({
  type: z.string(),
  title: z.string().trim().min(1, '请填写需要帮忙的内容。').max(160),
  description: z.string().max(5000, '说明太长了，请缩短后再发布。'),
  publication: publicationSchema.optional(),
  pickupLocation: z.string(),
  dropoffLocation: z.string(),
  expectedTime: z.string(),
  priceAmount: z.number().min(0, '报酬不能小于 0。').max(10000000, '报酬太大了，请检查金额。'),
  priority: z.boolean(),
  voiceAudioUrl: z.string().optional(),
  mediaItems: z.array(mediaPayloadSchema).optional(),
})
export type NewTask = z.infer<typeof newTaskSchema>
