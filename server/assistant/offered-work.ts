import {type AmountUnit, amountUnitLabel, unitFromLabel} from '@/api/schema/publication'
import {cutText} from '@/api/schema/values/cut-text'
import type {Account} from '@/server/accounts/accounts'
import type {StoredContract} from '@/server/jobs/contract-rules'
import {isSide} from '@/server/jobs/job-rules'
import type {StoredTask} from '@/server/jobs/task-rules'
import {polish} from '@/server/publishing/polish'
import {NUMBER, numberOf} from '@/server/publishing/spoken-numbers'

/** A task or contract as the assistant reads it: what every neighbour may know. */
export type OfferedWork = {
  kind: 'task' | 'contract'
  id: string
  title: string
  text: string
  /** Yuan; 0 when it is left open. */
  pay: number
  unit: AmountUnit
  place: string
  when: string
  scale: string
  people: string
  postedAt: string
  acceptanceRule: string
  status: string
  statusText: string
  publisherId: string
  takerId?: string | null
}

const sharedFacts = (job: StoredTask | StoredContract) => ({
  id: job.id,
  title: job.title,
  unit: job.publication?.amountUnit ?? 'total',
  status: job.status,
  statusText: job.statusText,
  publisherId: job.publisherId,
  postedAt: job.createdAt,
})

export const workOfTask = (task: StoredTask): OfferedWork => ({
  ...sharedFacts(task),
  kind: 'task',
  text: task.desc,
  pay: Number(task.price) || 0,
  place: task.dropoffLocation || task.pickupLocation,
  when: task.time,
  scale: '',
  people: task.publication?.people ?? '',
  acceptanceRule: '',
  takerId: task.runnerId,
})

export const workOfContract = (contract: StoredContract): OfferedWork => ({
  ...sharedFacts(contract),
  kind: 'contract',
  text: contract.workContent,
  pay: Number(contract.amount) || 0,
  place: contract.location ?? '',
  when: contract.expectedStartTime ?? '',
  scale: contract.scale ?? '',
  people: contract.peopleNeeded ?? '',
  acceptanceRule: contract.acceptanceRule ?? '',
  takerId: contract.contractorId,
})

/** Pay as only notices and contracts have it. */
const WRITTEN_PAY = new RegExp(`(?:(?<month>[每一]个?月|月薪|月工资)|总价)(?<sum>${NUMBER})[元块]`)

/** Work that somebody was offered on paper or in another app, as far as its text tells. */
export function workInText(text: string, home: string): OfferedWork {
  const {title, amount, amountUnit, location, schedule, people} = polish(cutText(text, 1000), home)
  const {month, sum = ''} = WRITTEN_PAY.exec(text)?.groups ?? {}
  return {
    kind: /合约|合同|协议|甲方/.test(text) ? 'contract' : 'task',
    id: '',
    title,
    // What is dangerous may stand at the end, and a line may end within a word.
    text: text.replace(/\s/g, ''),
    pay: Number(amount) || numberOf(sum) || 0,
    unit: amountUnit || (month ? unitFromLabel('月') : 'total'),
    place: location || (/地[点址][是:：\s]*([^，。；\n]+)/.exec(text)?.[1] ?? ''),
    when: schedule,
    scale: SCALE.exec(text)?.[0] ?? '',
    people,
    postedAt: '',
    acceptanceRule: text.split(/[，。；\n]/).find((clause) => clause.includes('验收')) ?? '',
    status: 'waiting',
    statusText: '',
    publisherId: '',
  }
}

export const concerns = (user: Account, {publisherId, takerId}: OfferedWork) =>
  isSide(user, publisherId, takerId)

const yuan = (amount: number) => `${Number(amount.toFixed(2))} 元`

const SCALE = /(\d+(?:\.\d+)?)\s*(亩|吨|间|户|斤|棵|盏|箱|桌|趟|平方米)/

/** What one unit of the work costs, such as an acre or a day. Nothing when only a total is known. */
export function rateOf({pay, unit, scale}: OfferedWork) {
  if (!pay) return undefined
  if (unit !== 'total') return {per: unit === 'person_day' ? '人每天' : amountUnitLabel(unit), price: pay}
  const [, amount, per = ''] = SCALE.exec(scale) ?? []
  return Number(amount) > 0 ? {per, price: pay / Number(amount)} : undefined
}

export function payText(work: OfferedWork) {
  const {pay, unit, scale} = work
  if (!pay) return '报酬面议'
  const rate = rateOf(work)
  if (!rate) return yuan(pay)
  const each = `每${rate.per} ${yuan(rate.price)}`
  return unit === 'total' ? `${scale}共 ${yuan(pay)}，合${each}` : each
}

export const distanceText = (distance: number | undefined) => {
  if (distance === undefined) return ''
  return distance < 1 ? '就在你家附近' : `离你家约 ${Math.round(distance)} 公里`
}

/** Kinds of work, as their words occur in titles, questions and people's own tags. */
const trades: [name: string, words: RegExp][] = [
  [
    '收割',
    /农活|收割|[机秋抢连]收|收.{0,2}(?:玉米|谷子|麦子|豆子|庄稼)|割.{0,3}(?:麦|谷|豆|玉米)|掰.{0,2}玉米|玉米.*掰/,
  ],
  ['耕地', /农活|耕|犁地|翻地|旋地/],
  ['采摘', /农活|采摘|采收|摘|打核桃|拆袋|[修剪]枝/],
  ['栽种', /农活|栽|育苗|(?<![一哪各这那])种/],
  ['搬运', /搬|抬|装卸|卸货/],
  ['送货', /(?<!接)送(?!孩子|娃|学)|捎|跑腿|货运|快递|外运|拉[一两].*车/],
  ['维修', /(?<!翻)修(?!枝)|漏|电工|插座|水管|水泵/],
  ['盖房砌墙', /砌|瓦工|翻修|盖房/],
  ['保洁', /保洁|扫除|打扫|擦玻璃/],
  ['做饭', /做.{0,3}饭|做.*席|帮厨|掌勺|村宴/],
  ['照看', /照看|照顾|伺候|陪老人|[看带]孩子|带娃|接.{0,3}(?:孩子|娃)|喂.{0,3}[牛羊猪鸡]/],
]

/** What grows here has names of its own. */
export const inCommonWords = (text: string) =>
  text.replace(/玉茭子?|棒子(?!骨)/g, '玉米').replace(/山药蛋/g, '土豆')

export function tradesIn(text: string) {
  const common = inCommonWords(text)
  return trades.filter(([, words]) => words.test(common))
}

/** What a machine is good for, where its owner asks who needs it. */
export const tradesWithMachines = (text: string) =>
  tradesIn(text.replace(/拖拉机|旋耕机/g, '耕地').replace(/[三四]轮车?|[货卡]车|皮卡/g, '送货'))
