/*
 * Offers a booking's refund over HTTP: reading the case, asking, adding to it and acting on it.
 * The handlers look up the booking for the asking user, parse the body and pass both to the refund
 * rules that the server shares. Setting up the routes also sets up those for evidence and the
 * timed decisions.
 */
import {refundActionSchema, refundRequestSchema, refundSupplementSchema} from '@/api/schema/refund'
import {bookingOf} from '@/server/bookings/booking-records'
import type {Server} from '@/server/server'
import {decideRefunds} from './refund-decisions'
import {refundEvidenceRoutes} from './refund-evidence-routes'

/** Every answer is the whole case as the asking party sees it. */
export function refundRoutes(server: Server) {
  const {on, records} = server
  const rules = server.rules.refunds

  on.get('/ability-bookings/:id/refund', ({user, params, query}) =>
    rules.caseFor(user, bookingOf(records, user, params.id), query.refundId),
  )
  on.post('/ability-bookings/:id/refund', ({user, params, body}) => {
    rules.request(user, bookingOf(records, user, params.id), refundRequestSchema.parse(body))
    // Looked up again, because the request has stored a changed booking and the one passed in
    // still has the old refundStatus.
    return rules.caseFor(user, bookingOf(records, user, params.id))
  })
  on.post('/ability-bookings/:id/refund/supplements', ({user, params, body}) => {
    rules.supplement(user, bookingOf(records, user, params.id), refundSupplementSchema.parse(body))
    return rules.caseFor(user, bookingOf(records, user, params.id))
  })
  on.post('/ability-bookings/:id/refund/actions', ({user, params, body}) => {
    rules.act(user, bookingOf(records, user, params.id), refundActionSchema.parse(body))
    return rules.caseFor(user, bookingOf(records, user, params.id))
  })

  refundEvidenceRoutes(server)
  decideRefunds(server)
}
