/*
 * Names the sections of the explore feed and picks the cards of one, narrowing to the examples
 * first where that is asked.
 */
import type {ExploreCardItem} from '@/features/cards/waterfall/explore-card-item'

export const exploreSections = ['推荐', '即时任务', '能力', '合约', '活动'] as const
export type ExploreSection = (typeof exploreSections)[number]

export const exploreCategories = ['全部', '助农任务', '大额农活', '附近小活'] as const

/**
 * '推荐' has no rule and so takes every card. The rules may overlap: a card of '大额农活' with the route
 * '/activity' is in both 合约 and 活动.
 */
const belongs: Partial<Record<ExploreSection, (item: ExploreCardItem) => boolean>> = {
  能力: ({ability, entityType}) => Boolean(ability) || entityType === 'ability',
  即时任务: ({ability, category}) => !ability && (category === '助农任务' || category === '附近小活'),
  合约: ({category}) => category === '大额农活',
  活动: ({route}) => route === '/activity',
}

/** The cards of a section, in their order; of the examples only finished cases and sample offers. */
export const selectExploreTasks = (
  items: ExploreCardItem[],
  section: ExploreSection,
  examplesOnly: boolean,
) =>
  items
    .filter(({ability, badge}) => !examplesOnly || ability || badge === '已完成案例')
    .filter(belongs[section] ?? (() => true))
