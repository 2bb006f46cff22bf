/*
 * Puts a line that can lose or replace answers between the client and the local server, and checks
 * that a press still takes effect just once. The tests share that line: each sets up its loss or
 * trouble before it presses, and some count the requests that passed.
 */
import {toggleFollow} from '@/api/follows'
import {sendGift} from '@/api/gifts'
import {fetchKorviBeans, purchaseKorviBeans} from '@/api/korvi-beans'
import {createLiveSession, endLiveSession, fetchLiveSessions} from '@/api/live'
import {fetchPublicProfile} from '@/api/profiles'
import {sendOnce} from '@/api/send-once'
import {createWalletOrder, fetchWallet} from '@/api/wallet'
import {actAs, currentServer, useLocalServer} from '@/server/test-device/app'
import {openBadLine, troubles} from '@/server/test-device/bad-line'
import {setPageOrigin} from '@/server/test-device/page-origin'

useLocalServer()

let line: Awaited<ReturnType<typeof openBadLine>>
beforeAll(async () => {
  line = await openBadLine(currentServer().origin, false)
  // From here on the client's requests pass through the line instead of going straight to the
  // server.
  setPageOrigin(line.origin)
})
afterAll(() => line.close())

const beans = async () => Number((await fetchKorviBeans()).balance)
const yuan = async () => Number((await fetchWallet()).availableAmount)

/** The keys of gifts are promised by every server. */
test.each([
  [
    'withdraws once',
    () => sendOnce('order', 10, (sum, key) => createWalletOrder('withdraw', sum, key)),
    yuan,
    -10,
    false,
  ],
  ['buys beans once', () => sendOnce('order', 'beans-60', purchaseKorviBeans), beans, 60, false],
  [
    'follows, and isn’t turned back',
    () => toggleFollow('demo3'),
    async () => Number((await fetchPublicProfile('demo3')).following),
    1,
    false,
  ],
  [
    'gives one gift',
    async () => {
      const [live] = await fetchLiveSessions()
      return sendOnce('gift', 'gift-rice', (gift, key) => sendGift(live!.id, gift, 1, key))
    },
    beans,
    -1,
    true,
  ],
])(
  'beside a server that knows few keys, a press without an answer %s',
  async (_, press, read, difference, isPromised) => {
    await actAs('demo2')
    const before = await read()
    // The value before is read first, so that the lost answer is that of the press and not of the
    // reading.
    line.losses.push(() => {})
    // Success and failure both become a text, so one expectation covers either outcome.
    const told = await press().then(
      () => 'done',
      ({message}: Error) => message,
    )
    expect(told).toBe(
      isPromised ? 'done' : '信号可能不好，现在不能确认是否成功。请先刷新看看，再决定要不要重试。',
    )
    // Whatever was told, the press counted once: a withdrawal of 10 leaves 10 less, not 20.
    expect((await read()) - before).toBe(difference)
  },
)

test.each([500, 40001])('a refusal with the code %i is told in the server’s words', async (code) => {
  const refusal = {code, message: '今天的提现次数已用完，请明天再试。', data: null}
  // The status is 200, so only the code in the body shows that this is a refusal.
  line.trouble['/api/wallet/withdraw-orders'] = troubles.status(200, refusal)
  // Forgets the requests of earlier tests, so that the count below is of this press alone.
  line.requests.length = 0
  await expect(
    sendOnce('refused', 10, (sum, key) => createWalletOrder('withdraw', sum, key)),
  ).rejects.toThrow(refusal.message)
  // A refusal is an answer, so it isn't sent again.
  expect(line.requests).toHaveLength(1)
})

test('a live has ended also where the server refuses to end it once more', async () => {
  await actAs('demo1')
  const {session} = await createLiveSession('开园摘杏')
  const end = `/api/live/sessions/${session.id}/end`
  // The first request ends the live but its answer is lost; only then is the 409 set up, which
  // meets the second request.
  line.losses.push(() => void (line.trouble[end] = troubles.status(409, {message: '直播已经结束。'})))
  await endLiveSession(session.id)
  expect(line.requests.filter((path) => path === end)).toHaveLength(2)
})
