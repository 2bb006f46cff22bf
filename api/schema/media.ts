import {z} from 'zod'

export const uploadedMediaSchema = z.object({url: z.url(), mediaType: z.string()})
export type UploadedMedia = z.infer<typeof uploadedMediaSchema>

export const resumableUploadSchema = z.object({
  uploadId: z.string(),
  totalParts: z.number(),
  uploadedParts: z.array(z.number()),
})

/** Larger files travel in parts of this size. */
export const UPLOAD_PART_BYTES = 200 * 1024 * 1024

export const SMALL_COPY = 'small'

/** For lists, which show many pictures at once. Where there is no smaller copy, the picture itself comes. */
export const smallCopy = (address: string) =>
  /\/media\/\w+\/[\w-]+\.jpg$/.test(address) ? `${address}?${SMALL_COPY}` : address
