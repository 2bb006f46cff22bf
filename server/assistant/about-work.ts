/*
 * Answers questions about one job from its own text and from the records. Patterns sort the
 * question: first for a detail that the description may mention, then for the person, place, time
 * or state, and otherwise the job is reviewed as a whole. A review joins the verdict of reviewWork
 * with the facts and with what to ask. The texts already said are passed in so that the same
 * verdict isn't given in full twice.
 */
import type {AiReview} from '@/api/schema/ai-review'
import {serviceRatingOf} from '@/server/abilities/ability-reviews'
import type {Account} from '@/server/accounts/accounts'
import {openContracts} from '@/server/jobs/contract-rules'
import {openTasks} from '@/server/jobs/task-rules'
import {type Home, homeOf} from '@/server/land/land-records'
import {kilometersApart} from '@/server/places/county'
import type {Server} from '@/server/server'
import {concerns, distanceText, type OfferedWork, payText} from './offered-work'
import {datedTime} from './work-days'
import {reviewWork} from './work-review'
import {listed, numbered} from './wording'

/**
 * Also the last entry in matters, so these broad words count only when no narrower subject fits.
 */
export const WANTS_REVIEW =
  /怎么样|咋样|风险|坑|注意|靠谱|看看|帮我看|合适|问题|危险|安全|划算|值不值|能不能接|能[去干接][不吗么]|该不该/

/** What the description may tell, by the words of a question and of its answer. */
const details: [question: RegExp, answer: RegExp, name: string][] = [
  [/管.{0,2}饭|管吃|吃饭|伙食/, /饭|餐/, '管不管饭'],
  [/管住|住宿|住哪/, /住/, '管不管住'],
  [/工具|带什么|带啥|准备什么|自带|要带/, /工具|自带|手套|备好|备了|机子|我带|我出/, '工具谁来准备'],
  [/结账|结清|结钱|结工钱|什么时候给|当天给|先给钱/, /结清|结账|当天|现结|日结/, '钱什么时候结'],
  [/几个人|多少人|要几个|人手/, /[一二两三四五六七八九十\d]+个?人/, '要几个人'],
  [/保险|受伤/, /保险/, '有没有保险'],
]

/** What its record tells. */
const matters = {
  person:
    /这个?人|谁(?:发|家)|发布人|发布者|老板|雇主|东家|对方|[他她](?:人|怎|咋|靠|可|是)|可信|信得过|人品|骗人|真的吗|^[^活任合]*靠谱/,
  place: /在哪|哪里|哪儿|什么地方|地点|地址|多远|远不远|远吗|怎么走/,
  time: /什么时候|啥时候|哪天|几号|几点|时间|多久|几天/,
  state: /还能接|能接吗|有人接|被接|接了没|状态/,
  review: WANTS_REVIEW,
}

/** The first that fits counts, and a detail before all others. */
const detailIn = (question: string) => details.find(([words]) => words.test(question))
/**
 * The keys come in the order written, which makes that order a ranking. "在哪，有风险吗" is taken as
 * place, not as review. "这个活靠谱吗" is a review, since 活 stands before 靠谱, while a bare "靠谱吗" asks
 * about the person.
 */
const matterOf = (question: string) =>
  (Object.keys(matters) as (keyof typeof matters)[]).find((matter) => matters[matter].test(question))

/** Whether a job can answer it. */
export const asksAboutWork = (question: string) => !!(detailIn(question) ?? matterOf(question))

/** What a review found to be open or dangerous, and what to ask because of it. */
export function pointsToRaise({points, questions}: Pick<AiReview, 'points' | 'questions'>, isOwn = false) {
  // Walks the points once per tone, so all bad ones come before the warnings: warn A, bad B gives
  // B, A. Good points are left out.
  const doubts = (['bad', 'warn'] as const).flatMap((wanted) =>
    points.flatMap(({tone, text}) => (tone === wanted ? text : [])),
  )
  const asked = `${isOwn ? '来接活的人可能会问' : '建议先问对方'}：\n${numbered(questions)}`
  return doubts.length ? `要注意：\n${numbered(doubts)}\n${asked}` : asked
}

const placeFacts = (home: Home, work: OfferedWork) => [
  `地点在${work.place || '接单后告知的地方'}`,
  distanceText(kilometersApart(home, work.place)),
]
/** What somebody wants to know of a job before anything else. */
export const factsOf = (home: Home, work: OfferedWork) => [
  payText(work),
  ...placeFacts(home, work),
  `时间是${datedTime(work) || '商量着定'}`,
]

/** Answers about one job. */
export function createWorkAnswers({records, accounts}: Server) {
  const tasks = openTasks(records)
  const contracts = openContracts(records)

  function publisher(user: Account, {publisherId}: OfferedWork) {
    if (publisherId === user.id) return '这是你自己发布的。'
    // Each finished job becomes a pair of its two sides, so a job counts once whichever side this
    // person was on: two published and one done for others make 3.
    const finished = [
      ...tasks.newest(({status}) => status === 'completed').map((task) => [task.publisherId, task.runnerId]),
      ...contracts
        .newest(({status}) => status === 'final_settled')
        .map((contract) => [contract.publisherId, contract.contractorId]),
    ].filter((sides) => sides.includes(publisherId)).length
    const {serviceRating, serviceReviewCount} = serviceRatingOf(records, publisherId)
    const known = listed([
      `发布人是${accounts.faceOf(publisherId).name}`,
      finished ? `在这里做完过 ${finished} 个活` : '在这里还没有做完的活',
      serviceRating
        ? `${serviceReviewCount} 位邻居给过服务评分，平均 ${serviceRating.toFixed(1)} 分`
        : '还没有邻居评分',
    ])
    return `${known}\n我只知道这些，人靠不靠谱我说不准。先在应用里聊清楚，不要先给钱。`
  }

  function review(user: Account, work: OfferedWork, said: string[]) {
    const isOwn = work.publisherId === user.id
    const {levelText, summary, points, questions} = reviewWork(work, concerns(user, work))
    // Used only for the publisher's own job, where any point that isn't good calls for completing
    // the text.
    const advice = points.some(({tone}) => tone !== 'good') ? '下面几处补清楚，更好找人。' : summary
    const opinion = `「${work.title}」我看下来${levelText}。${isOwn ? advice : summary}`
    // Compares with earlier replies word for word. The sentence must therefore be built the same
    // way each time, and a job whose verdict has changed is told in full again.
    if (said.some((text) => text.includes(opinion)))
      return `和刚才说的一样：${levelText}。地点、时间、报酬和发布人，都可以单独问我。`
    const facts = listed([...factsOf(homeOf(records, user), work), `现在${work.statusText}`])
    return [opinion, facts, pointsToRaise({points, questions}, isOwn)].join('\n')
  }

  return {
    review,

    /** What somebody asks of this job, or how it looks altogether. */
    answer(user: Account, question: string, work: OfferedWork, said: string[]) {
      // A detail is looked for before the wider matters, so "什么时候给" is about pay and not about
      // time.
      const detail = detailIn(question)
      if (detail) {
        const [, words, name] = detail
        // Quotes the clauses that fit, not the whole text. With "收割玉米，管午饭，工具自带。" the question
        // "管饭吗" gets "管午饭". The Set drops a clause that title and text share.
        const clauses = [...new Set(`${work.title}，${work.text}`.split(/[，。；！？\n]/))].filter((clause) =>
          words.test(clause),
        )
        // For the number of people the job's own field goes before the wording; for other details
        // this simply holds the clauses found.
        const people = name === '要几个人' && work.people ? [work.people] : clauses
        return people.length ? `里面写着：“${people.join('，')}”。` : `里面没有写${name}，先问一问发布人。`
      }
      // A question about the person gets the full review if the job shows anything bad, because a
      // track record alone would hide that. Whatever fits no case is reviewed too.
      switch (matterOf(question)) {
        case 'person':
          return reviewWork(work, true).points.some(({tone}) => tone === 'bad')
            ? review(user, work, said)
            : publisher(user, work)
        case 'place':
          return listed(placeFacts(homeOf(records, user), work))
        case 'time':
          return work.when ? `写的时间是：${datedTime(work)}。` : '时间还没有写，要和发布人商量。'
        case 'state':
          return `现在${work.statusText}。`
        default:
          return review(user, work, said)
      }
    },
  }
}
