import {z} from 'zod'
import {checkinTypeSchema, MAX_PROOF_FILES, type WorkCheckin} from '@/api/schema/checkin'
import type {Server} from '@/server/server'
import {createCheckins} from './checkins'

const jobSchema = z.object({bizType: z.enum(['task', 'contract']), bizId: z.string()})
/** The other side can only open what lies on this server. */
const proofSchema = z
  .array(z.string().startsWith('/media/', '照片或视频没有上传成功，请重新提交。'))
  .max(MAX_PROOF_FILES, `照片和视频各最多 ${MAX_PROOF_FILES} 个。`)

const newCheckinSchema = jobSchema.extend({
  checkinType: checkinTypeSchema,
  description: z.string().max(1000, '说明太长了，请缩短后再提交。'),
  locationText: z.string().optional(),
  imageUrls: proofSchema,
  videoUrls: proofSchema,
  /** Whoever objects was told that this ends a job which nobody has begun. */
  endsJob: z.boolean().optional(),
})
type NewCheckin = z.infer<typeof newCheckinSchema>

/** A phone that missed the answer sends the same again. Progress may well be the same every day. */
const isRepeated = (sent: NewCheckin, {checkinType, description, imageUrls}: WorkCheckin) =>
  checkinType !== 'progress' &&
  checkinType === sent.checkinType &&
  description === sent.description &&
  String(imageUrls) === String(sent.imageUrls)

/** Check-ins from the chat of a job. Those of a task lead to the same states as the task's own. */
export function checkinRoutes(server: Server) {
  const {on, records} = server
  const rules = {task: server.rules.tasks, contract: server.rules.contracts}
  const checkins = createCheckins(records)

  on.get('/checkins', ({user, query}) => {
    const {bizType, bizId} = jobSchema.parse(query)
    return checkins.of(bizType, rules[bizType].concerned(user, bizId).id)
  })

  on.post('/checkins', ({user, body}) => {
    const sent = newCheckinSchema.parse(body)
    const {bizType, bizId, endsJob, ...checkin} = sent
    const before = rules[bizType].jobOf(bizId)
    const job = rules[bizType].checkIn(user, bizId, checkin.checkinType, endsJob)
    const [last] = checkins.of(bizType, job.id)
    // What has moved the job is news, as an objection in the words of the one before.
    return last && job === before && isRepeated(sent, last) ? last : checkins.add(user, bizType, job, checkin)
  })
}
