import type {z} from 'zod'

/** Reads a missing field for a null, so that nobody has to tell the two apart. */
export const nullAsAbsent = <S extends z.ZodType>(schema: S) =>
  schema
    .nullish()
    .transform((value) => value ?? undefined)
    .optional()
