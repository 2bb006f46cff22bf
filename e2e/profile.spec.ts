/*
 * Follows the ties between neighbours across screens: from a job to its provider's page, into a
 * chat, and from a notice of a new follower to following back. Both tests use demo2 and check that
 * a change made on one screen shows on the next, also after going back.
 */
import {expect, test} from './app'
import {openSection, say, visible} from './page'

test('somebody finds who offers a job, follows them, looks at their offers and writes to them', async ({
  open,
  server,
}) => {
  const page = await open('/', 'demo2')
  const button = (name: string | RegExp) => visible(page.getByRole('button', {name}))
  await openSection(page, '合约')
  await button(/^春地旋耕/).tap()
  await button('查看刘根山的主页').tap()

  const followers = visible(page.getByText('粉丝', {exact: true})).locator('..')
  // The parent holds number and word together, and parseInt stops at the first character that is
  // no digit: "12粉丝" gives 12, and "13粉丝" is expected after following.
  const before = Number.parseInt((await followers.textContent()) ?? '')
  await button('关注刘根山').tap()
  await expect(button('取消关注刘根山')).toBeVisible()
  await expect(followers).toHaveText(`${before + 1}粉丝`)

  await page.getByRole('tab', {name: '履约记录'}).tap()
  const offer = button('旋耕播种跟机走，已发布')
  await offer.tap()
  await expect(page).toHaveURL(/\/abilities\//)
  await page.goBack()
  // Where they were, not at the top.
  await expect(offer).toBeInViewport()

  await button('给刘根山发私信').tap()
  await expect(page).toHaveURL(/\/messages\/./)
  const me = await server.as('demo2')
  const chats: {id: string; personId?: string}[] = await me.get('/conversations')
  const chat = chats.find(({personId}) => personId === 'neighbour-liu-genshan')
  // Without such a chat the pattern would end in "undefined" and fail.
  await expect(page).toHaveURL(new RegExp(`/messages/${chat?.id}$`))
  await say(page, '哪天有空？')
  await expect(page.getByText('哪天有空？')).toBeInViewport()
})

test('whoever follows a follower back is followed on both screens, until they no longer want to', async ({
  open,
}) => {
  const page = await open('/messages/interactions', 'demo2')
  const button = (name: string) => visible(page.getByRole('button', {name}))
  await expect(button('查看郭晓磊关注了你的相关内容')).toHaveAccessibleDescription(/去看看对方的主页吧/)
  await button('回关郭晓磊').tap()
  await expect(button('和郭晓磊聊天')).toBeVisible()
  await button('查看郭晓磊关注了你的相关内容').tap()
  await button('取消关注郭晓磊').tap()
  await expect(button('关注郭晓磊')).toBeVisible()
  await page.goBack()
  // The list must have learnt of the change made on the profile page.
  await expect(button('回关郭晓磊')).toBeVisible()
})
