/*
 * Checks what the looks of a chat and a place sent into it come to on the other side. The
 * wallpaper stays with the phone, so the first test changes the account inside the same browser,
 * while the colour is read from the server by the neighbour. The second test sends a place as
 * demo1 and opens it as demo2, where the map comes up in a window of its own.
 */
import {expect, test} from './app'
import {agree} from './page'

const chat = 'chat-demo1_demo2'

test('a picture of one’s own lies behind every chat of the phone, and a colour is seen by everybody', async ({
  open,
  server,
}) => {
  const page = await open(`/messages/actions?id=${chat}`, 'demo1')
  await page.getByRole('button', {name: '聊天背景'}).tap()
  const choosing = page.waitForEvent('filechooser')
  await page.getByRole('button', {name: '从相册选择聊天背景'}).tap()
  await (await choosing).setFiles('server/demo/pictures/scene-corn-on-roof.jpg')
  await expect(page.getByText('我的图片 · 背景预览')).toBeVisible()
  await page.getByRole('button', {name: '使用这个背景'}).tap()
  await expect(page.getByText('我的图片 · 背景预览')).toBeHidden()

  await page.getByRole('button', {name: '气泡颜色'}).tap()
  await page.getByRole('button', {name: '玫瑰气泡'}).tap()
  await expect(page.getByRole('button', {name: '玫瑰气泡'})).toHaveText(/✓/)
  const neighbour = await server.as('demo2')
  expect(await neighbour.get('/users/bubble-styles?userIds=demo1')).toMatchObject([{bubbleColor: 'rose'}])

  // The next person on this phone finds it as it was left.
  const {accessToken, refreshToken} = neighbour
  // Puts the neighbour's tokens where the app keeps its own. They count from the next full load,
  // which the goto below brings, and the rest of the browser's storage stays as it was.
  await page.evaluate(
    (tokens) => tokens.forEach(([key, token]) => localStorage.setItem(`secure:tolvane.${key}`, token)),
    Object.entries({accessToken, refreshToken}),
  )
  await page.goto(`/messages/${chat}`)
  await expect(page.getByText('赵建国').first()).toBeVisible()
  const wallpaper = page.locator('img[src*="chat-wallpaper-"]')
  // An img element can be there without its file; its natural width stays 0 until the picture has
  // really loaded.
  await expect
    .poll(() => wallpaper.evaluate((picture: HTMLImageElement) => picture.naturalWidth))
    .toBeGreaterThan(0)
})

test('a place is sent from the list, and opens where it lies', async ({open}) => {
  const page = await open(`/messages/${chat}`, 'demo1')
  await page.goto(`/location-picker?conversationId=${chat}`)
  await page.getByLabel('搜索地点').fill('人民医院')
  await page.getByRole('button', {name: /昔阳县人民医院/}).tap()
  await agree(page, '发送')

  const other = await open(`/messages/${chat}`, 'demo2')
  const opening = other.waitForEvent('popup')
  await other.getByRole('link', {name: '打开位置：昔阳县人民医院'}).tap()
  const map = await opening
  await expect(map.getByRole('heading', {name: '昔阳县人民医院'})).toBeVisible()
  const pin = await map.locator('svg').boundingBox()
  const place = await map.getByText('昔阳县人民医院').first().boundingBox()
  // Its tip stands on the place's dot.
  expect(Math.abs((pin?.y ?? 0) + (pin?.height ?? 0) - (place?.y ?? 0))).toBeLessThan(8)
})
