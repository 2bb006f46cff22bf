/*
 * Flattens the tasks, contracts, campaigns and posts into one list of uniform search items, and
 * searches that list with plain substring matching. searchItems fixes the order, and the filters
 * keep it, so results come out grouped by source rather than ranked. findItems answers a submitted
 * query and also looks at the type's word; suggestItems answers half-typed input, ignores the type
 * and stops early. Nothing here holds state or loads data: callers pass in whatever lists they
 * have.
 */
import type {Href} from 'expo-router'
import type {ActivityPost} from '@/api/activity-post'
import type {Contract} from '@/api/schema/contract'
import type {HometownCampaign} from '@/api/schema/hometown'
import type {LiveAssistCampaign} from '@/api/schema/live-task'
import type {HomeTasks} from '@/api/schema/task'

/**
 * The result tabs are built from this list too, so its order is also their order on screen.
 */
export const searchTypes = ['任务', '合约', '助农', '动态'] as const
type SearchType = (typeof searchTypes)[number]

export type ExploreSearchItem = {
  /** Unique across the types. */
  id: string
  title: string
  detail: string
  type: SearchType
  href: Href
}

export type SearchSources = {
  home?: HomeTasks
  contracts?: Contract[]
  hometown?: HometownCampaign[]
  liveAssist?: LiveAssistCampaign[]
  posts?: ActivityPost[]
}

/** Everything that can be found, in the order in which it is listed. */
export function searchItems({
  home,
  contracts = [],
  hometown = [],
  liveAssist = [],
  posts = [],
}: SearchSources): ExploreSearchItem[] {
  // Urgent tasks go first. Before home has loaded there are simply no tasks, and the other sources
  // are still listed.
  const tasks = home ? [...home.urgentTasks, ...home.normalTasks] : []
  return [
    ...tasks.map(({id, title, dropoffLocation, price}) => ({
      id: `task-${id}`,
      title,
      detail: `${dropoffLocation} · ¥${price}`,
      type: '任务' as const,
      href: {pathname: '/explore/[kind]/[id]' as const, params: {kind: 'task', id}},
    })),
    ...contracts.map(({id, title, location, amount}) => ({
      id: `contract-${id}`,
      title,
      detail: `${location ?? '地点待确认'} · ¥${amount}`,
      type: '合约' as const,
      href: {pathname: '/explore/[kind]/[id]' as const, params: {kind: 'contract', id}},
    })),
    ...hometown.map((campaign) => campaignItem('hometown', '/hometown/[id]', campaign)),
    ...liveAssist.map((campaign) => campaignItem('live-assist', '/live/assist/[id]', campaign)),
    ...posts.map(({id, title, body, location, name}) => ({
      id: `activity-${id}`,
      title: title || body,
      detail: `${location} · ${name}`,
      type: '动态' as const,
      href: {pathname: '/activity-immersive' as const, params: {initialPostId: id}},
    })),
  ]
}

/**
 * Just the fields that both kinds of campaign share, so that one function can turn either into an
 * item.
 */
type Campaign = Pick<HometownCampaign, 'id' | 'title' | 'targetSummary' | 'rewardPerTask'>

const campaignItem = (
  kind: string,
  pathname: '/hometown/[id]' | '/live/assist/[id]',
  {id, title, targetSummary, rewardPerTask}: Campaign,
): ExploreSearchItem => ({
  id: `${kind}-${id}`,
  title,
  detail: `${targetSummary} · 完成得 ¥${rewardPerTask}`,
  type: '助农',
  href: {pathname, params: {id}},
})

/**
 * Query and text must both pass through this, or "abc" would not find "ABC 收割".
 */
const lowerCase = (text: string) => text.toLocaleLowerCase('zh-CN')

/** Names that people know for a type, which its items seldom carry themselves. */
export const quickFinds: Partial<Record<string, SearchType>> = {
  附近小活: '任务',
  助农任务: '助农',
  平台合约: '合约',
}

/** What a submitted search finds. The word of a type finds all items of that type. */
export function findItems(items: ExploreSearchItem[], query: string) {
  const wanted = lowerCase(query)
  // Title, detail and type are searched as one string, so "¥2.5" finds a campaign by its reward.
  // An empty query is contained in every string and returns all items.
  const found = items.filter(({title, detail, type}) =>
    lowerCase(`${title} ${detail} ${type}`).includes(wanted),
  )
  // The known names count only when no text matched. "附近小活" stands in no item of the test data, so
  // it falls back to all items of type 任务. An unknown word gives undefined, which equals no type,
  // and the result stays empty.
  return found.length ? found : items.filter(({type}) => type === quickFinds[query])
}

const MOST_SUGGESTIONS = 6

export function suggestItems(items: ExploreSearchItem[], input: string) {
  // Spaces around half-typed input are dropped. Blank input then matches everything and yields the
  // first six items.
  const wanted = lowerCase(input.trim())
  return items
    .filter(({title, detail}) => lowerCase(`${title} ${detail}`).includes(wanted))
    .slice(0, MOST_SUGGESTIONS)
}

const COMMON_WORDS = ['助农任务', '附近小活', '收割', '农机', '果园', '搬运']
/**
 * The cut comes after the duplicates are gone. Three distinct new themes and the six common words
 * make nine, so the last common word falls off.
 */
const MOST_TRENDING = 8

/** The themes of the running campaigns, then what people always look for. */
export const trendingWords = (campaigns: Pick<HometownCampaign, 'theme'>[] = []) =>
  [...new Set([...campaigns.map(({theme}) => theme), ...COMMON_WORDS])].slice(0, MOST_TRENDING)
