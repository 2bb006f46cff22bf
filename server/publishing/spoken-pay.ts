import {CLAUSE_END, EARLIER, WORK_VERBS} from './spoken-clauses'
import {NUMBER, numberOf} from './spoken-numbers'

/** What work is counted in, and what it may be paid by. */
const measures = {
  person: '个?人|位',
  day: '天|日',
  hour: '个?(?:小时|钟头)',
  trip: '趟|车',
  mu: '亩地?',
  year: '年',
  month: '个?月',
  piece: '斤|棵|箱|袋|筐|件|吨|间|桌|台|头|只|户|米|平方米|平米|节课?|课时',
}
export type Measure = keyof typeof measures
const names = Object.keys(measures) as Measure[]

const PER = `(?:[每一/]\\s*(?:${Object.values(measures).join('|')})|时薪|日薪|日工资|日结)`
const PAY =
  '给|付|工钱|工资|报酬|酬劳|运费|路费|跑腿费|辛苦费|费用|租金|价钱|价格|总价|总共|一共|合计|包工(?:包料)?|连工带料|[¥￥]'
const TOTAL = /总共|一共|总价|合计/
const AROUND = '[是为算要出开共约:：\\s你您他]|大概|大约'
/** What names the number behind it as a price, as in "工钱 一百二" and "一天 一百二". */
export const BEFORE_PRICE = `(?:(?:${PAY})(?:${AROUND})*|${PER})`
const END =
  '(?=[，。；！？、,.;!?\\s起吧就管在从干谁找请招雇要行今明后接拉搬抬割掰摘修喂刷扫洗浇刨挖砌]|包[吃住饭工料]|包.顿|不管|$)'

const pattern = new RegExp(
  // A range is no price, and neither is what something else costs.
  `(?<!${NUMBER}|${NUMBER}(?:元|块)?[到至~～—-]|押金|定金|买|花|值)` +
    `(?<before>(?:(?:${PAY})?${PER}\\s*)*)(?<words>(?:${PAY}|${AROUND})*)(?<number>${NUMBER})` +
    `(?:(?<money>块钱|元钱|元|圆|块)(?<tenths>[一二三四五六七八九1-9]${END})?(?!的(?!工钱|报酬)))?` +
    `(?:起${END})?(?<after>(?:${PER})*)(?:(?<end>${END})|)`,
  'g',
)

/** Behind it stands the price of one thing that is counted in something else, such as buckets. */
const OTHER_UNIT = new RegExp(
  `(?:每|${NUMBER}个?)(?![人位名天日号时点亩趟车年月下遍回楼])\\p{Script=Han}$`,
  'u',
)
/** Money that stands alone says enough beside what is to be done: "搬家五十块" and "三百块钱清理羊圈". */
const WORK = new RegExp(`[${WORK_VERBS}]`)
const BEFORE_WORK = new RegExp(`^[找请雇${WORK_VERBS}]`)
/** Here it may be the price of what is carried, sold or counted. */
const OTHER_THINGS = new RegExp(`[收卖捎送拉租取]|[了有着]$|${NUMBER}`)
/** "一天管两顿饭给一百" may be for the day or for all, and "一斤花椒摘下来给三块" is for a pound. */
const FAR_UNIT = /[每一](?:天|日|个?人|个?小时)|^一[斤吨米棵]/
/** Money of another time, or that nobody gets for work. */
const OTHER_MONEY = /欠|借|丢|赔/
/** What is paid in parts is more than each of them. */
const IN_PARTS = /先[给付]|再[给付加]|另[给付加]|[定订]金|预付|尾款|加[十百\d一二两三五]/

/** What was paid at another time, or is paid by others. */
const COMPARISON = new RegExp(`${EARLIER.source}|隔壁村|别[人村]|人家给`)
const COMPARED = new RegExp(`(?:${COMPARISON.source})[^，。；]*[十百\\d]`)

/** "女的一百二" beside another wage. */
const OTHER_WORKERS = new RegExp(`(?:[的工手人力娃]|孩子?)(${NUMBER})(?:元|块钱?)?${CLAUSE_END}`, 'g')

export type Pay = {
  /** As it was said. */
  phrase: string
  price: number
  per: Measure[]
  /** Whether it was said to be all that is paid. */
  isTotal?: boolean
}

export function findPay(text: string): Pay | undefined {
  const pays = [...text.matchAll(pattern)].flatMap(({0: phrase, index, groups = {}}) => {
    const {before = '', words = '', number = '', money, tenths = '', after = '', end} = groups
    const [clause = ''] = /[^，。；！？\n]*$/.exec(text.slice(0, index)) ?? []
    const next = text.slice(index + phrase.length)
    const isAlone =
      money &&
      (end === undefined
        ? !clause && money !== '块' && BEFORE_WORK.test(next)
        : !clause || (WORK.test(clause) && !OTHER_THINGS.test(clause)))
    const isPay = (before || after || new RegExp(PAY).test(words)) && (money || end !== undefined)
    const yuan = numberOf(number)
    if (!(isPay || isAlone) || !yuan) return []
    if ([OTHER_UNIT, FAR_UNIT, OTHER_MONEY].some((sign) => sign.test(clause))) return []
    const isOther = COMPARISON.test(clause)
    const price = yuan + (numberOf(tenths) ?? 0) / 10
    // Units that stand before a sum of all belong to what was said before.
    if (TOTAL.test(words))
      return [{phrase: phrase.slice(before.length), price, per: [], isTotal: true, isOther}]
    const said = `${before}${after}`.replace('时薪', '每小时').replace(/日薪|日工资|日结/, '每天')
    const per = names.filter((name) => new RegExp(`[每一/]\\s*(?:${measures[name]})`).test(said))
    return [{phrase, price, per, isOther}]
  })
  // Different people or days have different wages, which no single price tells.
  const others = [...text.matchAll(OTHER_WORKERS)].map(([, number = '']) => numberOf(number))
  if (new Set([...pays.map(({price}) => price), ...others]).size > 1) return undefined
  const [pay] = pays
  // Who compares with another wage leaves out what it was for.
  return pay && !pay.isOther && (pay.per.length || !(IN_PARTS.test(text) || COMPARED.test(text)))
    ? pay
    : undefined
}
