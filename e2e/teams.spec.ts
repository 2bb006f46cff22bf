/*
 * Plays a team's day on two phones at once, then a long plan over a line that loses answers. One
 * account creates the team through the API, and the rest is done on the pages, where each change
 * made on one phone is looked for on the other. The steps build on each other: the check-in, the
 * plan, the work record and the machine all belong to the same team, so a step left out changes
 * the counts expected later.
 */
import {shanghaiDay} from '@/api/schema/values/times'
import {expect, test} from './app'
import {tap, tapCalmly, visible} from './page'

/** So many days after today, as the calendar calls it. */
function dayIn(days: number) {
  // `Number` drops the leading zero, so '2026-03-05' becomes /^3月5日/. The start anchor keeps 1月
  // from matching 11月, and the characters around the day keep 1日 from matching 21日. Shanghai has
  // no summer time, so adding 24 hours always moves on by exactly one day.
  const [, month, day] = shanghaiDay(Date.now() + days * 24 * 3600 * 1000).split('-')
  return new RegExp(`^${Number(month)}月${Number(day)}日`)
}

test('two people run a team for a day, and both phones show the same', async ({open, server}) => {
  const lead = await server.as('demo1')
  const {id} = await lead.post('/teams', {
    name: '东渠抢修队',
    description: '',
    serviceArea: '',
    isPublic: false,
  })
  const one = await open(`/team/${id}`, 'demo1')
  await tap(one, '邀请成员')
  await one.getByLabel('成员账号').fill('demo3')
  await tap(one, '发送邀请')
  await tapCalmly(one, '好')

  const other = await open('/profile', 'demo3')
  await visible(other.getByRole('tab', {name: '团队'})).tap()
  await tap(other, '加入东渠抢修队')
  await visible(other.getByRole('button', {name: '查看东渠抢修队，2人'})).tap()
  await tap(other, '到岗打卡')
  // The lead sees it without leaving the page.
  for (const page of [other, one]) await expect(visible(page.getByText('1/2 人已打卡'))).toBeVisible()

  await visible(one.getByRole('button', {name: /^排班计划/})).tap()
  await expect(visible(one.getByText('1/2 人已打卡'))).toBeVisible()
  await tap(one, '选择连续排班日期')
  // The range runs from today to the day after tomorrow, which makes the 3 days on the save
  // button.
  await visible(one.getByRole('button', {name: dayIn(2)})).tap()
  await one.getByLabel('作业名称').fill('清东渠淤泥')
  await visible(one.getByRole('checkbox', {name: '王德厚'})).tap()
  await tap(one, '保存 3 天排班')
  await expect(one.getByText('已安排 3 天，共 1 位成员。')).toBeVisible()
  await tapCalmly(one, '好')

  await visible(other.getByRole('button', {name: /^作业记录/})).tap()
  await other.getByLabel('标题').fill('闸门修好了')
  // 150 is above the limit and must be refused without leaving a record. The later '1 条记录 · 平均
  // 80%' proves that only the corrected entry was saved.
  await other.getByLabel('完成度（0-100）').fill('150')
  await tap(other, '保存作业记录')
  await expect(other.getByText('完成度不能超过 100。')).toBeVisible()
  await tapCalmly(other, '好')
  await other.getByLabel('完成度（0-100）').fill('80')
  await tapCalmly(other, '保存作业记录')
  await expect(visible(other.getByText('闸门修好了'))).toBeVisible()
  await other.getByLabel('备注').fill('还缺两根')
  // The note is not saved yet, so leaving asks first. Both ways out are tried: the page's own
  // button, where the text is kept, and the browser's way back, where it is given up.
  await tapCalmly(other, '返回', '继续编辑')
  await expect(other.getByLabel('备注')).toHaveValue('还缺两根')
  await other.goBack()
  await tapCalmly(other, '放弃修改')
  await visible(other.getByRole('button', {name: /^排班计划/})).tap()
  // Tomorrow is the middle of the range and was never tapped itself, so this shows that the days
  // between were planned as well.
  await visible(other.getByRole('button', {name: dayIn(1)})).tap()
  await expect(visible(other.getByText('清东渠淤泥'))).toBeVisible()
  await one.goBack()
  await visible(one.getByRole('button', {name: /^排班计划/})).tap()
  await expect(visible(one.getByText('1 条记录 · 平均 80%'))).toBeVisible()

  // Some servers count their days elsewhere: what they tell today is today's.
  await one.route(
    '**/collaboration',
    async (route) => {
      // Only the first call gets this answer, whose date is not today's. The lead has not checked
      // in here, so 已到岗 can only stem from it. The 1/2 that follows shows that a later call
      // reached the server again.
      const today = {date: '2026-01-01', checkedIn: true, checkedInCount: 2, memberCount: 2}
      await route.fulfill({json: {code: 0, message: '', data: today}})
    },
    {times: 1},
  )
  await one.goBack()
  await expect(visible(one.getByRole('button', {name: '已到岗'}))).toBeDisabled()
  await expect(visible(one.getByText('1/2 人已打卡'))).toBeVisible()
  await visible(one.getByRole('button', {name: /^农机安排/})).tap()
  await visible(one.getByRole('tab', {name: '查看王德厚的农机'})).tap()
  // The machine belongs to the other member, so the request waits for their consent and becomes a
  // team machine only once they join it.
  await tap(one, '调用汽油发电机')
  await tapCalmly(one, '好')
  await other.goBack()
  await visible(other.getByRole('button', {name: /^农机安排/})).tap()
  await expect(visible(other.getByText('赵建国 发起 · 等待对方同意'))).toBeVisible()
  await tap(other, '加入汽油发电机')
  const lent = /^汽油发电机，负责人王德厚/
  await expect(visible(other.getByRole('button', {name: lent}))).toBeVisible()
  // Seen without leaving the page.
  await expect(visible(one.getByRole('button', {name: lent}))).toBeVisible()
  await tapCalmly(other, '取消汽油发电机', '下架')
  await expect(visible(other.getByText('还没有团队农机'))).toBeVisible()
  await one.goBack()
  await visible(one.getByRole('button', {name: /^农机安排/})).tap()
  await expect(visible(one.getByText('还没有团队农机'))).toBeVisible()
})

test('a plan of many days arrives whole and once over a line that loses answers', async ({
  open,
  relay,
  server,
}) => {
  const lead = await server.as('demo1')
  const {id} = await lead.post('/teams', {name: '护秋队', description: '', serviceArea: '', isPublic: false})
  const page = await open(`/team/${id}/tool/schedule`, 'demo1', {baseURL: relay.origin})
  await tap(page, '选择连续排班日期')
  await visible(page.getByRole('button', {name: dayIn(9)})).tap()
  await page.getByLabel('作业名称').fill('看玉米地')
  // Whoever loses both answers of a day is told, and presses again.
  for (let lost = 0; lost < 6; lost++) relay.loseAnswer(/^POST \/api\/teams\/[^/]+\/schedules /)
  // The notice may name any number of days, as that depends on whose answers were lost. The label
  // still says 10 days on the second press, so the whole plan is sent again.
  await tap(page, '保存 10 天排班')
  await expect(page.getByText(/还有 \d+ 天不能确认是否保存/)).toBeVisible()
  await tapCalmly(page, '好', '保存 10 天排班')
  await expect(page.getByText('已安排 10 天，共 0 位成员。')).toBeVisible()
  const saved: {date: string}[] = await lead.get(`/teams/${id}/schedules`)
  // The comparison is with exactly ten dates, from today to nine days on. A day saved twice would
  // make the list longer, and a missing one would leave it short. Sorting makes the order of the
  // server's list irrelevant.
  expect(saved.map(({date}) => date).sort()).toEqual(
    Array.from({length: 10}, (_, days) => shanghaiDay(Date.now() + days * 24 * 3600 * 1000)),
  )
})
