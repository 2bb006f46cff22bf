const HOUR_MS = 60 * 60 * 1000
const DAY_MS = 24 * HOUR_MS

const timePattern = /^(\d{4}-\d\d-\d\dT\d\d:\d\d)(:\d\d)?(\.\d+)?(Z|[+-]\d\d:\d\d)?$/

/**
 * Milliseconds since 1970, not a number for what is no time. Some servers write China's time without saying so,
 * and with more digits of a second than every phone can read.
 */
export function messageTime(text: string): number {
  const parts = timePattern.exec(text)
  if (!parts) return NaN
  const [, minute, second = ':00', fraction = '', zone = '+08:00'] = parts
  return Date.parse(`${minute}${second}${zone}`) + Math.floor(Number(`0${fraction}`) * 1000)
}

/** The village's calendar and clock, whatever the phone is set to. */
function inChina(time: number) {
  const text = new Date(time + 8 * HOUR_MS).toISOString()
  return {
    date: text.slice(0, 10),
    clock: text.slice(11, 16),
    monthDay: `${Number(text.slice(5, 7))}月${Number(text.slice(8, 10))}日`,
  }
}

export const isSameDay = (a: number, b: number) => inChina(a).date === inChina(b).date

/** Stands above a message in the chat. */
export function formatMessageDivider(text: string, now = Date.now()): string {
  const time = messageTime(text)
  if (Number.isNaN(time)) return text
  const {monthDay, clock} = inChina(time)
  return isSameDay(time, now) ? clock : `${monthDay} ${clock}`
}

/** Stands beside a conversation in the list. */
export function formatConversationTime(text = '', now = Date.now()): string {
  const time = messageTime(text)
  if (Number.isNaN(time)) return text
  if (isSameDay(time, now)) return inChina(time).clock
  return isSameDay(time, now - DAY_MS) ? '昨天' : inChina(time).monthDay
}
