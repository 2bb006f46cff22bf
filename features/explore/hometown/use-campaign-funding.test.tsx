/*
 * Runs useCampaignFunding through one long story with a mocked server, a real DialogHost and fake
 * timers. The steps build on each other: a preview dropped early, a fresh one confirmed, a payment
 * without an answer, then the press that finds it had gone through. Reordering them breaks the
 * later expectations.
 */
import {act, fireEvent, renderHook, screen} from '@testing-library/react-native'
import {fetchMyHometownCampaigns, generateHometownPreview, payHometownCampaign} from '@/api/hometown'
import type {HometownCampaign} from '@/api/schema/hometown'
import {noConnection} from '@/api/wire/error'
import {DialogHost} from '@/shell/windows/dialog'
import {draftOf, firstChoices} from './campaign-choices'
import {useCampaignFunding} from './use-campaign-funding'

jest.mock('expo-router', () => ({useNavigation: () => ({isFocused: () => true})}))
jest.mock('@/api/hometown')

/**
 * The amount must stay above zero, or askToPay stops with a failure dialog and 确认支付 never appears.
 */
const campaign = {id: 'campaign', totalAmount: 183} as HometownCampaign
const draft = draftOf(firstChoices)

test('an outdated preview is dropped, and a payment whose answer got lost is made once', async () => {
  jest.useFakeTimers()
  const onFunded = jest.fn()
  const {result} = renderHook(() => useCampaignFunding(onFunded), {
    wrapper: ({children}) => (
      <>
        {children}
        <DialogHost />
      </>
    ),
  })
  const press = () => act(async () => void result.current.proceed(draft))
  const wait = () => act(async () => void (await jest.runAllTimersAsync()))
  const agree = () => act(async () => void fireEvent.press(screen.getByText('确认支付')))

  let answerPreview = (_: HometownCampaign) => {}
  jest
    .mocked(generateHometownPreview)
    .mockReturnValueOnce(new Promise((resolve) => (answerPreview = resolve)))
  await press()
  act(() => result.current.dropPreview())
  answerPreview(campaign)
  await wait()
  expect(result.current).toMatchObject({isPreviewed: false, busy: false})

  // A double tap must not pay for what nobody has confirmed.
  jest.mocked(generateHometownPreview).mockResolvedValue(campaign)
  await press()
  await press()
  await wait()
  expect(result.current.isPreviewed).toBe(true)
  expect(payHometownCampaign).not.toHaveBeenCalled()

  // The payment and the first lookup both fail, so the hook can tell neither success nor refusal
  // and keeps the campaign id held.
  jest.mocked(payHometownCampaign).mockRejectedValue(noConnection())
  jest.mocked(fetchMyHometownCampaigns).mockRejectedValueOnce(noConnection())
  await press()
  await agree()
  expect(payHometownCampaign).not.toHaveBeenCalled()
  await wait()
  await agree()
  await wait()
  screen.getByText('还不能确认支付结果')

  // Even other choices must not start a second payment before the first one is cleared up.
  act(() => result.current.dropPreview())
  // Now the lookup finds the held id, so this press ends in onFunded instead of preparing another
  // campaign.
  jest.mocked(fetchMyHometownCampaigns).mockResolvedValue([campaign])
  await press()
  expect(onFunded).toHaveBeenCalledWith('campaign')
  expect(payHometownCampaign).toHaveBeenCalledTimes(1)
})
