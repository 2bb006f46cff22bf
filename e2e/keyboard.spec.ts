/*
 * Works the app with key presses alone. walkTo moves the focus with Tab until it reaches its
 * target and makes sure nothing covers it; press and write go through it before they send a key or
 * text. A control that Tab can't reach therefore fails the test, even if a mouse could use it. One
 * test follows a whole journey, the other watches where the focus goes when something opens and
 * closes.
 */
import type {Locator, Page} from '@playwright/test'
import {expect, test} from './app'
import {visible} from './page'

/**
 * A limit for a walk that would otherwise go round forever when the target can't take the focus.
 */
const MOST_STEPS = 80

/** Walks there with the Tab key. A person must also see where they are: no bar may lie over it. */
async function walkTo(target: Locator) {
  const page = target.page()
  await target.waitFor()
  const hasFocus = () => target.evaluate((element) => element === document.activeElement)
  // A target that has the focus already costs no key press. Otherwise the focus is checked after
  // each one, and after the 80th without success the walk gives up.
  for (let steps = 0; !(await hasFocus()); steps++) {
    if (steps === MOST_STEPS) throw new Error(`The Tab key never came to ${target}`)
    await page.keyboard.press('Tab')
  }
  const isSeen = () =>
    target.evaluate((element) => {
      const {x, y, width, height} = element.getBoundingClientRect()
      // Asks what lies at the middle of the target. A child of it, such as its label, counts as
      // seen; a bar on top of it doesn't.
      return element.contains(document.elementFromPoint(x + width / 2, y + height / 2))
    })
  await expect.poll(isSeen).toBe(true)
}

/**
 * Enter does for buttons and tabs. Checkboxes and radios are given Space, the key that ticks them.
 */
async function press(target: Locator, key = 'Enter') {
  await walkTo(target)
  await target.page().keyboard.press(key)
}

async function write(target: Locator, text: string) {
  await walkTo(target)
  await target.page().keyboard.type(text)
}

/**
 * The exact match concerns names given as text; a pattern sets its own bounds.
 */
const button = (page: Page, name: string | RegExp) => visible(page.getByRole('button', {name, exact: true}))
const tab = (page: Page, name: string) => visible(page.getByRole('tab', {name, exact: true}))

test('with the keyboard alone a neighbour signs in, answers a message by quoting it, and books a service', async ({
  open,
}) => {
  const page = await open('/login')
  await press(tab(page, '账号密码登录'))
  await write(page.getByPlaceholder('请输入账号'), 'demo2')
  await write(page.getByPlaceholder('请输入密码'), 'ruvelo123')
  await press(page.getByRole('checkbox'), 'Space')
  await press(button(page, '登录 / 注册'))

  await press(tab(page, '消息'))
  await press(button(page, '打开赵建国的消息'))
  await press(page.getByRole('group', {name: /^赵建国：/}).last())
  await press(button(page, '引用'))
  await write(page.getByLabel('Wenlo输入框'), '我带上铁锹来')
  await press(button(page, '发送'))
  const answer = page.getByRole('group', {name: '我：我带上铁锹来'})
  await expect(answer.getByRole('button', {name: '查看引用的原消息'})).toBeVisible()
  await press(button(page, '返回消息'))

  await press(tab(page, '探索'))
  await press(button(page, /^掰玉米扛粮食，/))
  await press(button(page, '立即预订'))
  await press(button(page, '下个月'))
  // The 15th of next month exists in every month and is still to come, whatever day the test runs.
  await press(button(page, /-15$/))
  await press(page.getByRole('radio', {name: '下午'}), 'Space')
  await press(button(page, '确认预约'))
  await expect(page).toHaveURL(/\/ability-bookings\//)
})

test('what opens over a chat keeps the keyboard, and gives it back', async ({open}) => {
  const page = await open('/messages/chat-demo1_demo2', 'demo1')
  await press(button(page, '添加图片、视频或文件'))
  await walkTo(button(page, '能力集'))
  // One more Tab from the last entry must come round to the close button and not leave for the
  // chat behind the menu.
  await page.keyboard.press('Tab')
  await expect(button(page, '关闭附件菜单')).toBeFocused()
  await page.keyboard.press('Escape')
  // Whoever closes the menu goes on from the button that opened it, without walking through the
  // page again.
  await expect(button(page, '添加图片、视频或文件')).toBeFocused()

  const message = page.getByRole('group', {name: /^李秀兰：/}).last()
  await press(message)
  // Whatever it holds: others of this village may have sent a photo last.
  await walkTo(button(page, '转发'))
  await page.keyboard.press('Escape')
  await expect(message).toBeFocused()

  await press(button(page, '选择表情'))
  await walkTo(tab(page, '农作物'))
  await page.keyboard.press('Escape')
  await expect(button(page, '选择表情')).toBeFocused()
})
