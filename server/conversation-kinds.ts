import {z} from 'zod'
import {
  BOOKING_CONVERSATION,
  CONTRACT_CONVERSATION,
  type Conversation,
  TASK_CONVERSATION,
} from '@/api/schema/conversation'
import {type AmountUnit, formatCardAmount} from '@/api/schema/publication'
import {openBookings, type StoredBooking} from './booking-records'
import {openContracts, type StoredContract} from './contract-rules'
import type {Collection, Records} from './records'
import {openTasks, type StoredTask} from './task-rules'

/** What a conversation is about and who belongs to it, drawn fresh from the record that it stands on. */
type Room = {
  kind: Conversation['kind']
  memberIds: string[]
  /** Lifts the conversation in the list, as a message does. */
  changedAt: string
  /** Stands in the list before anybody has written. */
  listed: boolean
  /** What its kind adds for the person who asks. */
  details: (userId: string) => Partial<Conversation>
}

/** Conversations of one kind: the record behind each is found by the conversation's id. */
function kindOf<T extends {id: string}>(
  prefix: string,
  records: Collection<T>,
  room: (record: T) => Room | undefined,
) {
  const open = (record: T | undefined) => {
    const known = record && room(record)
    return known && {...known, id: prefix + record.id}
  }
  return {
    find: (id: string) => (id.startsWith(prefix) ? open(records.get(id.slice(prefix.length))) : undefined),
    all: () => records.all().flatMap((record) => open(record) ?? []),
  }
}
export type OpenRoom = Room & {id: string}

/** Chats that neighbours have for their own sake. */
const chatSchema = z.object({
  id: z.string(),
  /** Only groups have a name of their own. */
  title: z.string().optional(),
  memberIds: z.array(z.string()).min(2),
  createdAt: z.string(),
})
export const openChats = (records: Records) => records.collection('chats', chatSchema)

export const CHAT_CONVERSATION = 'chat-'

const chatRoom = ({title, memberIds, createdAt}: z.infer<typeof chatSchema>): Room => ({
  kind: title ? 'group' : 'direct',
  memberIds,
  changedAt: createdAt,
  listed: false,
  details: () => (title ? {title, person: title, personId: undefined, avatarUrl: undefined} : {}),
})

type Progress = [status: string, currentStep: number]
const TASK_PROGRESS: Record<string, Progress> = {
  accepted: ['已接单', 0],
  picked: ['进行中', 1],
  checked_in: ['待发布方确认', 2],
  completed: ['已完成', 3],
}
const CONTRACT_PROGRESS: Record<string, Progress> = {
  accepted: ['已接单', 0],
  working: ['进行中', 1],
  submitted: ['待验收', 2],
  final_pending: ['待结算', 2],
  final_settled: ['已完成', 3],
}

type Job = StoredTask | StoredContract

/** Exists for both sides as soon as somebody has taken the job on. */
function jobRoom(
  kind: 'task' | 'contract',
  job: Job,
  takerId: string | null | undefined,
  progress: Record<string, Progress>,
  about: Partial<Conversation>,
): Room | undefined {
  if (!takerId) return undefined
  const disputed = job.status === 'dispute'
  // A job with an objection stays at the step that it had reached.
  const [status, currentStep] = progress[(disputed && job.statusBefore) || job.status] ?? [job.statusText, 0]
  return {
    kind,
    memberIds: [job.publisherId, takerId],
    changedAt: job.changedAt ?? job.createdAt,
    listed: true,
    details: (userId) => ({
      ...about,
      title: job.title,
      role: userId === takerId ? '我接的' : '我发布的',
      status: disputed ? '异议处理中' : status,
      currentStep,
      completed: currentStep === 3,
    }),
  }
}

const amountText = (amount: string, job: Job) =>
  formatCardAmount(amount, job.publication?.amountUnit as AmountUnit | undefined)

const taskRoom = (task: StoredTask) =>
  jobRoom('task', task, task.runnerId, TASK_PROGRESS, {
    amount: amountText(task.price, task),
    location: [...new Set([task.pickupLocation, task.dropoffLocation])].join(' → '),
    workType: task.typeCode,
    workDescription: task.desc,
    scheduleText: task.time,
    scaleText: task.publication?.people ?? undefined,
    acceptanceRule: '做完后由接单人提交，发布人确认后完成。',
    disputeRule: '有异议先在聊天里沟通，也可以在这里提出。',
  })

const contractRoom = (contract: StoredContract) =>
  jobRoom('contract', contract, contract.contractorId, CONTRACT_PROGRESS, {
    amount: amountText(contract.amount, contract),
    location: contract.location ?? undefined,
    workType: contract.type,
    workDescription: contract.workContent,
    scheduleText: contract.expectedStartTime ?? undefined,
    scaleText: contract.scale ?? undefined,
    acceptanceRule: contract.acceptanceRule ?? undefined,
    disputeRule: contract.disputeRule ?? undefined,
  })

const bookingRoom = (booking: StoredBooking): Room => ({
  kind: 'booking',
  memberIds: [booking.customerId, booking.publisherId],
  changedAt: booking.changedAt,
  listed: false,
  details: (userId) => ({
    title: [booking.title, booking.schedule].filter(Boolean).join(' · '),
    role: userId === booking.customerId ? '预约方' : '服务方',
    amount: `¥${booking.amount}`,
    scheduleText: booking.schedule,
    completed: booking.status === 'completed',
  }),
})

/** Where conversations come from. Jobs and bookings keep their state; here it is only put into words. */
export const openRooms = (records: Records) => [
  kindOf(CHAT_CONVERSATION, openChats(records), chatRoom),
  kindOf(TASK_CONVERSATION, openTasks(records), taskRoom),
  kindOf(CONTRACT_CONVERSATION, openContracts(records), contractRoom),
  kindOf(BOOKING_CONVERSATION, openBookings(records), bookingRoom),
]
