/*
 * Three journeys in which an offer or its categories change in one place while a page elsewhere
 * still shows the older state. Each test creates its own offer through `server.as(...)`, works on
 * it in a page opened for demo3, and makes the competing change with a direct request. The order
 * matters: the page has to have seen the old state before the request goes out, or there would be
 * nothing to reconcile. What came of it is read from the page, from a neighbour's page or from the
 * server.
 */
import {expect, test} from './app'
import {drag, loseAnswers, visible} from './page'

const phone = {isMobile: true}
/**
 * Each test spreads this body into its own request and overrides what it needs. The empty
 * `location` matters to the first test, where the address a neighbour reads at the end has to come
 * from the map and the address field.
 */
const offer = {
  title: '修三轮车',
  content: '补胎、换刹车线、修灯。',
  location: '',
  phone: '',
  amount: '30',
  publication: {serviceRadiusMeters: 5000},
}

test('a publisher edits an offer and puts it on the map, where a neighbour finds it', async ({
  open,
  server,
}) => {
  const me = await server.as('demo3')
  const found = (name: string) => me.post('/teams', {name, description: '', serviceArea: '', isPublic: false})
  const {id: teamId} = await found('修车铺')
  // Two younger teams push 修车铺 back in the row. Only then does the check for its radio mean
  // something: the offer's own team must be wholly in view although others stand before it.
  for (const name of ['抗旱水泵队', '秋收拉粮队']) await found(name)
  const {id} = await me.post('/abilities', {...offer, publication: {...offer.publication, teamId}})
  const page = await open(`/abilities/manage/${id}`, 'demo3', phone)
  const button = (name: string) => visible(page.getByRole('button', {name, exact: true}))
  // Nothing has been changed yet, so there is nothing to save.
  await expect(button('保存能力集')).toBeDisabled()
  // The newest teams come first.
  await expect(page.getByRole('radio', {name: /修车铺/})).toBeInViewport({ratio: 1})

  await button('修改能力名称').click()
  // A lone blank does not count as a name.
  await page.getByLabel('能力名称输入框').fill(' ')
  await expect(button('确认修改能力名称')).toBeDisabled()
  await page.getByLabel('能力名称输入框').fill('上门修三轮车 ')
  await button('确认修改能力名称').click()
  // The wait begins before the click and is awaited after it. Begun later, it could miss a chooser
  // that opens at once.
  const chooser = page.waitForEvent('filechooser')
  await button('添加图片').click()
  await (await chooser).setFiles('server/demo/pictures/scene-tricycle-repair.jpg')
  await expect(page.getByText('封面', {exact: true})).toBeVisible()

  // A sheet that is still on its way out takes the keyboard back.
  await expect(page.getByLabel('能力名称输入框')).toHaveCount(0)
  await button('选择地点').click()
  await page.getByLabel('搜索村落或地点').fill('金石坡')
  await button('定位到金石坡村').click()
  await expect(page.getByLabel('已选中：金石坡村')).toBeVisible()
  // The next village lies to the south-west.
  await drag(page, [
    [150, 450],
    [218, 358],
  ])
  // The finger went 68 pixels to the right and 92 up, and the map went with it. Its middle
  // therefore moved left and down, from 金石坡村 to 大寨村.
  await expect(page.getByLabel('已选中：大寨村')).toBeVisible()
  await button('确认地图标记').click()
  await expect(page.getByLabel('搜索村落或地点')).toHaveCount(0)
  await button('修改详细地址').click()
  await page.getByLabel('详细地址输入框').fill('桥头第二家')
  // Going back with typed text brings up a question instead of throwing the text away. 继续编辑
  // returns to the field, and what is confirmed next is still 桥头第二家.
  await page.goBack()
  await button('继续编辑').click()
  await button('确认修改详细地址').click()
  await expect(page.getByText('大寨镇, 桥头第二家, 昔阳县')).toBeVisible()

  // The same question guards the whole page while it holds changes that are not saved.
  await page.goBack()
  await button('继续编辑').click()
  // Meanwhile another phone has changed other things.
  const other = await server.as('demo3')
  const {publication} = await other.get(`/abilities/${id}`)
  // The publication goes back as the server just gave it, with nothing but the schedule added, so
  // this request alters no other part of it.
  const elsewhere = {content: '补胎、换刹车线。', publication: {...publication, schedule: '每天下午'}}
  await other.patch(`/abilities/${id}`, elsewhere)
  // This page still holds the old content and knows of no schedule. Both values from the other
  // phone are expected to survive the save, so it must not write back fields that were left alone
  // here.
  await button('保存能力集').click()
  // The button goes once the save is through. A neighbour who looked earlier could still get the
  // old offer.
  await expect(button('保存能力集')).toHaveCount(0)

  const neighbour = await open(`/abilities/${id}`, 'demo1', phone)
  await expect(visible(neighbour.getByText('上门修三轮车'))).toBeVisible()
  await expect(neighbour.getByText('昔阳县·大寨镇·大寨村·桥头第二家')).toHaveCount(1)
  const saved = await (await server.as('demo1')).get(`/abilities/${id}`)
  expect(saved).toMatchObject({content: elsewhere.content, publication: {schedule: '每天下午'}})
  // Three digits allow a difference of less than 0.0005, so anything between 113.7385 and 113.7395
  // passes. A map dragged by hand does not stop on an exact point.
  expect(saved.longitude).toBeCloseTo(113.739, 3)
  // The cover is the first of the media items, here the one picture that was added.
  expect(saved.publication.imageUrl).toBe(saved.publication.mediaItems[0].mediaUrl)
})

test('categories that were changed elsewhere are told and read anew', async ({open, server}) => {
  const {id} = await (
    await server.as('demo3')
  ).post('/abilities', {...offer, location: '昔阳县·大寨镇·大寨村'})
  const page = await open(`/abilities/${id}?origin=mine`, 'demo3', phone)
  const button = (name: string) => visible(page.getByRole('button', {name, exact: true}))
  // Goes through the whole sheet but leaves the outcome to the caller: the first call is refused,
  // the second goes through.
  async function addCategory(name: string) {
    await button('管理分类').click()
    await button('＋ 新增分类').click()
    await page.getByLabel('新增分类名称').fill(name)
    await button('添加').click()
    await button('完成').click()
  }
  // The sheet is opened before 轮胎 is added elsewhere, so the page knows a list without it. The
  // first try to add 刹车 starts from that old list and is refused.
  await button('管理分类').click()
  await (await server.as('demo3')).post(`/abilities/${id}/categories`, {name: '轮胎'})
  await button('关闭').click()
  await addCategory('刹车')
  await expect(page.getByText('分类刚刚在别处改动过')).toBeVisible()
  await button('关闭').click()
  // The tab shows that the refusal made the page read the categories again. Only from this newer
  // list can the second try succeed.
  await expect(visible(page.getByRole('tab', {name: '轮胎'}))).toBeVisible()
  await addCategory('刹车')
  // The service form takes its category from the chosen tab, which is why 刹车 is ticked there
  // without a touch.
  await visible(page.getByRole('tab', {name: '刹车'})).click()

  await button('＋ 新增服务').click()
  await expect(page.getByRole('checkbox', {name: '分类：刹车'})).toBeChecked()
  await page.getByLabel('服务名称输入框').fill('换刹车线')
  await page.getByLabel('服务时长输入框').fill('约 20 分钟')
  await page.getByLabel('服务金额输入框').fill('25')
  await page.goBack()
  await button('继续编辑').click()
  // The answer gets lost, and the service must not come twice.
  await loseAnswers(page, '**/services', 1)
  // One tap has to be enough. The first request reaches the server and only its answer is dropped,
  // so the page must send again by itself, and the server must know the second request for the
  // same one.
  await button('保存服务').click()
  await expect(visible(page.getByText('换刹车线'))).toBeVisible()
  const services = await (await server.as('demo1')).get(`/abilities/${id}/services`)
  // An array in `toMatchObject` must also agree in length, so a service stored twice would fail
  // here.
  expect(services).toMatchObject([{title: '换刹车线', categories: ['刹车']}])
})

test('an own offer opens as its card says, though another phone has changed it since the last look', async ({
  open,
  server,
}) => {
  const publisher = await server.as('demo3')
  const {id} = await publisher.post('/abilities', {...offer, title: '磨刀磨剪刀'})
  const page = await open('/profile', 'demo3')
  await page.getByRole('tab', {name: '能力集'}).tap()
  await visible(page.getByRole('button', {name: '打开能力集：磨刀磨剪刀'})).tap()
  // The first look matters: from now on the page has seen the old text and could show it again.
  await expect(visible(page.getByText(offer.content))).toBeVisible()
  await page.goBack()
  await publisher.patch(`/abilities/${id}`, {title: '磨刀磨铡刀', content: '铡刀也磨。'})
  // Leaving the tab and coming back makes the list take up the new title. The card can then be
  // found by it, and what opens must agree with the card.
  await page.getByRole('tab', {name: '消息', exact: true}).tap()
  await page.getByRole('tab', {name: '我的', exact: true}).tap()
  await visible(page.getByRole('button', {name: '打开能力集：磨刀磨铡刀'})).tap()
  await expect(visible(page.getByText('铡刀也磨。'))).toBeVisible()
  await publisher.delete(`/abilities/${id}`)
})
