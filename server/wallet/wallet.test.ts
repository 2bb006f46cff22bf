/*
 * Follows one account through a recharge, refused withdrawals and a withdrawal that is first
 * pending and then done, checking the three sums after each step through the app's own API calls.
 */
import {createWalletOrder, fetchWallet, fetchWalletRecords} from '@/api/wallet'
import {actAs, useLocalServer} from '@/server/test-device/app'
import {passTime} from '@/server/test-device/pass-time'
import {until} from '@/server/test-device/until'

// Keeps the withdrawal pending long enough for its frozen amount to be seen; with the default of 0
// seconds it could complete first.
useLocalServer({reviewSeconds: 60})

/** The three sums in hundredths; they must add up whenever they are read. */
async function sums() {
  const {balanceAmount, frozenAmount, availableAmount} = await fetchWallet()
  const [balance, frozen, available] = [balanceAmount, frozenAmount, availableAmount].map((amount) =>
    Math.round(Number(amount) * 100),
  ) as [number, number, number]
  expect(balance).toBe(frozen + available)
  return {balance, frozen, available}
}

test('a withdrawal freezes its amount until it is done', async () => {
  await actAs('demo3')
  const before = await sums()
  expect(await createWalletOrder('recharge', 100.1)).toMatchObject({direction: 'in', statusText: '已完成'})
  const charged = {...before, balance: before.balance + 10010, available: before.available + 10010}
  expect(await sums()).toEqual(charged)

  // One hundredth over what is available: the smallest amount that fails the balance check (409).
  // The others are refused as invalid amounts (400).
  const tooMuch = (charged.available + 1) / 100
  for (const amount of [0, -5, 1.005, NaN, tooMuch])
    await expect(createWalletOrder('withdraw', amount)).rejects.toMatchObject({
      status: amount === tooMuch ? 409 : 400,
    })
  expect(await sums()).toEqual(charged)

  const order = await createWalletOrder('withdraw', 40.05)
  expect(order).toMatchObject({amount: '40.05', direction: 'out', statusText: '待审核'})
  expect(await sums()).toEqual({
    balance: charged.balance,
    frozen: charged.frozen + 4005,
    available: charged.available - 4005,
  })

  // App and server run in one process and read the same mocked clock. The line completes a moment
  // later, hence the polling.
  passTime(60)
  await until(async () =>
    (await fetchWalletRecords()).some(({id, statusText}) => id === order.id && statusText === '已完成'),
  )
  expect(await sums()).toEqual({
    balance: charged.balance - 4005,
    frozen: charged.frozen,
    available: charged.available - 4005,
  })
})
