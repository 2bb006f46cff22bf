import {findAll} from './find-all'
import {DAY_MS, monthAndDay, shanghaiDay} from './times'

const WEEKDAYS = '一二三四五六日'
/** From Monday on, since 1970 began on a Thursday. */
const weekdayOf = (time: number) => (Date.parse(shanghaiDay(time)) / DAY_MS + 3) % 7

const relativeDays: Record<string, number> = {今: 0, 明: 1, 后: 2, 大后: 3}

/** What has its date already stays, as does what is every week. */
const DAY = new RegExp(
  '(?<!每个?|[日号][ （(]?)(?:' +
    '赶?(?<both>今明|明后)(?:[天日]|两天)' +
    // "大大后天", "外后天" and "下下周三" are not the days that their ends name.
    '|赶?(?<near>(?<!大)大?(?<![外雨以之午饭])后(?!天[气晴黑亮凉冷])|今|明)(?:[天日]|个?儿个?|(?<=[今明])(?=[早晚夜]|黑夜|[上下]午|[前后]晌))' +
    `|(?<!(?<![周期拜])[\\d一二两三四半])(?<!(?<![早晚])上个?|下个?)(?<week>[这本下])?个?(?:周|星期|礼拜)(?:(?<weekday>[${WEEKDAYS}天])|(?<weekend>末))` +
    ')(?:(?<part>[早晚])(?![上饭起]))?',
  'g',
)
const RANGE = /^[^，。；]{0,6}[到至~～—-]$/

type SpokenDay = {at: number; said: string; days: number[]; part: string; isRange: boolean}

/** The days that are named by how far away they are, as times of those days. */
export function spokenDays(text: string, now = Date.now()): SpokenDay[] {
  const today = weekdayOf(now)
  let end = 0
  let before: number | undefined
  return findAll(text, DAY).flatMap(({0: said, index: at, groups = {}}) => {
    const {both, near = '', week, weekday, weekend, part = ''} = groups
    const isRange = before !== undefined && RANGE.test(text.slice(end, at))
    end = at + said.length
    const monday = (week === '下' ? 7 : 0) - today
    let away = relativeDays[both?.charAt(0) ?? near]
    // On a Sunday it is the next one.
    if (weekend) away = monday + (week !== '下' && today === 6 ? 12 : 5)
    if (weekday) {
      const index = WEEKDAYS.indexOf(weekday.replace('天', '日'))
      away = monday + index
      // "下周一、周二" are days of one week. Who means today says so.
      const isAfter = before !== undefined && (isRange || index > (before + today) % 7)
      const earliest = isAfter ? before! : week ? 0 : 1
      while (away < earliest) away += 7
    }
    // What names no day that we know stays as it was said.
    if (away === undefined) return []
    before = away
    const days = (both || weekend ? [away, away + 1] : [away]).map((day) => now + day * DAY_MS)
    return [{at, said, days, part: part && `${part}上`, isRange}]
  })
}

const written = (day: number) => `${monthAndDay(day)} 周${WEEKDAYS[weekdayOf(day)]}`

/** "下月十五" may be a day of the old calendar, whose months are others. */
const MONTH =
  /(?:(?<!下)([这本下])个?月|(?<=^|[，。；、\s等在到至~～—-])月(?=底))(?!初?[一二三四五六七八九十廿]+(?![一二三四五六七八九十日号]))/g

/** "下个月初" as "2月初", and "明年开春" as "2028年开春". */
function withMonths(text: string, now: number) {
  const [year = 0, month = 0] = shanghaiDay(now).split('-').map(Number)
  return text
    .replace(/(?<![以年])([今明后])年/g, (_, near: string) => `${year + (relativeDays[near] ?? 0)}年`)
    .replace(MONTH, (_, which?: string) => `${which === '下' ? (month % 12) + 1 : month}月`)
}

const WEEK =
  /(?<!下)([这本下])个?(?:周|星期|礼拜)(?![一二三四五六日天末初中底前后之以\d])(起|开始)?(?=(每天)?)/g

/** "下周" as "1月4日至1月10日". What begins then has the Monday. */
function withWeeks(text: string, now: number) {
  const sunday = now + (6 - weekdayOf(now)) * DAY_MS
  return text.replace(WEEK, (_, which: string, begins?: string, daily?: string) => {
    // On a Sunday "这周每天" are the days to come.
    const isNext = which === '下' || (daily && sunday === now)
    const [first, last] = isNext ? [sunday + DAY_MS, sunday + 7 * DAY_MS] : [now, sunday]
    return begins || first === last
      ? `${written(first)}${begins ?? ''}`
      : `${monthAndDay(first)}至${monthAndDay(last)}`
  })
}

/** "明天上午" as "1月2日 周六上午": it is read on other days, too. */
export function withDates(spoken: string, now = Date.now()): string {
  const text = withMonths(spoken, now)
  const found = spokenDays(text, now)
  // Working days and three days of a week are those of every week.
  const isWeekly =
    /(?:周|星期|礼拜)一[到至~～—-](?:周|星期|礼拜)?[五六日天]/.test(text) ||
    found.filter(({said}) => /周|星期|礼拜/.test(said)).length > 2
  if (isWeekly && !/[这本下]个?(?:周|星期|礼拜)/.test(text)) return text
  const withDays = found.reduceRight(
    (dated, {at, said, days, part}) =>
      `${dated.slice(0, at)}${found.some((other) => other.at + other.said.length === at) ? '、' : ''}` +
      `${days.map(written).join('、')}${part}${dated.slice(at + said.length)}`,
    text,
  )
  return withWeeks(withDays, now)
}
