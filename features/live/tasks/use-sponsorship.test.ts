/*
 * Checks that useSponsorship orders once and doesn't pay again for a payment that the room already
 * knows. Each case presses, loses the answer, closes the panel and presses again in a new one. The
 * two cases differ in whether the room then names the sponsorship.
 */
import {act, renderHook} from '@testing-library/react-native'
import {fetchLiveTaskSummary, payLiveTaskSponsorship, sponsorLiveTasks} from '@/api/live-tasks'
import type {LiveTaskPackage, LiveTaskSponsorship, LiveTaskSummary} from '@/api/schema/live-task'
import {noConnection} from '@/api/wire/error'
import {showDialog} from '@/shell/windows/dialog'
import {useSponsorship} from './use-sponsorship'

jest.mock('expo-router', () => ({useNavigation: () => ({isFocused: () => true})}))
jest.mock('@/api/live-tasks')
jest.mock('@/shell/windows/dialog')

const offer = {rewardTier: '2-5', taskCount: 50, amount: 192.5} as LiveTaskPackage
/**
 * Both presses pass this same choice. A different one would make a new order instead of taking up
 * the unclear purchase.
 */
const choice = {offer, anonymous: false, targetScope: 'county' as const, regionCodes: []}
const summary = (...ids: string[]) => ({sponsors: ids.map((id) => ({id}))}) as LiveTaskSummary

test.each([
  {sessionId: 'arrived', paidAfterAll: true, payments: 1},
  {sessionId: 'lost', paidAfterAll: false, payments: 2},
])(
  'a payment without an answer that $sessionId is made once',
  async ({sessionId, paidAfterAll, payments}) => {
    jest.useFakeTimers()
    // Forgets the calls of the case before, as the counts at the end are per case.
    jest.clearAllMocks()
    jest.mocked(sponsorLiveTasks).mockResolvedValue({...offer, id: sessionId} as LiveTaskSponsorship)
    jest.mocked(payLiveTaskSponsorship).mockRejectedValueOnce(noConnection())
    // The search for the payment fails too, so the first press can't tell whether it arrived.
    jest.mocked(fetchLiveTaskSummary).mockRejectedValueOnce(noConnection())
    const onBought = jest.fn()
    const open = () => renderHook(() => useSponsorship({sessionId, failure: '购买失败', onBought}))
    const press = async ({result}: ReturnType<typeof open>) => {
      await act(async () => void result.current.run(choice))
      await act(async () => void (await jest.runAllTimersAsync()))
    }

    const panel = open()
    await press(panel)
    expect(showDialog).toHaveBeenLastCalledWith('还不能确认支付结果', expect.any(String))
    expect(onBought).not.toHaveBeenCalled()

    // Also when the panel was closed in between.
    panel.unmount()
    // 'another' is there in both cases: a sponsor with a different id must not pass for this
    // payment.
    jest
      .mocked(fetchLiveTaskSummary)
      .mockResolvedValue(summary('another', ...(paidAfterAll ? [sessionId] : [])))
    await press(open())
    expect(onBought).toHaveBeenCalledWith(expect.objectContaining({id: sessionId}))
    expect(sponsorLiveTasks).toHaveBeenCalledTimes(1)
    // Found among the sponsors, it stays at 1 payment. Not found, the same order is paid again,
    // which makes 2.
    expect(payLiveTaskSponsorship).toHaveBeenCalledTimes(payments)
  },
)
