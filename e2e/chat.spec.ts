/*
 * Lets two sides of a chat write, quote, delete and scroll, often on two open pages at once, with
 * a second account on the API where just its messages matter. Much of it is about bad moments:
 * answers that get lost, requests that are cut off, a page reloaded before its messages went out.
 * Other tests hold a request back behind a promise, measure where a message lies, let the request
 * go and measure again, so that a jump of the list shows. What the server holds in the end is
 * polled, because sending and reading go on in the background.
 */
import {expect, type Server, test} from './app'
import {agree, atRest, hold, middleOf, say, visible, writeIn} from './page'

const CHAT = '/messages/chat-demo1_demo2'

test('two neighbours chat with words, emoji, a picture and a quote', async ({open}) => {
  const own = await open(CHAT, 'demo1', {isMobile: true})
  const other = await open(CHAT, 'demo2', {isMobile: true})
  await say(own, '羊汤几点开锅')
  await expect(other.getByText('羊汤几点开锅')).toBeInViewport()

  await other.getByRole('button', {name: '选择表情'}).tap()
  // The place is measured once and then touched blind, as a finger would. If the new row pushed
  // the others down, the second touch would hit something else and the value would be wrong.
  const [x, y] = await middleOf(other.getByRole('button', {name: /^插入grinning face表情/}))
  const written = other.getByLabel('Wenlo输入框')
  // The seventh stands on a higher bar.
  for (let count = 1; count <= 7; count++) {
    await other.touchscreen.tap(x, y)
    await expect(written).toHaveValue('😀'.repeat(count))
    // The first one brings a row of its own above the others.
    await expect(other.getByText('最近使用')).toBeAttached()
  }
  const [eraserX, eraserY] = await middleOf(other.getByRole('button', {name: '删除一个字符'}))
  // From seven down to four. An emoji like this takes two UTF-16 units, so each touch has to
  // remove both: 14 units become 12, then 10, then 8.
  for (let left = 6; left >= 4; left--) {
    await other.touchscreen.tap(eraserX, eraserY)
    await expect(written).toHaveValue('😀'.repeat(left))
  }
  await other.getByRole('button', {name: '发送', exact: true}).last().tap()
  await expect(own.getByText('😀')).toBeInViewport()

  await own.getByRole('button', {name: '添加图片、视频或文件'}).tap()
  const chooser = own.waitForEvent('filechooser')
  await own.getByRole('button', {name: '相册', exact: true}).tap()
  await (await chooser).setFiles('server/demo/pictures/scene-dumplings.jpg')
  const picture = other.getByLabel('图片：scene-dumplings.jpg，点击放大')
  await expect(picture).toBeInViewport()
  // The menu that it came from has left its room to the messages.
  await expect(own.getByLabel('图片：scene-dumplings.jpg，点击放大')).toBeInViewport({ratio: 1})
  await expect
    .poll(() => picture.locator('img').evaluate((image: HTMLImageElement) => image.naturalWidth))
    .toBeGreaterThan(0)

  const quote = other.getByRole('button', {name: '引用', exact: true})
  // The menu has to come while the finger is still down, since the check runs inside the hold.
  await hold(other.getByText('羊汤几点开锅'), () => expect(quote).toBeVisible())
  await quote.tap()
  await say(other, '六点')
  await expect(own.getByText('六点', {exact: true})).toBeInViewport()
  await expect(own.getByRole('button', {name: '查看引用的原消息'}).last()).toContainText('羊汤几点开锅')
})

test('the two sides of a job just taken write to each other for the first time', async ({open, server}) => {
  const publisher = await server.as('demo3')
  const place = '大寨镇·金石坡村'
  const task = await publisher.post('/tasks', {
    type: 'help',
    title: '帮忙抬个水缸',
    description: '从西屋抬到院里。',
    pickupLocation: place,
    dropoffLocation: place,
    expectedTime: '今天下午',
    priceAmount: 20,
    priority: false,
  })
  await (await server.as('demo2')).post(`/tasks/${task.id}/accept`)
  const address = `/messages/work-task-${task.id}`
  const taker = await open(address, 'demo2', {isMobile: true})
  const owner = await open(address, 'demo3', {isMobile: true})
  // Written but not sent. The first message of the other side comes in meanwhile, and must not
  // empty the field.
  const field = await writeIn(taker, '我这就过去')
  await say(owner, '缸沉，叫上你哥')
  await expect(taker.getByText('缸沉，叫上你哥')).toBeInViewport()
  await expect(field).toHaveValue('我这就过去')
  await taker.getByRole('button', {name: '发送', exact: true}).tap()
  await expect(owner.getByText('我这就过去')).toBeInViewport()
})

test('whoever holds a message while others write gets its menu, and deletes that one', async ({
  open,
  server,
}) => {
  // The text also serves as the message's id, so each call needs words of its own.
  const write = async (text: string) =>
    (await server.as('demo2')).post(`${CHAT.replace('/messages', '/conversations')}/messages`, {
      clientMessageId: text,
      text,
    })
  for (const text of ['地址在东沟', '明天见']) await write(text)
  const page = await open(CHAT, 'demo1', {isMobile: true})
  const otherDevice = await open(CHAT, 'demo1', {isMobile: true})
  const message = page.getByRole('group', {name: '李秀兰：地址在东沟'})
  // Kept for the comparison below: messages that arrive during the hold and after it must not move
  // the one whose menu is open, not even by a pixel.
  const {y} = await atRest(message)
  const button = page.getByRole('button', {name: '删除', exact: true})
  await hold(message, async () => {
    await write('对了，带上绳子')
    await expect(button).toBeVisible()
  })
  await write('还有手套')
  await expect(page.getByText('还有手套')).toBeAttached()
  expect((await atRest(message)).y).toBe(y)
  const buttonThere = otherDevice.getByRole('button', {name: '删除', exact: true})
  // The same account has the menu of the same message open on a second device. Deleting it on the
  // first has to take away both the message and this menu.
  await hold(otherDevice.getByText('地址在东沟'), () => expect(buttonThere).toBeVisible())
  await button.tap()
  await expect(page.getByRole('dialog')).toContainText('地址在东沟')
  await agree(page, '删除')
  await expect(message).toHaveCount(0)
  await expect(otherDevice.getByText('还有手套')).toBeInViewport()
  await expect(otherDevice.getByText('地址在东沟')).toHaveCount(0)
  await expect(buttonThere).toHaveCount(0)
  await expect(page.getByText('还有手套')).toBeInViewport()
  await expect(page.getByText('明天见')).toBeVisible()
})

test('what was written without a signal arrives once and in its order, also after the app was closed', async ({
  open,
  server,
}) => {
  const conversation = CHAT.replace('/messages', '/conversations')
  const written = async (): Promise<string[]> => {
    const other = await server.as('demo2')
    const {messages} = await other.get(`${conversation}/messages`)
    return messages.map((message: {text: string}) => message.text)
  }
  const own = await open(CHAT, 'demo1', {isMobile: true})
  // The chat must have loaded before its messages are counted, and the count lets the last check
  // leave out what was there before.
  await expect(visible(own.getByRole('group', {name: /：/}))).toBeVisible()
  const before = (await written()).length
  // The server takes the first words, but its answer gets lost: only the socket tells of them.
  let isTaken = false
  await own.route(/\/api\/(conversations\/[^/]+\/messages|media\/uploads)$/, async (route) => {
    // Reading goes on undisturbed; only what is sent gets into trouble.
    if (route.request().method() !== 'POST') return route.continue()
    const answer = isTaken ? undefined : await route.fetch()
    // It may ask for a new sign-in first.
    if (answer && !answer.ok()) return route.fulfill({response: answer})
    // From here on, anything sent is cut off before it leaves: the first words are on the server,
    // the picture and the question after them are not.
    isTaken = true
    await route.abort()
  })
  await say(own, '听得见吗')
  await expect.poll(written).toContain('听得见吗')
  await own.getByRole('button', {name: '添加图片、视频或文件'}).tap()
  const chooser = own.waitForEvent('filechooser')
  await own.getByRole('button', {name: '相册', exact: true}).tap()
  await (await chooser).setFiles('server/demo/pictures/scene-bee-hives.jpg')
  const picture = own.getByLabel('图片：scene-bee-hives.jpg，点击放大')
  await expect(picture).toBeInViewport()
  await say(own, '这个多少钱')
  // The picture and the question about the price. The first words are no longer among them, since
  // the socket has confirmed them.
  await expect(own.getByText('发送中')).toHaveCount(2)
  const other = await server.as('demo2')
  await other.post(`${conversation}/messages`, {clientMessageId: 'unheard', text: '豆腐换成三十块'})

  // The routes outlast the reload, so what shows afterwards can't have come from the server; the
  // page must have kept it itself.
  await own.reload()
  await expect(own.getByText('这个多少钱')).toBeInViewport()
  await expect(picture).toBeInViewport()
  await own.unrouteAll()
  // The neighbour's message reached the server before the picture and the question, so it stands
  // between them and the first words. The empty text is the picture. A message sent twice would
  // make the list longer than four.
  await expect
    .poll(async () => (await written()).slice(before), {timeout: 40000})
    .toEqual(['听得见吗', '豆腐换成三十块', '', '这个多少钱'])
  await expect(own.getByText('听得见吗')).toHaveCount(1)
  await expect(own.getByText('这个多少钱')).toHaveCount(1)
})

test('after a weak moment a chat is whole and read, and what was deleted is gone, without another touch', async ({
  open,
  server,
}) => {
  const other = await server.as('demo3')
  const chat = '/conversations/chat-demo1_demo3/messages'
  for (let count = 1; count <= 9; count++)
    await other.post(chat, {clientMessageId: `weak${count}`, text: `第${count}捆柴`})
  const page = await open('/messages', 'demo1', {isMobile: true})
  // The sockets notice nothing of it.
  const requests = /\/api\/conversations\/.+\/(messages|read)/
  // Cuts off loading and marking as read, but a socket doesn't pass through this route, so the
  // page gets no sign of a lost connection to act on.
  await page.route(requests, (route) => route.abort())
  await page.getByRole('button', {name: '打开王德厚的消息'}).tap()
  await expect(page.getByRole('button', {name: '重新加载消息'})).toBeVisible()
  await page.unroute(requests)
  await expect(page.getByText('第1捆柴')).toBeVisible()
  await expect(page.getByRole('button', {name: '重新加载消息'})).toHaveCount(0)
  await expect.poll(async () => (await other.get(chat)).messages.at(-1).status).toBe('read')

  await page.route(requests, (route) => route.abort())
  const message = page.getByRole('group', {name: '王德厚：第9捆柴'})
  await hold(message, () => expect(page.getByRole('button', {name: '删除', exact: true})).toBeVisible())
  await page.getByRole('button', {name: '删除', exact: true}).tap()
  await agree(page, '删除')
  await expect(message).toHaveCount(0)
  // The list can't be loaded now, yet the deleted message must not come back from what the page
  // has kept.
  await page.reload()
  await expect(page.getByRole('button', {name: '重新加载消息'})).toBeVisible()
  await expect(message).toHaveCount(0)
  await page.unroute(requests)
  const own = await server.as('demo1')
  // The deletion could not get through before, so the server's list ends with the eighth only once
  // the page has sent it again by itself.
  await expect.poll(async () => (await own.get(chat)).messages.at(-1).text).toBe('第8捆柴')
})

/** Writes a message for each piece, and tells in which chat. */
async function countFor(
  userId: string,
  writer: Awaited<ReturnType<Server['as']>>,
  pieces: number,
  what: string,
) {
  const {id}: {id: string} = await writer.post('/conversations/direct', {userId})
  // Sent one after the other, so the numbers follow the order in the chat.
  for (let count = 1; count <= pieces; count++) {
    const text = `第${count}${what}`
    await writer.post(`/conversations/${id}/messages`, {clientMessageId: text, text})
  }
  return id
}

test('older messages come without moving what is read, and a search leads to one of them', async ({
  open,
  server,
}) => {
  const other = await server.as('demo2')
  const id = await countFor('demo3', other, 90, '筐苹果')
  const page = await open(`/messages/${id}`, 'demo3', {isMobile: true})
  await expect(page.getByText('第90筐苹果')).toBeInViewport()
  // A list that is just opening goes to its end once more.
  await atRest(page.getByText('第90筐苹果'))

  // The page before waits until the finger has gone.
  let release = () => {}
  // The promise runs its function at once, so release is already the real one when the route
  // starts to wait.
  const mayGoOn = new Promise<void>((resolve) => (release = resolve))
  await page.route(/cursor=/, async (route) => {
    await mayGoOn
    await route.continue()
  })
  const asked = page.waitForRequest(/cursor=/)
  await page.mouse.move(195, 400)
  // One turn of the wheel may not reach the top, so it is repeated, with a short wait each time.
  // The 51st is the oldest of the first page, which thus holds 40 messages, from 51 to 90.
  await expect(async () => {
    await page.mouse.wheel(0, -1500)
    await expect(page.getByText('第51筐苹果')).toBeInViewport({timeout: 500})
  }).toPass()
  // The request for the older page is now on its way but held back, so the first measurement is
  // taken without them.
  await asked
  const first = page.getByText('第51筐苹果')
  const before = await atRest(first)
  release()
  await expect(page.getByText('第50筐苹果')).toBeAttached()
  // The older messages come in above. Without a correction of the scroll position, the 51st would
  // be pushed down by their whole height; a few pixels are allowed for rounding.
  expect(Math.abs((await atRest(first)).y - before.y)).toBeLessThan(5)

  await page.getByRole('button', {name: '更多聊天操作'}).tap()
  await page.getByText('搜索聊天记录').tap()
  // Finds neither the 15th nor the 50th, as 第 has to stand right before the 5 and 筐 right after
  // it.
  await page.getByRole('textbox', {name: '搜索聊天记录'}).fill('第5筐')
  await visible(page.getByText('第5筐苹果')).tap()
  await expect(page).toHaveURL(new RegExp(`/messages/${id}$`))
  await expect(visible(page.getByText('第5筐苹果'))).toBeInViewport()
})

test('who looks further up while writing stays there when a message comes', async ({open, server}) => {
  const other = await server.as('demo2')
  const id = await countFor('demo3', other, 30, '袋核桃')
  const chat = `/conversations/${id}/messages`
  const page = await open(`/messages/${id}`, 'demo3', {isMobile: true})
  await expect(page.getByText('第30袋核桃')).toBeInViewport()
  await page.mouse.move(195, 400)
  // The longer text has only just taken room from the list.
  await page.getByRole('textbox', {name: 'Wenlo输入框'}).fill('一\n二\n三')
  await atRest(page.getByText('第30袋核桃'))
  await page.mouse.wheel(0, -900)
  const above = page.getByText('第5袋核桃')
  await expect(above).toBeInViewport()
  await other.post(chat, {clientMessageId: 'new', text: '还有最后一袋'})
  // Once it is read, the page must have received the message. Looking at the position earlier
  // could pass before the list had any reason to move.
  await expect.poll(async () => (await other.get(chat)).messages.at(-1).status).toBe('read')
  await atRest(above)
  await expect(above).toBeInViewport()
  // No scrolling has taken the cursor away.
  await page.keyboard.type('四')
  await expect(page.getByRole('textbox', {name: 'Wenlo输入框'})).toHaveValue('一\n二\n三四')
})

test('a new message shows on the open tab, and is read once its chat is open', async ({open, server}) => {
  const page = await open('/messages', 'demo1', {isMobile: true})
  const row = page.getByRole('button', {name: '打开王德厚的消息'})
  await expect(row).toBeVisible()
  // What the tab loads as it opens would bring the message, too.
  await page.waitForLoadState('networkidle')
  const other = await server.as('demo3')
  await other.post('/conversations/chat-demo1_demo3/messages', {clientMessageId: 'now', text: '我到门口了'})
  await expect(row).toContainText('我到门口了')
  await expect(row.getByLabel(/条未读/)).toBeVisible()
  // The messages before it come later, and leave it in its place.
  let release = () => {}
  const mayGoOn = new Promise<void>((resolve) => (release = resolve))
  // Holds back the chat's own list, so the newest message can at first come only from what the
  // page already knows.
  await page.route('**/chat-demo1_demo3/messages', async (route) => {
    await mayGoOn
    await route.continue()
  })
  await row.tap()
  const newest = page.getByRole('group', {name: '王德厚：我到门口了'})
  const {y} = await atRest(newest)
  release()
  // A fourth message proves that the older ones have arrived; measuring before that would show no
  // jump.
  await expect(page.getByRole('group', {name: /^我：|^王德厚：/}).nth(3)).toBeAttached()
  expect(Math.abs((await atRest(newest)).y - y)).toBeLessThan(5)
  await expect
    .poll(async () => {
      const writer = await server.as('demo3')
      return (await writer.get('/conversations/chat-demo1_demo3/messages')).messages.at(-1).status
    })
    .toBe('read')
  await page.getByRole('button', {name: '返回消息'}).tap()
  // The mark has to be gone from the list as well, not just on the server.
  await expect(row.getByLabel(/条未读/)).toHaveCount(0)
})
