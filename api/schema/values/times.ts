const MINUTE_MS = 60 * 1000
export const HOUR_MS = 60 * MINUTE_MS
export const DAY_MS = 24 * HOUR_MS

/*
 * The village has one clock and one calendar, that of Shanghai, whatever a phone is set to: relatives abroad read
 * and choose the same days as their neighbours.
 */

/** ISO time with the offset of Shanghai: screens print its first characters as they come. */
export const shanghaiTime = (time: number | Date = Date.now()) =>
  new Date(Number(time) + 8 * HOUR_MS).toISOString().replace(/\.\d+Z$/, '+08:00')

/** The calendar day in Shanghai, as "YYYY-MM-DD". Such texts compare in the order of their days. */
export const shanghaiDay = (time?: number | Date) => shanghaiTime(time).slice(0, 10)

export const isSameDay = (a: number, b: number) => shanghaiDay(a) === shanghaiDay(b)

const timePattern = /^(\d{4}-\d\d-\d\dT\d\d:\d\d)(:\d\d)?(\.\d+)?(Z|[+-]\d\d:\d\d)?$/

/**
 * Milliseconds since 1970, not a number for what is no time. Some servers write China's time without saying so,
 * and with more digits of a second than every phone can read.
 */
export function readTime(text: string): number {
  const parts = timePattern.exec(text)
  if (!parts) return NaN
  const [, minute, second = ':00', fraction = '', zone = '+08:00'] = parts
  return Date.parse(`${minute}${second}${zone}`) + Math.floor(Number(`0${fraction}`) * 1000)
}

/*
 * Times as people read them. What is no time stays as it is.
 */

/** "2026-12-17 09:05" */
export function dateAndTime(text: string, dash = '-'): string {
  const time = readTime(text)
  if (Number.isNaN(time)) return text
  return shanghaiTime(time).slice(0, 16).replace('T', ' ').replaceAll('-', dash)
}

const clock = (time: number) => shanghaiTime(time).slice(11, 16)
/** "1月2日" */
export const monthAndDay = (time: number) => {
  const [, month, day] = shanghaiDay(time).split('-')
  return `${Number(month)}月${Number(day)}日`
}

/** Stands above a message in the chat. */
export function formatMessageDivider(text: string, today = shanghaiDay()): string {
  const time = readTime(text)
  if (Number.isNaN(time)) return text
  return shanghaiDay(time) === today ? clock(time) : `${monthAndDay(time)} ${clock(time)}`
}

/** Stands beside a conversation in the list. */
export function formatConversationTime(text = '', today = shanghaiDay()): string {
  const time = readTime(text)
  if (Number.isNaN(time)) return text
  if (shanghaiDay(time) === today) return clock(time)
  return shanghaiDay(time + DAY_MS) === today ? '昨天' : monthAndDay(time)
}

type Age = [length: number, word: string]
const ages: Age[] = [
  [DAY_MS, '天前'],
  [HOUR_MS, '小时前'],
  [MINUTE_MS, '分钟前'],
]
const agesOfReplies: Age[] = [[7 * DAY_MS, '周前'], ...ages]

function ageText(text: string, now: number, words: Age[], gap: string) {
  const age = Math.max(MINUTE_MS, now - readTime(text))
  const [length, word] = words.find(([length]) => age >= length) ?? []
  return length && `${Math.floor(age / length)}${gap}${word}`
}

/** How long ago something was, as it reads beside a name. Empty for what is no time. */
export const relativeTime = (text: string, now = Date.now()) => ageText(text, now, ages, ' ') || ''

/** How long ago a reply was written. */
export const replyAge = (text: string, now = Date.now()) => ageText(text, now, agesOfReplies, '') || text
