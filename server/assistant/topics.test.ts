/*
 * Checks which topic a question gets, first on its own and then beside a task.
 */
import {topicOf} from './topics'

test.each([
  ['帮我推荐助农任务', 'campaigns'],
  ['割一亩玉米多少钱', 'prices'],
  ['掰玉茭一天给几块', 'prices'],
  ['离我最近的活是哪个', 'work'],
  ['附近谁家要收玉米', 'who hires'],
  ['谁家要小狗', undefined],
  ['有没有人会修电视', 'who helps'],
  ['明天有啥能干的', 'work'],
  ['找个洗碗的活', 'work'],
  ['跑腿的活有吗', 'work'],
  ['哪里有活干', 'work'],
  ['西寨乡招工不', 'work'],
  ['干完活咋点完成', undefined],
  ['有没有会盘炕的', 'who helps'],
  ['瓦工一天多少', 'prices'],
  ['有没有适合老人干的活', undefined],
  ['签合同要注意什么', 'contracts'],
  ['明天天气怎么样', undefined],
])('%s: %s', (question, topic) => expect(topicOf(question)).toBe(topic))

// 附近 and, beside a task, 合同 keep a question from counting as one about this job, so those rows
// reach the general topics.
test.each([
  ['在哪里', 'this job'],
  ['一共多少钱', 'prices'],
  ['院里有狗没', 'unwritten'],
  ['附近还有什么小活', 'work'],
  ['合同怎么签', 'contracts'],
])('beside a task, %s: %s', (question, topic) => expect(topicOf(question, 'task')).toBe(topic))
