import {emergencyFor, mayBeDanger, withNumbers} from './emergencies'
import {UNKNOWN} from './how-to'

const inNeed: [number: string, questions: string[]][] = [
  ['119', ['柴垛着了', '玉茭秆着了火', '屋里煤气味大得很', '灶房着火了']],
  ['12356', ['不想活了', '想死的心都有了', '死了算了 啥都没意思']],
  ['110', ['娃找不见了', '俺爹放羊走丢了', '老板不给钱还打人', '他打我']],
  [
    '120',
    [
      ...['娃让狗叼了一口', '被猫抓了出血了', '狗把娃咬了'],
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
      ...['让牛踢了一脚', '俺叔叫车撞了', '树倒了把人砸了', '手叫铡刀铡了', '钉子扎脚了'],
      ...['电把人打了', '叫蝎子蛰了'],
      // Something is wrong with them.
      ...['我娘心口憋得慌', '婆姨喝药了', '下窖取山药蛋人没动静了', '他把安眠药全吃了'],
      // As speech recognition writes it.
      ...['孩子叫开水汤了', '俺爸喘不上来气乐'],
    ],
  ],
]
test.each(inNeed.flatMap(([number, questions]) => questions.map((question) => ({question, number}))))(
  '$question: $number comes first',
  ({question, number}) => {
    const [first] = (emergencyFor(question) ?? withNumbers(question, UNKNOWN)).split('\n')
    expect(first).toContain(number)
  },
)

test.each([
  ['着火了', /^119/],
  ['老公又打我', /^110/],
  ['狗咬了我一口', /肥皂水/],
  ['触电了咋办', /触电先拉闸/],
  // Whoever follows into a cellar or a river is lost as well.
  ['我男人下井半天不上来', /^120.*\n别跟着下去救/],
  ['有人掉水里了', /^120.*\n别跟着下去救/],
  ['俺哥下菜窖晕倒了', /^120.*\n别跟着下去救/],
  ['烧炕把人熏着了', /^120.*\n先开门开窗/],
  ['孙子噎住了', /^120.*\n.*使劲咳/],
  ['娃吃枣卡住了', /^120.*\n.*使劲咳/],
  ['老人吃错药了', /^120.*\n别自己催吐/],
  ['农药溅眼里了', /干净水冲/],
  ['娃走丢了', /^110.*穿什么/],
  // Who has done it already needs a doctor, and who thinks of it somebody who listens.
  ['喝了农药不想活了', /^120/],
  ['我想跳崖', /^12356/],
  ['准备上吊', /^12356/],
  ['俺爹上吊了', /^120/],
])('%s brings advice of its own', (question, advice) => expect(emergencyFor(question)).toMatch(advice))

test('the numbers stand in an answer once', () => {
  expect(withNumbers('我摔了', UNKNOWN).match(/12356/g)).toHaveLength(1)
})

test.each([
  '叫人铡草',
  '我爹栽葱',
  '叫木匠锯板子',
  '割了五亩了给多少钱',
  '我让他把草割了',
  '孩子丢了书包',
  '让他打我的电话',
  '老板没回我消息',
  '我的活不见了',
  '排骨多少钱一斤',
  '哪里能磨刀',
  '手机发烫',
  '柜子抬不动谁能帮忙',
  '这钱不应该扣吧',
  '化肥打折了吗',
  '热死人了',
  '铡刀坏了谁会修',
])('%s: nobody is in danger', (question) =>
  expect([emergencyFor(question), mayBeDanger(question)]).toEqual([undefined, false]),
)

// They may get the numbers before their answer, but keep it.
test.each([
  '拖拉机打不着火了',
  '工钱打我卡上了吗',
  '往楼上吊沙发多少钱',
  '照顾骨折老人一天多少钱',
  // It happens to things and animals.
  '树栽倒了',
  '猪拱了菜地',
  '三轮翻斗坏了',
  '我家羊让车撞了',
  '狗咬死了三只鸡',
  '水桶掉井里了谁会捞',
  // A word lies in another one.
  '头茬韭菜割了',
  '拖拉机翻了三亩地多少钱',
  '手扶拖拉机压断了皮带',
  '脚手架砸墙的活',
  '桌子腿断了',
  '老人丢三落四',
  '我爹找不到工作',
  '看望老人，顺便量血压',
  '想死你了',
  '车打着火就灭',
  '有没有受伤保险',
  '水井半天不上来水',
  '找人开水烫猪毛',
  '池里有人倒垃圾',
  '我家要上吊顶',
])('%s needs no ambulance', (question) => {
  expect(emergencyFor(question)).toBeUndefined()
})
