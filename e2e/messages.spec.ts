/*
 * Checks how entries of the message list are put away, come back and lose their unread mark. The
 * neighbour's message is sent straight to the server, and the page learns of it when its tab is
 * opened again. Reloads show that what was put away stays away without the memory of the page.
 * Before an entry is expected to be missing, the tests often wait for another one, as a list that
 * hasn't loaded lacks everything.
 */
import {expect, test} from './app'
import {agree, swipe, visible} from './page'

test('a hidden chat stays away until the neighbour writes again, and is read when it was opened', async ({
  open,
  server,
}) => {
  const page = await open('/messages', 'demo1', {isMobile: true})
  const chat = page.getByRole('button', {name: '打开李秀兰的消息'})
  await swipe(chat)
  await page.getByRole('button', {name: '不显示李秀兰'}).tap()
  // What lay under the finger was not opened.
  await expect(page).toHaveURL(/\/messages$/)
  await agree(page, '不显示')
  await expect(chat).toHaveCount(0)

  const returnToTab = async () => {
    await page.getByRole('tab', {name: '我的'}).tap()
    // The waiting begins before the tap so that a quick answer isn't missed. Without it the checks
    // after `returnToTab` could still look at the old list. The `$` leaves out requests for a
    // single conversation.
    const answer = page.waitForResponse(/\/api\/conversations$/)
    await page.getByRole('tab', {name: '消息', exact: true}).tap()
    await answer
  }
  await returnToTab()
  const group = page.getByRole('button', {name: '打开河湾村秋收互助群的消息'})
  await expect(group).toBeVisible()
  await expect(chat).toHaveCount(0)
  await page.reload()
  await expect(group).toBeVisible()
  await expect(chat).toHaveCount(0)

  const neighbour = await server.as('demo2')
  const conversations: {id: string; person: string; kind: string}[] = await neighbour.get('/conversations')
  // A direct chat bears the name of the other side, so in the neighbour's list it is found under
  // the name of the first person.
  const own = conversations.find(({kind, person}) => kind === 'direct' && person === '赵建国')
  await neighbour.post(`/conversations/${own?.id}/messages`, {clientMessageId: 'new', text: '豆腐做好了'})
  await returnToTab()
  await expect(chat).toContainText('豆腐做好了')
  await expect(chat.getByLabel(/条未读/)).toBeVisible()
  await chat.tap()
  await expect(page).toHaveURL(/\/messages\/chat-/)
  await page.goBack()
  await expect(chat.getByLabel(/条未读/)).toHaveCount(0)
})

test('a notice that was opened is read in its inbox and on the tab, and a deleted one is gone', async ({
  open,
  server,
}) => {
  const reader = await server.as('demo1')
  // Other journeys on this server have told this person things, too.
  for (const {id, title} of await reader.get('/notifications'))
    if (title !== '霜冻预报') await reader.post(`/notifications/${id}/read`)
  const page = await open('/messages', 'demo1', {isMobile: true})
  const entry = page.getByRole('button', {name: '打开系统通知'})
  await expect(entry.getByLabel('未读')).toBeVisible()
  await entry.tap()
  // The label loses its beginning 未读， once the notice is read, so the pattern allows both. A
  // locator searches anew at each use, which is why the same one still serves for the swipe.
  const notice = visible(page.getByRole('button', {name: /^(未读，)?霜冻预报/}))
  await notice.tap()
  await expect(page.getByLabel('未读通知')).toHaveCount(0)
  await swipe(notice)
  await page.getByRole('button', {name: '删除霜冻预报'}).tap()
  await expect(notice).toHaveCount(0)
  await page.goBack()
  // The entry shows words of a notice in the list, and those of the deleted one must be gone from
  // there too.
  await expect(entry).not.toContainText('霜')
  await expect(entry.getByLabel('未读')).toHaveCount(0)

  // Putting the entry away deletes nothing.
  await swipe(entry)
  await page.getByRole('button', {name: '删除系统通知'}).tap()
  await agree(page, '删除')
  await expect(entry).toHaveCount(0)
  await page.reload()
  // This entry proves that the list has loaded; only then does the absence of the other one mean
  // anything.
  await expect(page.getByRole('button', {name: '打开服务通知'})).toBeVisible()
  await expect(entry).toHaveCount(0)
  // Asked of the server, because the list no longer shows it: the frost notice was deleted, yet
  // another one of the same type has to be left.
  const kept: {type: string}[] = await (await server.as('demo1')).get('/notifications')
  expect(kept.some(({type}) => type === 'system')).toBe(true)
})
