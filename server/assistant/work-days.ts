import {withDates} from '@/api/schema/values/spoken-days'
import {DAY_MS, readTime, shanghaiDay} from '@/api/schema/values/times'
import {NUMBER, numberOf} from '@/server/publishing/spoken-numbers'

const DATE = new RegExp(`(?:(${NUMBER})月|(?<!月|每|${NUMBER}))(${NUMBER})[日号]`, 'g')

type Dated = {when: string; postedAt: string}

/** "明天" is another day for whoever reads it later. */
export const datedTime = ({when, postedAt}: Dated) => withDates(when, readTime(postedAt))

const isoDay = (year: number, month: number, day: number) =>
  [year, month, day].map((part) => String(part).padStart(2, '0')).join('-')

/** The next day with this number: "三号" is one of the next month when this one's is over. */
function nextDay(day: number, from: string) {
  const [year = 0, month = 0, first = 0] = from.split('-').map(Number)
  if (day >= first) return isoDay(year, month, day)
  return month === 12 ? isoDay(year + 1, 1, day) : isoDay(year, month + 1, day)
}

/** The calendar days that a text names, as somebody meant them who wrote it at this moment. */
export function daysIn(text: string, written = Date.now()): string[] {
  const today = shanghaiDay(written)
  const dated = withDates(text, written)
  const found = [...dated.matchAll(DATE)]
  /** Whether a range leads from this day to the next one that is named. */
  const isRange = (at: number) => {
    const [one, other] = [found[at], found[at + 1]]
    return !!one && !!other && /^[到至~～—-]$/.test(dated.slice(one.index + one[0].length, other.index))
  }
  const days: string[] = []
  for (const [at, [, month, dayOfMonth = '']] of found.entries()) {
    const day = numberOf(dayOfMonth)
    if (!day || day > 31) continue
    if (month) {
      const [year = 0] = today.split('-').map(Number)
      const ofThisYear = isoDay(year, numberOf(month) ?? 0, day)
      // In December people write down days of January.
      const isNextYear = ofThisYear < shanghaiDay(written - 180 * DAY_MS)
      days.push(isNextYear ? isoDay(year + 1, numberOf(month) ?? 0, day) : ofThisYear)
    } else if (isRange(at - 1)) days.push(nextDay(day, days.at(-1) ?? today))
    else {
      // Of "一号到五号" the first days may be over.
      const last = isRange(at) ? numberOf(found[at + 1]?.[2] ?? '') : undefined
      const begun = nextDay(day, `${today.slice(0, 8)}01`)
      const isBegun = last !== undefined && begun < today && nextDay(last, begun) >= today
      days.push(isBegun ? begun : nextDay(day, today))
    }
  }
  return days
}

/** Days of the old calendar, feasts and parts of a year, which have no date here. */
const UNDATED = new RegExp(
  [
    `(?:大年|(?<![干做包])(?:${NUMBER}|[正腊冬本]|[这下]个?)月)(?:初?${NUMBER}(?!天)|[底初份]|[上中下]旬)?`,
    '(?<![最当起])初[一二三四五六七八九十]+(?![中学年])|月底|小年|除夕|春节|元宵|清明|端午|中秋|国庆|元旦',
    '过完?年|开春|(?<!今天|几|十)年[前后底]',
  ].join('|'),
)
export const undatedIn = (text: string) => UNDATED.exec(text)?.[0]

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
