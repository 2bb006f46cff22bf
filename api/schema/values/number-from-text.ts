import {z} from 'zod'

/** The server sends some figures as text. Blank texts and null count as 0; what is no number is refused. */
export const numberFromText = z.preprocess(
  (value) => (value === undefined ? value : Number(value)),
  z.number(),
)
