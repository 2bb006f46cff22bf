/*
 * Describes a person's profile as somebody else sees it, with follower counts, rating and posts,
 * and a record of work published or taken on. Both are parsed by zod, and the types come from the
 * schemas. Posts, publications and status texts are checked by the schemas imported for them.
 */
import {z} from 'zod'
import {numberFromText} from '@/api/schema/values/number-from-text'
import {activityRecordSchema} from './activity'
import {statusTextSchema} from './business-status'
import {publicationSchema} from './publication'

/**
 * Null and a missing field both pass and stay as they are, so readers must expect either.
 */
const optionalText = z.string().nullish()

/**
 * Defaults fill in only what is missing: without `profileVisible` the result says true, but a null
 * there fails the whole profile.
 */
export const publicProfileSchema = z.object({
  id: z.string(),
  account: optionalText,
  nickname: z.string(),
  avatarUrl: optionalText,
  coverUrl: optionalText,
  homeLocation: optionalText,
  countyName: optionalText,
  helperTags: optionalText,
  profileNote: optionalText,
  /** Whether others see the person's jobs, machines and teams, too. */
  profileVisible: z.boolean().default(true),
  following: z.boolean(),
  followers: z.number(),
  followingCount: z.number(),
  mutualCount: z.number().default(0),
  serviceRating: numberFromText.nullish(),
  serviceReviewCount: numberFromText.default(0),
  posts: z.array(activityRecordSchema),
})
export type PublicProfile = z.infer<typeof publicProfileSchema>

/** A job or service that somebody published or took on. */
export const fulfillmentRecordSchema = z.object({
  id: z.string(),
  bookingId: z.string().optional(),
  abilityId: z.string().optional(),
  schedule: z.string().optional(),
  title: z.string(),
  kind: z.enum(['task', 'contract', 'ability']),
  publication: publicationSchema.nullish(),
  amount: z.string().optional(),
  location: z.string().optional(),
  completedBookings: z.int().min(0).optional(),
  role: z.enum(['publisher', 'contractor']),
  status: z.string(),
  statusText: statusTextSchema,
  createdAt: z.string(),
})
export type FulfillmentRecord = z.infer<typeof fulfillmentRecordSchema>
