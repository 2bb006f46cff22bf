import {type CoverTemplate, coverTitle, suggestCoverTemplate} from '@/api/schema/publication'
import type {PublishSuggestion} from '@/api/schema/publish-suggestion'
import {cutText} from '@/api/schema/values/cut-text'
import {NUMBER, numberOf, partPrices} from './spoken-numbers'
import {findPay, type Measure, type Pay} from './spoken-pay'
import {findPlace} from './spoken-place'
import {findTime} from './spoken-time'

const PHONE = new RegExp(
  '(?:联系)?(?:电话|手机号?|号码)?[是为:：\\s]*(?:(?<!\\d)1[3-9]\\d[ -]?\\d{4}[ -]?\\d{4}(?!\\d)' +
    '|[幺一][三四五六七八九](?:[ -]?[幺〇零一二三四五六七八九]){9})[，,。]?',
  'g',
)
const SEEKING = '(?:找|雇|请|招|来|需要|要)'
const HELPERS = '人|帮手|工人|[大小瓦木电]工|师傅|劳力|小伙子?|司机|老师|阿姨'
/** Who says that he can't do it alone asks for nobody yet. */
const people = new RegExp(
  `(?<!我|就|只有|剩|各[要来]|工(?!${NUMBER}[个位名])|${NUMBER})(?:(${NUMBER})[个位名]?(?:${HELPERS})|(?<=${SEEKING})(${NUMBER})[个位名])`,
)
/** Several kinds of workers are wanted together. */
const workers = new RegExp(`(?<!${NUMBER})(${NUMBER})[个位名]([大小瓦木电]工)`, 'g')
const WORK = /[漏坏堵收割掰摘采剪修搬抬送拉运捎取装卸种栽挖翻浇喷锄砌垒刨插打脱刷铺盖教招租包做洗扫看喂放]/
/** What is said of the pay, and the names of machines, sound like work. */
const NO_WORK = /包[工料吃住]|看活|收割机|干到/g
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
    content
      .replace(/(?<=\p{Script=Han}) +(?=\d)|(?<=\d) +(?=\p{Script=Han})/gu, '')
      // "1,200" is no 1.
      .replace(/(?<=\d)(?:,(?=\d{3}(?!\d))|，(?=\d{3}[元块]))/g, '')
      // Somebody who corrects himself means the latter.
      .replace(/不是[^，。]{1,8}[，,]?是/g, ''),
  )
  const pay = findPay(said)
  const work = pay ? said.replace(pay.phrase, '') : said

  const [peoplePhrase = '', ...counts] = people.exec(work) ?? []
  const helpers = counts.find(Boolean)
  const kinds = new Map([...work.matchAll(workers)].map(([, count = '', kind]) => [kind, numberOf(count)]))
  const all =
    kinds.size > 1 ? [...kinds.values()].reduce((sum = NaN, count = NaN) => sum + count, 0) : undefined
  const time = findTime(work)
  const paidByDay = pay?.per.includes('day')
  // Who pays by the day and names the days means just these.
  const days = time.days ?? (paidByDay ? time.namedDays : undefined)
  const found: Counts = {
    person: all || (helpers ? numberOf(helpers) : undefined),
    day: days,
    hour: time.hours,
    trip: countOf('趟|车', work),
    mu: countOf('亩', work),
    year: countOf('年', work),
    month: countOf('个月', work),
  }
  const price = pay ? priceOf(pay, found, !!helpers) : {amount: '', amountUnit: '' as const}
  const billed = (['day', 'hour', 'trip'] as const).filter((unit) => unit === price.amountUnit)
  const size = [...billed, 'mu' as const].flatMap((unit) =>
    found[unit] ? `${found[unit]} ${words[unit]}` : [],
  )

  const schedule = [...time.moments, ...time.lengths, ...(days && !time.days ? [`${days} 天`] : [])].join(
    '，',
  )
  const suggestion = {
    schedule: cutText(schedule, 100),
    people: cutText([...(helpers ? [`${found.person ?? helpers} 人`] : []), ...size].join('，'), 60),
    location: findPlace(said, home),
    ...price,
  }
  return {
    ...suggestion,
    title: titleOf(said, [
      pay?.phrase ?? '',
      ...time.moments,
      ...time.lengthPhrases,
      kinds.size > 1 ? '' : peoplePhrase,
    ]),
    content,
    template: templateWords.find(([, spoken]) => spoken.test(said))?.[0] ?? suggestCoverTemplate(said),
    optimized: Object.values(suggestion).some(Boolean),
  }
}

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
const countOf = (unit: string, text: string) => {
  const [, count, half] = new RegExp(`(?<!每|${NUMBER})(${NUMBER})(?:${unit})(半)?`).exec(text) ?? []
  const whole = count ? numberOf(count) : undefined
  return whole && half ? whole + 0.5 : whole
}

type Counts = Partial<Record<Measure, number>>

/** Prices that the form has no unit for become a total, where it is known how much there is. */
function priceOf(
  {price, per}: Pick<Pay, 'price' | 'per'>,
  found: Counts,
  hasHelpers: boolean,
): Pick<PublishSuggestion, 'amount' | 'amountUnit'> {
  const isPerPerson = per.includes('person')
  // Each of several people is paid by the hour.
  if (hasHelpers && per.includes('hour') && found.person !== 1)
    return priceOf({price: price * (found.person ?? NaN) * (found.hour ?? NaN), per: []}, found, hasHelpers)
  const isByDay = per.includes('day') || (per.length === 1 && isPerPerson && found.day === 1)
  const unit = isByDay
    ? hasHelpers || isPerPerson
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
  `^(?:我?想|我?要(?!紧)|需要|麻烦|大概|预计|左右|从|在(?!家)|的|谁能|有没有人?|能|先|干(?=到|${NUMBER})` +
    `|帮(?:忙|我)(?!${FAMILY})我?|(?:找|雇|请|招|来|寻)(?:一?[个位名辆台](?!人)|人(?!家))?)`,
  'u',
)

/** The clause that names the work, without what is said elsewhere on the card. Nothing is cut out of its middle. */
function titleOf(said: string, phrases: string[]) {
  const known = phrases.filter(Boolean)
  function opened(clause: string): string {
    const opening = known.find((phrase) => clause.startsWith(phrase)) ?? OPENING.exec(clause)?.[0]
    return opening ? opened(clause.slice(opening.length)) : clause
  }
  const clauses = said.split(/[，。；！？\s]/).filter(Boolean)
  const titles = clauses.map(opened).map((title) => {
    const crop = WORK.test(title) && /^.完?$/.test(title) && CROP.exec(said)?.[0]
    return crop ? title.charAt(0) + crop : title
  })
  function rank(title: string) {
    if (WORK.test(title.replace(NO_WORK, '')) && !title.endsWith('的')) return title.length > 4 ? 3 : 2
    if (findPay(title)) return -1
    return title.length > 4 ? 1 : 0
  }
  const [best] = titles.filter((title) => title.length > 1).sort((a, b) => rank(b) - rank(a))
  const asking = clauses.find((clause) =>
    known.some((phrase) => phrase !== clause && clause.includes(phrase)),
  )
  return coverTitle(best ?? asking ?? said)
}
