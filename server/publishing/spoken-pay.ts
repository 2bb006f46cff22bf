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

const PER = `(?:[每一/]\\s*(?:${Object.values(measures).join('|')})|时薪|日薪)`
const PAY = '给|付|工钱|工资|报酬|酬劳|运费|路费|跑腿费|辛苦费|费用|租金|价钱|价格|总价|总共|一共|合计|[¥￥]'
const TOTAL = /总共|一共|总价|合计/
const AROUND = '[是为算要出开共约:：\\s]|大概|大约'
const END = '(?=[，。；！？、,.;!?\\s起吧就管包]|$)'

const pattern = new RegExp(
  // A range is no price, and neither is what something else costs.
  `(?<!${NUMBER}|${NUMBER}(?:元|块)?[到至~～—-]|押金|定金|买|花|值)` +
    `(?<before>(?:${PER}\\s*)*)(?<words>(?:${PAY}|${AROUND})*)(?<number>${NUMBER})` +
    `(?:(?<money>块钱|元钱|元|圆|块)(?<tenths>[一二三四五六七八九1-9]${END})?(?!的(?!工钱|报酬)))?` +
    `(?:起${END})?(?<after>(?:${PER})*)(?:(?<end>${END})|)`,
  'g',
)

/** Behind it stands the price of one thing that is counted in something else, such as buckets. */
const OTHER_UNIT = new RegExp(`(?:每|${NUMBER}个?)(?![人位名天日时亩趟车年月下遍回])\\p{Script=Han}$`, 'u')

export type Pay = {
  /** As it was said. */
  phrase: string
  price: number
  per: Measure[]
}

export function findPay(text: string): Pay | undefined {
  const found = [...text.matchAll(pattern)].flatMap(({0: phrase, index, groups = {}}) => {
    const {before = '', words = '', number = '', money, tenths = '', after = '', end} = groups
    const isPay = Boolean(before || after || new RegExp(PAY).test(words))
    // "二百块瓦" are tiles.
    const isMoney = money === '块' ? isPay || end !== undefined : money || (isPay && end !== undefined)
    const yuan = numberOf(number)
    if (!isMoney || !yuan || OTHER_UNIT.test(text.slice(0, index))) return []
    const price = yuan + (numberOf(tenths) ?? 0) / 10
    // Units that stand before a sum of all belong to what was said before.
    if (TOTAL.test(words)) return [{phrase: phrase.slice(before.length), price, per: [], isPay}]
    const said = `${before}${after}`.replace('时薪', '每小时').replace('日薪', '每天')
    const per = names.filter((name) => new RegExp(`[每一/]\\s*(?:${measures[name]})`).test(said))
    return [{phrase, price, per, isPay}]
  })
  const pays = found.filter(({isPay}) => isPay)
  // Different people or days have different wages, which no single price tells.
  if (new Set(pays.map(({price}) => price)).size > 1) return undefined
  return pays[0] ?? found[0]
}
