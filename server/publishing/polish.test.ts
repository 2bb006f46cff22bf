import {polish} from './polish'

test.each([
  [
    '明天上午帮我把两百斤玉米送到村口，给五十块钱',
    '把两百斤玉米送到村口 | 明天上午 |  | 昔阳县 · 大寨镇 · 金石坡村 · 村口 | 50 total',
  ],
  [
    '五亩苹果树要剪枝，明天开始找三个人干两天，每人每天一百六十元，在北岩村。',
    '五亩苹果树要剪枝 | 明天开始，2 天 | 3 人，5 亩 | 昔阳县 · 皋落镇 · 北岩村 | 160 person_day',
  ],
  ['找两个人后天收玉米\n一天二百五\n李家村东头', '收玉米 | 后天，1 天 | 2 人 | 李家村东头 | 250 person_day'],
  [
    '找两个人抬石头，干三天，每人六百，在大寨',
    '抬石头 | 3 天 | 2 人 | 昔阳县 · 大寨镇 · 大寨村 | 1200 total',
  ],
  ['后天找人割五亩麦子，每亩八十五', '割五亩麦子 | 后天 | 5 亩 |  | 85 mu'],
  ['帮我看两天羊，每天一百二', '看羊 | 2 天 | 2 天 |  | 120 day'],
  ['下周三晚上六点到九点看店，时薪 20 元起', '看店 | 下周三晚上六点到九点 |  |  | 20 hour'],
  ['从三月一日起租三年地，每年租金八百元', '租地 | 三月一日起，3 年 |  |  | 2400 total'],
  // What may be something else is left open: tiles, a range, what the meat costs, how long somebody has had a trade.
  ['搬二百块瓦上房顶', '搬二百块瓦上房顶 |  |  |  |'],
  ['在山上浇四十亩地', '山上浇四十亩地 |  | 40 亩 |  |'],
  ['打扫院墙外面，给两三百块', '打扫院墙外面 |  |  |  |'],
  ['捎五十块钱的肉，给十块', '捎五十块钱的肉 |  |  |  | 10 total'],
  ['上门修三轮车，二十年手艺', '上门修三轮车 |  |  |  |'],
  ['我一个人抬不动柜子', '我一个人抬不动柜子 |  |  |  |'],
  // Neither a deposit nor the end of a longer number is what the work is paid or takes.
  ['押金1200块，帮我收玉米', '收玉米 |  |  |  |'],
  ['每12天帮我浇一次菜', '每12天帮我浇一次菜 |  |  |  |'],
])('%s', (text, found) => {
  const {title, schedule, people, location, amount, amountUnit} = polish(text, '昔阳县·大寨镇·金石坡村')
  expect([title, schedule, people, location, `${amount} ${amountUnit}`].join(' | ').trim()).toBe(found)
})

test('the text keeps its words, but neither the phone number nor the pauses', () => {
  expect(polish('嗯，修水管\n今天来\n电话：138 0000 0001')).toMatchObject({
    content: '修水管，今天来。',
    optimized: true,
  })
  expect(polish('13800000001')).toMatchObject({content: '13800000001', title: '邻里需求', optimized: false})
})

test('a long number holds nobody up', () => {
  const started = performance.now()
  for (const number of ['7', '3.5', '三', '1一'].map((digits) => digits.repeat(300)))
    polish(`帮忙取快递，付款单号${number}`)
  expect(performance.now() - started).toBeLessThan(2000)
})
