import {CLAUSE_END, CLAUSE_START, WORK_VERBS} from './spoken-clauses'
import {NUMBER, numberOf} from './spoken-numbers'

const SOUGHT = '找|雇|请|招|来|寻|要|需|差|缺|得|补'
const HELPER =
  '人(?![吃住坐喝的了])|帮手|帮[厨灶]|工人|壮?劳力|把式|(?:[大小瓦木电焊]|电焊|泥瓦|油漆|钢筋)工|\\p{Script=Han}匠|大?师傅|司机|[男女]的|后生|小伙|汉子|妇女|阿姨|老师'
/** Behind a number: people who are wanted, not things. */
const WANTED = `(?:位|名|个?(?:${HELPER})|个(?=${CLAUSE_END}|就|[^的]{0,6}的(?:${CLAUSE_END}|[${WORK_VERBS}]|${HELPER})))`
const helpers = new RegExp(
  `(?<=(?<!各)(?:${SOUGHT}))(?<sought>${NUMBER}[来多几]?)${WANTED}` +
    `|${CLAUSE_START}[是共]?(?<alone>${NUMBER})(?:[个位名]?(?:${HELPER})|[个位名])(?:就[行够中成])?(?=${CLAUSE_END}|干?(?:半|(?!一天)${NUMBER})天)`,
  'gu',
)
/** Several kinds of workers are wanted together. */
const workers = new RegExp(`(?<!${NUMBER})(${NUMBER})[个位名]([大小瓦木电]工|师傅)`, 'g')

const anybody = new RegExp(
  `(?:${SOUGHT})(?:${NUMBER}|几)[来多]?[个位名](?!小时|钟头|月|礼拜|星期)|(?:${NUMBER}|几)[来多]?[个位名口]?(?:人|${HELPER}|(?<=[个位名口])${CLAUSE_END})`,
  'u',
)
/** Whom the work is done for. */
const served = new RegExp(
  `(?:伺候|照顾|照看|陪)${NUMBER}[个位口]|[给为]${NUMBER}[个位口]\\p{Script=Han}{0,3}[做洗]`,
  'u',
)

/** "换灯泡，五个" wants no people, and neither does "买鸡蛋，要三十个". */
const BARE = /个(?:就.)?$/
const GOODS = /[买卖捎订蒸换编]/
/** "做饭，三十个人" may be cooks or guests. */
const GUESTS = /做.{0,3}[饭席]|伺候|照顾/

type Helpers = {
  /** As they were said. */
  phrase: string
  /** In words where no exact number was said. */
  count?: number | string
}

/** How many people are wanted. Two different numbers say nothing. */
export function findHelpers(text: string): Helpers {
  const kinds = new Map([...text.matchAll(workers)].map(([, count = '', kind]) => [kind, numberOf(count)]))
  if (kinds.size > 1)
    return {
      phrase: '',
      count: [...kinds.values()].reduce((sum = NaN, count = NaN) => sum + count, 0) || undefined,
    }
  const found = [...text.matchAll(helpers)].map(({0: phrase, groups: {sought, alone} = {}}) => ({
    phrase,
    number: sought ?? alone ?? '',
    isWanted: sought ? !(BARE.test(phrase) && GOODS.test(text)) : !(BARE.test(phrase) || GUESTS.test(text)),
  }))
  const first = found.find(({isWanted}) => isWanted)
  return first && new Set(found.map(({number}) => number)).size === 1
    ? {phrase: first.phrase, count: numberOf(first.number) || first.number}
    : {phrase: ''}
}

/** Whether several people may share the work, so that a price for one of them is no total. */
export const mayBeSeveral = (text: string) => anybody.test(text) && !served.test(text)
