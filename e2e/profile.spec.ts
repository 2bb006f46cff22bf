import {expect, test} from './app'
import {openSection, visible} from './page'

test('somebody finds who offers a job, follows them, looks at their offers and writes to them', async ({
  open,
}) => {
  const page = await open('/', 'demo2')
  const button = (name: string | RegExp) => visible(page.getByRole('button', {name}))
  await openSection(page, '合约')
  await page.getByRole('button', {name: /^金石坡/}).first().tap()
  await button('查看王德厚的主页').tap()

  const followers = visible(page.getByText('粉丝', {exact: true})).locator('..')
  const before = Number((await followers.textContent())?.replace(/\D/g, ''))
  await button('关注王德厚').tap()
  await expect(button('取消关注王德厚')).toBeVisible()
  await expect(followers).toContainText(String(before + 1))

  await page.getByRole('tab', {name: '履约记录'}).tap()
  const offer = button(/^上门修水电/)
  await offer.tap()
  await expect(page).toHaveURL(/\/abilities\//)
  await page.goBack()
  // Where they were, not at the top.
  await expect(offer).toBeInViewport()

  await page.getByRole('button', {name: '给王德厚发私信'}).tap()
  await expect(page).toHaveURL(/\/messages\//)
})
