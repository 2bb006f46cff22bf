/*
 * Offers a booking's refund over HTTP and gives the reviews two functions of the same rules to
 * call for refunds. The handlers look up the booking for the asking user, parse the body and leave
 * the rest to the rules. A change and its answer are separate calls: first the rule that acts,
 * then caseFor.
 */
import {refundActionSchema, refundRequestSchema, refundSupplementSchema} from '@/api/schema/refund'
import {bookingOf} from './booking-records'
import {refundEvidenceRoutes} from './refund-evidence'
import {createRefundRules} from './refund-rules'
import type {Server} from './server'

/** Every answer is the whole case as the asking party sees it. */
export function refundRoutes(server: Server) {
  const {on, records, reviews} = server
  const {caseFor, request, supplement, act, passToPlatform, decideCase} = createRefundRules(server)
  reviews.decide('refund-deadline', passToPlatform)
  reviews.decide('refund-case', decideCase)

  on.get('/ability-bookings/:id/refund', ({user, params, query}) =>
    caseFor(user, bookingOf(records, user, params.id), query.refundId),
  )
  on.post('/ability-bookings/:id/refund', ({user, params, body}) => {
    request(user, bookingOf(records, user, params.id), refundRequestSchema.parse(body))
    // Looked up again, since the booking passed to request may be out of date once that has run.
    return caseFor(user, bookingOf(records, user, params.id))
  })
  on.post('/ability-bookings/:id/refund/supplements', ({user, params, body}) => {
    supplement(user, bookingOf(records, user, params.id), refundSupplementSchema.parse(body))
    return caseFor(user, bookingOf(records, user, params.id))
  })
  on.post('/ability-bookings/:id/refund/actions', ({user, params, body}) => {
    act(user, bookingOf(records, user, params.id), refundActionSchema.parse(body))
    return caseFor(user, bookingOf(records, user, params.id))
  })
  refundEvidenceRoutes(server)
}
