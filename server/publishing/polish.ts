import {type CoverTemplate, coverTitle, suggestCoverTemplate} from '@/api/schema/publication'
import type {PublishSuggestion} from '@/api/schema/publish-suggestion'
import {cutText} from '@/api/schema/values/cut-text'
import {EARLIER, whatIsWanted, WORK_VERBS} from './spoken-clauses'
import {corrected} from './spoken-corrections'
import {NUMBER, numberOf, partPrices} from './spoken-numbers'
import {BEFORE_PRICE, findPay, type Measure, type Pay} from './spoken-pay'
import {findHelpers, mayBeSeveral} from './spoken-people'
import {findPlace, KNOWN_PLACE} from './spoken-place'
import {findTime, wholeWeekdays} from './spoken-time'

const PHONE = new RegExp(
  '(?:联系(?:我|方式)?)?(?:电话|手机号?|号码)?[是为:：\\s]*(?:(?<!\\d)1[3-9]\\d[ -]?\\d{4}[ -]?\\d{4}(?!\\d)' +
    '|[幺一][三四五六七八九](?:[ -]?[幺〇零一二三四五六七八九]){9})[，,。]?',
  'g',
)
const WORK = new RegExp(`[漏坏堵${WORK_VERBS}]|伺候|照顾`)
/** What is said of the pay, and the names of machines, sound like work. */
const NO_WORK = /管[吃住饭]|包.{1,2}饭|包[工料吃住]|看[活天好]|收割机|干到|包了/g
/** Many type a space where others pause: "摘花椒 一天 一百八 管饭". Within "每人 每天", and before a price, it is none. */
const TYPED_PAUSE = new RegExp(
  `(?<=\\p{Script=Han})(?<!每.{0,3})(?!(?<=${BEFORE_PRICE}) +${NUMBER}) +(?=\\p{Script=Han})`,
  'gu',
)
/** "两个人，各给一百" */
const EACH = new RegExp(`各(?=[给付]|${NUMBER}[元块])`, 'g')
const CROP = /玉米|玉茭|谷子|麦子|小麦|豆子|红薯|山药蛋|土豆|苹果|核桃|高粱|白菜|萝卜|辣椒/
const templateWords: [CoverTemplate, RegExp][] = [
  ['contract', /承包|合约|租.*[地房]/],
  ['transport', /(?<!拖)[拉运搬送捎].{0,15}[到回去往](?!\d|[一二两三半])|捎/],
  ['farm', /[割掰摘栽锄犁]|收(?!拾|银)|剪枝|打药|浇地|[果麦谷豆]|大棚/],
]

/**
 * Puts into order what somebody said, typed or wrote on a note. What cannot be found in it stays empty, since a
 * neighbour would rely on it.
 */
export function polish(text: string, home?: string): PublishSuggestion {
  const tidied = tidy(text)
  const content = /[\p{L}\d]/u.test(tidied) ? tidied : text
  const said = partPrices(
    corrected(
      wholeWeekdays(content)
        .replace(/(?<=\p{Script=Han}) +(?=\d)|(?<=\d) +(?=\p{Script=Han})/gu, '')
        .replace(TYPED_PAUSE, '，')
        .replace(EACH, '每人')
        .replaceAll('廿', '二十')
        // "1,200" is no 1.
        .replace(/(?<=\d)(?:,(?=\d{3}(?!\d))|，(?=\d{3}[元块]))/g, ''),
    ),
  )
  const pay = findPay(said)
  // Without a pause "到十二点" and "要三个人" would become "点要".
  const unpaid = pay ? said.replace(pay.phrase, '，') : said
  const work = whatIsWanted(unpaid)

  const helpers = findHelpers(work)
  const time = findTime(work)
  const paidByDay = pay?.per.includes('day')
  // Who pays by the day and names the days means just these.
  const days = time.days ?? (paidByDay ? time.namedDays : undefined)
  const found: Counts = {
    person: typeof helpers.count === 'number' ? helpers.count : undefined,
    day: days,
    hour: time.hours,
    // So many every day, for as many days as nobody knows.
    trip: /每[天日晚周次]|一[天周][^，。]{0,4}[趟车]/.test(work) ? undefined : countOf('趟|车', work),
    mu: countOf('亩', work),
    year: time.years,
    month: time.months,
  }
  const areSeveral = !!helpers.count || mayBeSeveral(unpaid)
  // "两三" are at least two.
  const people = found.person ?? (helpers.count ? 2 : 1)
  const price =
    pay && !isWageOfOne(pay, people, days)
      ? priceOf(pay, found, areSeveral)
      : {amount: '', amountUnit: '' as const}
  const billed = (['day', 'hour', 'trip'] as const).filter((unit) => unit === price.amountUnit)
  const size = [...billed, 'mu' as const].flatMap((unit) =>
    found[unit] ? `${found[unit]} ${words[unit]}` : [],
  )

  const schedule = [...time.moments, ...time.lengths, ...(days && !time.days ? [`${days} 天`] : [])].join(
    '，',
  )
  const suggestion = {
    schedule: cutText(schedule, 100),
    people: cutText([...(helpers.count ? [`${helpers.count} 人`] : []), ...size].join('，'), 60),
    location: findPlace(said, home),
    ...price,
  }
  const title = titleOf(said, pay?.phrase ?? '', [...time.moments, ...time.lengthPhrases, helpers.phrase])
  return {
    ...suggestion,
    title,
    content,
    template: templateWords.find(([, spoken]) => spoken.test(said))?.[0] ?? suggestCoverTemplate(said),
    optimized: namesWork(title),
  }
}

/** A title alone helps: who offers a haircut has no day, no place and no number of people to tell. */
export const namesWork = (title: string) => title !== coverTitle('')

/** Without what people say while they think, and without the phone number, which has a field that neighbours don't see. */
const tidy = (text: string) =>
  cutText(
    text
      // Some keyboards write wide digits.
      .replace(/[０-９]/g, (digit) => digit.normalize('NFKC'))
      .replace(PHONE, '')
      .replace(/(?:嗯|呃|那个那个|就是说)+[，,、…。]*/g, '')
      .trim()
      .replace(/(?<=\p{Script=Han}),/gu, '，')
      .replace(/(?<![，。；！？：、])\s*\n\s*/g, '，')
      .replace(/\s*\n\s*/g, '')
      .replace(/[，、；]+$/, '')
      .replace(/(?<![。！？!?.])$/, '。'),
    1000,
  )

const words = {day: '天', hour: '小时', trip: '趟', mu: '亩'}
/** How much of something there is. Two different numbers say nothing. */
function countOf(unit: string, text: string) {
  const counts = [
    ...text.matchAll(new RegExp(`(?<!每|${NUMBER})(${NUMBER})(?:${unit})(?:(半)|(${NUMBER})分)?`, 'g')),
  ].map(
    ([, count = '', half, tenths = '']) =>
      (numberOf(count) ?? NaN) + (half ? 0.5 : (numberOf(tenths) ?? 0) / 10),
  )
  return new Set(counts).size === 1 ? counts[0] : undefined
}

type Counts = Partial<Record<Measure, number>>

/** What would give each of several people less than 60 yuan a day is no total, unless it was called one. */
const isWageOfOne = ({price, per, isTotal}: Pay, people: number, days = 1) =>
  people > 1 && !per.length && !isTotal && price / people / days < 60

/** Prices that the form has no unit for become a total, where it is known how much there is. */
function priceOf(
  {price, per}: Pick<Pay, 'price' | 'per'>,
  found: Counts,
  areSeveral: boolean,
): Pick<PublishSuggestion, 'amount' | 'amountUnit'> {
  const isPerPerson = per.includes('person')
  // Each of several people is paid by the hour.
  if (areSeveral && per.includes('hour') && found.person !== 1)
    return priceOf({price: price * (found.person ?? NaN) * (found.hour ?? NaN), per: []}, found, areSeveral)
  const isByDay = per.includes('day') || (per.length === 1 && isPerPerson && found.day === 1)
  const unit = isByDay
    ? areSeveral || isPerPerson
      ? 'person_day'
      : 'day'
    : (['hour', 'trip', 'mu'] as const).find((known) => per.includes(known))
  const others = per.filter((measure) => measure !== unit && !(isByDay && /person|day/.test(measure)))
  const total = others.reduce((sum, measure) => sum * (found[measure] || NaN), price)
  const amount = String(Math.round(total * 100) / 100)
  return /^\d{1,8}(\.\d\d?)?$/.test(amount)
    ? {amount, amountUnit: unit ?? 'total'}
    : {amount: '', amountUnit: ''}
}

const FAMILY = '我?[妈爸爹娘爷奶姥叔婶姨舅哥姐弟妹儿女孩家老]'
const OPENING = new RegExp(
  `^(?:急需|急(?=[找招雇请])|招[工聘][:：]?|我?想|我?要(?!紧|是|不)|需要|麻烦|大概|预计|左右|从|在(?!家)|的|谁能|有没有人?|能|先|干(?=到|${NUMBER})` +
    `|帮(?:忙|我)(?!${FAMILY})我?|(?:找|雇|请|招|来|寻)(?:一?[个位名辆台])?(?:人(?!家)|车(?![库间棚位]))?)`,
  'u',
)

/** Behind it stands what somebody is wanted for. What is said beside it only explains why. */
const ASKED = /(?:找|雇|请|寻)[个辆]?[人车]|帮(?:忙|我)/

/** "看家" and "修门" say what there is to do. */
const NAMED_WORK = '[看修]{1,2}(?:一?下|个)?[家门屋]|接送'

/** A price or a size, and "来我家修一下" beside what is broken. */
const NO_TITLE = new RegExp(
  `^(?:(?:${NUMBER}|[每给付工资薪运费价块元毛分钱个人月天日斤吨亩袋箱筐桌车趟米平丈尺长宽高深厚期前后晌])+` +
    `|(?!.*(?:${NAMED_WORK})$)` +
    '(?:电工|师傅|年轻人|来人|[谁哪快会懂的能过来到去上下门给接送教帮忙我俺咱您家里屋一下个看瞧瞅弄修补整捎掏翻再说价吧呗])+' +
    '|开工)$',
)

/** Where it is has a field of its own, and "老人小孩都行" only says for whom. */
const DETAIL = new RegExp(
  `(?:${KNOWN_PLACE}|[村镇乡]|[东西南北地桥]头|[村路门]口|[东西南北旁]边|附近|对面|村委会|都[行成]|都可以)$`,
  'u',
)

/** "小孩五十" */
const PRICED = new RegExp(`\\p{Script=Han}${NUMBER}[元块]?$`, 'u')

/** The clause that names the work, without what is said elsewhere on the card. Nothing is cut out of its middle. */
function titleOf(said: string, pay: string, phrases: string[]) {
  const known = [pay, ...phrases].filter(Boolean)
  function opened(clause: string): string {
    const opening = known.find((phrase) => clause.startsWith(phrase)) ?? OPENING.exec(clause)?.[0]
    return opening ? opened(clause.slice(opening.length)) : clause
  }
  const clauses = said.split(/[，。；！？\s]/).filter(Boolean)
  const titles = clauses.flatMap((clause) => {
    // Who only names a trade wants its work.
    const whole = opened(clause) || (/(?:电焊|\p{Script=Han})[工匠]$/u.exec(clause)?.[0] ?? '')
    // Who speaks without a pause names the pay in the same breath.
    const unpaid = pay ? whole.split(pay).filter((part) => part.length > 1) : []
    return (unpaid.length ? unpaid.map(opened) : [whole]).map((title) => {
      const crop = WORK.test(title) && /^.完?$/.test(title) && CROP.exec(said)?.[0]
      return {title: crop ? title.charAt(0) + crop : title, isAsked: ASKED.test(clause)}
    })
  })
  function rank({title, isAsked}: (typeof titles)[number]) {
    if (NO_TITLE.test(title)) return -1
    const isWork = WORK.test(title.replace(NO_WORK, ''))
    if (!EARLIER.test(title) && (isWork || isAsked) && !title.endsWith('的'))
      return (title.length > 4 ? 3 : 2) + (isAsked ? 2 : 0)
    if (findPay(title) || [PRICED, DETAIL, EARLIER].some((sign) => sign.test(title))) return -1
    return title.length > 4 ? 1 : 0
  }
  const [best] = titles
    .filter(({title}) => title.replace(NO_WORK, '').length > 1)
    .sort((a, b) => rank(b) - rank(a))
  const asking = clauses.find((clause) =>
    known.some((phrase) => phrase !== clause && clause.includes(phrase)),
  )
  return coverTitle(best?.title ?? asking?.replace(pay, '') ?? said)
}
