import {shanghaiTime} from '@/api/schema/values/times'

const MINUTE_MS = 60 * 1000

/** Times of the demo data lie around the day on which it is made, so that it never looks old. */
export const minutesAgo = (minutes: number) => shanghaiTime(Date.now() - minutes * MINUTE_MS)
export const hoursAgo = (hours: number) => minutesAgo(hours * 60)
export const daysAgo = (days: number) => hoursAgo(days * 24)

/** The calendar day that lies so many days back, or ahead below zero. */
export const dayBefore = (days: number) => daysAgo(days).slice(0, 10)

/** What is written down newest first, as it came about: oldest first, each with its number in the text. */
export const oldestFirst = <T>(newestFirst: T[]) => [...newestFirst.entries()].reverse()
