const MINUTE_MS = 60 * 1000
const HOUR_MS = 60 * MINUTE_MS
const DAY_MS = 24 * HOUR_MS

/** How long ago something was, as it reads beside a name. Empty for what is no time. */
export function relativeTime(createdAt: string, now = Date.now()): string {
  const age = now - Date.parse(createdAt)
  if (Number.isNaN(age)) return ''
  if (age < HOUR_MS) return `${Math.max(1, Math.floor(age / MINUTE_MS))} 分钟前`
  if (age < DAY_MS) return `${Math.floor(age / HOUR_MS)} 小时前`
  return `${Math.floor(age / DAY_MS)} 天前`
}
