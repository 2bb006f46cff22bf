/*
 * Serves the schedules, work logs, machine assignments and machine lending of a team. Every
 * handler goes through joined before it reads the body, so an outsider is refused whatever was
 * sent. Plans, logs and assignments are stored right here, with changes to plans passed on as
 * news, while lending is left to the machinery rules.
 */
import {randomUUID} from 'node:crypto'
import {z} from 'zod'
import {
  machineSchema,
  newAssignmentSchema,
  newScheduleSchema,
  newWorkLogSchema,
} from '@/api/schema/team-tools'
import type {Server} from '@/server/server'
import {createTeamMachinery} from './team-machinery'
import {createPlanNews} from './team-plans'
import {openTeamTools} from './team-records'
import {createTeamRules} from './team-rules'

/** What a team plans, writes down and lends to each other. Only its members see it, and any of them may write. */
export function teamToolRoutes(server: Server) {
  const {on, records} = server
  const {joined} = createTeamRules(server)
  const machinery = createTeamMachinery(server)
  const news = createPlanNews(server)
  const {schedules, logs, assignments} = openTeamTools(records)

  on.get('/teams/:id/schedules', ({user, params}) => {
    const {id} = joined(user, params.id)
    return schedules.all().filter(({teamId}) => teamId === id)
  })
  on.post('/teams/:id/schedules', ({user, params, body}) => {
    const {id: teamId} = joined(user, params.id)
    const schedule = newScheduleSchema.parse(body)
    // Somebody named twice is kept once: ['demo3', 'demo3'] becomes ['demo3'].
    const memberIds = [...new Set(schedule.memberIds)]
    // The id and team come after the spread, so the body cannot choose them.
    const day = schedules.put({...schedule, memberIds, id: randomUUID(), teamId})
    news.planned(user, day)
    return day
  })
  on.delete('/teams/:id/schedules/:scheduleId', ({user, params}) => {
    const {id} = joined(user, params.id)
    // What is gone already was deleted by a request whose answer got lost, or by somebody else.
    const day = schedules.get(params.scheduleId)
    // A plan of another team is treated like one that is gone, so belonging to one team gives no
    // hold on the plans of another.
    if (day?.teamId !== id) return
    schedules.delete(day.id)
    // The news needs the plan's day and members, which is why the record is read before it is
    // deleted.
    news.dropped(user, day)
  })

  /** The newest day first. */
  on.get('/teams/:id/work-logs', ({user, params}) => {
    const {id} = joined(user, params.id)
    return logs
      .newest(({teamId}) => teamId === id)
      .sort((a, b) => (a.date < b.date ? 1 : a.date > b.date ? -1 : 0))
  })
  on.post('/teams/:id/work-logs', ({user, params, body}) => {
    const {id: teamId} = joined(user, params.id)
    // The author is taken from the signed-in user, not from the body.
    return logs.put({...newWorkLogSchema.parse(body), id: randomUUID(), teamId, createdBy: user.id})
  })

  on.get('/teams/:id/machinery-assignments', ({user, params}) => {
    const {id} = joined(user, params.id)
    return assignments.all().filter(({teamId}) => teamId === id)
  })
  on.post('/teams/:id/machinery-assignments', ({user, params, body}) => {
    const {id: teamId} = joined(user, params.id)
    return assignments.put({...newAssignmentSchema.parse(body), id: randomUUID(), teamId})
  })

  on.get('/teams/:id/machinery-access', ({user, params}) => machinery.lentTo(joined(user, params.id)))
  on.post('/teams/:id/machinery-access', ({user, params, body}) =>
    machinery.lend(user, joined(user, params.id), machineSchema.parse(body)),
  )
  on.post('/teams/:id/machinery-access/:accessId/revoke', ({user, params}) =>
    machinery.takeBack(user, joined(user, params.id), params.accessId),
  )
  on.get('/teams/:id/machinery-requests', ({user, params}) => machinery.askedBy(joined(user, params.id)))
  on.post('/teams/:id/machinery-requests', ({user, params, body}) =>
    machinery.ask(user, joined(user, params.id), machineSchema.extend({ownerId: z.string()}).parse(body)),
  )
  on.post('/teams/:id/machinery-requests/:requestId/approve', ({user, params}) =>
    machinery.approve(user, joined(user, params.id), params.requestId),
  )
  on.post('/teams/:id/machinery-requests/:requestId/reject', ({user, params}) =>
    machinery.reject(user, joined(user, params.id), params.requestId),
  )
}
