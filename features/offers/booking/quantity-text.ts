const MOST = 999999

/** What may stand in the field while somebody types a number: at most six digits and two places. */
export const isQuantityText = (text: string) => /^\d{0,6}(\.\d{0,2})?$/.test(text)

/** The next number up or down, from 1 on. */
export function stepped(text: string, step: 1 | -1): string {
  const next = Math.round(((Number(text) || 0) + step) * 100) / 100
  return String(Math.min(MOST, Math.max(1, next)))
}
