import {z} from 'zod'
import {checkinTypeSchema} from '@/api/schema/checkin'
import type {Server} from '@/server/server'
import {createCheckins} from './checkins'
import {createContractRules} from './contract-rules'
import {createTaskRules} from './task-rules'

const jobSchema = z.object({bizType: z.enum(['task', 'contract']), bizId: z.string()})
const newCheckinSchema = jobSchema.extend({
  checkinType: checkinTypeSchema,
  description: z.string().max(1000, '说明太长了，请缩短后再提交。'),
  locationText: z.string().optional(),
  imageUrls: z.array(z.string()),
  videoUrls: z.array(z.string()),
})

/** Check-ins from the chat of a job. Those of a task lead to the same states as the task's own. */
export function checkinRoutes(server: Server) {
  const {on, records} = server
  const rules = {task: createTaskRules(server), contract: createContractRules(server)}
  const checkins = createCheckins(records)

  on.get('/checkins', ({user, query}) => {
    const {bizType, bizId} = jobSchema.parse(query)
    return checkins.of(bizType, rules[bizType].concerned(user, bizId).id)
  })

  on.post('/checkins', ({user, body}) => {
    const {bizType, bizId, imageUrls, videoUrls, ...checkin} = newCheckinSchema.parse(body)
    const job = rules[bizType].checkIn(user, bizId, checkin.checkinType)
    return checkins.add(user, bizType, job, {
      ...checkin,
      imageCount: imageUrls.length,
      videoCount: videoUrls.length,
    })
  })
}
