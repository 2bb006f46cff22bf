/*
 * Holds the options and starting values of the campaign form and turns the current choices into
 * what is shown and what is sent. The form keeps one CampaignChoices object; the functions here
 * are pure and derive the figures, the reach and the draft from it.
 */
import {campaignCost, type HometownDraft} from '@/api/schema/hometown'
import {yuanText} from '@/api/schema/settlement'

/**
 * The names serve as label, stored value and type at once through `as const`, and draftOf compares
 * against them, so a renamed option must be renamed there too.
 */
export const scopeOptions = [
  {name: '本村', detail: '精准投放本村乡亲', icon: 'house.fill'},
  {name: '多个村/乡镇', detail: '邻里互助，扩大影响', icon: 'map.fill'},
  {name: '全县域', detail: '覆盖更多乡亲', icon: 'map.fill'},
  {name: '自定义范围', detail: '自由选择投放区域', icon: 'plus.circle.fill'},
] as const
export const rewardOptions = [1, 1.5, 2]
export const releaseOptions = ['立即投放', '预约投放', '直播发放', '下次直播'] as const
export const identityOptions = [
  {name: '实名展示', detail: '真实可信'},
  {name: '昵称展示', detail: '保护隐私'},
  {name: '匿名展示', detail: '不公开身份'},
] as const

const TASK_STEP = 10
const FEWEST_TASKS = 10
export const LONGEST_BLESSING = 50

export type CampaignChoices = {
  scope: (typeof scopeOptions)[number]['name']
  /** Names of places as they were typed. */
  regions: string
  taskCount: number
  /** Yuan for one task. */
  reward: number
  /** Only shown: every campaign starts when it is paid. */
  release: (typeof releaseOptions)[number]
  blessing: string
  identity: (typeof identityOptions)[number]['name']
}

export const firstChoices: CampaignChoices = {
  scope: '本村',
  regions: '西岭村、东风村、石桥镇',
  taskCount: 100,
  reward: 1.5,
  release: '立即投放',
  blessing: '愿每一位辛勤的你，收获满满，好运常伴',
  identity: '实名展示',
}

/**
 * A step down from 20 gives 10, and another gives max(10, 0), so the count stays at 10.
 */
export const steppedCount = (taskCount: number, direction: 1 | -1) =>
  Math.max(FEWEST_TASKS, taskCount + direction * TASK_STEP)

export const peopleReached = ({taskCount}: CampaignChoices) => taskCount * 30

/**
 * The payable total comes last, and the preview panel highlights the last entry by its position.
 */
export function campaignFigures({taskCount, reward}: CampaignChoices) {
  const {rewards, serviceFee, paymentFee, total} = campaignCost(taskCount, reward)
  return [
    {label: '任务奖励总额', amount: `¥${yuanText(rewards)}`},
    {label: '平台服务费', amount: `¥${yuanText(serviceFee)}`},
    {label: '支付手续费', amount: `¥${yuanText(paymentFee)}`},
    {label: '应付金额', amount: `¥${yuanText(total)}`},
  ]
}

/**
 * Only 全县域 becomes county; the other three scopes are sent as town. One chosen reward fills both
 * ends of the reward range.
 */
export const draftOf = (choices: CampaignChoices): HometownDraft => ({
  targetScope: choices.scope === '全县域' ? 'county' : 'town',
  regionCodes: [choices.regions],
  taskCount: choices.taskCount,
  rewardMin: choices.reward,
  rewardMax: choices.reward,
  theme: '助农推广任务包',
  anonymous: choices.identity === '匿名展示',
  blessing: choices.blessing,
})
