import {asksAboutWork} from './about-work'
import {type OfferedWork, tradesWithMachines} from './offered-work'

type Kind = OfferedWork['kind']

export const PRICE =
  /多少钱|多钱|给几[块百]|多少合适|给多少|贵不贵|运费|价格|价钱|行情|工钱|费用|收费|报价|报酬|[啥什么]价|[天亩趟车米要]多少[啊呢]?$/
/** Somebody has a machine, or two hands. */
export const OFFERS_HANDS = /(?:谁家?|哪[家里儿]|有人)[要雇招]/
const NEEDS_HANDS =
  /师傅|谁(?:会|能|家?有)|有没有会|找谁|有没有人|推荐.{0,4}(?:师傅|工|匠|人|阿姨)|[找请雇].{0,4}人(?!.*活)|[找请雇](?:个|一个|位)(?!.*活)|帮我找(?!.*活)/
const WANTS_WORK =
  /附近.*[活事干]|(?:哪.{0,2}|村里|[镇乡]|哪天|现在)有.{0,2}活(?!动)|有活[干做]|(?:哪.{0,2}|[村镇乡]里?)招.{0,2}工|离.{1,4}近.*活|小活|[找想].*活|[接干做][^了活].*活|(?:活|任务|合约).{0,3}有(?:哪些|什么|没有|[吗么没])|有(?:什么|啥|没有|哪些).*(?:活|任务|合约)|推荐.*(?:活|任务|合约)|(?:活|任务|合约)(?:吗|么|呢|没$)|能[干做].{0,2}(?:什么|啥)|(?:什么|啥)能[干做]的/
/** Nothing tells whom a job suits, or what becomes of one that somebody has taken on. */
const NO_SEARCH = /适合(?!我|的)|(?:女人|老人|孩子|学生)能|以[上下]|能在|怎么|咋(?!样)|为什么|不想|区别/

/** Whether somebody may mean the job that the conversation is about. */
const isOfThisJob = (question: string, job?: Kind) =>
  !!job &&
  !/附近|别的|其他|有.{0,2}活(?!动)/.test(question) &&
  (job === 'contract' || !/合约|合同/.test(question))

type Topic =
  'campaigns' | 'this job' | 'prices' | 'who hires' | 'who helps' | 'work' | 'contracts' | 'unwritten'

/** The first that fits counts. */
const topics: [topic: Topic, fits: (question: string, job?: Kind) => boolean][] = [
  ['campaigns', (question) => /助农|推广|任务包|抢.{0,3}任务/.test(question)],
  ['this job', (question, job) => isOfThisJob(question, job) && asksAboutWork(question)],
  ['prices', (question) => PRICE.test(question)],
  [
    'who hires',
    (question) =>
      OFFERS_HANDS.test(question) && (/[要雇招]人/.test(question) || !!tradesWithMachines(question).length),
  ],
  ['who helps', (question) => NEEDS_HANDS.test(question)],
  ['work', (question) => WANTS_WORK.test(question) && !NO_SEARCH.test(question)],
  ['contracts', (question) => /合约|合同/.test(question) && /注意|风险|坑|靠谱|签/.test(question)],
  // What the job doesn't tell.
  ['unwritten', isOfThisJob],
]

/** What a question is about, in a conversation about a job or without one. */
export const topicOf = (question: string, job?: Kind) => topics.find(([, fits]) => fits(question, job))?.[0]
