/*
 * Turns records of the server into the one card shape the waterfall draws, with a function for
 * each sort of record. Each sets remote and an entityType, from which exploreTaskHref builds the
 * address and the footer chooses its heart; `route` would count only without an entityType. The
 * `distance` field also carries other words, such as a contract's scale, and formatExploreLocation
 * writes "—公里" for text that is neither a plain number nor in kilometres.
 */
import type {Ability} from '@/api/schema/ability'
import type {Contract} from '@/api/schema/contract'
import type {HometownCampaign} from '@/api/schema/hometown'
import type {LiveAssistCampaign} from '@/api/schema/live-task'
import {toMapPoint} from '@/api/schema/map-point'
import type {Task} from '@/api/schema/task'
import {distanceInKm, formatDistanceInKm} from '@/api/schema/values/distance'
import {dateAndTime} from '@/api/schema/values/times'
import {coverForTask, imageForTask} from '@/features/media/view/task-media'
import type {ExploreCardItem} from './explore-card-item'

export type Position = {latitude: number; longitude: number}

/** One record for each id: it keeps the place where it first stood and the fields that came last. */
export const mergedById = <T extends {id: string}>(records: T[]): T[] => [
  ...new Map(records.map((record) => [record.id, record])).values(),
]

const endText = (endsAt: string) => `截止 ${dateAndTime(endsAt)}`

/**
 * A distance that isn't text becomes empty, which is later written as "—公里". A priority task shows
 * "急赏" in place of its status.
 */
export const taskCard = (task: Task): ExploreCardItem => ({
  id: task.id,
  publisherId: task.publisherId,
  category: '附近小活',
  title: task.title,
  place: task.dropoffLocation,
  schedule: task.time,
  distance: typeof task.distance === 'string' ? task.distance : '',
  reward: `¥${task.price}`,
  likes: 0,
  badge: task.priority ? '急赏' : task.statusText,
  publication: task.publication,
  image: coverForTask(task.title, task.promotionImageUrl),
  route: '/tasks',
  entityType: 'task',
  remote: true,
})

/**
 * `position` is handed to coverForTask along with the title and the promotion image. A contract
 * without a location gets a sentence in its place, which has no "·" and so is shown whole.
 */
export const contractCard = (contract: Contract, position: number): ExploreCardItem => ({
  id: contract.id,
  publisherId: contract.publisherId,
  category: '大额农活',
  title: contract.title,
  place: contract.location ?? '接单后查看详细地点',
  schedule: contract.statusText,
  distance: contract.scale ?? '',
  reward: `¥${contract.amount}`,
  likes: 0,
  badge: contract.statusText,
  publication: contract.publication,
  image: coverForTask(contract.title, contract.promotionImageUrl, position),
  route: '/contracts',
  entityType: 'contract',
  remote: true,
})

/**
 * The badge reads "剩 3 条" for three left, and "已抢完" for zero. CardCopy looks for "剩" to repeat the
 * badge beside the price, so a change of wording here changes that row too.
 */
export const hometownCard = (campaign: HometownCampaign, position: number): ExploreCardItem => ({
  id: campaign.id,
  category: '助农任务',
  title: campaign.title,
  place: campaign.targetSummary,
  schedule: campaign.endsAt ? endText(campaign.endsAt) : '进行中',
  distance: '本地优先',
  reward: `¥${campaign.rewardPerTask}`,
  likes: 0,
  badge: campaign.available ? `剩 ${campaign.available} 条` : '已抢完',
  image: imageForTask(campaign.title, position),
  route: '/tasks',
  entityType: 'hometown',
  remote: true,
})

/**
 * Asks for its picture two positions further on than hometownCard: the first campaign passes 2
 * where a hometown campaign passes 0.
 */
export const liveAssistCard = (campaign: LiveAssistCampaign, position: number): ExploreCardItem => ({
  id: campaign.id,
  category: '助农任务',
  title: campaign.title,
  place: campaign.targetSummary,
  schedule: campaign.endsAt ? endText(campaign.endsAt) : '持续发放中',
  distance: '直播间发放',
  reward: `¥${campaign.rewardPerTask}`,
  likes: 0,
  badge: `剩 ${campaign.available} 条`,
  image: imageForTask(campaign.title, position + 2),
  route: '/tasks',
  entityType: 'live-assist',
  remote: true,
})

/**
 * Sets `publication` but not `ability`, so ExploreWaterfallCard draws it with a publication cover
 * and not as an ExploreAbilityCard. The amount is taken as it is, without a "¥" put before it. The
 * zero likes stand until OfferLike has the server's count.
 */
export const abilityCard = (ability: Ability, user?: Position): ExploreCardItem => ({
  id: ability.id,
  publisherId: ability.publisherId,
  title: ability.title,
  place: ability.location,
  schedule: ability.publication.schedule ?? '时间可约',
  distance: offerDistance(ability, user),
  reward: ability.amount,
  likes: 0,
  badge: '可预约',
  publication: ability.publication,
  image: coverForTask(ability.title),
  route: '/tasks',
  entityType: 'ability',
  remote: true,
})

function offerDistance({latitude, longitude}: Ability, user?: Position) {
  // Compared with null, not tested for truth, because 0 is a valid coordinate.
  if (!user || latitude == null || longitude == null) return ''
  // The user's position alone is converted; the offer's coordinates go into the distance as they
  // come.
  const here = toMapPoint(user)
  return formatDistanceInKm(distanceInKm(here.latitude, here.longitude, latitude, longitude))
}
