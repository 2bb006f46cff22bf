/*
 * Takes needs and offers through the publishing flow on a phone: words, recordings and pictures go
 * in, are put in order or kept as they are, and come out as a task or a service. Drafts are tested
 * by leaving the page in different ways and opening it again, partly in other tabs of the same
 * context. The results are read from the page, from the server's API or from the request that was
 * sent. Several tests end by publishing or discarding their draft, so it is not in the way later.
 */
import type {Page} from '@playwright/test'
import {DAY_MS, monthAndDay} from '@/api/schema/values/times'
import {expect, test} from './app'
import {agree, loseAnswers, tapCalmly as tap, visible} from './page'

const phone = {isMobile: true}
/**
 * With exact, a name does not match longer ones that contain it.
 */
const type = (page: Page, name: string) => visible(page.getByRole('radio', {name, exact: true})).tap()
const write = (page: Page, label: string, text: string) =>
  visible(page.getByLabel(label, {exact: true})).fill(text)

test('one sentence becomes a task in ten taps, and a neighbour takes it', async ({open, server}) => {
  const page = await open('/', 'demo1', phone)
  // "明天" is the village's tomorrow, also on a phone whose clock is a day ahead.
  await page.clock.setSystemTime(Date.now() + DAY_MS)
  await page.reload()
  await page.getByRole('tab', {name: '发布'}).tap()
  await tap(page, '文字填写')
  await write(page, '需求内容', '明天上午找两个人帮我收三亩玉米，在金石坡村，每人每天一百五十块钱，干一天')
  await type(page, '任务')
  await tap(page, '整理并选封面', '采用整理结果')
  // What somebody has corrected stays, though the text is put in order once more.
  await write(page, '报酬金额', '160')
  await tap(page, '返回', '整理并选封面', '采用整理结果', '预览并确认')
  // The corrected wage counts: 160 × 2 people × 1 day = 320. The 150 of the sentence would give
  // 300.
  await expect(visible(page.getByText('¥320.00'))).toBeVisible()

  // The server publishes it, but no answer arrives.
  await loseAnswers(page, '**/api/tasks', 2)
  await tap(page, '确认发布任务')
  await expect(page.getByText('还没有收到答复')).toBeVisible()
  // Whatever is changed now, no second task comes of it.
  await tap(page, '好', '返回')
  await write(page, '报酬金额', '170')
  await tap(page, '预览并确认', '确认发布任务')
  await expect(page.getByText('上次已经发布成功')).toBeVisible()
  const published: {title: string; price: string; time: string}[] = await (
    await server.as('demo1')
  ).get('/me/tasks/published')
  // One task, at the price of the first try: the 170 typed afterwards must not have made another
  // or changed this one. The day is reckoned from the clock of the test, not from the phone's,
  // which is a day ahead.
  expect(published.filter(({title}) => title === '收三亩玉米')).toEqual([
    expect.objectContaining({
      price: '320.00',
      time: expect.stringContaining(`${monthAndDay(Date.now() + DAY_MS)} 周`),
    }),
  ])
  await tap(page, '查看发布')
  await expect(page).toHaveURL(/explore\/task\//)
  await expect(visible(page.getByText(/\d+月\d+日发布/))).toBeVisible()

  const neighbour = await open(page.url(), 'demo2', phone)
  await tap(neighbour, '确认接单')
  await agree(neighbour, '确认接单')
  await expect(neighbour.getByRole('button', {name: '已由我接单'})).toBeVisible()
})

test('a service is offered from a village, and says how far it reaches', async ({open, server}) => {
  const page = await open('/publish', 'demo1', phone)
  await tap(page, '文字填写')
  await write(page, '需求内容', '上门修拖拉机和三轮车，二十年手艺。')
  await tap(page, '选择地点', '大寨镇', '金石坡村')
  await type(page, '能力集')
  // A title is all that these words have for the card.
  await tap(page, '整理并选封面', '采用整理结果')
  await write(page, '服务价格', '80')
  await type(page, '按小时计价')
  await write(page, '服务范围半径（公里）', '25')
  // 25 kilometres are too far to go on, while 12.5 are accepted and reach the server as 12500
  // metres.
  await expect(page.getByRole('button', {name: '预览并确认'})).toBeDisabled()
  await write(page, '服务范围半径（公里）', '12.5')
  await tap(page, '预览并确认', '确认发布能力集')
  await expect(page.getByText('服务价格 ¥80 / 小时')).toBeVisible()
  await tap(page, '查看发布')
  await expect(page).toHaveURL(/abilities\//)
  // The last part of the address is the id. Another user asks for it, so the offer must be visible
  // to others.
  const offer = await (await server.as('demo2')).get(`/abilities/${page.url().split('/').at(-1)}`)
  expect(offer).toMatchObject({amount: '80', publication: {serviceRadiusMeters: 12500, amountUnit: 'hour'}})
  // The chosen village has to bring its position along: a missing latitude or 0 would fail.
  expect(offer.latitude).toBeGreaterThan(30)
})

test('a draft keeps its picture over a restart, and is published later', async ({open, server}) => {
  const page = await open('/publish-flow', 'demo3', phone)
  await tap(page, '文字填写')
  await write(page, '需求内容', '帮忙修一下院门')
  const chooser = page.waitForEvent('filechooser')
  await tap(page, '从相册选择图片或视频')
  await (await chooser).setFiles('server/demo/pictures/scene-tricycle-repair.jpg')
  await expect(page.getByAltText('第1张图片')).toBeVisible()
  await tap(page, '关闭发布', '保存草稿')
  await expect(page.getByRole('tab', {name: '发布'})).toBeVisible()

  // Twice, because a draft that was opened and saved again must keep its picture as well as a
  // fresh one.
  for (const change of ['帮忙修一下院门和锁', '帮忙修一下院门、锁和灯']) {
    await page.goto('/publish-flow')
    await tap(page, '打开草稿')
    await expect(page.getByAltText('第1张图片')).toBeVisible()
    await write(page, '需求内容', change)
    await tap(page, '关闭发布', '保存草稿')
    // The editor must be gone before the next round loads the page anew, which could cut off
    // saving.
    await expect(page.getByLabel('需求内容')).toHaveCount(0)
  }

  await page.goto('/publish-flow')
  await tap(page, '打开草稿', '选择地点', '乐平镇')
  // Just a town is chosen here, with no village after it, so a button in the dialog has to end the
  // choice.
  await page.getByRole('dialog').getByRole('button').last().tap()
  await type(page, '任务')
  await tap(page, '整理并选封面', '保留原文')
  await write(page, '报酬金额', '60')
  await tap(page, '预览并确认', '确认发布任务', '查看发布')
  await expect(page).toHaveURL(/explore\/task\//)
  const task = await (await server.as('demo1')).get(`/tasks/${page.url().split('/').at(-1)}`)
  expect(task.publication.mediaItems).toHaveLength(1)
  // Fetched by the test itself, without the session of the page, so the address must work for
  // somebody who is not signed in.
  const picture = await fetch(task.publication.imageUrl)
  expect(picture.headers.get('content-type')).toBe('image/jpeg')

  await page.goto('/publish-flow')
  await tap(page, '打开草稿')
  await expect(page.getByText('还没有草稿')).toBeVisible()
})

test('what is being written outlasts an app that ends in the background', async ({open}) => {
  const page = await open('/publish-flow', 'demo2', phone)
  await tap(page, '文字填写')
  await write(page, '需求内容', '找人看两天羊')
  // The page is not really in the background. The property is covered by one that says "hidden",
  // and the event makes listeners look at it, as they would when somebody switches to another app.
  await page.evaluate(() => {
    Object.defineProperty(document, 'visibilityState', {value: 'hidden', configurable: true})
    document.dispatchEvent(new Event('visibilitychange'))
  })
  // Saving may still be under way when the page is loaded again, so the whole visit is repeated
  // until the words are there. The short timeout ends a try that came too early.
  await expect(async () => {
    await page.goto('/publish-flow')
    await tap(page, '打开草稿')
    await expect(page.getByLabel('需求内容')).toHaveValue('找人看两天羊', {timeout: 3000})
  }).toPass()
  await tap(page, '关闭发布', '放弃本次修改')
})

test('of another tab somebody finds the saved need, and not the one that is being written', async ({
  open,
}) => {
  const one = await open('/publish-flow', 'demo3', phone)
  const other = await one.context().newPage()
  await other.goto('/publish-flow')
  for (const page of [one, other]) {
    await tap(page, '文字填写')
    await write(page, '需求内容', page === one ? '修院门' : '收玉米')
  }
  // As long as somebody thinks about the next word.
  await one.waitForTimeout(1500)
  await tap(one, '关闭发布', '保存草稿')
  // The first tab has saved by now, so this one must ask before it replaces that draft. The
  // question stays unanswered, and therefore the third tab finds the words of the first.
  await tap(other, '关闭发布', '保存草稿')
  await expect(other.getByText('替换已有草稿？')).toBeVisible()
  const third = await one.context().newPage()
  await third.goto('/publish-flow')
  await tap(third, '打开草稿')
  await expect(third.getByLabel('需求内容')).toHaveValue('修院门')
})

test('a need with a recording and a photo is published after its page was closed, and an older draft is still there', async ({
  open,
}) => {
  const first = await open('/publish-flow', 'demo2', phone)
  await tap(first, '文字填写')
  await write(first, '需求内容', '修院门')
  await tap(first, '关闭发布', '保存草稿')
  await expect(first.getByRole('tab', {name: '发布'})).toBeVisible()

  await first.goto('/publish-flow')
  // The recording cannot be turned into words and has to be kept as sound.
  await first.route('**/audio/transcriptions', (route) => route.abort())
  await tap(first, '开始录音', '结束录音', '知道了')
  const chooser = first.waitForEvent('filechooser')
  await tap(first, '从相册选择图片或视频')
  await (await chooser).setFiles('server/demo/pictures/scene-tricycle-repair.jpg')
  await write(first, '需求内容', '三轮车坏在半路，找人来修')
  // As long as somebody thinks about the next word.
  await first.waitForTimeout(1500)
  // Nobody has tapped to save. What comes back later was kept while it was being written.
  await first.close()

  // The same context still has the stored drafts, but the route belonged to the closed page, so
  // recordings get through again.
  const page = await first.context().newPage()
  await page.goto('/publish-flow')
  await tap(page, '打开草稿')
  await agree(page, '三轮车坏在半路')
  await expect(page.getByLabel('需求内容')).toHaveValue('三轮车坏在半路，找人来修')
  await expect(page.getByAltText('第1张图片')).toBeVisible()
  await tap(page, '选择地点', '乐平镇')
  await page.getByRole('dialog').getByRole('button').last().tap()
  await type(page, '任务')
  await tap(page, '整理并选封面', '保留原文')
  await write(page, '报酬金额', '80')
  // The wait starts before the taps, or the request could be gone already. The method is part of
  // the pattern because reading a list of tasks may use the same address.
  const sending = page.waitForRequest((request) =>
    /POST .*api.tasks$/.test(`${request.method()} ${request.url()}`),
  )
  await tap(page, '预览并确认', '确认发布任务', '查看发布')
  await expect(page).toHaveURL(/explore\/task\//)
  const {voiceAudioUrl, mediaItems} = (await sending).postDataJSON()
  // More than 1000 bytes each shows that sound and picture were really stored and are not empty
  // files.
  for (const url of [voiceAudioUrl, mediaItems[0].mediaUrl])
    expect((await (await fetch(url)).arrayBuffer()).byteLength).toBeGreaterThan(1000)

  await page.goto('/publish-flow')
  await tap(page, '打开草稿')
  // Publishing the newer need must have removed that one alone.
  await expect(page.getByLabel('需求内容')).toHaveValue('修院门')
  await tap(page, '关闭发布', '放弃本次修改')
})

test('what is said comes to what was written, and what is said anew takes the place of what was heard', async ({
  open,
}) => {
  const page = await open('/publish-flow', 'demo1', phone)
  await tap(page, '文字填写')
  await write(page, '需求内容', '帮忙修院门')
  await tap(page, '返回')
  // Both rounds expect the same text. If the second recording were added to the first, the heard
  // line would stand there twice.
  for (const again of [false, true]) {
    if (again) await tap(page, '重新录制')
    // The signal breaks, and nobody has to say it again.
    await page.route('**/audio/transcriptions', (route) => route.abort(), {times: 1})
    await tap(page, '开始录音', '结束录音', '重试')
    await expect(visible(page.getByLabel('需求内容'))).toHaveValue('帮忙修院门\n附近有什么小活')
  }
})

test('what was said while the signal was gone is understood when the draft is opened again', async ({
  open,
}) => {
  const page = await open('/publish-flow', 'demo2', phone)
  await page.route('**/audio/transcriptions', (route) => route.abort())
  await tap(page, '开始录音', '结束录音', '知道了', '关闭发布', '保存草稿')
  await page.unroute('**/audio/transcriptions')
  await page.goto('/publish-flow')
  await tap(page, '打开草稿')
  // Nobody taps retry here: opening the draft has to be enough to turn the kept recording into
  // words.
  await expect(visible(page.getByLabel('需求内容'))).toHaveValue('附近有什么小活')
  await tap(page, '关闭发布', '放弃本次修改')
})

test('a newcomer says who she is, and offers to cook without a photo', async ({open, server}) => {
  const page = await open('/publish', undefined, phone)
  await page.getByPlaceholder('请输入手机号').fill('13912340031')
  await tap(page, '获取验证码', '好')
  // The code exists once it has been asked for, so it is fetched from the test server after that
  // tap.
  await page.getByPlaceholder('请输入验证码').fill(await server.smsCode('13912340031'))
  await page.getByRole('checkbox').tap()
  await tap(page, '登录 / 注册')
  await page.getByRole('tab', {name: '我的'}).tap()
  await tap(page, '编辑资料')
  await write(page, '昵称', '王桂花')
  await write(page, '常住地点', '大寨镇 · 大寨村')
  await tap(page, '保存资料')
  await expect(visible(page.getByText('王桂花'))).toBeVisible()

  await page.getByRole('tab', {name: '发布'}).tap()
  await tap(page, '文字填写')
  await write(page, '需求内容', '会做席面，一桌60元')
  await tap(page, '选择地点', '大寨镇', '大寨村')
  await type(page, '能力集')
  await tap(page, '整理并选封面', '采用整理结果')
  await write(page, '服务价格', '60')
  await write(page, '服务范围半径（公里）', '10')
  await tap(page, '预览并确认', '确认发布能力集', '查看发布')
  // The title is the part of the sentence before the comma, without the price.
  await expect(page.getByRole('heading', {name: '会做席面'})).toBeVisible()
  await tap(page, '＋ 新增服务')
})
