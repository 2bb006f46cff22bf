import {spokenDays} from '@/api/schema/values/spoken-days'
import {DAY_MS} from '@/api/schema/values/times'
import {CLAUSE_END, CLAUSE_START, WORK_VERBS} from './spoken-clauses'
import {NUMBER, numberOf} from './spoken-numbers'

const WEEK = '(?:周|星期|礼拜)'
const TO = '[到至、~～—-]'
/** Behind them a number counts something, and is no day. */
const UNITS = '个名位口家人年月天点亩块元斤吨袋箱趟车次只头棵间楼'
/** "二十三、二十四两天" */
const SUM = '(?=[两三四五六]天)'
const LUNAR = `初[一二三四五六七八九十]+(?![${UNITS}])`
const DATE = `(?:${LUNAR}|${NUMBER}(?:[日号]|${SUM}|(?!${NUMBER}|[${UNITS}])))`
export const DAY = [
  '大?后(?:天|儿个?)|(?:今明|明后)(?:[天日]|两天)|赶?明儿个?|[今明后](?:[天日]|个?儿个?)',
  '[今明](?:[早晚](?!起)|(?=黑?夜|[上下]午|[前后]晌))',
  `(?:[这本下每]个?)?${WEEK}[一二三四五六日天末1-6]|[这本下]个?${WEEK}[初底]?|周末`,
  `(?:(?:${NUMBER}年)?(?:${NUMBER}|[正腊冬元])|[这本下]个?)月份?(?:${DATE}(?:${TO}${DATE})*|[初底里]|中旬)?|月底|大?年三十|(?<![今明去几多半])过?年[前后](?!半)`,
  // Farm work goes by the sun's old terms, too.
  '(?:立[春夏秋冬]|[夏冬]至|[春秋]分|谷雨|芒种|霜降|惊蛰|元旦|春节|清明|端午|中秋|国庆|除夕|小年|腊八)节?(?:[那当]天|前[一两]天)?(?![节月粽礼粥蒜菜茶])',
  // The first three are also classes at school.
  `(?:大年|(?!初[一二三](?!(?:${TO}初?|初)[四五六七八九十])))${LUNAR}(?:${TO}${DATE})*`,
  `(?:${NUMBER}${TO})*(?:\\d{1,2}|[一二三四五六七八九十]{1,4})[日号](?![楼院门线机桥棚井库结])`,
  `这[几两][天日]|近期|${NUMBER}天[之以]?[内后]|[每当]天(?=[早上中下晚凌])`,
].join('|')
export const PART =
  '一早一晚|白天|黑夜|凌晨|清晨|清早|大?早上|早晨|一大?早|早起|上午|半?前半?晌|(?:中午|晌午头?)(?!管?饭)|下午|半?后半?晌|傍晚|晚上|夜里|天[亮黑]|(?<!中)[早午晚]饭|每?[早晚](?=(?!一点)[\\d二两三四五六七八九十]+点)'
export const CLOCK = `${NUMBER}点(?:半|一刻|[零一二三四五十\\d]{1,3}(?!${NUMBER}|[块元])分?|钟)?(?![要点注])|\\d{1,2}[:：]\\d{2}`
const MOMENT = `(?:(?:${DAY}|${PART}|${CLOCK})(?:${DAY}|${PART}|${CLOCK}|的(?=${PART}))*)`
/** Words such as "快一点" are no time, and neither is a meal. "下下周三" and "外后天" are days that nobody here knows. */
const moments = new RegExp(
  `(?<![上下]个?(?=下|月|${WEEK}))(?<!外|快|慢|早|晚|轻|大|小|好|多|有|管|吃|顿|晌|便宜|${NUMBER}(?![今明后]天))到?${MOMENT}(?:(?:${TO}|[和或]|或者|还是)${MOMENT})*` +
    '(?:前后|之?前|以前|[之以]?后|[之以]?内|起(?!来)|开始|左右)?',
  'g',
)

const MORE_WEEKDAYS = new RegExp(
  `(?<=(每?${WEEK})[一二三四五六](?:${TO}|[二三四五六])*)[二三四五六日]` +
    `(?:${SUM}|(?![二三四五六]*[\\d七八九十百千万两${UNITS}大叔姨舅哥姐弟妹结]))`,
  'g',
)
/** "礼拜一到五" is "礼拜一到礼拜五". */
export const wholeWeekdays = (text: string) => text.replace(MORE_WEEKDAYS, '$1$&')

const LENGTH = new RegExp(
  `(?<every>每[天日晚])?(?<!第|每|这|、|${NUMBER})(?<from>半|${NUMBER})` +
    `(?:(?:天|小时)?(?<range>[到至~～—-])${NUMBER})?(?:个(?<half>半)?)?` +
    '(?<unit>天|小时|钟头|分钟|星期|礼拜|周|(?<=个)月|(?<!个)年(?!级))(?![之以]?[内后前里]|[一二三四五六日末底初])' +
    '(?<more>半(?!夜))?',
  'g',
)
/** How long something takes stands behind what is done, or begins a clause. */
const BEFORE_LENGTH = new RegExp(`个人$|[干做忙开要需期得共连着约概先每试来候顾${WORK_VERBS}]$`)
const AT_START = new RegExp(`${CLAUSE_START}$`)
/** "三个月的娃" and "坏了三天了" tell of something else, and "一天" is mostly what somebody is paid for. */
const OTHER_LENGTH = new RegExp(
  `^(?:的(?![活工])|[了大能算给]|两头|手艺|经验|老|[来去跑]?${NUMBER}[回次趟]|${NUMBER})`,
)
const ENDS = new RegExp(`^${CLAUSE_END}`)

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
  months?: number
  years?: number
}

export function findTime(text: string): Time {
  const all = [...text.matchAll(LENGTH)].flatMap(
    ({0: phrase, index, groups: {every, from = '', range, half, more, unit = ''} = {}}) => {
      const [before, after] = [text.slice(0, index), text.slice(index + phrase.length)]
      const begins = AT_START.test(before) && (from !== '一' || more || ENDS.test(after))
      if (OTHER_LENGTH.test(after) || !(begins || BEFORE_LENGTH.test(before))) return []
      const whole = from === '半' ? 0.5 : numberOf(from)
      const exact = range || whole === undefined ? undefined : whole + (half || more ? 0.5 : 0)
      const written = `${exact} ${/月|星期|礼拜/.test(unit) ? '个' : ''}${unit}`
      // Hours of every day add up to something else.
      const kind = every ? 'every' : unit === '钟头' ? '小时' : unit
      const short = exact && from !== '半' ? `${every ? `${every} ` : ''}${written}` : phrase
      return {kind, exact, text: short, phrase}
    },
  )
  const lengths = all.filter(({kind, text: said}) =>
    all.every((other) => other.kind !== kind || other.text === said),
  )
  const exactly = (unit: string) => lengths.find(({kind}) => kind === unit)?.exact
  const found = findMoments(text)
  return {
    moments: found,
    namedDays:
      all.length || /或|还是|要么|都[行可成]|[开上]工|出发|就上/.test(text)
        ? undefined
        : countDays(found.join('，')),
    lengthPhrases: all.map(({phrase}) => phrase),
    lengths: [...new Set(lengths.map((length) => length.text))],
    days: exactly('天'),
    hours: /每[天日晚周次]/.test(text) ? undefined : exactly('小时'),
    months: exactly('月'),
    years: exactly('年'),
  }
}

const WEATHER = /[下有][大小]?[雨雪]|刮[大]?风|变天|降温|霜(?!降)/

/** Days of several clauses may be those of several things, and nobody knows which is the work. */
function findMoments(text: string) {
  const clauses = text
    .split(/[，。；！？\n]/)
    .filter((clause) => !WEATHER.test(clause))
    .map((clause) => clause.match(moments) ?? [])
  // "每天下午" is on the days that were named.
  const dated = clauses.filter((found) => new RegExp(DAY).test(found.join('，').replaceAll('每天', '')))
  return new Set(dated.map(String)).size > 1 ? [] : [...new Set(clauses.flat())]
}

function countDays(moments: string) {
  if (/每|明后|(?<!早)起|开始|以后|(?<=^|，)到|(?<!饭)(?:前|后|内|左右)(?=，|$)/.test(moments))
    return undefined
  const named = spokenDays(moments)
  const dates = moments.match(new RegExp(`${NUMBER}[日号]|初${NUMBER}`, 'g')) ?? []
  if (!named.length) {
    // "五六号" may be one day or two.
    const isOne = dates.length === 1 && numberOf(dates[0].replace(/[初日号]/, ''))
    return isOne && !new RegExp(TO).test(moments) ? 1 : undefined
  }
  if (dates.length) return undefined
  const days = named.flatMap((day) => day.days)
  const isRange = named.some((day) => day.isRange)
  return isRange ? Math.round((days.at(-1)! - days[0]!) / DAY_MS) + 1 : new Set(days).size
}
