/*
 * Drives the app in a browser against a running server and checks what a person sees on signing
 * in, signing out and coming back. The tests get their pages from `open`, reach controls by their
 * visible Chinese labels, and force trouble by lost answers, held or aborted API calls, or a
 * stopped server. Waits for an answer are set up before the step that causes it, and whatever must
 * be absent is looked for only after something else has shown that the page is there.
 */
import {expect, test} from './app'
import {agree} from './page'

test('a new neighbour signs up by SMS, leaves, and the next one sees nothing of them', async ({
  open,
  relay,
  server,
}) => {
  const page = await open('/wallet', undefined, {baseURL: relay.origin})
  await expect(page).toHaveURL(/\/login$/)
  const button = page.getByRole('button', {name: '登录 / 注册'})
  await page.getByPlaceholder('请输入手机号').fill('13912345678')
  await page.getByText('获取验证码').click()
  await expect(page.getByText('验证码已发送')).toBeVisible()
  // Enter alone has to close the notice, so it can be dismissed from the keyboard. The next line
  // makes sure it is gone before the code is typed.
  await page.keyboard.press('Enter')
  await expect(page.getByText('验证码已发送')).toBeHidden()
  await page.getByPlaceholder('请输入验证码').fill(await server.smsCode('13912345678'))
  // Phone number and code are both filled in by now, so only the unticked agreement can still hold
  // the button back.
  await expect(button).toBeDisabled()
  await page.getByRole('checkbox').click()
  // A code is good for one sign-in, also where its answer gets lost.
  relay.loseAnswer(/^POST [^ ]+\/sms-login /)
  await button.click()
  for (const name of ['探索', '动态', '发布', '消息'])
    await expect(page.getByRole('tab', {name, exact: true})).toBeVisible()

  await page.getByRole('tab', {name: '我的'}).click()
  await page.getByRole('button', {name: '设置'}).click()
  await expect(page.getByText('13912345678')).toBeVisible()
  // The route handler neither answers nor aborts the profile call. It puts the abort into
  // `failLate`, so the change stays pending through the sign-out until the test lets it fail.
  let failLate = () => {}
  await page.route('**/api/me/profile', (call) => (failLate = () => void call.abort()))
  await page.getByRole('button', {name: '隐私与安全'}).click()
  await page.getByRole('switch', {name: '公开个人资料'}).click()
  await page.getByRole('button', {name: '返回'}).click()
  await page.getByRole('button', {name: '退出登录'}).click()
  await agree(page, '退出登录')

  await expect(page.getByPlaceholder('请输入手机号')).toBeVisible()
  // A dialog that told of it would now be in the way.
  failLate()
  // Waits until the browser has reported the failed call, so that the sign-in that follows runs
  // after the failure and not ahead of it.
  await page.waitForEvent('requestfailed')
  await page.getByRole('tab', {name: '账号密码登录'}).click()
  await page.getByPlaceholder('请输入账号').fill('demo2')
  await page.getByPlaceholder('请输入密码').fill('ruvelo123')
  await page.getByRole('checkbox').click()
  await page.getByPlaceholder('请输入密码').press('Enter')
  await expect(page.getByRole('tab', {name: '探索'})).toHaveAttribute('aria-selected', 'true')
  // A full load drops what the page held in memory, so the name below has to belong to the new
  // sign-in.
  await page.goto('/settings')
  await expect(page.getByRole('button', {name: '编辑个人资料'})).toContainText('李秀兰')
  // A count of zero would also hold on a page that is still empty. The name on the line above
  // proves first that the settings are there.
  await expect(page.getByText('13912345678')).toHaveCount(0)
})

test('a phone is told only what its owner wants, and nothing once they have left it without a signal', async ({
  open,
}) => {
  const page = await open('/settings', 'demo3')
  await page.getByRole('button', {name: '通知设置'}).click()
  // Where the sign-in has just run out, it is the second try that counts.
  const chosen = page.waitForResponse(
    (answer) => answer.ok() && /"messages":false/.test(answer.request().postData() ?? ''),
  )
  // The wait for the answer began before this press, as a quick answer would otherwise be missed.
  await page.getByRole('switch', {name: '消息通知'}).click()
  await chosen
  await page.getByRole('button', {name: '返回'}).click()

  // From here no API call gets through, so signing out has to work on the phone alone and the
  // server can't have heard of it yet.
  await page.route('**/api/**', (call) => call.abort())
  await page.getByRole('button', {name: '退出登录'}).click()
  await agree(page, '退出登录')
  await expect(page.getByPlaceholder('请输入手机号')).toBeVisible()
  // Leaving the app before the block is lifted keeps it from sending its DELETE while nobody
  // listens. The listener is set up next, and only then is the app opened again.
  await page.goto('about:blank')
  await page.unroute('**/api/**')
  const forgotten = page.waitForResponse((answer) => answer.ok() && answer.request().method() === 'DELETE')
  await page.goto('/')
  await forgotten
})

test('the sign-in comes with at most 340 KB', async ({open}) => {
  const page = await open('/')
  await expect(page.getByRole('button', {name: '登录 / 注册'})).toBeVisible()
  // `encodedBodySize` counts the bodies as they were sent, still compressed and without headers.
  // The entries go through `toJSON` because only plain data comes back from the page.
  const loaded = await page.evaluate(() =>
    performance.getEntriesByType('resource').map((entry) => entry.toJSON() as PerformanceResourceTiming),
  )
  // An empty list would add up to 0 and pass the limit, so at least three files must have been
  // counted.
  expect(loaded.length).toBeGreaterThan(2)
  expect(loaded.reduce((sum, {encodedBodySize}) => sum + encodedBodySize, 0)).toBeLessThan(340_000)
})

test('a page opened by its address has the tabs beneath', async ({open}) => {
  const sheet = await open('/modal', 'demo1')
  await expect(sheet.getByRole('button', {name: '关闭'})).toBeVisible()
  // The tabs lie under the sheet, where a search by role would pass over them unless hidden
  // elements are included.
  await expect(sheet.getByRole('tab', {name: '探索', exact: true, includeHidden: true})).toBeVisible()
})

test('a server that is gone for a while signs nobody out', async ({open, server}) => {
  const page = await open('/settings', 'demo1')
  const profile = page.getByRole('button', {name: '编辑个人资料'})
  await expect(profile).toContainText('赵建国')
  await server.stop()
  await page.goto('about:blank')
  await server.start()
  await page.goto(`${server.origin}/settings`)
  await expect(profile).toContainText('赵建国')

  // With all API calls aborted, the name after the reload can only come from what the browser has
  // kept.
  await page.route('**/api/**', (route) => route.abort())
  await page.reload()
  await expect(profile).toContainText('赵建国')
  await page.goto('/')
  for (const name of ['探索', '动态', '发布', '消息', '我的'])
    await expect(page.getByRole('tab', {name, exact: true})).toBeVisible()
})

test('the help page is open to everybody and asks for words before it opens a mail', async ({open}) => {
  const page = await open('/login')
  await page.getByText('帮助与反馈').click()
  await expect(page).toHaveURL(/help-feedback/)
  await page.getByText('如何发布任务？').click()
  await expect(page.getByText(/进入底部“发布”页/)).toBeVisible()
  await page.getByText('通过邮件发送').click()
  // The notice replaces the mail while the text is empty. Escape then closes it, so that the way
  // back is free.
  await expect(page.getByText('请先填写反馈内容')).toBeVisible()
  await page.keyboard.press('Escape')
  await page.getByRole('button', {name: '返回'}).click()
  await expect(page).toHaveURL(/login/)
})
