/*
 * Runs notices through workInText and reviewWork together, to see which wording counts as money in
 * advance and which facts are found.
 */
import {workInText} from './offered-work'
import {reviewWork} from './work-review'

const review = (text: string) => reviewWork(workInText(text, ''), false)

test.each([
  '先交报名费三百元，干满十天退还',
  '进场先交300元服装钱',
  '中介费五百元，上班后从工资里退',
  '给商品点好评，每单返利百分之五',
  '只要先买种苗三千元，半年回本',
])('%s: that is money in advance', (text) => {
  expect(review(text).points).toContainEqual(expect.objectContaining({tone: 'bad'}))
})

test('what stands at the end of a long contract is read, too, and across its lines', () => {
  // The repeats add 1200 characters, more than the 1000 that polish gets, and the line break
  // splits 保证金. The warning depends on workInText keeping the full text and taking out whitespace.
  const text = `甲方负责材料。${'乙方按图施工，注意安全。'.repeat(100)}乙方交保\n证金两千元`
  expect(review(text).points).toContainEqual(expect.objectContaining({tone: 'bad'}))
})

test.each([
  '当天结清，不收任何押金',
  '不收报名费、培训费、押金',
  '不用先交任何费用，工具我们准备',
  '上班前先买保险，保险钱由院里出',
  '甲方先付一千元，验收合格付清',
  '先交货后付钱',
  '工资发到银行卡',
])('%s: that is honest', (text) => {
  expect(review(text).points).not.toContainEqual(expect.objectContaining({tone: 'bad'}))
})

test('what a notice says is not called missing', () => {
  const {points} = review('招保安，月薪五千元\n地点：太原市小店区')
  expect(points.map(({text}) => text)).toEqual(
    expect.arrayContaining(['报酬写明了：每月 5000 元。', '地点写明了：太原市小店区。']),
  )
})
