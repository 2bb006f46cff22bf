import {WHOM_TO_CALL} from '@/api/schema/assistant'
import {UNKNOWN} from './how-to'

/*
 * Whoever tells of an accident has to hear whom to call, and no list knows every accident. So three things stand behind
 * each other: advice for what is unmistakable, one line with the numbers for what may be danger, and the same line in
 * every answer that knows nothing.
 */

const wordsOf = (list: string) => list.trim().split(/\s+/)
const holds = (text: string, words: string[]) => words.some((word) => text.includes(word))

/**
 * May be danger: the line with the numbers stands before the answer. Add every word that comes to mind. Where it means
 * something else, somebody reads one line too many.
 */
const DANGER = wordsOf(`
  血 伤 骨 晕 昏 喘 噎 吐 毒 咬 叼了 蜇 蛰 烫 胸 心口 心脏 心慌 肚子 胳膊 抽风 抽搐 胡话 说不出话 疼得 发麻 要生 快生 羊水
  不醒 不应 不动 动不了 起不来 没气 没反应 人没动静 不行了 止不住 吞了 折了 躺 送医院 出事 死人 救 快来人
  砸 埋 塌 撞 摔 踢 跌 栽倒 栽下 栽地 一头栽 掉下 掉进 掉河 掉水 掉沟 井里 坑里 滚下 翻沟 淹 冲走 被困 没上来 没下来
  压住 压在 卷进 绞 夹住 扎脚 触电 电打 把人
  着了 着火 起火 烧起来 冒烟 黑烟 冒火 山火 煤气 喝了 喝药
  没回 走丢 不见了 找不见 找不着家
  打我 打人 打架 动手 刀 抢劫 抢我 抢走 抢了 贼 欺负 害怕 不让
  不想活 活够 想死 上吊 自杀 要跳
`)

/**
 * Certainly danger: the advice takes the place of the answer, and the first that fits counts. Add only what nobody says
 * who looks for work or help: "照顾骨折老人" is a job.
 */
const emergencies: [words: string[], advice: string][] = [
  [
    wordsOf('着火了 着了火 起火了 失火了 煤气味 煤气漏 漏煤气 液化气漏'),
    '119，现在就打，人先出来，别回去拿东西。有人受伤再打 120。闻到煤气味，先关阀门、开窗，别开灯也别点火。',
  ],
  [
    wordsOf(`
      打我 打死我 挨打了 家暴 抢劫 进贼了 进了贼
      孩子丢了 孩子走丢 孩子不见了 娃丢了 娃走丢 娃不见了 老人丢了 老人走丢 老人不见了
    `),
    '110，现在就打。有人对你动手，先离开那里，到人多的地方去，叫上信得过的人。受了伤再打 120。',
  ],
  [
    wordsOf('狗咬了 狗咬伤 被狗咬 让狗咬 叫狗咬 狗把我咬 狗把娃咬 狗把孩子咬 猫咬了 猫抓了 猫抓伤 狂犬'),
    '伤口先用肥皂水冲一刻钟，当天就去医院打狂犬疫苗。伤得重，马上打 120。',
  ],
  [
    wordsOf(`
      血止不住 流血不止 一直流血 昏倒 昏过去 晕倒 晕过去 叫不醒 喊不醒 没呼吸 喘不上气 喘不过气 噎住了 羊水破
      触电了 电打了 溺水 被蛇咬 让蛇咬 蛇咬了 摔断了腿 摔断了胳膊 出车祸了 煤气中毒
      喝了农药 喝农药 喝了除草剂 喝了百草枯 喝了敌敌畏 喝了老鼠药 喝药了 割腕 割手腕 上吊 跳楼了 跳崖了 跳河了
    `),
    `120，人要紧，现在就打。说清在哪个村、人怎么样了，照电话里说的做。
流血用干净的布压住；触电先拉闸，别用手拉人；中了煤气先开窗，把人挪到外面；喝了农药别自己催吐，带上药瓶。
人安顿好了再说赔偿：拍下现场，留好聊天和医院的单子，打 12348 问免费的法律援助。`,
  ],
  [
    wordsOf('不想活 活不下去 活着没意思 死了算了 不如死 想死 想自杀 寻短见 想跳楼 想跳崖 想跳河'),
    '12356 是心理援助电话，有人听你说，现在就可以打，一次打不通就再打。身边有谁信得过，也先叫他过来陪着你。已经伤到自己或者吃了药，马上打 120。',
  ],
]

/** What only sounds like it: engines that don't start, calls and wages, threshing, lost things, missed people, cranes. */
const HARMLESS =
  /[打点]不着火|打我.{0,2}(?:电话|微信|手机|卡|账)|打我家的|丢了.{0,4}(?:包|手机|钥匙|钱)|想死[你我他她]|[楼房车]上吊/g

export const mayBeDanger = (question: string) => holds(question, DANGER)

export function emergencyFor(question: string) {
  const said = question.replace(HARMLESS, '')
  return emergencies.find(([words]) => holds(said, words))?.[1]
}

/**
 * The answer, with the numbers before it where somebody may be in danger. On a small phone only the end of a long answer
 * is seen, so what the assistant knows otherwise stays away.
 */
export function withNumbers(question: string, answer: string) {
  if (!mayBeDanger(question) || emergencyFor(question)) return answer
  const rest = answer.replace(UNKNOWN, '别的我答不上来。').replace(`\n${WHOM_TO_CALL}`, '')
  return `${WHOM_TO_CALL}\n${rest}`
}
