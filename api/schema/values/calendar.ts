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

/** Six weeks from Monday on, in which the month of a date lies with its neighbours. */
export function monthWeeks(date: Date): Date[] {
  const [year, month] = [date.getFullYear(), date.getMonth()]
  const gaps = (new Date(year, month, 1).getDay() + 6) % 7
  return Array.from({length: 42}, (_, index) => new Date(year, month, 1 - gaps + index, 12))
}

/** Noon of a day that is written as `dateKey` writes it. Nothing for a text that names no day. */
export function readDay(text: string): Date | undefined {
  const [year = NaN, month = NaN, day = NaN] = text.split('-').map(Number)
  const date = new Date(year, month - 1, day, 12)
  return dateKey(date) === text ? date : undefined
}

/** All days from one to another, both included. */
export function daysFrom(first: string, last: string): string[] {
  const days: string[] = []
  const date = readDay(first)
  while (date && dateKey(date) <= last) {
    days.push(dateKey(date))
    date.setDate(date.getDate() + 1)
  }
  return days
}
