import {z} from 'zod'
import {checkinTypeSchema} from '@/api/schema/checkin'
import {createCheckins} from './checkins'
import type {Server} from './server'
import {createTaskRules} from './task-rules'

const jobSchema = z.object({bizType: z.enum(['task']), bizId: z.string()})
const newCheckinSchema = jobSchema.extend({
  checkinType: checkinTypeSchema,
  description: z.string().max(1000, '说明太长了，请缩短后再提交。'),
  locationText: z.string().optional(),
  imageUrls: z.array(z.string()),
  videoUrls: z.array(z.string()),
})

/** Check-ins from the chat of a job. They lead to the same states as the job's own. */
export function checkinRoutes(server: Server) {
  const {on, records} = server
  const tasks = createTaskRules(server)
  const checkins = createCheckins(records)

  on.get('/checkins', ({user, query}) => {
    const {bizType, bizId} = jobSchema.parse(query)
    tasks.concerned(user, bizId)
    return checkins.of(bizType, bizId)
  })

  on.post('/checkins', ({user, body}) => {
    const {imageUrls, videoUrls, ...checkin} = newCheckinSchema.parse(body)
    const {runnerId} = tasks.checkIn(user, checkin.bizId, checkin.checkinType)
    return checkins.add(user, runnerId === user.id ? 'runner' : 'publisher', {
      ...checkin,
      imageCount: imageUrls.length,
      videoCount: videoUrls.length,
    })
  })
}
