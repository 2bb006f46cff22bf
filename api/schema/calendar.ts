const two = (number: number) => String(number).padStart(2, '0')

/** The day of a date in a calendar, as "2026-12-17". What day it is today `shanghaiDay` tells. */
export const dateKey = (date: Date) =>
  `${date.getFullYear()}-${two(date.getMonth() + 1)}-${two(date.getDate())}`

/** The days of the month in which a date lies, behind as many gaps as the first week begins with from Monday. */
export function monthDays(date: Date): (Date | undefined)[] {
  const [year, month] = [date.getFullYear(), date.getMonth()]
  const gaps = (new Date(year, month, 1).getDay() + 6) % 7
  const count = new Date(year, month + 1, 0).getDate()
  // Noon exists on every day, also where clocks are set forward at midnight.
  const days = Array.from({length: count}, (_, index) => new Date(year, month, index + 1, 12))
  return [...Array.from({length: gaps}, () => undefined), ...days]
}
