import type {Account} from '@/server/accounts/accounts'
import {openContracts} from '@/server/jobs/contract-rules'
import {openTasks} from '@/server/jobs/task-rules'
import type {Server} from '@/server/server'
import {shanghaiTime} from '@/api/schema/times'
import {
  concerns,
  distanceFrom,
  distanceText,
  type OfferedWork,
  payText,
  rateOf,
  tradesIn,
  workOfContract,
  workOfTask,
} from './offered-work'
import {reviewWork} from './work-review'

const SHOWN = 3
/** How much farther somebody would go for work that they are good at. */
const SKILL_KM = 5

const numbered = (lines: string[]) => lines.map((line, index) => `${index + 1}. ${line}`).join('\n')
const listed = (parts: string[]) => `${parts.filter(Boolean).join('，')}。`

const contractAdvice = `签合约前，先把这几件事谈定、写下来：
${numbered([
  '金额：一共多少元，分几次给，尾款哪天结。',
  '数量：几亩、几间、几趟，多出来的怎么算。',
  '时间：哪天开工，哪天完工，下雨耽误了怎么办。',
  '验收：做到什么样算合格，谁来看。',
  '要你先交押金、培训费的，不要转账。',
])}
打开一份合约点“AI 帮我看”，我可以照着它一条一条看。`

const help = `我能帮你做这几件事：找离家近的小活，看看类似的活给多少元，看任务和合约有没有没写清的地方，挑还有名额的助农任务。
你可以这样问：“附近有什么小活”“收割一亩大概多少钱”。`

/** Chinese writes no spaces: two characters side by side are most often a word. */
const pairsOf = (text: string) => Array.from({length: text.length - 1}, (_, at) => text.slice(at, at + 2))

export function createAssistantAnswers(server: Server) {
  const tasks = openTasks(server.records)
  const contracts = openContracts(server.records)
  const {hometown} = server.rules

  const worksOf = (kind: OfferedWork['kind']) =>
    kind === 'task' ? tasks.newest().map(workOfTask) : contracts.newest().map(workOfContract)

  function workOf(kind: OfferedWork['kind'], id: string) {
    const task = kind === 'task' ? tasks.get(id) : undefined
    const contract = kind === 'contract' ? contracts.get(id) : undefined
    return task ? workOfTask(task) : contract && workOfContract(contract)
  }

  function nearbyWork(user: Account, kind: OfferedWork['kind']) {
    const name = kind === 'task' ? '小活' : '合约'
    const skills = new Set(tradesIn(user.helperTags ?? ''))
    const open = worksOf(kind)
      .filter(({status, publisherId}) => status === 'waiting' && publisherId !== user.id)
      .map((work) => {
        const distance = distanceFrom(user, work)
        const isSkilled = tradesIn(work.title).some((trade) => skills.has(trade))
        return {work, distance, isSkilled, effort: (distance ?? Infinity) - (isSkilled ? SKILL_KM : 0)}
      })
      .sort((a, b) => (a.effort === b.effort ? 0 : a.effort - b.effort))
      .slice(0, SHOWN)
    if (!open.length)
      return `这会儿没有能接的${name}。过一阵再来看看，也可以把自己会的手艺发布出去，让邻居来找你。`

    const lines = open.map(({work, distance, isSkilled}) =>
      listed([
        `「${work.title}」`,
        payText(work),
        `地点在${work.place || '接单后告知的地方'}`,
        distanceText(distance),
        `时间是${work.when || '商量着定'}`,
        isSkilled ? '正好是你会的' : '',
      ]),
    )
    const isNear = open.some(({distance}) => distance !== undefined)
    const opening = isNear ? `离你家近、现在能接的${name}有：` : `最近发布、现在能接的${name}有：`
    const ending = isNear
      ? '看中哪个就在首页点开它，先问清楚再接。'
      : '在个人资料里写上住在哪个村，我就能按远近帮你挑。'
    return `${opening}\n${numbered(lines)}\n${ending}`
  }

  function fees(question: string, about: OfferedWork | undefined) {
    const asked = tradesIn(question)
    const wanted = asked.length ? asked : tradesIn(about?.title ?? '')
    const own = about && !asked.length ? `「${about.title}」写的是${payText(about)}。\n` : ''
    if (!wanted.length && !own)
      return '你想问哪种活？说清楚做什么、有多少，比如“收割一亩大概多少钱”，我照社区里类似的价格帮你估。'

    const words = pairsOf(asked.length ? question : (about?.title ?? ''))
    const closeness = ({title}: OfferedWork) => words.filter((pair) => title.includes(pair)).length
    const similar = [...worksOf('task'), ...worksOf('contract')]
      .filter(({id, pay}) => pay > 0 && id !== about?.id)
      .filter(({title}) => tradesIn(title).some((trade) => wanted.includes(trade)))
      .sort((a, b) => closeness(b) - closeness(a))
    const name = wanted.map(([trade]) => trade).join('、')
    if (!similar.length)
      return `${own}社区里还没有${name || '类似'}的活可以参考。建议先问两三位做过的邻居，再定价格。`

    const [, unit] = /[一每](亩|天|小时|趟|间|吨|桌)/.exec(question) ?? []
    const rated = similar.flatMap((work) => {
      const rate = rateOf(work)
      return unit && rate?.per.endsWith(unit) ? {work, price: Math.round(rate.price)} : []
    })
    const prices = rated.map(({price}) => price)
    const [low, high] = [Math.min(...prices), Math.max(...prices)]
    const opening = rated.length
      ? `照社区里类似的活看，${name}一${unit}大概 ${low === high ? low : `${low} 到 ${high}`} 元：`
      : `社区里${name}的活，有这些价格：`
    const lines = (rated.length ? rated.map(({work}) => work) : similar)
      .slice(0, SHOWN)
      .map((work) => listed([`「${work.title}」`, payText(work)]))
    return `${own}${opening}\n${numbered(lines)}\n价格还要看路好不好走、活急不急，建议动工前先说定。`
  }

  function campaigns(user: Account) {
    const held = hometown.claimedBy(user).find(({status}) => status === 'reserved')
    const reminder = held
      ? `你手上还有一条「${held.title}」没交，截止时间是 ${timeText(held.claimedUntil)}。点开任务包再按一次“抢助农任务”，就能接着提交。\n`
      : ''
    const open = hometown
      .paidCampaigns()
      .filter(({sponsorId}) => sponsorId !== user.id)
      .map((campaign) => ({campaign, available: hometown.progressFor(user, campaign).available}))
      .filter(({available}) => available > 0)
      .slice(0, SHOWN)
    if (!open.length) return `${reminder}这会儿的助农任务都抢完了，过一阵再来看看。`
    const lines = open.map(({campaign: {title, places, reward}, available}) =>
      listed([`「${title}」`, `做一条得 ${reward} 元`, `还剩 ${available} 条`, `帮的是${places.join('、')}`]),
    )
    return `${reminder}现在还有名额的助农任务：\n${numbered(lines)}\n在首页的“活动”里点开就能领，做完写几句经过，审核通过后奖励进钱包。`
  }

  function opinion(user: Account, work: OfferedWork) {
    const {levelText, summary, points, questions} = reviewWork(work, concerns(user, work))
    const facts = listed([
      payText(work),
      `地点在${work.place || '接单后告知的地方'}`,
      distanceText(distanceFrom(user, work)),
      `时间是${work.when || '商量着定'}`,
      `现在${work.statusText}`,
    ])
    const doubts = points.filter(({tone}) => tone !== 'good').map(({text}) => text)
    return [
      `「${work.title}」：${facts}`,
      `我看下来${levelText}。${summary}`,
      doubts.length ? `要注意：\n${numbered(doubts)}` : '',
      `建议先问对方：\n${numbered(questions)}`,
    ]
      .filter(Boolean)
      .join('\n')
  }

  return {
    workOf,

    answer(user: Account, question: string, about: OfferedWork | undefined) {
      if (/助农|推广|任务包/.test(question)) return campaigns(user)
      if (/多少钱|价格|价钱|行情|工钱|费用|收费|报价/.test(question)) return fees(question, about)
      if (/附近|小活|找.*活|推荐|有(什么|啥|没有).*(活|任务|合约)/.test(question))
        return nearbyWork(user, /合约/.test(question) ? 'contract' : 'task')
      const isContract = /合约|合同/.test(question)
      if (about && (about.kind === 'contract' || !isContract)) return opinion(user, about)
      if (isContract || /注意|风险|坑|靠谱|被骗/.test(question)) return contractAdvice
      if (/^(谢谢|多谢|感谢|好的|明白|收到)/.test(question)) return '不客气。有拿不准的活或合约，随时来问我。'
      return help
    },
  }
}

const timeText = (time: number | undefined) => {
  const [, month, day, clock] = /-(\d+)-(\d+)T(\d+:\d+)/.exec(shanghaiTime(time)) ?? []
  return `${Number(month)}月${Number(day)}日 ${clock}`
}
