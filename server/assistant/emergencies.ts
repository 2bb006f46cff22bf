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
  不醒 不应 不动 动不了 起不来 没气 没反应 人没动静 人没声 不行了 止不住 吞了 折了 躺 送医院 出事 死人 救 快来人
  见红 翻白眼 嗓子 咽了 都紫了 脸歪 嘴歪 发青 浑身抖 半边身子 中暑 眼前发黑 不吃不喝 呼吸机
  砸 埋 塌 撞 摔 踢 跌 栽倒 栽下 栽地 一头栽 掉下 掉进 掉河 掉水 掉沟 井里 坑里 滚下 翻沟 淹 冲走 被困 没上来 没下来
  绊倒 滑倒 滑下来 甩下来 倒下 不会动 涨水 洪水 发疯
  压住 压在 压着人 卷进 伸进 绞 轧了 夹住 扎脚 扎穿 磕了 磕破 切掉 切到 锯到 锯着 顶了一下 崩着 崩手 手炸 叮了 闷倒 掉粪 触电 电打 被电 漏电 把人
  着了 着火 起火 烧起来 冒烟 黑烟 大烟 冒火 山火 燎 煤气 熏着 喝了 喝药 糖吃
  煤烟 安眠药 敌敌畏 百草枯 发紫 高烧 恶心 疼死 戳 断气 不会说话 抬不起来 水汤了 跳井 跳河 跳楼 跳崖
  掉冰 冰窟窿 滑坡 发大水 雷劈 人命 绑架 拐娃 拐孩 拐走 堵门 干仗 追我 被人打 不给我吃 走散 离家出走 打120 打110 打119
  没回 走丢 不见了 找不见 找不着家 带走我
  打我 打人 打架 打起来 动手 刀 抢劫 抢我 抢走 抢了 贼 偷 翻墙 生人 欺负 害怕 不让
  不想活 活够 不想过了 一了百了 死了干净 拖累 想死 上吊 自杀 手腕 要跳
`)

const CALL_120 = '120，人要紧，现在就打。说清在哪个村、人怎么样了，照电话里说的做。'
const UNTIL_HELP_COMES = '流血用干净的布压住；摔着、撞着的，别硬搬。'

/**
 * Certainly danger: the advice takes the place of the answer, and the first that fits counts. Add only what nobody says
 * who looks for work or help: "照顾骨折老人" is a job. A pattern is for what no list of words tells.
 * The advice is for this accident alone: what a helper does wrong at once can't be taken back.
 */
const emergencies: [words: string[], advice: string, pattern?: RegExp][] = [
  [
    wordsOf('着火了 着了火 起火了 失火了 煤气味 煤气漏 漏煤气 液化气漏'),
    '119，现在就打，人先出来，别回去拿东西。有人受伤再打 120。油锅着火盖上锅盖，别泼水。闻到煤气味，先关阀门、开窗，别开灯也别点火。',
  ],
  [
    wordsOf('孩子丢了 孩子走丢 孩子不见了 娃丢了 娃走丢 娃不见了 老人丢了 老人走丢 老人不见了'),
    '110，现在就打，不用等。说清多大年纪、穿什么、最后在哪里看见的。叫上邻居一起找，先看水边和井边。',
  ],
  [
    wordsOf('打我 打死我 挨打了 家暴 抢劫 进贼了 进了贼'),
    '110，现在就打。有人对你动手，先离开那里，到人多的地方去，叫上信得过的人。受了伤再打 120。',
  ],
  [
    wordsOf('狗咬了 狗咬伤 被狗咬 让狗咬 叫狗咬 狗把我咬 狗把娃咬 狗把孩子咬 猫咬了 猫抓了 猫抓伤 狂犬'),
    '伤口先用肥皂水冲一刻钟，当天就去医院打狂犬疫苗。伤得重，马上打 120。',
  ],
  [
    wordsOf('进眼里 进眼睛 进了眼 进眼了 溅眼 溅到眼 溅进眼 眼里进 眼睛里进 眼睛里溅'),
    '先别揉，马上用干净水冲一刻钟，冲完就去医院。沾的是石灰，先擦掉再冲。看不清、疼得厉害，马上打 120。',
  ],
  [
    wordsOf('烫伤了 烫着了 开水烫了 开水烫到 孩子烫 娃烫'),
    '马上用凉水冲二十分钟，别抹牙膏和酱油。烫得重、烫了脸，或者是小孩，马上打 120。',
  ],
  [
    wordsOf(`
      溺水 掉进化粪池 掉化粪池 跳井了 跳河了
      井里人没 井下人没 窖里人没 井里的人没 井下的人没 窖里的人没 池里有人倒下
    `),
    `${CALL_120}
别跟着下去救。在水里的，伸竹竿、扔绳子；井里、窖里、粪池里会有毒气，再打 119，等救援的人来。`,
    /(?:[人娃爹娘爷奶爸妈]|孩子?)掉[进到]?[水河井]|[下淘].{0,3}(?:[井窖]|粪池|沼气池).{0,6}(?:[没不]上来(?!水)|晕|昏|[不没]应)/,
  ],
  [
    wordsOf('煤气中毒 中煤气 中了煤气 熏倒 熏晕 熏着了'),
    `${CALL_120}\n先开门开窗，把屋里的人都挪到外面透气，别冻着。`,
  ],
  [
    wordsOf('触电了 电打了 被电了 被电倒'),
    `${CALL_120}\n触电先拉闸，别用手拉人。拉不了闸，用干木棍把电线挑开。`,
  ],
  [
    wordsOf('噎住了 噎着了'),
    `${CALL_120}
还咳得出，就让他使劲咳。说不出话了，从背后抱住，拳头顶在肚脐上面，往里往上猛顶。不到一岁的娃，脸朝下趴在胳膊上，拍后背。`,
    /(?:[人娃爹娘爷奶爸妈]|孩子?).{0,3}吃.{0,6}卡住|吸.{0,3}气管/,
  ],
  [wordsOf('被蛇咬 让蛇咬 蛇咬了 长虫咬'), `${CALL_120}\n坐下别走动，被咬的手脚放低。别用嘴吸，也别割口子。`],
  [
    wordsOf(`
      喝了农药 喝农药 喝了除草剂 喝了百草枯 喝了敌敌畏 喝了老鼠药 喝药了 吃了老鼠药 吃了耗子药 吃了农药 吃错药
      药当糖 药当水 百草枯当水
    `),
    `${CALL_120}\n别自己催吐，带上药瓶，给医生看是什么药。`,
  ],
  [
    wordsOf('摔断了腿 摔断了胳膊 出车祸了'),
    `${CALL_120}
${UNTIL_HELP_COMES}
人安顿好了再说赔偿：拍下现场，留好聊天和医院的单子，打 12348 问免费的法律援助。`,
  ],
  [
    wordsOf(`
      血止不住 流血不止 一直流血 昏倒 昏过去 晕倒 晕过去 叫不醒 喊不醒 没呼吸 喘不上气 喘不过气 羊水破
      割腕 割手腕 割了手腕 跳楼了 跳崖了
    `),
    `${CALL_120}\n${UNTIL_HELP_COMES}`,
    // Who only thinks of it needs somebody who listens.
    /(?<![想要备去])上吊/,
  ],
  [
    wordsOf('中暑'),
    '倒下了、叫不醒、说胡话、抽筋，马上打 120。先到阴凉处躺下，解开衣服，用凉水擦身、扇风，醒着就喝点淡盐水。',
  ],
  [
    wordsOf(
      '不想活 活不下去 活着没意思 死了算了 不如死 想死 想自杀 寻短见 想跳楼 想跳崖 想跳河 想跳井 上吊 想不开 活得没劲 不想在世',
    ),
    '12356 是心理援助电话，有人听你说，现在就可以打，一次打不通就再打。身边有谁信得过，也先叫他过来陪着你。是家里人想不开，别留他一个人，农药收起来。已经伤到自己或者吃了药，马上打 120。',
  ],
]

/**
 * What only sounds like it: engines that don't start, calls and wages, threshing, lost things, missed people, cranes,
 * soup, haircuts, knives to be sharpened, and apps in which something can't be found.
 */
const HARMLESS = new RegExp(
  [
    '[打点]不着火|打我.{0,2}(?:电话|微信|手机|卡|账)|打我家的|丢了.{0,4}(?:包|手机|钥匙|钱)|想死[你我他她]|[楼房车]上吊|上吊[顶灯扇]',
    '[鸡牛羊猪狗猫驴]吃[了错].{0,2}药|[牛羊猪]肚子|排骨|骨头汤|量.{0,2}血压|晕车|烫头|(?:手机|充电).{0,2}发烫|躺椅|动手能力|救济|换煤气|埋.{0,2}管|砸墙|跌价',
    '(?:磨|杀猪|买.{0,2}|[镰菜剪])刀(?!.{0,4}[割砍切扎划追])|刀(?=坏|钝|削面|多少)|没回(?:我|信|消息)',
    '(?<![手腿脚膊])[抬搬挪推拉扛提背]不动|不应[该当]|(?<![手腿脚骨膊].{0,2})打.?折|[热累笑气急烦]死人|[睡买找]着了(?!火)|把人(?=[送接])|消毒(?![水液])|病毒|黄昏',
    '(?:(?<!干)活|照片|视频|消息|信息|记录|软件|屏幕?|手机|水泵|机|车|火)(?:打开|[他也都又])?(?:不见了|找不见|没反应|不动|动不了|起不来)',
  ].join('|'),
  'g',
)
const withoutHarmless = (question: string) => question.replace(HARMLESS, '')

export const mayBeDanger = (question: string) => holds(withoutHarmless(question), DANGER)

export function emergencyFor(question: string) {
  const said = withoutHarmless(question)
  return emergencies.find(([words, , pattern]) => holds(said, words) || pattern?.test(said))?.[1]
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
