/*
 * Writes days in Chinese for people to read.
 */
import {readDay} from '@/api/schema/values/calendar'

/**
 * Starts on Monday, whereas getDay starts on Sunday: Sunday's 0 becomes (0 + 6) % 7 = 6, 日.
 */
export const weekdays = ['一', '二', '三', '四', '五', '六', '日']

/** "12月17日 周四" */
export function prettyDate(day: string) {
  const date = readDay(day)
  // Unreadable text comes back unchanged.
  if (!date) return day
  return `${date.getMonth() + 1}月${date.getDate()}日 周${weekdays[(date.getDay() + 6) % 7]}`
}

/** "12月17日 周四 - 12月19日 周六" */
export const prettyDays = (first: string, last: string) =>
  first === last ? prettyDate(first) : `${prettyDate(first)} - ${prettyDate(last)}`
