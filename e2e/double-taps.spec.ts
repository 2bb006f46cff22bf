import type {Locator} from '@playwright/test'
import {expect, test} from './app'
import {middleOf, visible} from './page'

/** As many do who learned it at a computer. */
async function tapTwice(target: Locator) {
  const page = target.page()
  const [x, y] = await middleOf(target)
  const browser = await page.context().newCDPSession(page)
  const began = Date.now()
  // A finger doesn't wait for a busy machine, which only hears of it later.
  const tap = (after: number) =>
    (['touchStart', 'touchEnd'] as const).map((type) =>
      browser.send('Input.dispatchTouchEvent', {
        type,
        touchPoints: type === 'touchStart' ? [{x, y}] : [],
        timestamp: (began + after) / 1000,
      }),
    )
  const first = tap(0)
  await page.waitForTimeout(200)
  await Promise.all([...first, ...tap(200)])
  await page.waitForTimeout(700)
}

test('whoever taps everything twice gets what the first tap asked for', async ({open}) => {
  const page = await open('/notification-settings', 'demo1')
  const news = page.getByRole('switch', {name: '活动与推荐'})
  const before = await news.isChecked()
  await tapTwice(news)
  expect(await news.isChecked()).toBe(!before)

  // What is removed leaves its place to the next one.
  await page.goto('/service-capabilities')
  const kind = page.getByRole('checkbox', {name: '旋耕'})
  const wasTicked = await kind.isChecked()
  await tapTwice(kind)
  expect(await kind.isChecked()).toBe(!wasTicked)
  for (const own of ['磨刀', '修锁']) {
    await page.getByLabel('添加其他服务').fill(own)
    await page.keyboard.press('Enter')
  }
  await tapTwice(page.getByRole('button', {name: '移除磨刀'}))
  await expect(page.getByRole('button', {name: '移除修锁'})).toBeVisible()

  // The next step of a sheet has its names where the one before had its own.
  await page.goto('/publish-flow')
  await tapTwice(page.getByRole('button', {name: '文字填写'}))
  const place = page.getByRole('button', {name: '选择地点'})
  await tapTwice(place)
  await tapTwice(page.getByRole('button', {name: '大寨镇', exact: true}))
  await tapTwice(page.getByRole('button', {name: '安家沟村'}))
  await expect(place).toContainText('昔阳县 · 大寨镇 · 安家沟村')

  // Whoever closes a page has jobs of others beneath, and so has a search.
  await page.goto('/modal')
  await tapTwice(page.getByRole('button', {name: '取消'}))
  await expect(page).toHaveURL(/\d\/$/)
  await page.goto('/explore-search')
  await tapTwice(page.getByRole('button', {name: '助农任务', exact: true}).last())
  await expect(page).toHaveURL(/explore-search$/)

  // Whoever throws a photo away has the flash there.
  await page.goto('/activity-capture?type=image')
  await page.getByRole('button', {name: '相机快门'}).tap()
  await tapTwice(page.getByRole('button', {name: '清空并重拍'}))
  await expect(page.getByRole('button', {name: '打开闪光灯'})).toBeVisible()

  // A panel of a live room closes at a tap above it, where its button is.
  await page.goto('/activity')
  await visible(page.getByRole('button', {name: /^观看.*的直播/})).tap()
  await tapTwice(page.getByRole('button', {name: '送礼物'}))
  await expect(page.getByRole('heading', {name: '选择礼物'})).toBeVisible()

  // The menu has an order, or a call, where the button was that opened it.
  await page.goto('/messages')
  await tapTwice(visible(page.getByRole('button', {name: /^打开.*的消息$/})))
  await tapTwice(page.getByRole('button', {name: '添加图片、视频或文件'}))
  await expect(page.getByRole('button', {name: '语音通话'})).toBeVisible()
  await expect(page.getByRole('dialog')).toHaveCount(0)
})
