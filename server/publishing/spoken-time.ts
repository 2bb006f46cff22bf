import {spokenDays} from '@/api/schema/values/spoken-days'
import {DAY_MS} from '@/api/schema/values/times'
import {NUMBER, numberOf} from './spoken-numbers'

const WEEK = '(?:周|星期|礼拜)'
const DAY = [
  '大?后天|明后[天日]|赶?明儿|[今明后][天儿日]|[今明][早晚](?!起)|今夜',
  `(?:[这本下]个?)?${WEEK}[一二三四五六日天末1-6]|[这本下]个?(?:${WEEK}|月)[初底]?|周末`,
  `(?:${NUMBER}年)?(?:${NUMBER}|[正腊冬])月(?:${NUMBER}[日号]?|初${NUMBER}|[初底]|中旬)?|${NUMBER}[日号]|月底`,
  `这[几两][天日]|近期|${NUMBER}天之?[内后]|[每当]天(?=[早上中下晚凌])`,
].join('|')
const PART =
  '凌晨|清晨|清早|大?早上|早晨|一大?早|早起|上午|半?前半?晌|中午|晌午|下午|半?后半?晌|傍晚|晚上|夜里|天[亮黑]|[早午晚]饭'
const CLOCK = `${NUMBER}点(?:半|一刻|${NUMBER}分?|钟)?(?![要点注])|\\d{1,2}[:：]\\d{2}`
const MOMENT = `(?:(?:${DAY}|${PART}|${CLOCK})(?:${DAY}|${PART}|${CLOCK}|的(?=${PART}))*)`
/** Words such as "快一点" are no time, and neither is a meal. */
const moments = new RegExp(
  `(?<!快|慢|早|晚|轻|大|小|好|多|有|管|吃|顿|晌|便宜|${NUMBER})${MOMENT}(?:[到至和或、~～—-]${MOMENT})*` +
    '(?:之?前|以前|[之以]?后|[之以]?内|起|开始|左右)?',
  'g',
)
const LENGTH = new RegExp(
  `(?<every>每[天日晚])?(?<!第|每|这|${NUMBER})(?<from>半|${NUMBER})` +
    `(?:(?:天|小时)?(?<range>[到至~～—-])${NUMBER})?(?:个(?<half>半)?)?` +
    '(?<unit>天|小时|钟头|分钟|星期|周|(?<=个)月|年)(?!之?[内后前里]|的?(?:手艺|经验|老)|[一二三四五六日末底初])' +
    '(?<more>半(?!夜))?',
  'g',
)

export type Time = {
  moments: string[]
  /** How long the work takes, in digits where it was said exactly. */
  lengths: string[]
  /** The same as it was said. */
  lengthPhrases: string[]
  days?: number
  /** On how many days the work is, where they are all named. */
  namedDays?: number
  hours?: number
}

export function findTime(text: string): Time {
  const lengths = [...text.matchAll(LENGTH)].map(
    ({0: phrase, groups: {every, from = '', range, half, more, unit = ''} = {}}) => {
      const whole = from === '半' ? 0.5 : numberOf(from)
      const exact = range || whole === undefined ? undefined : whole + (half || more ? 0.5 : 0)
      const written = `${exact} ${unit === '月' ? '个月' : unit}`
      return {
        // Hours of every day add up to something else.
        unit: every ? '' : unit,
        exact,
        text: exact && from !== '半' ? `${every ? `${every} ` : ''}${written}` : phrase,
        phrase,
      }
    },
  )
  const exactly = (units: string[]) => lengths.find(({unit}) => units.includes(unit))?.exact
  const found = [...new Set(text.match(moments))]
  return {
    moments: found,
    namedDays: lengths.length ? undefined : countDays(found.join('，')),
    lengthPhrases: lengths.map(({phrase}) => phrase),
    lengths: lengths.map((length) => length.text),
    days: exactly(['天']),
    hours: /每[天日晚周次]/.test(text) ? undefined : exactly(['小时', '钟头']),
  }
}

function countDays(moments: string) {
  if (/[每或]|(?<!早)起|开始|以后/.test(moments)) return undefined
  const named = spokenDays(moments)
  const dates = moments.match(new RegExp(`${NUMBER}[日号]|初${NUMBER}`, 'g')) ?? []
  if (!named.length) return dates.length === 1 && !/[到至~～—-]/.test(moments) ? 1 : undefined
  if (dates.length) return undefined
  const days = named.flatMap((day) => day.days)
  const isRange = named.some((day) => day.isRange)
  return isRange ? Math.round((days.at(-1)! - days[0]!) / DAY_MS) + 1 : new Set(days).size
}
