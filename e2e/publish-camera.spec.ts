/*
 * Publishes from pictures instead of typed words: one test reads a photographed note into a task,
 * the other takes a photo and a film with the camera in the page. Both start at /publish-flow on a
 * phone.
 */
import {expect, test} from './app'
import {hold, tap, tapCalmly, visible} from './page'

const phone = {isMobile: true}

test('a photographed note is read, put in order and published', async ({open}) => {
  test.slow()
  const page = await open('/publish-flow', 'demo1', phone)
  await tap(page, '文字填写')
  const chooser = page.waitForEvent('filechooser')
  await tapCalmly(page, '从相册选择图片或视频')
  await (await chooser).setFiles('server/publishing/note.jpg')
  await expect(page.getByRole('img', {name: '第1张图片'})).toBeVisible()
  await tapCalmly(page, '识别照片文字')
  // Reading a photo can take long, hence up to two minutes here.
  await expect(page.getByText('每人每天一百六十元')).toBeVisible({timeout: 120000})
  await tapCalmly(page, '采用文字', '只发文字')
  await visible(page.getByRole('radio', {name: '任务', exact: true})).tap()
  await tap(page, '整理并选封面', '采用整理结果', '预览并确认')
  await expect(page.getByText('金额计算规则：160元 × 2人 × 3天 = 960.00元')).toBeVisible()
  await tapCalmly(page, '确认发布任务', '查看发布')
  await expect(page.getByText('摘苹果').first()).toBeVisible()
})

test('a tap takes a photo, and a film lasts as long as a finger rests on the shutter', async ({open}) => {
  const page = await open('/publish-flow', 'demo1', phone)
  await tap(page, '拍照添加')
  const shutter = page.getByRole('button', {name: '拍摄，点按拍照，长按录像'})
  await shutter.tap()
  await expect(page.getByRole('button', {name: '使用照片'})).toBeVisible()
  await page.goBack()
  // Going back from the photo asks first, and going on must still have the photo.
  await tapCalmly(page, '继续编辑', '使用照片')
  await tapCalmly(page, '拍摄照片或视频')

  await expect(shutter).toBeEnabled()
  // The finger stays down until the counter shows a second, so the film is not empty.
  await hold(shutter, () => expect(page.getByText('录像中 1s / 60s')).toBeVisible())
  await tap(page, '使用视频')
  // One photo and one film.
  await expect(page.getByRole('button', {name: '移除这张图片或视频'})).toHaveCount(2)
})
