/*
 * Reviews a job by fixed rules, from the fields and wording of its OfferedWork. findingsOf turns
 * them into findings, each with a tone and perhaps a question. reviewWork then derives the level
 * from the tones, picks a summary and gathers the questions.
 */
import type {AiReview} from '@/api/schema/ai-review'
import {type OfferedWork, payText} from './offered-work'

type Finding = AiReview['points'][number] & {
  /** What to ask the other side because of it. */
  question?: string
}

const SHORT_TEXT = 15
/** What the app fills in when somebody leaves these open. */
const OPEN_TIME = /^$|联系确认/
const OPEN_SCALE = /^$|现场确认/
/**
 * A rule that begins with this stock phrase counts as open, whatever follows it.
 */
const OPEN_ACCEPTANCE = /^$|^按约定内容完成/

/** Who takes no deposit says so, and some employers buy or pay something first. */
const NOT_ASKED = '(?<!(?:不(?:[收要用交]|需要?|要求)|没有|无需?|[免零])(?:[收交缴]取?|任何|..费|、)*)'
/**
 * The first branch takes words that count by themselves unless a refusal stands before or after
 * them; the second needs 先 or 提前 before the paying. In 不收报名费、培训费、押金 the lookbehind steps back over
 * the listed fees to 不收, so 押金 does not match.
 */
const MONEY_FIRST = new RegExp(
  [
    `${NOT_ASKED}(?:押金|保证金|(?:培训|报名|中介)费|服装[费钱]|刷单|返[利现佣]|验证码|(?<!工资.{0,4})银行卡)(?!不[收要用])`,
    '(?<!不用?|不要|不需要|无需|甲方)(?:先|提前)(?:[交缴转](?![货工活]).{0,6}[钱费金元块]|买(?!保险|好|票))',
  ].join('|'),
)
const dangers: [words: RegExp, text: string, question: string][] = [
  [/上房|房顶|屋顶|高空|脚手架/, '要登高，留神脚下。', '有没有安全绳，谁在下面扶着？'],
  [/打药|农药/, '要接触农药。', '口罩和手套谁来准备？'],
  [/高压|老线路|换.{0,2}线/, '要碰电线。', '干活时能不能先拉闸断电？'],
]

const good = (text: string): Finding => ({tone: 'good', text})
const warn = (text: string, question?: string): Finding => ({tone: 'warn', text, question})
const bad = (text: string, question?: string): Finding => ({tone: 'bad', text, question})

function findingsOf(work: OfferedWork): Finding[] {
  const {kind, title, text, pay, place, when, scale, acceptanceRule, status} = work
  const words = `${title} ${text}`
  const findings = [
    pay ? good(`报酬写明了：${payText(work)}。`) : warn('没有写明报酬。', '一共给多少元，什么时候给？'),
    place ? good(`地点写明了：${place}。`) : warn('没有写在哪里干活。', '具体在哪里，怎么过去？'),
    OPEN_TIME.test(when)
      ? warn('时间还没有定下来。', '哪天开始，大概要做多久？')
      : good(`时间写明了：${when}。`),
  ]
  if (text.length < SHORT_TEXT)
    findings.push(warn('要做的事只写了一两句，容易各想各的。', '具体要做哪些事，做到什么样？'))
  if (kind === 'contract') {
    findings.push(
      OPEN_SCALE.test(scale)
        ? warn('工作量没有写死，要到现场才知道。', '一共有多少活，多出来的怎么算钱？')
        : good(`工作量写明了：${scale}。`),
      OPEN_ACCEPTANCE.test(acceptanceRule)
        ? warn('验收没有具体标准，只说由发布方验收。', '做到什么样算合格，哪天来验收？')
        : good(`验收标准写明了：${acceptanceRule}。`),
    )
  }
  // Each danger is one more warning and so raises the level: a task that is otherwise clear but
  // names both 屋顶 and 农药 has two and becomes medium.
  for (const [pattern, danger, question] of dangers)
    if (pattern.test(words)) findings.push(warn(danger, question))
  if (MONEY_FIRST.test(words))
    findings.push(bad('说明里提到先交钱或要个人账户信息，先别转账。', '为什么要先交钱，能不能干完再结？'))
  if (status === 'dispute')
    findings.push(bad('有一方提出了异议，还没有解决。', '异议是怎么回事，商量好了吗？'))
  return findings
}

const usualQuestions = {
  task: ['工具和材料谁来准备？', '干完当场结清吗？'],
  contract: ['钱分几次给，尾款哪天结？', '下雨耽误了工期怎么算？'],
}

const levelTexts = {low: '写得清楚', medium: '有几处要先问清', high: '先别急着答应'}

export function reviewWork(work: OfferedWork, isSide: boolean): AiReview {
  const findings = findingsOf(work)
  const open = findings.filter(({tone}) => tone === 'warn').length
  // One bad finding is enough for high. Without one, four warnings make high, two or three medium,
  // and one or none low.
  const isRisky = findings.some(({tone}) => tone === 'bad') || open > 3
  const level = isRisky ? 'high' : open > 1 ? 'medium' : 'low'
  const summaries = {
    low: open ? '只有一处要先问一句。' : '报酬、地点和时间都写明了，别的可以在聊天里问。',
    medium: `有 ${open} 处没写清或要留神，问明白了再答应。`,
    high: '这里面有要当心的地方。弄明白之前别先付钱，也别先动工。',
  }
  // This replaces only the summary; level, points and questions still describe the job itself.
  const isTaken = work.status !== 'waiting' && !isSide
  const taken = `现在是“${work.statusText}”，已经接不了了，可以当个参考。`
  // Questions from findings go first, so the usual ones only fill what is left of the four places:
  // three findings with questions leave room for one.
  const questions = findings.flatMap(({question}) => question ?? [])
  return {
    level,
    levelText: levelTexts[level],
    summary: isTaken ? taken : summaries[level],
    points: findings.map(({tone, text}) => ({tone, text})),
    questions: [...questions, ...usualQuestions[work.kind]].slice(0, 4),
  }
}
