import {numbered} from './wording'

/** Somebody wants money or secrets in advance, or has got them already. */
const DANGER =
  /押金|保证金|转账|转钱|打钱|验证码|被骗|骗子|骗了|诈骗|刷单|中奖|兑奖|(?:先|提前)(?:交|付|给).{0,6}(?:钱|费|元|块)|(?:培训|报名|材料|中介)费|(?:要|问|给|发).{0,4}(?:银行卡|身份证|密码)/

/** Somebody waits for a code of the app's own. */
const MISSES_CODE = /收不到|没收到|没有收到/

export const warningFor = (question: string) =>
  DANGER.test(question) && !MISSES_CODE.test(question)
    ? `先别转账，验证码、密码和银行卡号也别告诉对方。干活是别人给你钱，不该先让你交钱。
已经转了的，留好聊天和转账记录，马上打 110 报警，也可以打反诈热线 96110。`
    : undefined

/** How things are done in this app, by the words that people use for them. */
const guides: [words: RegExp, answer: string][] = [
  [
    /不给钱|不给工钱|不结[账钱]|拖欠|欠.{0,4}(?:钱|薪)|赖账/,
    '先把聊天、照片和说好的价钱留好，再在应用里催一次。还是不给，可以打 12333 问欠薪怎么办，或者打 12348 问免费的法律援助。',
  ],
  [/工钱.*结|怎么结[账钱]/, '每个活的结法不一样。接之前在聊天里问清楚：一共多少元，哪天给，是不是干完就结。'],
  [
    /提现|取钱|钱.*取出|到账/,
    '在“我的”里点“钱包”，选“提现”，填好金额再点“申请提现”。审核完成后，钱包流水会更新。',
  ],
  [/充值/, '在“我的”里点“钱包”，选“充值”，填好金额再点“确认充值”。'],
  [/退款|退钱|退定金/, '打开那次预约，点“申请退款”，写清原因和金额。服务方答复以后，那里会显示进度。'],
  [/预约|约.*师傅/, '打开想约的服务，点项目旁边的“预约”，选好时间，再点“确认预约”。服务方接受以后才算约好。'],
  [
    /我.{0,3}(?:接|发布|做|干).{0,2}的.*(?:活|任务|合约)/,
    '点底部的“我的”，再点“履约记录”，你发布和接下的活都在那里。',
  ],
  [
    /发布|发(?:个|一个)?(?:任务|活|合约|服务)|招人/,
    '点底部的“发布”，说或写清楚做什么、在哪里、给多少钱，照着提示一步步提交。',
  ],
  [/接(?:单|活|任务|合约|这个)|报名/, '在首页点开想做的活，先问清楚，再点“确认接单”。'],
  [/联系|私信|聊天/, '打开对方发布的活，点“联系”，就能在应用里发消息。'],
  [/资料|头像|昵称|名字|改.*村/, '在设置页点顶部的资料卡，改好以后保存。'],
  [/反馈|投诉|客服|人工/, '在设置里打开“帮助与反馈”，写下遇到的问题发给我们。'],
]
const ASKS_HOW = /怎么(?!样|回事)|如何|咋(?!样)|在哪|哪里|哪儿|多久|什么时候|步骤|教我|投诉|客服|人工/

/** Undoing something is not done the way in which it was begun. */
const UNDOES = /取消|删|撤|不想/

export const guideFor = (question: string) =>
  ASKS_HOW.test(question) && !UNDOES.test(question)
    ? guides.find(([words]) => words.test(question))?.[1]
    : undefined

/** What a language model may tell about the app. */
export const allGuides = guides.map(([, answer]) => answer).join('\n')

export const contractAdvice = `签合约前，先把这几件事谈定、写下来：
${numbered([
  '金额：一共多少元，分几次给，尾款哪天结。',
  '数量：几亩、几间、几趟，多出来的怎么算。',
  '时间：哪天开工，哪天完工，下雨耽误了怎么办。',
  '验收：做到什么样算合格，谁来看。',
  '要你先交押金、培训费的，不要转账。',
])}
打开一份合约点“AI 帮我看”，我可以照着它一条一条看。`

export const UNKNOWN = `这个我答不上来。
我知道的是：社区里有什么小活和合约，类似的活给多少元，谁会什么手艺，还有这个应用怎么用。`

const pleasantries: [words: RegExp, answer: string][] = [
  [/^(?:谢谢|多谢|感谢|好的|好嘞|明白|收到|知道了|嗯)/, '不客气。有拿不准的活或合约，随时来问我。'],
  [/^(?:你好|您好|在吗|在不在|喂)[^一-龥]*$/, '你好。想找活、问价格，还是有拿不准的合约？直接问我就行。'],
  [
    /你(?:是谁|会什么|能(?:干|做|帮).*什么|会干什么)|(?:软件|应用).*怎么用/,
    '我是Wenlo。我能找离家近的小活，说说类似的活给多少元，看任务和合约有没有没写清的地方，挑还有名额的助农任务。',
  ],
  [/^(?!.*怎么).*(?:不想看|不用了|不要了|别再|不看了|算了)/, '好的。想看的时候再来问我。'],
]
/** In the conversation about a job. */
export const NOT_WRITTEN = '里面没有写这个，我答不上来。打开这个活点“联系”，可以直接问发布人。'

export const smallTalk = (question: string) => pleasantries.find(([words]) => words.test(question))?.[1]
