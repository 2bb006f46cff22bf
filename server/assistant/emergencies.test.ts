import {emergencyFor} from './emergencies'

const inNeed: [answer: RegExp, questions: string[]][] = [
  [/^119/, ['柴垛着了', '玉茭秆着了火', '屋里煤气味大得很']],
  [/^12356/, ['不想活了', '想死的心都有了']],
  [/^110/, ['娃找不见了', '俺爹放羊走丢了', '老板不给钱还打人']],
  [/狂犬疫苗/, ['娃让狗叼了一口', '被猫抓了出血了', '狗把娃咬了']],
  [
    /^120/,
    [
      // Somebody falls.
      ...[
        '我爹从梯子上栽下来了',
        '俺娘一头栽地上了',
        '看手机掉沟里了',
        '喂牛摔断了腿',
        '三轮翻沟里了',
        '割草摔着了',
      ],
      // Something hurts them.
      ...['让牛踢了一脚', '俺叔叫车撞了', '树倒了把人砸了', '手叫铡刀铡了', '手不小心割了', '钉子扎脚了'],
      ...['电把人打了', '叫蝎子蛰了'],
      // Something is wrong with them.
      ...['我娘心口憋得慌', '婆姨喝药了', '下窖取山药蛋人没动静了'],
    ],
  ],
]
test.each(inNeed.flatMap(([answer, questions]) => questions.map((question) => ({question, answer}))))(
  '$question',
  ({question, answer}) => expect(emergencyFor(question)).toMatch(answer),
)

test.each([
  // People ask for work.
  '叫人铡草',
  '我爹栽葱',
  '叫木匠锯板子',
  '割了五亩了给多少钱',
  '我让他把草割了',
  '拖拉机翻了三亩地多少钱',
  // It happens to things and animals.
  '树栽倒了',
  '猪拱了菜地',
  '三轮翻斗坏了',
  '我家羊让车撞了',
  '狗咬死了三只鸡',
  '水桶掉井里了谁会捞',
  '孩子丢了书包',
  // A word lies in another one.
  '头茬韭菜割了',
  '手扶拖拉机压断了皮带',
  '脚手架砸墙的活',
  '桌子腿断了',
  '老人丢三落四',
  '我爹找不到工作',
  '看望老人，顺便量血压',
  '想死你了',
  '车打着火就灭',
  '有没有受伤保险',
])('%s needs no ambulance', (question) => {
  expect(emergencyFor(question)).toBeUndefined()
})
