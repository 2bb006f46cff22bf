import {withDates} from '@/api/schema/values/spoken-days'
import {DAY_MS, readTime, shanghaiDay} from '@/api/schema/values/times'
import {NUMBER, numberOf} from '@/server/publishing/spoken-numbers'

const DATE = new RegExp(`(?:(${NUMBER})月|(?<!月|每|${NUMBER}))(${NUMBER})[日号]`, 'g')

type Dated = {when: string; postedAt: string}

/** "明天" is another day for whoever reads it later. */
export const datedTime = ({when, postedAt}: Dated) => withDates(when, readTime(postedAt))

/** The calendar days that a text names, as somebody meant them who wrote it at this moment. */
export function daysIn(text: string, written = Date.now()): string[] {
  const [year = 0, thisMonth = 0, today = 0] = shanghaiDay(written).split('-').map(Number)
  return [...withDates(text, written).matchAll(DATE)].flatMap(([, said, dayOfMonth = '']) => {
    const day = numberOf(dayOfMonth)
    if (!day || day > 31) return []
    // "十五号" is the next one.
    const month = said ? numberOf(said) : ((thisMonth - (day < today ? 0 : 1)) % 12) + 1
    const monthAndDay = [month, day].map((part) => String(part).padStart(2, '0')).join('-')
    // In December people write down days of January.
    const isNextYear = `${year}-${monthAndDay}` < shanghaiDay(written - 180 * DAY_MS)
    return `${isNextYear ? year + 1 : year}-${monthAndDay}`
  })
}

const daysOf = ({when, postedAt}: Dated) => daysIn(when, readTime(postedAt))

export function isOn(day: string, work: Dated) {
  const days = daysOf(work)
  const [first = '', last = ''] = [days[0], days.at(-1)]
  return days.includes(day) || (/[至到~～—-]/.test(work.when) && first <= day && day <= last)
}

/** Whether the last day that was named has passed. What only begins on a day may still go on. */
export function isOver(work: Dated) {
  const last = daysOf(work).sort().at(-1)
  return !!last && last < shanghaiDay() && !/起|每|开始|开工|开镰|以后|之后/.test(work.when)
}
