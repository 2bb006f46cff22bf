/*
 * Moves a booking to its next step or cancels it, and holds the words for the buttons and
 * questions. `take` and `cancel` both end in `run`, which starts the call and hands the resulting
 * booking to `bookingChanged`. A step with an entry in `questions` waits for a yes, and cancelling
 * asks in every case.
 */
import {actOnAbilityBooking, fetchAbilityBooking, payAbilityBookingForTest} from '@/api/bookings'
import {bookingChanged} from '@/api/queries/bookings'
import {changed} from '@/api/queries/changed'
import type {AbilityBooking} from '@/api/schema/booking'
import {type BookingStep, isPaid} from '@/api/schema/booking-steps'
import {orFound} from '@/api/wire/or-found'
import {useAction} from '@/shell/controls/use-action'
import {askFirst, type Question} from '@/shell/windows/ask-first'
import {tellFailure} from '@/shell/windows/dialog'

/**
 * A full `Record`, so a new step doesn't compile until it has a label here.
 */
export const stepLabels: Record<BookingStep, string> = {
  confirm: '接受预约',
  received: '确认线下收款',
  complete: '确认服务完成',
  pay: '模拟支付（测试）',
}
/**
 * Partial on purpose of `take`: a step without an entry, such as `confirm`, runs at once.
 */
const questions: Partial<Record<BookingStep, Question>> = {
  received: {title: '确认收款', message: '请确认已实际收到该订单款项。', yes: '已收到'},
  complete: {title: '确认完成', message: '确认服务已按约定完成？', yes: '确认完成'},
  pay: {title: '测试支付', message: '仅模拟支付成功，不会扣款。', yes: '继续测试'},
}

const cancelQuestion = (booking: AbilityBooking): Question => ({
  title: '取消订单',
  message: isPaid(booking)
    ? '订单尚未确认，取消后将退回测试支付款项（未发生真实扣款）。'
    : '确认取消这笔订单？',
  yes: '取消订单',
})

/** Answers the booking as a payment leaves it. Reading it is no part of the paying: that may fail. */
async function pay(booking: AbilityBooking): Promise<AbilityBooking> {
  // A failed payment throws here, so the paid state is answered only after the call has succeeded.
  await payAbilityBookingForTest(booking)
  return {...booking, status: 'pending_confirmation', paymentStatus: 'paid'}
}

/** Moves a booking on, or calls it off, after a question where that can't be taken back. */
export function useBookingStep(failed = '操作未完成') {
  const {busy, run} = useAction(
    (error) => {
      tellFailure(failed, error, '请重试')
      // The other side may have been faster.
      void changed('booking')
    },
    async (booking: AbilityBooking, step: BookingStep | 'cancel') => {
      const {id, status, paymentStatus} = booking
      // Not awaited yet: `orFound` gets the running promise, along with a way to read the booking
      // and a test of whether it has moved.
      const taken = step === 'pay' ? pay(booking) : actOnAbilityBooking(id, step)
      // Compares with the values from before the step. Either one differing is enough, since a
      // step may change the status, the payment or both.
      const isDone = (now: AbilityBooking) => now.status !== status || now.paymentStatus !== paymentStatus
      return bookingChanged(await orFound(taken, () => fetchAbilityBooking(id), isDone))
    },
  )

  function take(booking: AbilityBooking, step: BookingStep) {
    const question = questions[step]
    if (question) askFirst(question, () => void run(booking, step))
    else void run(booking, step)
  }

  // `destructive` comes after the spread, so it also holds for a question that the caller brings.
  const cancel = (booking: AbilityBooking, question = cancelQuestion(booking)) =>
    askFirst({...question, destructive: true}, () => void run(booking, 'cancel'))

  return {busy, take, cancel}
}
