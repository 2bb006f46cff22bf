/*
 * Runs a table of booking states through nextStep, as provider and as customer, and through
 * canCancel. Each row names the step that either side should be offered, with undefined for none.
 */
import {canCancel, nextStep} from './booking-steps'

const CANCEL = true

// The const assertion keeps each status a literal; as plain strings the rows would not fit the
// types that the functions take.
test.each([
  ['pending_payment', 'unpaid', 'none', undefined, 'pay', CANCEL],
  ['pending_confirmation', 'paid', 'none', 'confirm', undefined, CANCEL],
  ['pending_confirmation', 'offline_unpaid', 'none', 'confirm', undefined, CANCEL],
  ['confirmed', 'unpaid', 'none', undefined, undefined, CANCEL],
  ['confirmed', 'offline_unpaid', 'none', 'received', undefined, CANCEL],
  ['confirmed', 'offline_paid', 'none', undefined, 'complete', false],
  ['confirmed', 'paid', 'rejected', undefined, 'complete', false],
  ['confirmed', 'paid', 'pending', undefined, undefined, false],
  ['confirmed', 'paid', 'approved', undefined, undefined, false],
  ['confirmed', 'paid', 'platform_review', undefined, undefined, false],
  ['completed', 'paid', 'none', undefined, undefined, false],
  ['canceled', 'unpaid', 'none', undefined, undefined, false],
] as const)(
  '%s, %s, refund %s: the provider can %s, the customer %s',
  (status, paymentStatus, refundStatus, provider, customer, cancel) => {
    const booking = {status, paymentStatus, refundStatus}
    expect(nextStep(booking, true, 'mock')).toBe(provider)
    expect(nextStep(booking, false, 'mock')).toBe(customer)
    // Without test payments the customer's "pay" drops out, and the other steps stay as they were.
    expect(nextStep(booking, false, 'offline')).toBe(customer === 'pay' ? undefined : customer)
    expect(canCancel(booking)).toBe(cancel)
  },
)
