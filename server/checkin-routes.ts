/*
 * Reads and adds the check-ins of one job. bizType picks the task or contract rules, which run
 * before stored check-ins are read or a new one is added. The job that those rules return also
 * supplies the publisher, from whom the author's role is derived.
 */
import {z} from 'zod'
import {checkinTypeSchema} from '@/api/schema/checkin'
import {createCheckins} from './checkins'
import {createContractRules} from './contract-rules'
import type {Server} from './server'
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
    rules[bizType].concerned(user, bizId)
    return checkins.of(bizType, bizId)
  })

  on.post('/checkins', ({user, body}) => {
    // Only the numbers of files go into the record: two image URLs and an empty video list become
    // imageCount 2 and videoCount 0.
    const {imageUrls, videoUrls, ...checkin} = newCheckinSchema.parse(body)
    const job = rules[checkin.bizType].checkIn(user, checkin.bizId, checkin.checkinType)
    return checkins.add(user, job, {
      ...checkin,
      imageCount: imageUrls.length,
      videoCount: videoUrls.length,
    })
  })
}
