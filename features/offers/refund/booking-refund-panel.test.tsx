/*
 * Runs the refund page against mocked requests, with the real query client and dialogs. Each test
 * starts from a pending refund of 30.00 in version 1, seen by the owner.
 */
import {QueryClientProvider} from '@tanstack/react-query'
import {act, fireEvent, render, screen, waitFor} from '@testing-library/react-native'
import {refundQuery} from '@/api/queries/refunds'
import {actOnAbilityRefund, fetchAbilityRefund, uploadRefundAsset} from '@/api/refunds'
import type {AbilityBooking} from '@/api/schema/booking'
import type {RefundCase} from '@/api/schema/refund'
import {ApiError} from '@/api/wire/error'
import {queryClient} from '@/api/wire/query-client'
import {takeMedia} from '@/platform/camera/media'
import {DOUBLE_TAP_MS} from '@/shell/controls/last-touch'
import {DialogHost} from '@/shell/windows/dialog'
import {BookingRefundPage} from './booking-refund-panel'

jest.mock('expo-router', () => ({
  // Not focused means no refetch interval, so polling can't replace the data that a test has put
  // in.
  useIsFocused: () => false,
  useNavigation: () => ({isFocused: () => true}),
}))
jest.mock('@/api/refunds')
/**
 * Jest lifts `jest.mock` above the imports and lets its factory use outer variables only if their
 * names begin with `mock`. Being an object, it can be changed by a test later on.
 */
const mockPermission = {camera: false}
jest.mock('expo-image-picker', () => ({
  getCameraPermissionsAsync: async () => ({granted: mockPermission.camera}),
  requestCameraPermissionsAsync: async () => ({granted: mockPermission.camera}),
  // What Android 9 answers when the person keeps the storage closed.
  launchCameraAsync: async () => {
    throw Object.assign(new Error('User rejected permissions'), {code: 'ERR_USER_REJECTED_PERMISSIONS'})
  },
}))

const kept = {retry: false, gcTime: Infinity}
queryClient.setDefaultOptions({queries: kept, mutations: kept})
/**
 * Takes the last match, because an open dialog may have a button of the same name as the page
 * beneath it.
 */
const press = (name: string) => fireEvent.press(screen.getAllByRole('button', {name}).at(-1)!)

/**
 * The id stays `r1`, so two cases differ only in version and amount, like one refund that has
 * moved on.
 */
const caseOf = (version: number, amount: string): RefundCase => {
  const refund = {
    id: 'r1',
    bookingId: 'b1',
    amount,
    reason: '没有按约定的时间过来',
    status: 'pending' as const,
    version,
    createdAt: '2027-01-01T08:00:00',
  }
  return {
    refund,
    evidence: [],
    chatEvidence: [],
    refundedAmount: '0.00',
    refundableAmount: '100.00',
    history: [refund],
    events: [],
  }
}

beforeEach(async () => {
  queryClient.clear()
  jest.mocked(fetchAbilityRefund).mockResolvedValue(caseOf(1, '30.00'))
  const booking = {id: 'b1', amount: '100.00', refundStatus: 'pending', paymentStatus: 'paid'}
  render(
    <QueryClientProvider client={queryClient}>
      <BookingRefundPage booking={booking as AbilityBooking} owner />
      <DialogHost />
    </QueryClientProvider>,
  )
  await screen.findByText('等待服务方处理')
})

test('agreeing means the refund that the question named, and tells what has changed since', async () => {
  press('拒绝退款')
  fireEvent.changeText(screen.getByLabelText('拒绝退款说明'), '当天已经洗过，不能退。')
  // Two views are on the stack by now, so going back drops the form without asking about the
  // written text.
  press('返回')
  press('同意退款')
  screen.getByText('同意退款 ¥30.00')
  act(() => {
    // The refund moves on to version 2 while the question about 30.00 is still open.
    queryClient.setQueryData(refundQuery('b1').queryKey, caseOf(2, '90.00'))
  })
  jest.mocked(actOnAbilityRefund).mockRejectedValue(new ApiError('退款状态刚刚有变化。', 'unknown', 409))
  jest.mocked(fetchAbilityRefund).mockResolvedValue(caseOf(3, '95.00'))
  // An answer counts once the question can have been read.
  await act(() => new Promise((resolve) => setTimeout(resolve, DOUBLE_TAP_MS)))
  press('同意退款')
  await screen.findByText('退款状态刚刚有变化。')
  press('好')
  // Version 1 is sent although the cache holds version 2: the answer belongs to the amount that
  // was read.
  expect(actOnAbilityRefund).toHaveBeenCalledWith('b1', 'approve', '', 1, 'r1', [], expect.any(String))
  await waitFor(() => screen.getByText(/95\.00/))
})

test('a refused camera is told, and nothing is sent', async () => {
  press('拒绝退款')
  press('拍照')
  await screen.findByText('请在系统设置中允许拍摄凭证')
  expect(uploadRefundAsset).not.toHaveBeenCalled()
  // Now the permission is granted but the launch itself throws, which must count as the same
  // refusal.
  mockPermission.camera = true
  expect(await takeMedia('image')).toEqual({refused: 'camera'})
})
