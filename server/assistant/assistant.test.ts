import {
  analyzeAssistItem,
  chatAssist,
  fetchAssistChatHistory,
  importAssistChatHistory,
  translateChatText,
  uploadAssistAttachment,
} from '@/api/assistant'
import {createContract} from '@/api/contracts'
import {claimHometownTask, fetchHometownCampaigns} from '@/api/hometown'
import {createTask} from '@/api/tasks'
import {actAs, useLocalServer} from '@/server/test-device/app'
import {documentFile, writeFile} from '@/server/test-device/files'

useLocalServer()

const draft = {
  title: '',
  content: '把河滩五亩玉米收了，装车拉到晒场，地头能进大车',
  location: '大寨镇·金石坡村',
  phone: '',
  amount: '85',
  amountUnit: 'mu' as const,
  schedule: '后天早上',
  people: '',
  template: 'farm' as const,
}
const ask = async (text: string, context?: Parameters<typeof chatAssist>[1]) =>
  (await chatAssist([{role: 'user', text}], context)).reply

test.each([
  ['task', {}, 'low', '每亩 85 元'],
  ['contract', {}, 'medium', '验收没有具体标准'],
  ['contract', {amount: '0', schedule: ''}, 'high', '没有写明报酬'],
  ['task', {content: '在家就能做的手工活，先交押金三百元领材料'}, 'high', '先别转账'],
] as const)('the review of a %s with %j is %s', async (kind, change, level, text) => {
  await actAs('demo1')
  const item = await (kind === 'task' ? createTask : createContract)({...draft, ...change})
  await actAs('demo3')
  const {points, questions, ...review} = await analyzeAssistItem(kind, item)
  expect(review.level).toBe(level)
  expect(points.map((point) => point.text).join()).toContain(text)
  expect(questions.length).toBeGreaterThan(1)
})

test('each quick question is answered from what the village has', async () => {
  await actAs('demo1')
  const title = '金石坡收玉米，要个会开机子的'
  const item = await createTask({...draft, title})
  expect(await ask('附近有什么小活')).not.toContain(title)

  await actAs('demo3')
  expect(await ask('附近有什么小活')).toMatch(new RegExp(`${title}」，每亩 85 元，.*就在你家附近`))
  expect(await ask('收割一亩大概多少钱')).toMatch(/一亩大概 \d+ 到 \d+ 元/)
  expect(await ask('签合约要注意什么')).toContain('验收')
  expect(await ask('这个活怎么样', {kind: 'task', item})).toContain(`「${title}」：每亩 85 元`)

  const campaign = (await fetchHometownCampaigns()).find(({available}) => available > 1)
  const held = await claimHometownTask(campaign?.id ?? '')
  const campaigns = await ask('帮我推荐助农任务')
  expect(campaigns).toContain(`还有一条「${held.title}」没交`)
  expect(campaigns).toContain(campaign?.title)
})

test('a conversation is kept for its user, with what was attached', async () => {
  await actAs('demo2')
  writeFile(documentFile('field.jpg'), 'a picture')
  const photo = {id: 'a', type: 'image' as const, uri: documentFile('field.jpg'), name: 'field.jpg'}
  const sent = await uploadAssistAttachment(photo)
  const turn = await chatAssist([{role: 'user', text: '看图'}], undefined, 'task-1', [sent], '')
  expect(turn.userMessage).toMatchObject({role: 'user', text: '', attachments: [sent]})
  expect(turn.reply).toContain('打几个字告诉我')

  const kept = [turn.userMessage, turn.assistantMessage]
  expect(await fetchAssistChatHistory('task-1')).toEqual(kept)
  expect(await importAssistChatHistory('task-1', kept)).toEqual(kept)
  expect(await importAssistChatHistory('task-2', kept)).toMatchObject([{text: ''}, {text: turn.reply}])
  await actAs('demo3')
  expect(await fetchAssistChatHistory('task-1')).toEqual([])
})

test('a translation that nobody can make is no success', async () => {
  await actAs('demo1')
  await expect(translateChatText('明天见', '英文', '明天')).rejects.toMatchObject({
    message: '这里还没有接入翻译服务，暂时不能翻译。',
  })
  expect(await fetchAssistChatHistory('__')).toEqual([])
})
