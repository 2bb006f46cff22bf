import {z} from 'zod'

const text = z.string().default('')

/** One day of planned work. Days are written as "YYYY-MM-DD". */
export const scheduleSchema = z.object({
  id: z.string(),
  teamId: z.string(),
  date: z.string(),
  title: z.string(),
  memberIds: z.array(z.string()),
  note: text,
  status: z.string().default('planned'),
})
export type TeamSchedule = z.infer<typeof scheduleSchema>

const progressSchema = z
  .number('请输入 0 到 100 之间的完成度。')
  .min(0, '完成度不能小于 0。')
  .max(100, '完成度不能超过 100。')

/** What was done on a day, and how far it came, in per cent. */
export const workLogSchema = z.object({
  id: z.string(),
  teamId: z.string(),
  date: z.string(),
  title: z.string(),
  progress: progressSchema,
  note: text,
  createdBy: text,
})
export type TeamWorkLog = z.infer<typeof workLogSchema>

/** A machine that is set down for a day. */
export const assignmentSchema = z.object({
  id: z.string(),
  teamId: z.string(),
  machineName: z.string(),
  machineType: text,
  /** Who is in charge of it, if anybody. */
  memberId: text,
  date: z.string(),
  note: text,
})
export type TeamMachineryAssignment = z.infer<typeof assignmentSchema>

/** A machine that its owner has lent to the team. Name and type are those in the owner's machinery profile. */
export const machineryAccessSchema = z.object({
  id: z.string(),
  ownerId: z.string(),
  ownerName: text,
  machineName: z.string(),
  machineType: text,
  source: z.string(),
  status: z.string(),
})
export type TeamMachineryAccess = z.infer<typeof machineryAccessSchema>

/** Asks somebody to lend a machine. It is "pending" until they have answered. */
export const machineryRequestSchema = z.object({
  id: z.string(),
  requesterId: z.string(),
  requesterName: text,
  ownerId: z.string(),
  machineName: z.string(),
  machineType: text,
  note: text,
  status: z.string(),
})
export type TeamMachineryRequest = z.infer<typeof machineryRequestSchema>

const day = z.iso.date('请填写有效的日期，例如 2026-08-18。')
const title = z.string().min(1, '请填写作业名称。').max(100, '作业名称最多 100 个字。')
const note = z.string().max(1000, '备注最多 1000 个字。').default('')

export const newScheduleSchema = z.object({
  date: day,
  title,
  memberIds: z.array(z.string()).max(500),
  note,
  status: z.string().max(20).default('planned'),
})
export type NewSchedule = z.infer<typeof newScheduleSchema>

export const newWorkLogSchema = z.object({date: day, title, progress: progressSchema, note})
export type NewWorkLog = z.infer<typeof newWorkLogSchema>

export const newAssignmentSchema = z.object({
  date: day,
  machineName: title,
  machineType: z.string().max(100).default(''),
  memberId: z.string().max(100).default(''),
  note,
})
export type NewAssignment = z.infer<typeof newAssignmentSchema>

/** What tells one machine of a person from another. */
export const machineSchema = z.object({machineName: z.string(), machineType: z.string().default('')})
export type Machine = z.infer<typeof machineSchema>
export const isSameMachine = (a: Machine, b: Machine) =>
  a.machineName === b.machineName && a.machineType === b.machineType
