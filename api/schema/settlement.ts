import {type AmountUnit, amountUnitLabel} from './publication'

export type SettlementInput = {
  /** Price of one unit in yuan, decimal text. */
  amount?: string
  amountUnit?: AmountUnit | null
  /** Units, or people for a price per person and day; decimal text. */
  billingQuantity?: string
  billingDays?: string
  /** Free texts of a publish draft, read when the two above are empty. */
  people?: string
  schedule?: string
}
export type SettlementQuote = {total: string; formula: string}

/** A positive decimal text of at most two places, times 100. Everything else is invalid and gives nothing. */
export function hundredthsOf(text: string | undefined): number | undefined {
  const [, whole, fraction = ''] = /^(\d+)(?:\.(\d{1,2}))?$/.exec(text ?? '') ?? []
  if (whole === undefined) return undefined
  const value = Number(whole) * 100 + Number(fraction.padEnd(2, '0'))
  return value > 0 && Number.isSafeInteger(value) ? value : undefined
}

/** What decimal texts add up to, in whole hundredths. */
export const sumOf = (amounts: string[]) =>
  amounts.reduce((sum, amount) => sum + (hundredthsOf(amount) ?? 0), 0)

/** Hundredths as a decimal text of two places. For an amount in yuan give it times 100. */
export const yuanText = (hundredths: number) => (Math.round(hundredths) / 100).toFixed(2)

const TEN_THOUSAND = 10000
const roundedHalfUp = (millionths: number) => {
  const rest = millionths % TEN_THOUSAND
  return (millionths - rest) / TEN_THOUSAND + (rest * 2 >= TEN_THOUSAND ? 1 : 0)
}

/** What stands behind the quantity of a unit in a free text. People are often given as a mere number. */
const quantityWords: Partial<Record<AmountUnit, string>> = {
  person_day: '(?:人|名|位|$)',
  day: '天',
  hour: '小时',
  trip: '趟',
  mu: '亩',
}
/** "10天后" is when something begins, not how long it takes. */
const DAYS = '天(?!\\s*(?:之?[后内前]|以[后内前]))'
const numberBefore = (word: string | undefined, text: string) =>
  word ? new RegExp(`(\\d+(?:\\.\\d+)?)\\s*个?\\s*${word}`).exec(text)?.[1] : undefined

/** How much is paid for, as typed or else as found in the free texts. Only people are paid for several days. */
export function billedUnits(input: SettlementInput): {quantity?: string; days?: string} {
  const {amountUnit: unit = 'total', people = '', schedule = ''} = input
  return {
    quantity: input.billingQuantity || numberBefore(quantityWords[unit ?? 'total'], people),
    days: unit === 'person_day' ? input.billingDays || numberBefore(DAYS, schedule) : undefined,
  }
}

/** What is to be paid, and how it comes about. Nothing when the inputs give no amount above zero. */
export function calculateSettlement(input: SettlementInput): SettlementQuote | undefined {
  const unit = input.amountUnit ?? 'total'
  const price = hundredthsOf(input.amount)
  if (!price) return undefined
  if (unit === 'total') return {total: yuanText(price), formula: '按总额结算'}

  const {quantity: quantityText, days: daysText} = billedUnits(input)
  const quantity = hundredthsOf(quantityText)
  const perPerson = unit === 'person_day'
  const days = perPerson ? hundredthsOf(daysText) : 100
  if (!quantity || !days || (perPerson && quantity % 100 !== 0)) return undefined

  const product = price * quantity * days
  if (!Number.isSafeInteger(product)) return undefined
  const hundredths = roundedHalfUp(product)
  if (hundredths === 0) return undefined
  const total = yuanText(hundredths)
  const units = perPerson ? `${quantityText}人 × ${daysText}天` : `${quantityText}${amountUnitLabel(unit)}`
  return {total, formula: `${input.amount}元 × ${units} = ${total}元`}
}

/** A price, a number of units or of days without the zeros that say nothing. Other texts stay as they are. */
export function plainNumber(text: string): string {
  const value = Number(text)
  return Number.isFinite(value) ? String(value) : text
}
