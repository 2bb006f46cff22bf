const HOUR_MS = 60 * 60 * 1000
export const DAY_MS = 24 * HOUR_MS
const OFFSET_MS = 8 * HOUR_MS

/** ISO time with the offset of Shanghai: screens print its first characters as they come. */
export const shanghaiTime = (time: number | Date = Date.now()) =>
  new Date(Number(time) + OFFSET_MS).toISOString().replace(/\.\d+Z$/, '+08:00')

/** The calendar day in Shanghai, as "YYYY-MM-DD". */
export const shanghaiDay = (time?: number | Date) => shanghaiTime(time).slice(0, 10)
