import {z} from 'zod'

/** A picture or video of a task or contract, as it is read. */
export const mediaItemSchema = z.object({
  mediaType: z.string().nullish(),
  mediaUrl: z.string().nullish(),
  posterUrl: z.string().nullish(),
  posterUri: z.string().nullish(),
})
export type MediaItem = z.infer<typeof mediaItemSchema>

/** The same as it is sent. */
export const mediaPayloadSchema = z.object({
  mediaType: z.enum(['image', 'video']),
  mediaUrl: z.string(),
  posterUrl: z.string().optional(),
  thumbnailUrl: z.string().optional(),
})
export type MediaPayload = z.infer<typeof mediaPayloadSchema>
