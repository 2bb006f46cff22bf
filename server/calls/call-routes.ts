/*
 * Maps the HTTP calls onto the call rules, which decide who may do what; only the body of a new
 * call is parsed here.
 */
import {newCallSchema} from '@/api/schema/call'
import type {Server} from '@/server/server'
import {createCallRules} from './call-rules'

export function callRoutes(server: Server) {
  const {on} = server
  const calls = createCallRules(server)

  on.post('/calls', ({user, body}) => calls.create(user, newCallSchema.parse(body)))
  on.get('/calls/:id', ({user, params}) => calls.show(user, params.id))
  // Passes no wanted type on, so the call keeps the one it was started with.
  on.post('/calls/:id/accept', ({user, params}) => calls.accept(user, params.id))
  on.post('/calls/:id/hangup', ({user, params}) => calls.hangUp(user, params.id))
  on.post('/calls/:id/reject', ({user, params}) => calls.reject(user, params.id))
}
