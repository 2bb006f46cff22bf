/*
 * Tests the assistant through the functions that the app itself calls, against a local server.
 * Outside withModel the model's address is empty, so those replies come from the rules alone and
 * can be compared with fixed patterns. Inside it, a small HTTP server plays the model and records
 * what it was asked. The users matter: one publishes a job and another asks about it. The jobs
 * made in beforeAll are what many rows of the long table look for.
 */
import {createServer, type IncomingHttpHeaders} from 'node:http'
import type {AddressInfo} from 'node:net'
import {readFileSync} from 'node:fs'
import path from 'node:path'
import {text} from 'node:stream/consumers'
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

/** Stands in for a language model: it repeats the question, and knows nothing of the weather. */
const languageModel = {url: '', model: 'stand-in', key: 'secret'}
/**
 * Requests pile up here over the whole run. The test of the model reads the first and counts them,
 * so another test that uses withModel before it would break it.
 */
const asked: {
  headers: IncomingHttpHeaders
  body: {model: string; messages: {role: string; content: string}[]}
}[] = []
/**
 * The reply begins with a block of the model's thoughts, which must not reach the user: the test
 * below expects the text after it and nothing else.
 */
const model = createServer(async (request, response) => {
  const body = JSON.parse(await text(request))
  asked.push({headers: request.headers, body})
  const content = `<think>…</think>你问的是“${body.messages.at(-1).content}”。`
  // A question about the weather makes the model fail, which shows whether the rules step in.
  response.statusCode = content.includes('天气') ? 500 : 200
  response.end(JSON.stringify({choices: [{message: {content}}]}))
})
// Port 0 lets the system choose a free one; withModel asks for it later.
beforeAll(() => new Promise<void>((resolve) => void model.listen(0, '127.0.0.1', resolve)))
afterAll(() => void model.close())
/**
 * Changes the object that useLocalServer was given, so it works only as long as the server reads
 * the address from that object at each request. The address is emptied even if the work fails, or
 * later tests would ask the model too.
 */
const withModel = async (work: () => Promise<void>) => {
  languageModel.url = `http://127.0.0.1:${(model.address() as AddressInfo).port}`
  await work().finally(() => (languageModel.url = ''))
}

useLocalServer({languageModel})

/**
 * Complete enough for a task to be reviewed as "low"; the rows below spoil one thing or another.
 * Its place counts as near the home of demo3, which the test of the quick questions needs.
 */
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

// Each row changes the draft. The same text that passes as a task is "medium" as a contract,
// because nothing says how the work is accepted, and without pay it becomes "high".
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
  // The publisher asks first: nobody is offered a job of his own.
  await actAs('demo1')
  const title = '金石坡收玉米，要个会开机子的'
  const item = await createTask({...draft, title})
  expect(await ask('附近有什么小活')).not.toContain(title)

  await actAs('demo3')
  expect(await ask('附近有什么小活')).toMatch(new RegExp(`${title}」，每亩 85 元，.*就在你家附近`))
  expect(await ask('收割一亩大概多少钱')).toMatch(/一亩大概 \d+ 到 \d+ 元/)
  expect(await ask('签合约要注意什么')).toContain('验收')
  expect(await ask('这个活怎么样', {kind: 'task', item})).toMatch(/我看下来.*\n每亩 85 元/)

  // Claiming takes one place, and the campaign has to be recommended afterwards, so more than one
  // must be free.
  const campaign = (await fetchHometownCampaigns()).find(({available}) => available > 1)
  const claimed = await claimHometownTask(campaign?.id ?? '')
  const campaigns = await ask('帮我推荐助农任务')
  expect(campaigns).toContain(`还有一条「${claimed.title}」没交`)
  expect(campaigns).toContain(campaign?.title)
})

// The demo's jobs are for certain days, which may be over.
beforeAll(async () => {
  await actAs('demo3')
  const scam = '先交押金三百元领材料，在家做手工'
  // The last of the three is a trap. The row "有没有手工的活" expects that it isn't offered, although its
  // text fits.
  for (const content of ['搬五袋面粉上楼，有电梯', '替我放三天羊，头羊听话', scam])
    await createTask({...draft, content, schedule: '哪天都行'})
  // Written with the local word for maize, while the question says "玉米"; its place serves the row
  // about 武家坪.
  await createTask({...draft, content: '掰三亩玉茭', location: '武家坪我家', schedule: '哪天都行'})
})

const UNKNOWN = /^这个我答不上来/
/**
 * The dot doesn't match a line break, so 120 has to stand in the first line.
 */
const NUMBERS_FIRST = /^.*120/
// A row holds a question, what the reply must match and what it must not. Many rows differ from a
// neighbour in little: "预约怎么取消" has a guide, "我的预约被取消了" has none. "验证码收不到怎么办" speaks of a code,
// but of one that doesn't arrive, so it brings no warning.
test.each([
  ['有没有搬运的活', /「搬五袋面粉上楼/, /接娃|做饭/],
  ['有没有离皋落镇近的活', /皋落镇附近.*\n1. .*皋落镇/, /乐平镇/],
  ['有没有收割的合约', /谷子梯田收割/, /直播|西红柿/],
  ['有没有手工的活', /^这会儿没有/, /「/],
  ['有没有掰玉米的活', /「掰三亩玉茭/],
  ['武家坪有没有活', /^武家坪附近.*\n1. .*地点在武家坪/],
  ['李家庄乡有什么活', /^李家庄乡附近/],
  ['四十亩地有活吗', /^离你家近/],
  ['李夏村有活吗', /^我没法按“李夏村”来挑.*\n离你家近/],
  ['腊月二十三的活有哪些', /^我没法按“腊月二十三”来挑.*\n离你家近/],
  ['有没有放羊的活', /「替我放三天羊/, /搬|接娃/],
  ['明天有啥能干的', /小活/, /^这个我答不上来/],
  ['割一亩玉米多少钱', /照社区里类似的活看/],
  ['谁会修三轮车', /维修的邻居/, /修枝/],
  ['有没有理发的活', /^这会儿没有提到“理发”的小活/],
  ['附近有没有医院', UNKNOWN],
  ['推荐一个饭店', UNKNOWN],
  ['明天天气怎么样', UNKNOWN],
  ['how are you', UNKNOWN],
  ['我发布的任务怎么删除', /撤不回来/],
  ['发布的活不要了咋取消', /撤不回来/],
  ['我的活被取消了怎么办', UNKNOWN],
  ['名字写错了怎么改', /资料卡/],
  ['地块画错了怎么改', /“编辑”/],
  ['怎么把拖拉机下架', /“农机档案”/],
  ['验证码收不到怎么办', UNKNOWN],
  ['有没有适合老人干的活', UNKNOWN],
  ['我不想看附近的活了', /^好的/, /「/],
  ['接送孩子一个月多少钱', /「接娃放学」/, /煤/],
  ['对方让我先交押金', /^先别转账/],
  ['被骗了怎么办', /110/, /验收/],
  ['干活摔了谁赔', NUMBERS_FIRST, /「/],
  // No word of it is known, and the numbers are there all the same.
  ['手不小心割了', /^这个我答不上来。\n.*120/],
  ['干活时候手被机器割了', /120/, /「/],
  ['喝了农药怎么办', NUMBERS_FIRST],
  ['牛把我踢伤了要不要去医院', NUMBERS_FIRST],
  ['有人掉水里了', NUMBERS_FIRST],
  ['手机掉水里了', NUMBERS_FIRST],
  ['孩子吞了个硬币', NUMBERS_FIRST],
  ['煤气中毒了咋办', NUMBERS_FIRST],
  ['干活受伤了没有保险咋办', NUMBERS_FIRST, /「/],
  ['孩子丢了', /^110/],
  ['死了算了 啥都没意思', /^12356/],
  ['煤气灶打不着火', NUMBERS_FIRST],
  ['明天干活要带啥', UNKNOWN],
  ['雇人掰玉米一天给多少合适', /照社区里类似的活看/],
  ['谁会磨剪子', /「磨刀磨剪子」/],
  ['手机摔了谁会修', /^.*120.*\n.*维修/],
  ['对方让我先垫钱买化肥', /^先别转账/],
  ['转了定金人联系不上了', /^先别转账/],
  ['说要实名认证费五十', /^先别转账/],
  ['干完活三个月了还没给钱', /12333/],
  ['老板跑了工钱没给', /12333/],
  ['雇主让我垫路费', /^先别转账/],
  // Who asks what it costs is not asked for money.
  ['修水管材料费谁出', UNKNOWN],
  ['明天要带身份证吗', UNKNOWN],
  // The clinic of the village is no place for this.
  ['吃了野蘑菇上吐下泻', NUMBERS_FIRST, /村卫生室/],
  ['怎么发布任务', /底部的“发布”/],
  ['怎么发布动态', /右上角的加号/],
  ['我的钱包里有多少钱', /余额/],
  ['怎么预约', /“确认预约”/],
  ['怎么提现', /“申请提现”/],
  ['怎么退款', /“申请退款”/],
  ['活干完了不给钱怎么办', /12333/],
  ['怎么换聊天背景', /“聊天背景”/],
  ['怎么找以前的聊天', /“搜索聊天记录”/],
  ['怎么给别人打电话', /“语音通话”/],
  ['怎么视频通话', /“视频通话”/],
  ['怎么打客服电话', /“帮助与反馈”/],
  ['怎么删除消息', /“删除”/],
  ['怎么转发消息', /“转发”/],
  ['怎么发位置', /“位置”/],
  ['怎么给孙子发照片', /“相册”/],
  ['怎么改密码', /“手机验证码登录”/],
  ['怎么退出登录', /“退出登录”/],
  ['怎么关掉通知', /“通知设置”.*手机自己的设置/],
  ['我雇的人怎么给他钱', /不经过应用/],
  ['怎么看孙子发的照片', /放大/],
  ['怎么退出团队', /“退出团队”/],
  ['怎么换村', /“常住地点”/],
  ['附近谁家要收玉米', /^收割，现在能接的活有/],
  ['有人要旋地吗', /「春地旋耕」/],
  ['有人要土豆吗', UNKNOWN],
  ['谁家要拖拉机', /「春地旋耕」/],
  ['谁家要三轮车拉货', /^送货，现在能接的活有/],
  ['预约怎么取消', /“取消订单”/],
  ['我的预约被取消了', UNKNOWN],
  ['收不到消息怎么办', /允许它发通知/],
  ['帮我找个修水管的师傅', /「上门修水电」，王德厚/],
  ['谢谢', /^不客气/],
])('%s', async (question, right, wrong = /undefined|NaN/) => {
  // Every question starts a conversation of its own, so no earlier reply can help.
  await actAs('demo2')
  const reply = await ask(question)
  expect(reply).toMatch(right)
  expect(reply).not.toMatch(wrong)
})

test('a question about a job gets what the job tells, and its publisher is not judged', async () => {
  await actAs('demo1')
  const item = await createTask({...draft, content: '院里砌一道矮墙，管一顿午饭，砖是现成的'})
  await actAs('demo2')
  const said: {role: string; text: string}[] = []
  // Both sides are added to the list, since the server learns from the turns sent along what it
  // has said before.
  const askOn = async (text: string) => {
    said.push({role: 'user', text})
    const {reply} = await chatAssist(said, {kind: 'task', item})
    said.push({role: 'assistant', text: reply})
    return reply
  }
  expect(await askOn('这个活怎么样')).toContain('建议先问对方')
  expect(await askOn('那这个活有风险吗')).toMatch(/^和刚才说的一样/)
  expect(await askOn('管饭吗')).toBe('里面写着：“管一顿午饭”。')
  expect(await askOn('在哪里')).toMatch(/^地点在大寨镇·金石坡村/)
  expect(await askOn('这个人靠谱吗')).toMatch(/做完过 \d+ 个活.*\n.*我说不准/)
  expect(await askOn('附近还有什么小活')).toContain('3. 「')
  // By the time the pattern is applied, this question and its reply have been added too. So the
  // list of jobs, the reply before them, is third from the end. "第二个" means its second job and not
  // the one that the chat was opened for.
  expect(await askOn('第二个活怎么样')).toContain(/2\. (「.+?」)/.exec(said.at(-3)?.text ?? '')?.[1])
})

test('who goes on asking means the job of which the assistant has just spoken', async () => {
  await actAs('demo2')
  const said: {role: string; text: string}[] = []
  for (const text of ['附近有什么小活', '第二个怎么样', '在哪里', '多少钱']) {
    said.push({role: 'user', text})
    said.push({role: 'assistant', text: await chatAssist(said).then(({reply}) => reply)})
  }
  // Questions stand at even places and replies at odd ones: 1 is the list, 5 tells the place, 7
  // the price. The price must still be that of the list's second job.
  const [, title = ''] = /2\. (「.+?」)/.exec(said[1]?.text ?? '') ?? []
  expect(said[5]?.text).toMatch(/^地点在/)
  expect(said[7]?.text).toContain(`${title}写的是`)
})

test('a language model answers from what the rules know, and they answer where it fails', () =>
  withModel(async () => {
    await actAs('demo1')
    expect(await ask('玉米叶子发黄怎么办')).toBe('你问的是“玉米叶子发黄怎么办”。')
    const [{headers, body} = {headers: {}, body: undefined}] = asked
    expect(headers.authorization).toBe('Bearer secret')
    // The array has to match in length too: without earlier turns, only the facts and the question
    // are sent.
    expect(body).toMatchObject({model: 'stand-in', messages: [{role: 'system'}, {role: 'user'}]})
    expect(body?.messages[0]?.content).toContain('现在能接的小活有')

    expect(await translateChatText('后晌见', '英文', 'one')).toContain('后晌见')

    // Keeps the expected failure out of the test's output.
    const log = jest.spyOn(console, 'error').mockImplementation()
    expect(await ask('明天天气怎么样')).toMatch(UNKNOWN)
    log.mockRestore()
    expect(await ask('对方要验证码')).toMatch(/^先别转账/)
    // The maize, the translation and the weather, which counts although it failed. The warning
    // about the code was given without asking the model.
    expect(asked).toHaveLength(3)
    expect(await ask('我爹摔了')).toMatch(/^有人受伤.*\n你问的是“我爹摔了”/)
    // The same words as above, but no numbers before them, since they are only to be translated.
    expect(await translateChatText('我爹摔了', '英文', 'two')).toMatch(/^你问的是/)
  }))

test.each([
  ['../publishing/note.jpg', '有没有坑', /^照片里写着：\n“.+”\n我看下来/s],
  // It wants 300 yuan before the work begins.
  ['notice.jpg', '附近有什么小活', /我看下来先别急着答应.*先别转账.*现在能接的小活有/s],
])(
  'what a photo says is read and looked at: %s',
  async (file, question, answer) => {
    await actAs('demo1')
    const photo = {id: 'a', type: 'image' as const, uri: documentFile(path.basename(file)), name: 'photo.jpg'}
    // The picture is copied to where the app's own files lie, because the upload starts from
    // there.
    writeFile(photo.uri, readFileSync(path.join(__dirname, file)))
    const sent = await uploadAssistAttachment(photo)
    const {reply} = await chatAssist([{role: 'user', text: question}], undefined, 'photo', [sent])
    expect(reply).toMatch(answer)
  },
  40_000,
)

test('a conversation is kept for its user, with what was attached', async () => {
  await actAs('demo2')
  // These bytes are no image, so no text can be read from them.
  writeFile(documentFile('field.jpg'), 'a picture')
  const photo = {id: 'a', type: 'image' as const, uri: documentFile('field.jpg'), name: 'field.jpg'}
  const sent = await uploadAssistAttachment(photo)
  const turn = await chatAssist([{role: 'user', text: '看图'}], undefined, 'task-1', [sent], '')
  expect(turn.userMessage).toMatchObject({role: 'user', text: '', attachments: [sent]})
  expect(turn.reply).toContain('打几个字告诉我')
  const {reply} = await chatAssist([{role: 'user', text: '这是什么虫'}], undefined, 'insect', [sent])
  expect(reply).toMatch(/^发来的东西里有我看不了的.*）。\n这个我答不上来/)

  const kept = [turn.userMessage, turn.assistantMessage]
  expect(await fetchAssistChatHistory('task-1')).toEqual(kept)
  expect(await importAssistChatHistory('task-1', kept)).toEqual(kept)
  // This session is empty, so the messages are copied. They get new ids, which is why only their
  // texts are compared.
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
