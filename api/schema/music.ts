import {z} from 'zod'

/** A track of the catalogue, as it travels. */
export const musicTrackSchema = z.looseObject({
  id: z.string(),
  title: z.string(),
  artist: z.string().default('未知作者'),
  durationSeconds: z.coerce.number().min(0).optional(),
  /** Minutes and seconds. */
  duration: z.string().optional(),
  previewUrl: z.url().optional(),
  url: z.url().optional(),
  coverUrl: z.url().optional(),
  license: z.string().default('已获授权'),
  licenseId: z.string().optional(),
  tags: z.array(z.string()).default([]),
})
export type CatalogueTrack = z.infer<typeof musicTrackSchema>

/** The tracks that the app brings, by the names of their files. The local server's catalogue holds the same. */
export const ownMusic = [
  ['advertime', '阳光时刻'],
  ['and-just-like-that', '就这样吧'],
  ['be-chillin', '轻松一下'],
  ['city-sunshine', '城市阳光'],
  ['from-page-to-practice', '从想法到行动'],
  ['happy-whistling-ukulele', '快乐尤克里里'],
  ['inspiration', '灵感'],
  ['inventing-flight', '飞行的想象'],
  ['lovely-piano-song', '温柔钢琴曲'],
] as const

export const ownTrack = (name: string, title: string) => ({
  id: `ruvelo-${name}`,
  title,
  artist: 'Ruvelo / Public Domain',
  license: 'CC0 公共领域',
})
