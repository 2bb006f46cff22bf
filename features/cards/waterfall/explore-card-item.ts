import type {Href} from 'expo-router'
import type {Publication} from '@/api/schema/publication'
import type {Picture} from '@/features/media/view/task-media'

export type ExploreAbilityInfo = {
  kind: 'piano' | 'repair' | 'recruit' | 'tractor'
  name: string
  experience: string
  subtitle: string
  price: string
  priceUnit: string
  description: string
}

type ExploreEntityType = 'task' | 'contract' | 'hometown' | 'live-assist' | 'ability'

/** One card of the explore waterfall, whatever record it stands for. */
export type ExploreCardItem = {
  id: string
  publisherId?: string
  category?: '附近小活' | '大额农活' | '助农任务'
  title: string
  /** Parts joined by "·". */
  place: string
  schedule: string
  distance: string
  reward?: string
  likes: number
  badge: string
  publication?: Publication | null
  image: Picture
  /** Where a card leads that has no entity type. */
  route: '/tasks' | '/contracts' | '/activity'
  entityType?: ExploreEntityType
  /** Built from a record of the server. */
  remote?: boolean
  publisherAvatar?: Picture
  /** Only example offers carry it. */
  ability?: ExploreAbilityInfo
}

/** The address that opens a card's own page. */
export function exploreTaskHref({id, entityType, route}: ExploreCardItem): Href {
  if (!entityType) return route
  if (entityType === 'hometown') return {pathname: '/hometown/[id]', params: {id}}
  if (entityType === 'live-assist') return {pathname: '/live/assist/[id]', params: {id}}
  return {pathname: '/explore/[kind]/[id]', params: {kind: entityType, id}}
}

/** Distance first, then the place from its smallest part to its largest. */
export function formatExploreLocation({
  place,
  distance,
}: Pick<ExploreCardItem, 'place' | 'distance'>): string {
  const parts = place
    .split('·')
    .map((part) => part.trim())
    .filter(Boolean)
  const written = distance.replace(/\s/g, '')
  const measured = /公里|km/i.test(distance)
    ? written
    : /^>?\s*\d+(\.\d+)?$/.test(distance.trim())
      ? `${written}公里`
      : '—公里'
  return `${measured} · ${parts.reverse().join(', ') || '地点待确认'}`
}
