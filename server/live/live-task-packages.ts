import type {LiveTaskPackage} from '@/api/schema/live-task'
import {yuanText} from '@/api/schema/settlement'

/** The reward of one task lies in such a range of yuan. */
const REWARD_RANGES = [
  [1, 2],
  [2, 5],
  [5, 10],
] as const
const TASK_COUNTS = [10, 50, 100]
const FEE_SHARE = 0.1

type Package = {
  rewardTier: string
  taskCount: number
  rewardMin: number
  rewardMax: number
  /** In whole hundredths, as all money below. */
  rewardBudget: number
  serviceFee: number
}

export const taskPackages: Package[] = REWARD_RANGES.flatMap(([rewardMin, rewardMax]) =>
  TASK_COUNTS.map((taskCount) => {
    const rewardBudget = ((rewardMin + rewardMax) / 2) * 100 * taskCount
    const serviceFee = Math.round(rewardBudget * FEE_SHARE)
    return {
      rewardTier: `${rewardMin}-${rewardMax}`,
      taskCount,
      rewardMin,
      rewardMax,
      rewardBudget,
      serviceFee,
    }
  }),
)

export const findTaskPackage = (rewardTier: string, taskCount: number) =>
  taskPackages.find((offer) => offer.rewardTier === rewardTier && offer.taskCount === taskCount)

export const priceOf = ({rewardBudget, serviceFee}: Package) => yuanText(rewardBudget + serviceFee)

export const packageAnswer = (offer: Package): Record<keyof LiveTaskPackage, string | number> => ({
  ...offer,
  amount: priceOf(offer),
  rewardBudget: yuanText(offer.rewardBudget),
  serviceFee: yuanText(offer.serviceFee),
})

/** Large and small rewards in turn. The two of a pair make up twice the middle, so the budget is met exactly. */
export function rewardsOf({taskCount, rewardMin, rewardMax}: Package) {
  const pairs = taskCount / 2
  return Array.from({length: pairs}, (_, index) => {
    // Steps of 7 mix the sizes, since no number of pairs can be divided by it.
    const place = ((index * 7) % pairs) / (pairs - 1)
    const distance = Math.round((place * (rewardMax - rewardMin) * 50) / 10) * 10
    return [rewardMax * 100 - distance, rewardMin * 100 + distance]
  }).flat()
}
