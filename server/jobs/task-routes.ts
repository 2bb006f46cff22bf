import {randomUUID} from 'node:crypto'
import {z} from 'zod'
import {checkinTypeSchema} from '@/api/schema/checkin'
import {newTaskSchema} from '@/api/schema/task'
import {shanghaiTime} from '@/api/schema/values/times'
import {isWithin} from '@/server/places/county'
import type {Server} from '@/server/server'
import {createCheckins} from './checkins'
import {taskFor} from './task-rules'

export function taskRoutes(server: Server) {
  const {on, records} = server
  const {tasks, ...rules} = server.rules.tasks
  const checkins = createCheckins(records)

  on.get('/home', ({user, query: {location}}) => {
    const nearby = rules
      .listed(({dropoffLocation}) => !location || isWithin(dropoffLocation, location))
      .map((task) => taskFor(user, task))
    return {
      urgentTasks: nearby.filter(({priority}) => priority),
      normalTasks: nearby.filter(({priority}) => !priority),
    }
  })
  on.get('/me/tasks/published', ({user}) => rules.publishedBy(user).map((task) => taskFor(user, task)))
  on.get('/me/tasks/accepted', ({user}) => rules.takenBy(user).map((task) => taskFor(user, task)))
  on.get('/tasks/:id', ({user, params}) => taskFor(user, rules.jobOf(params.id)))

  on.post('/tasks', ({user, body}) => {
    const {description, priceAmount, expectedTime, ...sent} = newTaskSchema.parse(body)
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

  on.post('/tasks/:id/accept', ({user, params}) => taskFor(user, rules.accept(user, params.id)))
  on.post('/tasks/:id/checkins', ({user, params, body}) => {
    const {checkinType} = z.object({checkinType: checkinTypeSchema}).parse(body)
    const before = rules.jobOf(params.id)
    const task = rules.checkIn(user, params.id, checkinType)
    if (task !== before) checkins.add(user, 'task', task, {checkinType, description: ''})
    return taskFor(user, task)
  })
  on.post('/tasks/:id/complete', ({user, params}) => taskFor(user, rules.complete(user, params.id)))
}
