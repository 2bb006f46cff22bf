/*
 * Connects the task rules to the REST API: the home list, a person's own tasks, publishing,
 * accepting, check-ins and completion. The handlers leave permissions and status changes to
 * createTaskRules. Whatever they answer passes through taskFor, so that outsiders don't learn who
 * the runner is.
 */
import {randomUUID} from 'node:crypto'
import {z} from 'zod'
import {checkinTypeSchema} from '@/api/schema/checkin'
import {newTaskSchema} from '@/api/schema/task'
import {createCheckins} from './checkins'
import {isWithin} from './county'
import type {Server} from './server'
import {shanghaiTime} from './shanghai-time'
import {createTaskRules, taskFor} from './task-rules'

const HOME_LIMIT = 2000
/**
 * Compared with statusText, not status. Steps in the task rules write the same word to both, so a
 * task completed there doesn't count as such a case.
 */
const FINISHED_CASE = '已完成案例'

export function taskRoutes(server: Server) {
  const {on, records} = server
  const {tasks, taskOf, accept, checkIn, complete} = createTaskRules(server)
  const checkins = createCheckins(records)

  // The limit applies after the filter by place and before the split, so urgent and normal tasks
  // share the 2000. Without a location every place passes.
  on.get('/home', ({user, query: {location}}) => {
    const nearby = tasks
      .newest(({status, statusText}) => status === 'waiting' || statusText === FINISHED_CASE)
      .filter(({dropoffLocation}) => !location || isWithin(dropoffLocation, location))
      .slice(0, HOME_LIMIT)
      .map((task) => taskFor(user, task))
    return {
      urgentTasks: nearby.filter(({priority}) => priority),
      normalTasks: nearby.filter(({priority}) => !priority),
    }
  })
  on.get('/me/tasks/published', ({user}) =>
    tasks.newest(({publisherId}) => publisherId === user.id).map((task) => taskFor(user, task)),
  )
  on.get('/me/tasks/accepted', ({user}) =>
    tasks.newest(({runnerId}) => runnerId === user.id).map((task) => taskFor(user, task)),
  )
  on.get('/tasks/:id', ({user, params}) => taskFor(user, taskOf(params.id)))

  on.post('/tasks', ({user, body}) => {
    const {description, priceAmount, expectedTime, ...sent} = newTaskSchema.parse(body)
    // What was sent is spread first, so the id, status and publisher set below win over fields of
    // the same name. A price of 80 is stored as "80.00".
    const task = tasks.put({
      ...sent,
      id: randomUUID(),
      desc: description,
      price: priceAmount.toFixed(2),
      typeCode: sent.type,
      time: expectedTime,
      status: 'waiting',
      statusText: 'waiting',
      publisherId: user.id,
      createdAt: shanghaiTime(),
    })
    return taskFor(user, task)
  })

  on.post('/tasks/:id/accept', ({user, params}) => taskFor(user, accept(user, params.id)))
  on.post('/tasks/:id/checkins', ({user, params, body}) => {
    const {checkinType} = z.object({checkinType: checkinTypeSchema}).parse(body)
    const before = taskOf(params.id)
    const task = checkIn(user, params.id, checkinType)
    if (task !== before)
      checkins.add(user, task.runnerId === user.id ? 'runner' : 'publisher', {
        bizType: 'task',
        bizId: task.id,
        checkinType,
        description: '',
      })
    return taskFor(user, task)
  })
  on.post('/tasks/:id/complete', ({user, params}) => taskFor(user, complete(user, params.id)))
}
