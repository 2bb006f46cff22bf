/*
 * Turns four lists of different kinds into one array of cards and filters that array by tab. A
 * missing list counts as empty, so the functions can run before everything has loaded.
 */
import type {Contract} from '@/api/schema/contract'
import type {HometownCampaign} from '@/api/schema/hometown'
import type {LiveAssistCampaign} from '@/api/schema/live-task'
import type {HomeTasks} from '@/api/schema/task'
import type {ExploreCardItem} from '@/features/explore-card/explore-card-item'
import {contractCard, hometownCard, liveAssistCard, taskCard} from '@/features/explore-card/explore-cards'

/** Here all cards look alike: each shows its picture, and none its publisher. */
const plain = (card: ExploreCardItem): ExploreCardItem => ({
  ...card,
  publication: undefined,
  publisherId: undefined,
})

type RegionLists = {
  liveAssist?: LiveAssistCampaign[]
  hometown?: HometownCampaign[]
  home?: HomeTasks
  contracts?: Contract[]
}

export function regionCards({liveAssist = [], hometown = [], home, contracts = []}: RegionLists) {
  const tasks = home ? [...home.urgentTasks, ...home.normalTasks] : []
  // This order is the order on the page. badge and distance follow the spread so that they replace
  // the card's own values.
  return [
    ...liveAssist.map(liveAssistCard),
    ...hometown.map(hometownCard),
    ...tasks.map((task) => ({...taskCard(task), distance: task.pickupLocation})),
    ...contracts.map((contract, position) => ({...contractCard(contract, position), badge: '平台合约'})),
  ].map(plain)
}

/**
 * Tab labels map to card categories: 助农 keeps cards of category 助农任务. The undefined of 全部 is not
 * compared, as cardsOfTab returns early for it.
 */
const categories = {全部: undefined, 任务: '附近小活', 合约: '大额农活', 助农: '助农任务'} as const
export type RegionTab = keyof typeof categories
/**
 * Object.keys follows the order of writing, which therefore sets the order of the tabs.
 */
export const regionTabs = Object.keys(categories) as RegionTab[]

export const cardsOfTab = (cards: ExploreCardItem[], tab: RegionTab) =>
  tab === '全部' ? cards : cards.filter(({category}) => category === categories[tab])
