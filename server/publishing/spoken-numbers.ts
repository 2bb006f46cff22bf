/**
 * A number in digits or in words, to be put into a pattern. It takes one character at a time: with several ways to
 * divide a number, the time it takes to fail would double with each digit.
 */
export const NUMBER = '(?:\\d|(?<=\\d)\\.(?=\\d)|[零〇一二两俩仨三四五六七八九十百千万])+'

const PRICE_OF_ONE = new RegExp(
  `(?<!月|${NUMBER})(${NUMBER}(?<=[百千]|[十百千][二三四五六七八九]|\\d\\d))一(?=天|个?小时|个?钟头|个?月|亩|趟|车|个?人)`,
  'g',
)
/** "二百一天" is 200 for a day, since 210 days are "二百一十天". */
export const partPrices = (text: string) => text.replace(PRICE_OF_ONE, '$1/')

const digits: Record<string, number> = {
  ...{零: 0, 〇: 0, 一: 1, 二: 2, 两: 2, 俩: 2, 三: 3, 仨: 3},
  ...{四: 4, 五: 5, 六: 6, 七: 7, 八: 8, 九: 9},
}
const powers: Record<string, number> = {十: 10, 百: 100, 千: 1000, 万: 10000}

/** Nothing for words that leave the number open, such as "三五" or "二三百". */
export function numberOf(words: string): number | undefined {
  let tenThousands = 0
  let sum = 0
  let digit = 0
  let lastPower = 1
  for (const part of words.match(/\d+(?:\.\d+)?|./gu) ?? []) {
    const power = powers[part]
    if (!power) {
      if (digit) return undefined
      digit = digits[part] ?? Number(part)
      if (!digit) lastPower = 1
    } else {
      if (power === 10000) {
        tenThousands = (sum + digit) * power
        sum = 0
      } else {
        // "百八十" is about a hundred.
        if (power > 10 && !digit) return undefined
        sum += (digit || 1) * power
      }
      digit = 0
      lastPower = power
    }
  }
  // Who says "二百五" means 250.
  return tenThousands + sum + digit * Math.max(1, lastPower / 10)
}
