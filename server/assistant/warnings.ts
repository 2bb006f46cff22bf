import {emergencyFor} from './emergencies'

/** Somebody wants money or secrets in advance, or has got them already. */
const DANGER =
  /押金|保证金|先垫|垫.{0,3}(?:钱|付|资|款|费)|[转交付]了?.{0,3}定金|定金.*(?:联系不上|跑了|拉黑|没影)|转账|转钱|打钱|验证码|被骗|骗子|骗了|诈骗|刷[单流]|返[利现佣钱]|一单返|扫码进群|收款再|[让叫要得说].{0,4}先买(?!票)|中奖|兑奖|(?:先|提前)[交付给转].{0,6}(?:钱|费|元|块)|(?:培训|报名|材料(?!费(?:谁|[另怎咋]|.{0,3}多少))|中介|认证|(?<!提现.{0,2})手续|激活)费|(?:要(?!带)|问|给|发).{0,4}(?:银行卡|身份证|密码)|(?:银行卡|身份证|密码).{0,3}(?:要走|拿走|给了|告诉)/

/** Somebody waits for a code of the app's own. */
const MISSES_CODE = /收不到|没收到|没有收到/

export const warningFor = (question: string) =>
  emergencyFor(question) ??
  (DANGER.test(question) && !MISSES_CODE.test(question)
    ? `先别转账，验证码、密码和银行卡号也别告诉对方。干活是别人给你钱，不该先让你交钱。
已经转了的，留好聊天和转账记录，马上打 110 报警，也可以打反诈热线 96110。`
    : undefined)
