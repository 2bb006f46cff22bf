/*
 * Connects the task addresses of the API to the task rules. A handler checks what was sent, lets
 * the rules judge who may do what and when, and answers with the task as rules.shownTo prepares it
 * for that user, which keeps the taker hidden from outsiders. Publishing writes its new task
 * straight into the collection; later steps go through the rules.
 */
import {randomUUID} from 'node:crypto'
import {z} from 'zod'
import {checkinTypeSchema} from '@/api/schema/checkin'
import {newTaskSchema} from '@/api/schema/task'
import {shanghaiTime} from '@/api/schema/values/times'
import {inFairShares} from '@/server/fair-shares'
import {isWithin} from '@/server/places/county'
import type {Server} from '@/server/server'
import {createCheckins} from './checkins'

export function taskRoutes(server: Server) {
  const {on, records} = server
  const {tasks, ...rules} = server.rules.tasks
  const checkins = createCheckins(records)

  on.get('/home', ({user, query: {location}}) => {
    const listed = rules.listed(({dropoffLocation}) => !location || isWithin(dropoffLocation, location))
    const nearby = inFairShares(listed, ({publisherId}) => publisherId, user).map(rules.shownTo(user))
    return {
      urgentTasks: nearby.filter(({priority}) => priority),
      normalTasks: nearby.filter(({priority}) => !priority),
    }
  })
  on.get('/me/tasks/published', ({user}) => rules.publishedBy(user).map(rules.shownTo(user)))
  on.get('/me/tasks/accepted', ({user}) => rules.takenBy(user).map(rules.shownTo(user)))
  on.get('/tasks/:id', ({user, params}) => rules.shownTo(user)(rules.jobOf(params.id)))

  on.post('/tasks', ({user, body}) => {
    const {description, priceAmount, expectedTime, ...sent} = newTaskSchema.parse(body)
    // The sent fields are spread first, so the server's own id, status and publisherId win over
    // fields of the same name. A priceAmount of 30 is stored as '30.00'.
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
    return rules.shownTo(user)(task)
  })

  on.post('/tasks/:id/accept', ({user, params}) => rules.shownTo(user)(rules.accept(user, params.id)))
  on.post('/tasks/:id/checkins', ({user, params, body}) => {
    const {checkinType} = z.object({checkinType: checkinTypeSchema}).parse(body)
    // takeStep answers the same record when nothing moved, so comparing the two objects keeps a
    // repeated tap from adding a second check-in. A refused step throws before anything is
    // recorded.
    const before = rules.jobOf(params.id)
    const task = rules.checkIn(user, params.id, checkinType)
    if (task !== before) checkins.add(user, 'task', task, {checkinType, description: ''})
    return rules.shownTo(user)(task)
  })
  on.post('/tasks/:id/complete', ({user, params}) => rules.shownTo(user)(rules.complete(user, params.id)))
}
