/*
 * Follows one neighbour, demo2, through all she does with a single offer, in one page and one long
 * chain of steps. Each side trip ends with a step back to the offer, so later steps rely on
 * earlier ones having returned there. What the friend receives is read from the server, and the
 * like from the beginning must still show at the very end.
 */
import {expect, test} from './app'
import {atRest, loseAnswers, openSection, visible} from './page'

test('a neighbour reads an offer, likes it, writes about it and passes it on', async ({open, server}) => {
  const title = '家里大扫除'
  const page = await open('/', 'demo2')
  await openSection(page, '能力')
  await page.getByRole('button', {name: new RegExp(`^${title}，`)}).click()
  const button = (name: string) => visible(page.getByRole('button', {name, exact: true}))
  await button('点赞').click()
  await expect(button('取消点赞')).toBeVisible()

  await button('写评论').click()
  await page.getByLabel('评论内容').fill('窗台缝里的灰都掏干净了')
  // Text alone is not enough, a rating has to be given too.
  await expect(button('发布评论')).toBeDisabled()
  await page.getByRole('radio', {name: '5分'}).click()
  // The answer gets lost on its way. The comment has arrived all the same, and must not come twice.
  await loseAnswers(page, '**/comments')
  await button('发布评论').click()
  // The text stays locked after a failed try, so the retry sends the same comment and can be
  // recognised as such.
  await expect(page.getByLabel('评论内容')).not.toBeEditable()
  await expect(button('重试发布')).toBeEnabled()
  // `loseAnswers` was given no limit here and would swallow the answer to the retry as well.
  await page.unroute('**/comments')
  await button('重试发布').click()
  await expect(page.getByText('窗台缝里的灰都掏干净了')).toHaveCount(1)

  const all = visible(page.getByRole('link', {name: '查看全部评价'}))
  // A locator is looked up anew at each use. After the return it stands for whichever tab is
  // selected then, which is what the comparison with `left` needs.
  const section = visible(page.getByRole('tab', {selected: true}))
  await all.scrollIntoViewIfNeeded()
  // The selected tab may still change while the page rolls, so its text is read only after the
  // link has come to rest.
  await atRest(all)
  const left = (await section.textContent()) ?? ''
  await all.click()
  await button('回复王德厚').click()
  await page.getByLabel('评论内容').fill('螺丝排队挺好找的')
  await button('发布回复').click()
  await expect(page.getByLabel('评论内容')).toBeHidden()
  await expect(visible(page.getByText('螺丝排队挺好找的'))).toBeVisible()
  await page.goBack()
  // The page is where it was left.
  await expect(section).toHaveText(left)
  await expect(all).toBeInViewport()

  await visible(page.getByRole('tab', {name: '照片'})).click()
  await button('打开图片库').click()
  await button('放大查看第 2 张图片').click()
  await expect(page.getByText('2 / 2')).toBeVisible()
  await button('关闭图片预览').click()
  await page.goBack()

  await button('分享服务').click()
  await page.getByRole('checkbox', {name: '赵建国'}).click()
  await button('发送给 1 位好友').click()
  await expect(page.getByText('服务已发送到好友的聊天中')).toBeVisible()
  await button('好').click()
  const friend = await server.as('demo1')
  const chats: {person: string; messages: {text: string}[]}[] = await friend.get('/conversations')
  // The friend sees the chat under the sender's name, 李秀兰, which is demo2.
  expect(chats.find(({person}) => person === '李秀兰')?.messages.at(-1)?.text).toContain(
    `[能力分享] ${title}`,
  )

  await page.goBack()
  await expect(visible(page.getByRole('button', {name: /^取消点赞/}))).toBeVisible()
})
