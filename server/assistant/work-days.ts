import {DAY_MS, readTime, shanghaiDay} from '@/api/schema/times'

const near: [words: RegExp, ahead: number][] = [
  [/今[天儿日早晚夜]/, 0],
  [/明[天儿日早晚]/, 1],
  [/(?<!大)后[天儿日]/, 2],
  [/大后[天儿日]/, 3],
]
const WEEK = '一二三四五六日'
const WEEKDAYS = /(下)?个?(?:周|星期|礼拜)([一二三四五六日天末])/g

/** The calendar days that a text names, as somebody meant them who wrote it at this moment. */
export function daysIn(text: string, written = Date.now()): string[] {
  const year = Number(shanghaiDay(written).slice(0, 4))
  const dates = [...text.matchAll(/(\d{1,2})月(\d{1,2})[日号]?/g)].map(([, month = '', day = '']) => {
    const monthAndDay = `${month.padStart(2, '0')}-${day.padStart(2, '0')}`
    // In December people write down days of January.
    const isNextYear = `${year}-${monthAndDay}` < shanghaiDay(written - 180 * DAY_MS)
    return `${isNextYear ? year + 1 : year}-${monthAndDay}`
  })
  // The weekday beside a date says nothing new.
  if (dates.length) return dates

  const today = (new Date(shanghaiDay(written)).getUTCDay() + 6) % 7
  let isNextWeek = false
  const weekdays = [...text.matchAll(WEEKDAYS)].flatMap(([, next, name = '']) => {
    isNextWeek ||= !!next
    const named = name === '末' ? [5, 6] : [WEEK.indexOf(name === '天' ? '日' : name)]
    return named.map((day) => (isNextWeek ? 7 + day - today : (day - today + 7) % 7))
  })
  const ahead = near.flatMap(([words, days]) => (words.test(text) ? days : []))
  return [...ahead, ...weekdays].map((days) => shanghaiDay(written + days * DAY_MS)).sort()
}

type Dated = {when: string; postedAt: string}

export function isOn(day: string, {when, postedAt}: Dated) {
  const days = daysIn(when, readTime(postedAt))
  const [first = '', last = ''] = [days[0], days.at(-1)]
  return days.includes(day) || (/[至到~～—-]/.test(when) && first <= day && day <= last)
}

/** Whether the last day that was named has passed. What only begins on a day may still go on. */
export const isOver = ({when, postedAt}: Dated) =>
  !/起|每|开始|开工|开镰|以后|之后/.test(when) &&
  daysIn(when, readTime(postedAt)).every((day) => day < shanghaiDay()) &&
  daysIn(when, readTime(postedAt)).length > 0

export const dayText = (day: string) => `${Number(day.slice(5, 7))}月${Number(day.slice(8))}日`

/** "明天" is another day for whoever reads it later. */
export function datedTime({when, postedAt}: Dated) {
  const days = /\d月/.test(when) ? [] : daysIn(when, readTime(postedAt))
  return days.length ? `${when}（${days.map(dayText).join('、')}）` : when
}
