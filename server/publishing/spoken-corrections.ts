import {clausesOf} from './spoken-clauses'
import {NUMBER} from './spoken-numbers'
import {KNOWN_PLACE} from './spoken-place'
import {CLOCK, DAY, PART} from './spoken-time'

const SIGH = /(?<=^|[，。])[啊哦噢哎呀唉]{1,3}[，。！]/g
const CORRECTION = /^(?:[啊哦噢哎呀唉]{0,3}(?:不[是对]?)+|(?:.{0,4}[说讲记])?错了|(?:还是)?算了)[，。！]$/

/** What one corrects in passing. "一天" and "一亩" are mostly what a price is for. */
const kinds = [
  DAY,
  PART,
  CLOCK,
  KNOWN_PLACE,
  `${NUMBER}(?=[个位名])`,
  ...['天', '亩'].map((unit) => `(?<!${NUMBER})(?!一${unit})${NUMBER}(?=${unit})`),
].map((kind) => new RegExp(kind, 'gu'))
const NOTHING_ELSE = /^[还是改成要来去到在找就行中够吧个位名大小工人天亩地，。！]*$/

/** The clause with what the correction says in the place of what it had. Nothing where it corrects something else. */
function mended(clause: string, correction: string) {
  const named = kinds.filter((kind) => correction.search(kind) >= 0)
  const rest = named.reduce((left, kind) => left.replace(kind, ''), correction)
  const isOther = !named.length || named.some((kind) => clause.search(kind) < 0)
  if (isOther || !NOTHING_ELSE.test(rest)) return undefined
  // Of two days nobody knows which was wrong. Beside each other they leave it open.
  if (named.some((kind) => [clause, correction].some((said) => said.match(kind)!.length > 1)))
    return clause + correction
  return named.reduce((now, kind) => now.replace(kind, correction.match(kind)![0]), clause)
}

/** Somebody who corrects himself means the latter. */
export function corrected(text: string) {
  const clauses = clausesOf(text.replace(SIGH, ''))
  const kept: string[] = []
  for (const [at, clause] of clauses.entries()) {
    if (CORRECTION.test(clause)) continue
    const correction = CORRECTION.exec(clauses[at - 1] ?? '')?.[0]
    const mistaken = correction ? kept.findLastIndex((before) => mended(before, clause)) : -1
    if (mistaken >= 0) kept[mistaken] = mended(kept[mistaken]!, clause)!
    else {
      // Behind "算了" something else may begin.
      if (correction && !correction.includes('算了')) kept.pop()
      kept.push(clause)
    }
  }
  return kept.join('').replace(/不是[^，。]{1,8}[，,]?是/g, '')
}
