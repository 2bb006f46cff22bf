import {type AbilityService, serviceCategoriesOf} from '@/api/schema/ability'
import {type AmountUnit, amountUnitLabel} from '@/api/schema/publication'
import type {FulfillmentRecord} from '@/api/schema/public-profile'
import {FEATURED_CATEGORY} from '@/api/schema/service-category'
import {plainNumber} from '@/api/schema/settlement'

/** What a visitor can book: a service of the offer, or another offer of the same person. */
export type AbilityServiceEntry = {
  id: string
  title: string
  schedule: string
  amount: string
  amountUnit?: AmountUnit | null
  categories: string[]
  /** It has a page of its own. */
  isOffer: boolean
}

export const serviceEntry = (service: AbilityService): AbilityServiceEntry => ({
  id: service.id,
  title: service.title,
  schedule: service.duration,
  amount: service.amount,
  categories: serviceCategoriesOf(service),
  isOffer: false,
})

/** The other offers among what somebody published and took on, each with its own id. */
export const otherOffers = (records: FulfillmentRecord[], abilityId: string) =>
  records
    .filter(({kind, bookingId, status}) => kind === 'ability' && !bookingId && status === 'published')
    .map((record) => ({...record, id: record.abilityId ?? record.id.replace(/^ability-/, '')}))
    .filter(({id}) => id !== abilityId)

export const offerEntry = (offer: FulfillmentRecord): AbilityServiceEntry => ({
  id: offer.id,
  title: offer.title,
  schedule: offer.publication?.schedule || offer.schedule || '',
  amount: offer.amount ?? '',
  amountUnit: offer.publication?.amountUnit,
  categories: serviceCategoriesOf({category: offer.publication?.eyebrow}),
  isOffer: true,
})

/** What several card palettes say when nobody wrote anything. */
const DEFAULT_EYEBROW = '邻里好事'

/** The offer's own categories, then those that only its entries have. */
export function categoryTabs(own: string[], entries: Pick<AbilityServiceEntry, 'categories'>[]) {
  const used = entries
    .flatMap(({categories}) => categories)
    .filter((category) => category && category !== DEFAULT_EYEBROW)
  return [...new Set([FEATURED_CATEGORY, ...own, ...used])]
}

export const isInCategory = ({categories}: Pick<AbilityServiceEntry, 'categories'>, category: string) =>
  category === FEATURED_CATEGORY || categories.includes(category)

export function priceText({amount, amountUnit}: Pick<AbilityServiceEntry, 'amount' | 'amountUnit'>) {
  if (!amount.trim() || !Number.isFinite(Number(amount))) return '价格待确认'
  const price = `¥${plainNumber(amount)}`
  return amountUnit && amountUnit !== 'total' ? `${price} / ${amountUnitLabel(amountUnit)}` : price
}

export function scheduleText(schedule: string) {
  const text = schedule.trim()
  return !text || text === '预约报名' ? '时间待定' : text
}
