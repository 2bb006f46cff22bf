import {expect, test} from './app'

const CHAT = 'chat-demo1_demo2'

test('after a silent minute an open chat shows what was missed, and a call rings', async ({
  open,
  relay,
  server,
}) => {
  const page = await open('/', 'demo1', {isMobile: true, baseURL: relay.origin})
  await page.clock.install()
  await page.goto(`/messages/${CHAT}`)
  await expect(page.getByText('鸡蛋你家有吧', {exact: false})).toBeVisible()
  const other = await server.as('demo2')
  const say = (text: string) => other.post(`/conversations/${CHAT}/messages`, {clientMessageId: text, text})
  await say('听得见吗')
  await expect(page.getByText('听得见吗')).toBeVisible()

  relay.goSilent()
  await say('豆腐换成三十块')
  relay.recover()
  await page.clock.runFor(61 * 1000)
  // The browser may try its old connections first, and gives up on each only after a while.
  await expect(page.getByText('豆腐换成三十块')).toBeVisible({timeout: 50000})
  const caller = await server.as('demo2')
  await caller.post('/calls', {conversationId: CHAT, calleeId: 'demo1', type: 'voice'})
  await expect(page.getByRole('button', {name: '接听来电'})).toBeVisible()
})
